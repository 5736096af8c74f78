#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/base/event.h"

namespace engine {

// When a message comes again.
enum class RepeatType { None, Daily, Monthly, Yearly };

// A message that the desktop shows at a given time.
struct Notification {
  int Id = 0;
  std::string Title;
  std::string Text;
  std::string
      Payload;  // for whoever shows the message; the desktop's own notifier has no use for it
  DateTime When;
  RepeatType Repeats = RepeatType::None;
  std::string Icon = {};  // the file of a picture beside it
};

// Shows a message through the desktop's notifier, or writes it to the log where there is none. A
// click on it is told by Notifier::Clicked.
void ShowOnDesktop(const Notification& notification);

// Keeps the schedule while the game runs and shows what is due, the earliest first.
// Nothing is shown once the game has ended, nor stays.
class Notifier {
 public:
  static Notifier& Get();

  void Schedule(Notification notification);  // replaces one of the same id
  // Also takes back what is shown.
  void Cancel(int id);
  void CancelAll();
  // In the order in which they will be shown.
  const std::vector<Notification>& Scheduled() const { return _scheduled; }

  // Shows what is due; called once a frame. After days of sleep that may be the same message
  // several times: then it comes once.
  void Update();
  // When to call it again. That is a minute at most, since the wall clock may be set and the
  // machine may sleep; for ever when nothing is scheduled.
  double SecondsUntilDue() const;

  // The player comes back by a message, which has this id.
  Event<int> Clicked;

  // How a message reaches the player. Tests and the driver put their own here.
  std::function<void(const Notification&)> Show = ShowOnDesktop;

 private:
  void Unschedule(int id);

  std::vector<Notification> _scheduled;
};

}  // namespace engine
