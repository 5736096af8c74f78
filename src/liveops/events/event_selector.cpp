#include "liveops/events/event_selector.h"

#include <algorithm>

#include "liveops/content/live_ops_resource_manager.h"
#include "liveops/content/live_ops_time_manager.h"

namespace liveops {

using Time = LiveOpsTimeManager;

namespace {

// Without conditions an event is as welcome as the best of the others.
int PriorityOf(const LiveOpsEventConfig& event) {
  int priority = 0;
  for (const LiveOpsCondition& condition : event.GetConditions())
    if (condition.IsReal) priority = std::max(priority, static_cast<int>(condition.ConditionType));
  return priority != 0 ? priority
                       : static_cast<int>(LiveOpsConditionType::after_completing_tutorial);
}

// Of two that only wait for their day, the one with the earlier day goes first.
bool IsBetter(const LiveOpsEventConfig& event, const LiveOpsEventConfig& best) {
  const int priority = PriorityOf(event), highest = PriorityOf(best);
  if (priority != highest) return priority > highest;
  if (priority != static_cast<int>(LiveOpsConditionType::start_date)) return false;
  const auto start = event.GetStartDate(), bestStart = best.GetStartDate();
  return !bestStart || (start && *start < *bestStart);
}

// The clock was wrong when it began, or is now. The event waits until its time comes.
bool IsFarAhead(const LiveOpsEventProgress& progress) {
  constexpr double MostDaysAhead = 14;
  return Time::FromLiveopsLong(progress.StartTimeLong) > Time::Now().AddDays(MostDaysAhead);
}

}  // namespace

// The list ----------------------------------------------------------------------------------------

void EventSelector::Rebuild(const LiveOpsConfig& config) {
  _services.Rules.UpdateIsOldUser();
  _isUpdating = true;
  for (const Event& event : _selectable) event->StopChecking();
  while (!_selectable.empty()) Remove(_selectable.back());

  if (_services.Current.Get())
    KeepCurrent(config);
  else if (_services.Common->CurrentEventId > 0)
    Restore(config);
  if (!_services.Current.Get()) ForgetEarlyEnds(config);
  for (const LiveOpsEventConfig& event : config.content) AddCandidate(event);

  std::vector<LiveOpsEventConfig> downloads;
  for (const Event& event : _selectable) downloads.push_back(event->Config());
  _services.Events.ResourceManager.DownloadDependencies(downloads);
  // Who is ready says so in here.
  for (const Event& event : std::vector(_selectable)) event->StartChecking();
  _isUpdating = false;
  SelectEvent();
}

// A clock that ran ahead has ended events whose time is not over yet: they go on. One that seems to
// end some hours later may have ended in another time zone.
void EventSelector::ForgetEarlyEnds(const LiveOpsConfig& config) {
  const std::vector<LiveOpsFinishedEvent> all = _services.Common->FinishedEvents;
  for (const LiveOpsFinishedEvent& finished : all) {
    const LiveOpsEventConfig* event = config.Find(finished.Id);
    if (!event || event->start_event || finished.State == LiveOpsEventState::Won) continue;
    const auto start = event->GetStartDate();
    const auto end = _services.Rules.EndedAt(finished);
    const int duration = event->duration - std::max(0, event->duration_min);  // a new player's
    if (!start || Time::Now() > start->AddSeconds(duration) ||
        (end && *end < Time::Now().AddDays(1)))
      continue;
    _services.Rules.Reopen(event->id);
  }
}

// The event goes on as it began, also when it is no longer listed.
void EventSelector::KeepCurrent(const LiveOpsConfig& config) {
  const Event& current = _services.Current.Shared();
  const LiveOpsEventConfig* newer = config.Find(current->Id());
  if (newer && IsValid(*newer)) current->UpdateConfig(*newer);
  _selectable.push_back(current);
}

// The event that was there when the game was closed. Without a record the player has not seen it.
void EventSelector::Restore(const LiveOpsConfig& config) {
  const LiveOpsEventConfig* event = config.Find(_services.Common->CurrentEventId);
  if (!event || !event->Problem().empty() || _services.Common->IsEventFinished(event->id)) return;
  auto progress = _services.Events.ProgressCollection.GetProgress<LiveOpsEventProgress>(event->id);
  if (!progress || IsFarAhead(*progress) || progress->IsCustomValue(LiveOpsEventProgress::Finished))
    return;
  const auto restored = std::make_shared<LiveOpsEvent>(
      *event, std::move(*progress), LiveOpsConditionCheckers(), _services.Events);
  if (!IsSelectableByTime(*restored)) return;
  _selectable.push_back(restored);
  SetCurrent(restored);
}

void EventSelector::AddCandidate(const LiveOpsEventConfig& config) {
  const bool isKept = _services.Current.Id() == config.id;
  if (isKept || !IsValid(config) || _services.Common->IsEventFinished(config.id)) return;
  auto progress =
      _services.Events.ProgressCollection.GetProgress<LiveOpsEventProgress>(config.id).value_or(
          LiveOpsEventProgress::GetStartProgress(config));
  if (IsFarAhead(progress) || !_services.Rules.IsSelectableByTime(config, progress)) return;
  if (config.start_event &&
      !_services.Rules.IsStartEventPossible(config, progress, _services.Current.Id()))
    return;
  progress.Target = config.GetConditionsMeta();
  auto checkers = MakeConditionCheckers(progress.Target, _services.Common->InstallDate(),
                                        _services.Events.AppStateSender, _services.Timers);
  _selectable.push_back(std::make_shared<LiveOpsEvent>(config, std::move(progress),
                                                       std::move(checkers), _services.Events));
}

bool EventSelector::IsValid(const LiveOpsEventConfig& config) {
  const std::string problem = config.Problem();
  if (problem.empty()) return true;
  LiveOpsAnalytics::LiveOpsValidationError(config, FailReason::config_error, problem);
  return false;
}

bool EventSelector::IsSelectableByTime(LiveOpsEvent& event) {
  if (_services.Rules.IsOver(event.Config(), event.Progress())) event.CatchUp();
  return _services.Rules.IsSelectableByTime(event.Config(), event.Progress());
}

LiveOpsEvent* EventSelector::Find(int id) const {
  const auto found = std::ranges::find(_selectable, id, &LiveOpsEvent::Id);
  return found == _selectable.end() ? nullptr : found->get();
}

// Whoever is in the middle of telling something must be there until he has told it.
void EventSelector::Remove(const Event& event) {
  _services.Host.Start(KeepForThisFrame(event));
  std::erase(_selectable, Event(event));
}

engine::Routine EventSelector::KeepForThisFrame(Event /*event*/) { co_await engine::EndOfFrame(); }

// The choice --------------------------------------------------------------------------------------

void EventSelector::SelectEvent() {
  if (_isUpdating) return;
  // Whoever hears that another event is over may ask for the next one himself.
  const Event event = _services.Current.Get() ? nullptr : GetPriorityEvent();
  if (event && !_services.Current.Get()) {
    SetCurrent(event);
    // Its packages go before those of the others.
    if (!HasFlagFast(event->InitState(), InitState::download_packs))
      _services.Events.ResourceManager.DownloadDependencies(event->Config(), true);
  }
  _services.Current.TryToInitialize();
}

EventSelector::Event EventSelector::GetPriorityEvent() {
  Event best;
  const std::vector<Event> all = _selectable;
  for (auto at = all.rbegin(); at != all.rend(); ++at) {
    const Event& event = *at;
    const bool isReady = HasFlagFast(event->InitState(), InitState::pass_conditions);
    EventRules& rules = _services.Rules;
    if (_services.Common->IsEventFinished(event->Id()) || !IsSelectableByTime(*event)) {
      Remove(event);
    } else if (event->IsStartEvent()) {
      // Nothing comes before it.
      if (rules.IsStartEventPossible(event->Config(), event->Progress(), _services.Current.Id()))
        return isReady ? event : nullptr;
      Remove(event);
    } else if (isReady && (!best || IsBetter(event->Config(), best->Config()))) {
      best = event;
    }
  }
  return best;
}

void EventSelector::SetCurrent(Event event) {
  const Event old = _services.Current.Shared();
  if (old && old != event) Remove(old);
  _services.Current.Set(std::move(event));
}

void EventSelector::SetEventFinished() {
  const Event event = _services.Current.Shared();
  if (!event) return;
  const bool isBannerShown = event->IsCustomValue(LiveOpsEventProgress::BannerShown);
  _services.Events.States.OnFinished(
      event->Config(), isBannerShown ? AMessageFinished::hidden : AMessageFinished::skipped,
      event->SegmentId());
  _services.Rules.SetFinished(event->Config(), event->Progress());
  SetCurrent(nullptr);
}

void EventSelector::SkipOverdue() {
  const Event event = _services.Current.Shared();
  if (!event || event->IsInitialized()) return;
  _services.Rules.UpdateIsOldUser();
  if (!IsSelectableByTime(*event)) SetCurrent(nullptr);
}

}  // namespace liveops
