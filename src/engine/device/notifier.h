#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/base/date_time.h"

namespace engine {

// A message that the desktop shows at a given time.
struct Notification {
  int Id = 0;
  std::string Title;
  std::string Text;
  std::string Payload;  // handed back when the player opens it
  DateTime When;
};

// Keeps the schedule while the game runs and shows what is due through the desktop's notifier.
// Nothing is shown once the game has ended.
class Notifier {
 public:
  static Notifier& Get();

  void Schedule(Notification notification);  // replaces one of the same id
  void Cancel(int id);
  void CancelAll();
  const std::vector<Notification>& Scheduled() const { return _scheduled; }

  // Shows what is due; called once a frame.
  void Update();

  // How a message reaches the desktop. Tests and the driver put their own here.
  std::function<void(const Notification&)> Show;

 private:
  std::vector<Notification> _scheduled;
};

}  // namespace engine
