/*
 * Watches the conditions an event waits for and tells its owner of progress and, once, of their
 * being reached. An owner calls Initialize with two callbacks and then StartChecking, which leads
 * to OnStartChecking of the kind at hand. That either finds the condition met at once or begins to
 * listen to the game or a timer. The checkers write what they count into the shared current
 * conditions, and the aggregate is reached when all its parts are. MakeConditionCheckers chooses
 * the parts from the target.
 */
#include "liveops/events/live_ops_condition_checkers.h"

#include <utility>

#include "liveops/events/live_ops_constants.h"

namespace liveops {

void LiveOpsConditionCheckerBase::Initialize(LiveOpsConditionDelegate progressChanged,
                                             LiveOpsConditionDelegate conditionReached) {
  _progressChanged = std::move(progressChanged);
  _conditionReached = std::move(conditionReached);
}

// Keeps a pointer to current, which must stay alive as long as the checker may write to it.
// Initialize has to come first, since a condition may be reached before this returns.
void LiveOpsConditionCheckerBase::StartChecking(const LiveopsEventConditionsMeta& target,
                                                LiveopsEventConditionsMeta& current) {
  _target = target;
  _current = &current;
  _isStarted = true;
  OnStartChecking();
}

// Does nothing before the start or once the condition is reached, so a checker that is reached
// must have ended its own listening by then. The callbacks are dropped first, so that nothing more
// is told while stopping.
void LiveOpsConditionCheckerBase::StopChecking() {
  if (!_isStarted || _isReady) return;
  Initialize({}, {});
  OnStopChecking();
}

void LiveOpsConditionCheckerBase::OnConditionReached() {
  _isReady = true;
  _progressChanged = nullptr;
  // Takes the callback out before calling it, so it runs at most once, and it stays alive while it
  // runs even if the member is set anew. No member is touched after the call.
  if (const auto reached = std::exchange(_conditionReached, nullptr)) reached();
}

void LiveOpsConditionCheckerBase::OnProgressChanged() const {
  if (_progressChanged) _progressChanged();
}

// Several ----------------------------------------------------------------------------------------

void AggregateConditionChecker::OnStartChecking() {
  // One more than there are: some are reached while the others are still to be started.
  _waiting = _checkers.size() + 1;
  // The parts share the aggregate's target and current, and are started from last to first. Each
  // must get its callbacks before it starts, as it may be reached during the start.
  for (auto checker = _checkers.rbegin(); checker != _checkers.rend(); ++checker) {
    (*checker)->Initialize([this] { OnProgressChanged(); }, [this] { OnPartReached(); });
    (*checker)->StartChecking(Target(), Current());
  }
  // Gives back the extra one. With two parts the count begins at 3; if one is reached at once it
  // falls to 2, here to 1, and to 0 when the other follows. With no parts it falls from 1 to 0
  // here, and the whole is reached at once.
  OnPartReached();
}

void AggregateConditionChecker::OnPartReached() {
  if (--_waiting == 0) OnConditionReached();
}

void AggregateConditionChecker::OnStopChecking() {
  // Parts already reached ignore this by the check in StopChecking.
  for (const auto& checker : _checkers) checker->StopChecking();
}

// One each ---------------------------------------------------------------------------------------

namespace {

// A moment; at once when there is none.
class LiveOpsTimeConditionChecker : public LiveOpsConditionCheckerBase {
 public:
  LiveOpsTimeConditionChecker(TimerBehaviour& timers, std::optional<engine::DateTime> targetDate)
      : _timers(timers), _targetDate(targetDate) {}

 protected:
  void OnStartChecking() override {
    if (!_targetDate) return OnConditionReached();
    // The timer is held in a member because dropping it is how OnStopChecking ends the wait.
    _timer = _timers.SetupTimer(*_targetDate, [this] { OnConditionReached(); });
  }
  void OnStopChecking() override { _timer.reset(); }

 private:
  TimerBehaviour& _timers;
  std::optional<engine::DateTime> _targetDate;
  TimerBehaviour::Timer _timer;
};

class LiveOpsSessionConditionChecker : public LiveOpsConditionCheckerBase {
 public:
  explicit LiveOpsSessionConditionChecker(ILiveOpsAppStateSender& game) : _game(game) {}

 protected:
  void OnStartChecking() override {
    // Takes the game's number once at the start; after that OnSessionChanged counts up by itself.
    // With a target of 5 and a number of 3, the first signal gives 4 and tells progress, the
    // second gives 5 and is the end.
    Current().sessions_since_install = _game.SessionNumber();
    if (IsReached()) return OnConditionReached();
    _game.SessionChanged.Add<&LiveOpsSessionConditionChecker::OnSessionChanged>(this);
    OnProgressChanged();
  }
  void OnStopChecking() override {
    _game.SessionChanged.Remove<&LiveOpsSessionConditionChecker::OnSessionChanged>(this);
  }

 private:
  bool IsReached() const {
    return Current().sessions_since_install >= Target().sessions_since_install;
  }
  void OnSessionChanged() {
    ++Current().sessions_since_install;
    if (!IsReached()) return OnProgressChanged();
    // Unsubscribes before the condition is marked as reached, because StopChecking does nothing
    // afterwards and the subscription would remain.
    OnStopChecking();
    OnConditionReached();
  }

  ILiveOpsAppStateSender& _game;
};

class LiveOpsLevelsNeedConditionChecker : public LiveOpsConditionCheckerBase {
 public:
  explicit LiveOpsLevelsNeedConditionChecker(ILiveOpsAppStateSender& game) : _game(game) {}

 protected:
  void OnStartChecking() override {
    if (Count()) return OnConditionReached();
    _game.NotLiveOpsLevelComplete.Add<&LiveOpsLevelsNeedConditionChecker::OnLevelComplete>(this);
  }
  void OnStopChecking() override {
    _game.NotLiveOpsLevelComplete.Remove<&LiveOpsLevelsNeedConditionChecker::OnLevelComplete>(this);
  }

 private:
  // Also writes the game's count into current, so each call brings it up to date. The number is
  // read anew every time rather than counted up as for sessions.
  bool Count() const {
    Current().levels_need = _game.LevelsComplete();
    return Current().levels_need >= Target().levels_need;
  }
  void OnLevelComplete() {
    if (!Count()) return OnProgressChanged();
    OnStopChecking();
    OnConditionReached();
  }

  ILiveOpsAppStateSender& _game;
};

// The tutorial's end while this waits; who has seen it before does not count.
class LiveOpsTutorialConditionChecker : public LiveOpsConditionCheckerBase {
 public:
  explicit LiveOpsTutorialConditionChecker(ILiveOpsAppStateSender& game) : _game(game) {}

 protected:
  void OnStartChecking() override {
    // Current may already hold the mark that OnTutorialComplete sets; then there is nothing to
    // wait for.
    if (Target().after_completing_tutorial && Current().after_completing_tutorial)
      return OnConditionReached();
    _game.TutorialComplete.Add<&LiveOpsTutorialConditionChecker::OnTutorialComplete>(this);
  }
  void OnStopChecking() override {
    _game.TutorialComplete.Remove<&LiveOpsTutorialConditionChecker::OnTutorialComplete>(this);
  }

 private:
  void OnTutorialComplete() {
    OnStopChecking();
    // Marked before the condition is told, so that the callback already finds it in current.
    Current().after_completing_tutorial = true;
    OnConditionReached();
  }

  ILiveOpsAppStateSender& _game;
};

}  // namespace

// Makes a checker just for what the target asks: an empty date, a false flag or a number of 0 or
// less adds none. A target that asks nothing gives an empty list.
LiveOpsConditionCheckers MakeConditionCheckers(const LiveopsEventConditionsMeta& target,
                                               const engine::DateTime& installDate,
                                               ILiveOpsAppStateSender& game,
                                               TimerBehaviour& timers) {
  LiveOpsConditionCheckers checkers;
  if (!target.start_date.empty())
    checkers.push_back(
        std::make_unique<LiveOpsTimeConditionChecker>(timers, target.GetStartDate()));
  if (target.after_completing_tutorial)
    checkers.push_back(std::make_unique<LiveOpsTutorialConditionChecker>(game));
  // Counts whole days from the date of installation, at the hour when events start, so the time of
  // day of the installation does not matter: installed on 10 May at 18:30 with 2 days to wait, the
  // moment is 12 May at that hour.
  if (target.days_since_install > 0)
    checkers.push_back(std::make_unique<LiveOpsTimeConditionChecker>(
        timers, installDate.Date()
                    .AddSeconds(LiveOpsConstants::EventStartHour * 3600)
                    .AddDays(target.days_since_install)));
  if (target.sessions_since_install > 0)
    checkers.push_back(std::make_unique<LiveOpsSessionConditionChecker>(game));
  if (target.levels_need > 0)
    checkers.push_back(std::make_unique<LiveOpsLevelsNeedConditionChecker>(game));
  return checkers;
}

}  // namespace liveops
