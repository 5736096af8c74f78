/*
 * Shows an event's levels on a map, and after a win moves the map on from the old state to the new
 * one. What is drawn and played comes from _levels, a copy taken from the event. When a win is
 * new, OnShow sets that copy back by one level and builds the map from it; ShowWin later takes the
 * real state and animates the difference. The copy has to be taken before CreateMap, and the map
 * made before FillProgress and ShowCard, which go by its counts.
 */
#include "liveops/screens/map/live_ops_map_screen_vc.h"

#include <algorithm>

#include "liveops/events/live_ops_stage_based_event.h"

namespace liveops {

using engine::Tween;

// The map as it stands ----------------------------------------------------------------------------

void LiveOpsMapScreenVc::OnInit() {
  _map->LevelClicked.Add(this, [this](engine::Node& button) { PlayLevel(button); });
}

void LiveOpsMapScreenVc::OnShow() {
  const bool isWon = Settings().OpenPlacement == LiveOpsScreenPlacement::WinScreen;
  TakeLevels(false);
  // The first copy is the true state and serves to count the solved levels. With none solved there
  // is nothing to set back, and TakeLevels(true) would reach before the first level.
  const bool isWinNew = Current() > 0 && (isWon || IsRewardPending());
  TakeLevels(isWinNew);
  CreateMap();
  FillProgress();
  ShowCard();
  _map->GoToLevel(std::min(Current(), _map->LevelsCount() - 1));
  // The popup comes first; the win follows from its callback, unless CheckEventLost(true) holds.
  if (IsRewardPending())
    OpenRewardPopup([this] {
      if (!CheckEventLost(true)) Start(ShowWin());
    });
  else if (isWinNew)
    Start(ShowWin());
  else if (IsTutorialNew())
    OpenTutorialIfNew();
  else
    ShowPreview();
}

// Setting back needs at least one solved level. With 4 solved, Current() is 4: index 4 becomes
// Locked and index 3 Unlocked without progress, so Current() then gives 3. With all solved, only
// the last one changes.
void LiveOpsMapScreenVc::TakeLevels(bool isBeforeWin) {
  _levels = Event().Implementation().GetAllLevels();
  if (!isBeforeWin) return;
  const auto next = _levels.begin() + Current();
  if (next != _levels.end()) next->State = LiveOpsLevelState::Locked;
  std::prev(next)->State = LiveOpsLevelState::Unlocked;
  std::prev(next)->Progress = 0;
}

int LiveOpsMapScreenVc::Current() const {
  const auto isOpen = [](const auto& level) { return level.State != LiveOpsLevelState::Complete; };
  return static_cast<int>(std::ranges::find_if(_levels, isOpen) - _levels.begin());
}

void LiveOpsMapScreenVc::CreateMap() {
  const LiveOpsStageBasedEvent& event = Event().Implementation();
  MapBuildSettings settings;
  // Empty stages are left out, so the map's stage indexes count only those with levels.
  for (int stage = 0; stage < event.StagesCount(); ++stage)
    if (const auto levels = event.GetLevels(stage); !levels.empty())
      settings.LevelsByStage.push_back(static_cast<int>(levels.size()));
  for (const LiveOpsLevel& level : _levels)
    for (const LiveOpsRewardItem& reward :
         event.GetAvailableReward(level.LevelNum).value_or(LiveOpsStageBasedEvent::Rewards()))
      if (reward.Type == LiveOpsRewardType::Medal)
        settings.Medals[level.LevelNum] = Controller().GetSprite(reward);
  _medals = settings.Medals;
  _map->CreateMap(settings);
}

void LiveOpsMapScreenVc::FillProgress() {
  for (int i = 0; i < _map->LevelsCount(); ++i) {
    const LiveOpsLevel& level = _levels[std::size_t(i)];
    const MapLevelStateType state = ToMapType(level.State);
    _map->Level(i).SetState(state, state == MapLevelStateType::Current ? level.Progress : 0);
  }
  const int reached = std::min(Current(), _map->LevelsCount() - 1);
  _map->Way().SetThread(static_cast<float>(reached));
  // This goes by the copy that may be set back, so a bridge just reached is still locked and
  // ShowWin can open it.
  for (int i = 0; i < _map->StageOf(reached); ++i) _map->Bridge(i)->SetUnlocked();
}

void LiveOpsMapScreenVc::ShowCard() {
  const int last = _map->LevelsCount() - 1;
  std::vector<MapStages::Stage> stages(std::size_t(_map->StageOf(last)) + 1);
  for (int i = 0; i <= last; ++i) {
    const LiveOpsLevel& level = _levels[std::size_t(i)];
    MapStages::Stage& stage = stages[std::size_t(_map->StageOf(i))];
    stage.Levels.push_back(level);
    if (const auto medal = _medals.find(level.LevelNum); medal != _medals.end())
      stage.Medal = medal->second;
  }
  if (ShowFittingCard()) _wideCard->Get<MapStages>()->SetStages(stages);
  const int stage = _map->StageOf(std::min(Current(), last));
  _stageStitches->SetLevels(stages[std::size_t(stage)].Levels);
}

void LiveOpsMapScreenVc::OnOrientationChanged(ui::LumoScreenOrientation orientation) {
  LiveOpsEventScreen::OnOrientationChanged(orientation);
  if (!_levels.empty()) ShowCard();
}

void LiveOpsMapScreenVc::ShowPreview() {
  constexpr float Delay = 0.2f;
  auto* preview = Preview();
  if (!preview || Current() >= _map->LevelsCount()) return;
  preview->SetData(_levels[std::size_t(Current())], _map->Content(),
                   _map->Level(Current()).Owner());
  preview->ChangeView(false);
  preview->HideAnimation(false);
  preview->ShowAnimation(true, Delay);
}

void LiveOpsMapScreenVc::PlayLevel(engine::Node& button) {
  if (IsSubscribed()) Play(_levels[std::size_t(Current())], button);
}

// After a win -------------------------------------------------------------------------------------

engine::Routine LiveOpsMapScreenVc::ShowWin() {
  constexpr float ThreadSeconds = 0.6f;
  const std::function canBegin = [this] { return IsSubscribed(); };
  Tween step;
  // Holds step by reference, so one condition serves each tween put into it later.
  const std::function isOver = [&step] { return !step.IsActive(); };

  co_await engine::Until(canBegin);
  const int solved = Current();
  // Where OnShow set the copy back, solved is the index of the level just won.
  TakeLevels(false);
  if (Current() == solved) co_return;  // what he got was not for a level
  Unsubscribe();
  _manager->OnEscape = {};
  ShowCard();
  step = _map->Level(solved).SewOn();
  co_await engine::Until(isOver);

  if (const int next = Current(); next < _map->LevelsCount()) {
    // With stages of 20 levels, next 20 lies in stage 1 and gives bridge 0; next 5 gives -1, for
    // which Bridge() returns null and the map only scrolls.
    const int bridge = _map->StageOf(next) - 1;
    const MapStageBridge* ahead = _map->Bridge(bridge);
    step = ahead && !ahead->IsUnlocked() ? _map->Unlock(bridge) : _map->ScrollToLevel(next);
    co_await engine::Until(isOver);
    step = Tween::Value(this, _map->Way().Thread(), static_cast<float>(next), ThreadSeconds,
                        [this](float level) { _map->Way().SetThread(level); })
               .Ease(engine::Ease::OutSine);
    co_await engine::Until(isOver);
    step = _map->Level(next).Open();
    co_await engine::Until(isOver);
    ShowPreview();
  }
  SubscribeAgain();
}

}  // namespace liveops
