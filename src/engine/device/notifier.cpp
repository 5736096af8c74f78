#include "engine/device/notifier.h"

#include <algorithm>
#include <atomic>
#include <iterator>
#include <limits>
#include <map>

#include "engine/base/clock.h"
#include "engine/base/game_name.h"
#include "engine/base/log.h"
#include "engine/device/program.h"
#include "engine/device/wake_up.h"

namespace engine {
namespace {

constexpr std::int64_t NoClick = std::numeric_limits<std::int64_t>::min();
std::atomic<std::int64_t> lastClick = NoClick;  // the id of a message

// The programs that show messages, by the ids of these. A message goes with its program.
std::map<int, std::shared_ptr<void>> shown;

DateTime NextTime(const DateTime& time, RepeatType repeats) {
  if (repeats == RepeatType::Daily) return time.AddDays(1);
  return time.AddMonths(repeats == RepeatType::Monthly ? 1 : 12);
}

}  // namespace

void ShowOnDesktop(const Notification& notification) {
  std::vector<std::string> arguments{"--app-name=" + GameName};
  if (!notification.Icon.empty()) arguments.push_back("--icon=" + notification.Icon);
  // After "--" no text counts as an option, whatever it starts with.
  arguments.push_back("--");
  // The notifier insists on a title: a message without one becomes its own.
  for (const std::string& text : {notification.Title, notification.Text})
    if (!text.empty()) arguments.push_back(text);

  // It answers when the player has clicked on the message, or put it away. Early ones know no
  // clicks, and refuse.
  auto withClick = arguments;
  withClick.insert(withClick.begin(), "--action=default=" + GameName);
  const auto onAnswer = [id = notification.Id, arguments](const auto& answer) {
    if (!answer) {
      StartProgram("notify-send", arguments);
    } else if (answer->starts_with("default")) {
      lastClick = id;
      WakeUp();
    }
  };
  auto& program = shown[notification.Id];
  program = StartProgram("notify-send", withClick, onAnswer);
  if (!program) LogInfo("Notification: " + notification.Title + ": " + notification.Text);
}

Notifier& Notifier::Get() {
  static Notifier notifier;
  return notifier;
}

void Notifier::Schedule(Notification notification) {
  Unschedule(notification.Id);
  notification.When = notification.When.ToUtc();
  const auto later =
      std::ranges::upper_bound(_scheduled, notification.When, {}, &Notification::When);
  _scheduled.insert(later, std::move(notification));
}

void Notifier::Unschedule(int id) {
  std::erase_if(_scheduled, [&](const Notification& other) { return other.Id == id; });
}

void Notifier::Cancel(int id) {
  Unschedule(id);
  shown.erase(id);
}

void Notifier::CancelAll() {
  _scheduled.clear();
  shown.clear();
}

void Notifier::Update() {
  if (const std::int64_t id = lastClick.exchange(NoClick); id != NoClick)
    Clicked.Raise(static_cast<int>(id));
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
    if (next->Repeats == RepeatType::None) continue;
    // At the same time of the player's day, also when the clocks have changed meanwhile.
    Notification again = *next;
    again.When = again.When.ToLocal();
    while (again.When.ToUtc() <= Clock::Get().UtcNow())
      again.When = NextTime(again.When, again.Repeats);
    Schedule(std::move(again));
  }
}

double Notifier::SecondsUntilDue() const {
  if (_scheduled.empty()) return Never;
  const double seconds = _scheduled.front().When.SecondsSince(Clock::Get().UtcNow());
  return std::clamp(seconds, 0.0, 60.0);
}

}  // namespace engine
