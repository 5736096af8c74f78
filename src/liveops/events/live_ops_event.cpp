/*
 * Takes one event from waiting to its end and saves its progress on the way. Bits gather in
 * _initState through AddInitState; they come from the condition checker, from callers and from
 * InitializeData, which loads each package by way of CheckOnce. Once ReadyToStart is complete,
 * SetState starts the event, and OnStarted fixes its dates and the segment. The levels depend on
 * that segment, so they are looked at only afterwards. UpdateState, CheckWin and CatchUp decide
 * the end, again through SetState, which reports, saves and tells the listeners.
 */
#include "liveops/events/live_ops_event.h"

#include <algorithm>

#include "core/util/screen_utils.h"
#include "liveops/content/live_ops_resource_manager.h"
#include "liveops/content/live_ops_time_manager.h"
#include "liveops/events/event_states.h"
#include "liveops/events/live_ops_analytics.h"
#include "liveops/events/live_ops_event_screens.h"
#include "liveops/events/live_ops_stage_based_event.h"
#include "ui/windows/ui_scene_settings.h"

namespace liveops {

using Time = LiveOpsTimeManager;

// Keeps a reference to `data`, which must outlive the event. _implementation is made while
// _initState and _validatedResources, declared after it, are not set up yet, so Make must not read
// them.
LiveOpsEvent::LiveOpsEvent(LiveOpsEventConfig config, LiveOpsEventProgress progress,
                           LiveOpsConditionCheckers checkers,
                           const LiveOpsEventInitializationData& data)
    : _config(std::move(config)),
      _progress(std::move(progress)),
      _checker(std::move(checkers)),
      _data(data),
      _implementation(LiveOpsStageBasedEvent::Make(*this)) {
  _checker.Initialize([this] { SaveProgress(); }, [this] { AddInitState(Bits::pass_conditions); });
}

LiveOpsEvent::~LiveOpsEvent() { _checker.StopChecking(); }

engine::DateTime LiveOpsEvent::StartDate() const {
  return Time::FromLiveopsLong(_progress.StartTimeLong);
}
engine::DateTime LiveOpsEvent::FinishDate() const {
  return Time::FromLiveopsLong(_progress.FinishTimeLong);
}
bool LiveOpsEvent::IsUiTimeFinished() const { return GetUiFinishTime() < Time::Now(); }

void LiveOpsEvent::SaveProgress() { _data.ProgressCollection.SetProgress(Id(), _progress); }

// On its way to the player -----------------------------------------------------------------------

// Whoever is told may add more bits in here: he has told then of how it stands.
void LiveOpsEvent::AddInitState(Bits bits) {
  // With pass_conditions (4) added, 136 becomes 140, which is ReadyToStart, and the event starts.
  // Without a new bit nobody is told again.
  const Bits before = _initState, now = before | bits;
  if (now == before) return;
  _initState = now;
  if (HasFlagFast(now, Bits::ReadyToStart) && State() == LiveOpsEventState::Idle)
    SetState(LiveOpsEventState::Started);
  // SetState may have led to a nested call that added more. That call has told States the newer
  // bits already, and `now` would be out of date.
  if (_initState == now) {
    if (IsInitialized()) SetCustomValue(LiveOpsEventProgress::WasInitialized);
    _data.States.OnInitStateChanged(_config, _progress.Segment, now);
  }
  constexpr Bits Looks = Bits::validate_res | Bits::validate_local;
  // Compares this call's own two values, so the step to both bits is seen once, even with nested
  // calls.
  if (HasFlagFast(now, Looks) && !HasFlagFast(before, Looks)) _data.InitializeEventData(*this);
  _data.InitializationChanged(*this, now, before);
}

void LiveOpsEvent::StartChecking() {
  if (!_checker.IsStarted()) _checker.StartChecking(_config.GetConditionsMeta(), _progress.Current);
  // Conditions may hold already, so the checker is asked here as well as heard through its
  // callback.
  if (_checker.IsReady()) AddInitState(Bits::pass_conditions);
}

bool LiveOpsEvent::InitializeData() {
  if (HasFlagFast(_initState, Bits::Data)) return IsInitialized();
  // Until the event starts, its progress is made anew, so that Target follows the present config;
  // later the player's progress must stay.
  if (State() == LiveOpsEventState::Idle)
    _progress = LiveOpsEventProgress::GetStartProgress(_config);
  Bits checked = CheckOnce(Bits::validate_local, LiveOpsResourceType::Localization,
                           &LiveOpsEvent::LoadLocalization);
  checked = checked | CheckBanner();
  checked = checked | CheckResources();
  // Which levels there are depends on the player, as he is when the event starts.
  if (HasFlagFast(_initState, Bits::ReadyToStart))
    checked = checked | CheckOnce(Bits::validate_levels, LiveOpsResourceType::LevelsPack,
                                  &LiveOpsEvent::LoadLevels);
  // These bits may be the ones that complete ReadyToStart. Then the event starts in here, after
  // the levels were passed over above, and it takes another call to look at them.
  AddInitState(checked);
  return IsInitialized();
}

PackId LiveOpsEvent::PackageOf(LiveOpsResourceType type) const {
  return _config.GetPackId(type).value_or(PackId{type});
}

// A bit that is set means that the content is loaded and in use, so its package is left out. With
// 48 (validate_res and validate_local) only the levels remain, and the banner if it has a package
// of its own.
std::vector<PackId> LiveOpsEvent::GetAllowedToUpdatePacks() const {
  std::vector<PackId> packages;
  const auto add = [&](Bits bit, LiveOpsResourceType type) {
    if (!HasFlagFast(_initState, bit)) packages.push_back(PackageOf(type));
  };
  if (_config.banner_pack) add(Bits::validate_banner, LiveOpsResourceType::Banner);
  add(Bits::validate_res, LiveOpsResourceType::ResourcePack);
  add(Bits::validate_local, LiveOpsResourceType::Localization);
  add(Bits::validate_levels, LiveOpsResourceType::LevelsPack);
  return packages;
}

// What was found to be good or bad stays so until there is a newer version.
LiveOpsEvent::Bits LiveOpsEvent::CheckOnce(Bits bit, LiveOpsResourceType type,
                                           Bits (LiveOpsEvent::*check)()) {
  if (HasFlagFast(_initState, bit)) return Bits::None;
  // A banner without its own package comes out of the resource pack, so that pack's version
  // decides whether to look again.
  const PackId package = type == LiveOpsResourceType::Banner && !_config.banner_pack
                             ? PackageOf(LiveOpsResourceType::ResourcePack)
                             : PackageOf(type);
  const std::string version = _data.ResourceManager.GetResourceVersion(package);
  const auto known = _validatedResources.find(type);
  if (known != _validatedResources.end() && known->second == version) return Bits::None;
  const Bits result = (this->*check)();
  if (result == Bits::None) _data.ResourceManager.RemoveDamaged(package);
  // Read again, because removal may change the version. Were the old one noted, the next call
  // would find a difference and repeat the failed check.
  _validatedResources[type] = _data.ResourceManager.GetResourceVersion(package);
  return result;
}

LiveOpsEvent::Bits LiveOpsEvent::CheckBanner() {
  if (!HasFlagFast(_initState, Bits::download_banner)) return Bits::None;
  return CheckOnce(Bits::validate_banner, LiveOpsResourceType::Banner, &LiveOpsEvent::LoadBanner);
}

LiveOpsEvent::Bits LiveOpsEvent::CheckResources() {
  return CheckOnce(Bits::validate_res, LiveOpsResourceType::ResourcePack,
                   &LiveOpsEvent::LoadResources);
}

LiveOpsEvent::Bits LiveOpsEvent::LoadLocalization() {
  LocalizationSettings = _data.ResourceManager.LoadLocalization(_config.localization->id);
  if (LocalizationSettings) return Bits::validate_local;
  ReportContent("wrong_localization");
  return Bits::None;
}

LiveOpsEvent::Bits LiveOpsEvent::LoadResources() {
  BundleData = _data.ResourceManager.LoadBundleData(_config.resource_pack->id);
  if (BundleData) return Bits::validate_res;
  ReportContent("wrong_resources");
  return Bits::None;
}

// Out of its own package, or else one of the event's windows.
LiveOpsEvent::Bits LiveOpsEvent::LoadBanner() {
  Bits found = Bits::None;
  if (_config.banner_pack) {
    Banner = _data.ResourceManager.LoadBanner(_config.banner_pack->id);
  } else {
    // This notes the resources as checked, so the CheckResources that follows in InitializeData
    // yields None; their bit gets out only through `found`.
    found = CheckResources();
    // Banner shares ownership with BundleData, so the bundle lives as long as the banner. A
    // template that is not there leaves Banner null.
    if (BundleData && BundleData->UiScreenSettings)
      Banner = {BundleData, BundleData->UiScreenSettings->GetTemplate<LiveOpsBannerViewBase>(
                                core::ScreenUtils::IsTablet())};
  }
  if (Banner) return found | Bits::validate_banner;
  const std::string type = _data.AppStateSender.GetBannerType();
  ReportContent("wrong_banner" + (type.empty() ? "" : "_type_" + type));
  // If the resources were found good, their bit still counts, and since the result is then not
  // None, CheckOnce keeps the package.
  return found;
}

LiveOpsEvent::Bits LiveOpsEvent::LoadLevels() {
  auto problem = _implementation->Initialize();
  if (!problem) problem = AskForLevelPack();
  if (!problem) return Bits::validate_levels;
  ReportContent(*problem);
  return Bits::None;
}

// The game is asked once for each version.
std::optional<std::string> LiveOpsEvent::AskForLevelPack() {
  // For id 7 the key looks like "72026-05-02T00:00:00Z". It lies in the saved progress, so the
  // answer outlasts a restart, and a new updated_at means asking again.
  const std::string key = std::to_string(_config.level_pack->id) + _config.level_pack->updated_at;
  // A key without a value says that the pack was found good.
  if (const auto* known = _progress.GetCustomValue(key))
    return known->Value && !known->Value->empty() ? known->Value : std::nullopt;
  const auto problem = _data.AppStateSender.ValidateLevelPack();
  SetCustomValue(key, problem);
  return problem;
}

void LiveOpsEvent::ReportContent(const std::string& problem) const {
  LiveOpsAnalytics::LiveOpsValidationError(_config, FailReason::content, problem);
}

// Playing ----------------------------------------------------------------------------------------

void LiveOpsEvent::SetLevelProgress(const std::string& levelId, float progress) {
  if (_implementation->SetLevelProgress(levelId, progress)) SaveProgress();
}

void LiveOpsEvent::SetLevelComplete(const std::string& levelId) {
  SetLevelProgress(levelId, 1);
  UpdateState(false);
}

bool LiveOpsEvent::UpdateState(bool allowFinish) {
  if (State() != LiveOpsEventState::Started) return false;
  // Winning goes before the clock, so a last level solved after FinishDate still wins. The levels
  // must be loaded for it, hence IsInitialized.
  if (IsInitialized() && CheckWin()) return true;
  if (Time::Now() < FinishDate()) return false;
  // The game may have been closed with a level open, and what it needs is still to be looked at.
  const bool isLastChance = IsCustomValue(LiveOpsEventProgress::WasInitialized) &&
                            _implementation->IsLastChance() && !IsUiTimeFinished();
  if (isLastChance && !allowFinish) return false;
  _progress.ActualFinishTimeLong = _progress.FinishTimeLong;
  // At stage 0 with 5 percent done the event is Lost; with 0 percent it is Missed.
  const bool hasPlayed = _progress.EventStage != 0 || _implementation->CompletePercent() != 0;
  SetState(hasPlayed ? LiveOpsEventState::Lost : LiveOpsEventState::Missed);
  return true;
}

bool LiveOpsEvent::CheckWin() {
  if (!_implementation->CheckWinCondition()) return false;
  // Set before SetState, which saves and tells, so that the time goes along with the state.
  _progress.ActualFinishTimeLong = Time::ToLiveOpsLong(Time::Now());
  SetState(LiveOpsEventState::Won);
  return true;
}

void LiveOpsEvent::StageFinished(int finishedStage) {
  // Stages count from 0: when stage 0 is finished, stage 1 is being played.
  _progress.EventStage = finishedStage + 1;
  SaveProgress();
}

// The order counts: progress is loaded, what was missed is added, and then the win is judged.
// CheckWin is called directly, so neither a missing bit nor the clock stands in the way.
void LiveOpsEvent::CatchUp() {
  if (State() != LiveOpsEventState::Started) return;
  _implementation->LoadProgress();
  _data.CatchUp(*this);
  CheckWin();
}

// The state changes first, so callbacks already see it and a repeated call ends at once. OnStarted
// fills in dates and segment before they are saved and told.
void LiveOpsEvent::SetState(LiveOpsEventState state) {
  if (state == State()) return;
  _progress.State = state;
  if (state == LiveOpsEventState::Started) OnStarted();
  // Relies on the order of the enum's numbers: Lost 30, Won 40 and Missed 50 are ends. Those other
  // than Won are reported as a timeout.
  if (state > LiveOpsEventState::Started)
    LiveOpsAnalytics::LiveOpsFinish(
        _config, state == LiveOpsEventState::Won ? FinishReason::win : FinishReason::timeout,
        _progress.EventStage, _progress.Segment);
  SaveProgress();
  _data.StateChanged(*this, state);
}

void LiveOpsEvent::OnStarted() {
  // Time runs from the config's date where there is one. With a start at 07:00 and a duration of
  // 86400, a player who joins at 12:00 has 19 hours left.
  const engine::DateTime start = _config.GetStartDate().value_or(Time::Now());
  _progress.StartTimeLong = Time::ToLiveOpsLong(start);
  _progress.FinishTimeLong = Time::ToLiveOpsLong(start.AddSeconds(_config.duration));
  // A negative segment, such as -5, becomes 0.
  _progress.Segment = std::max(0, _data.AppStateSender.GetContentSegment());
  LiveOpsAnalytics::LiveOpsStart(_config, _progress.Segment);
  _data.States.OnStarted(_config, _progress);
}

bool LiveOpsEvent::ApplyReward() {
  auto rewards = _implementation->GetAvailableReward();
  if (!rewards) return false;
  _data.ApplyReward(Id(), *rewards);
  _progress.NotVisitedReward = std::move(rewards);
  SaveProgress();
  return true;
}

bool LiveOpsEvent::VisitReward() {
  if (!_progress.NotVisitedReward) return false;
  _progress.NotVisitedReward.reset();
  SaveProgress();
  return true;
}

bool LiveOpsEvent::SetCustomValue(const std::string& key, std::optional<std::string> value) {
  const bool isChanged = _progress.SetCustomValue(key, std::move(value));
  if (isChanged) SaveProgress();
  return isChanged;
}

bool LiveOpsEvent::AddOnBoardingStep(const std::string& step) {
  std::vector<std::string>& steps = _progress.CompletedOnBoardingSteps;
  if (std::ranges::find(steps, step) != steps.end()) return false;
  LiveOpsAnalytics::LiveOpsOnBoarding(_config, step, _progress.Segment);
  steps.push_back(step);
  SaveProgress();
  return true;
}

void LiveOpsEvent::SetSegment(int segment) {
  // The report gets the segment that is being left, so it must come before the assignment.
  LiveOpsAnalytics::LiveOpsSegmentChanged(_config, _progress.Segment);
  _progress.Segment = segment;
  SaveProgress();
}

bool LiveOpsEvent::Merge(const ILiveOpsProgressCollection& other,
                         const LiveOpsEventProgress& progress) {
  const bool isMerged = _progress.Merge(progress);
  // OnMerge stands first so that it is called even when _progress has changed; behind !isMerged it
  // would be skipped then.
  if (!_implementation->OnMerge(other) && !isMerged) return false;
  SaveProgress();
  UpdateState(false);
  return true;
}

}  // namespace liveops
