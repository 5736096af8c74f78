#include "engine/device/notifier.h"

#include <algorithm>
#include <iterator>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/device/program.h"

namespace engine {

void ShowOnDesktop(const Notification& notification) {
  // After "--" no text counts as an option, whatever it starts with.
  std::vector<std::string> arguments{"--app-name=Cage Grid", "--"};
  // The notifier insists on a title: a message without one becomes its own.
  for (const std::string& text : {notification.Title, notification.Text})
    if (!text.empty()) arguments.push_back(text);
  if (StartProgram("notify-send", arguments)) return;
  LogInfo("Notification: " + notification.Title + ": " + notification.Text);
}

Notifier& Notifier::Get() {
  static Notifier notifier;
  return notifier;
}

void Notifier::Schedule(Notification notification) {
  Cancel(notification.Id);
  notification.When = notification.When.ToUtc();
  const auto later =
      std::ranges::upper_bound(_scheduled, notification.When, {}, &Notification::When);
  _scheduled.insert(later, std::move(notification));
}

void Notifier::Cancel(int id) {
  std::erase_if(_scheduled, [&](const Notification& other) { return other.Id == id; });
}

void Notifier::CancelAll() { _scheduled.clear(); }

void Notifier::Update() {
  if (_scheduled.empty()) return;
  const auto later =
      std::ranges::upper_bound(_scheduled, Clock::Get().UtcNow(), {}, &Notification::When);
  // Taken out first: showing one may schedule the next.
  const std::vector<Notification> due(std::make_move_iterator(_scheduled.begin()),
                                      std::make_move_iterator(later));
  _scheduled.erase(_scheduled.begin(), later);
  for (auto next = due.begin(); next != due.end(); ++next) {
    const bool comesAgain = std::any_of(next + 1, due.end(), [&](const Notification& later) {
      return later.Title == next->Title && later.Text == next->Text;
    });
    if (!comesAgain) Guard("notification", [&] { Show(*next); });
  }
}

double Notifier::SecondsUntilDue() const {
  if (_scheduled.empty()) return Never;
  const double seconds = _scheduled.front().When.SecondsSince(Clock::Get().UtcNow());
  return std::clamp(seconds, 0.0, 60.0);
}

}  // namespace engine
