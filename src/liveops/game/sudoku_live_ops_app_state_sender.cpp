/*
 * Answers what the events ask about the player and takes a level from a request to its start.
 * RequestLevelStart describes the level, then either offers the saved game through Ask or gets a
 * puzzle from PuzzleOf. Both ways end in StartGame, which fills the cross-scene data and then
 * calls the start controller. The locker ties a puzzle to an event and level number, so a level
 * that is asked for again keeps its puzzle.
 */
#include "liveops/game/sudoku_live_ops_app_state_sender.h"

#include <algorithm>

#include "core/container/project_context.h"
#include "engine/base/log.h"
#include "liveops/events/live_ops_stage_based_event.h"
#include "menus/contract/continue_sheet.h"
#include "menus/contract/tutorial_provider.h"
#include "puzzle/progress/game_constants.h"
#include "puzzle/progress/game_helpers.h"
#include "ui/sound/playback_controller.h"

namespace liveops {

using puzzle::LevelDifficulty;

SudokuLiveOpsAppStateSender::SudokuLiveOpsAppStateSender(const Services& services)
    : _services(services),
      _userLevels(services.Data),
      _levels(services.Data, services.Levels.Default, puzzle::PrefsConsts::LiveOpsLevelUsedKey),
      _locker(services.Data, services.Levels.Default) {
  // Other session states are dropped: events hear just of a session that has started.
  services.App.SessionStateChanged.Add(this, [this](services::LumoSessionState state) {
    if (state == services::LumoSessionState::started) SessionChanged.Raise();
  });
}

bool SudokuLiveOpsAppStateSender::IsTutorialComplete() const {
  return core::Service<menus::ITutorialProvider>().IsTutorialComplete(
      puzzle::GameModeHelper::CurrentGameMode);
}

void SudokuLiveOpsAppStateSender::RequestPlaySound(const std::string& clip) {
  ui::PlaybackController::Get().PlaySound(clip);
}

// How the first event went, and how hard the player likes it: "23" for who has won it and mostly
// wins Hard levels.
int SudokuLiveOpsAppStateSender::GetContentSegment() {
  using enum LiveOpsEventState;
  // The tens digit: 2 for a won first event, 1 for a lost or missed one, 0 for any other state.
  const LiveOpsEventState first = _services.Events.GetStartEventState();
  const int primary = first == Won ? 2 : first == Lost || first == Missed ? 1 : 0;
  const LevelDifficulty level =
      _userLevels.GetUserLevel(_services.Events.CurrentEventId()).UserLevel;
  // A level below zero counts as 0, so the last digit is at least 1. A lost first event with level
  // value 0 gives 1 * 10 + 0 + 1 = 11.
  return primary * 10 + std::max(0, static_cast<int>(level)) + 1;
}

// Which puzzle a level has -----------------------------------------------------------------------

std::shared_ptr<LiveOpsLevelInfo> SudokuLiveOpsAppStateSender::Describe(const LiveOpsEvent& event,
                                                                        const std::string& levelId,
                                                                        float progress) {
  const std::vector<LiveOpsLevel>& all = event.Implementation().GetAllLevels();
  const auto found = std::ranges::find(all, levelId, &LiveOpsLevel::LevelId);
  // Null tells RequestLevelStart that the event has no such level, and the request then ends
  // there.
  if (found == all.end()) return nullptr;
  auto level = std::make_shared<LiveOpsLevelInfo>();
  level->EventId = event.Id();
  level->LOLevelId = levelId;
  level->LOLevelNum = found->LevelNum;
  level->Stage = found->Stage;
  // Several entries may share one id: number and stage come from the first, and this counts them
  // all. With the ids a, a, b, asking for a gives 2.
  level->GLevelsCount = static_cast<int>(std::ranges::count(all, levelId, &LiveOpsLevel::LevelId));
  level->LOLevelProgress = progress;
  return level;
}

void SudokuLiveOpsAppStateSender::RequestLevelStart(const PlayRequestData& request) {
  const LiveOpsEvent* event = _services.Events.CurrentEvent();
  const auto level = event ? Describe(*event, request.LevelId, request.LevelProgress) : nullptr;
  // Without an event or a level of that id it stops quietly; PreparingFailed is kept for a known
  // level that gets no puzzle.
  if (!level) return;
  auto saved = _services.Saves.LoadLiveOpsLevelProgress(level->EventId, level->LOLevelId);
  // A save counts only if it holds data to go on from; otherwise the level starts afresh.
  if (saved && saved->Data) return Ask(std::move(*saved), level, request.PlayButton);
  if (auto puzzle = PuzzleOf(*level, request.Difficulty))
    return StartGame(std::move(puzzle), nullptr, level);
  _services.Start.PreparingFailed.Raise();
}

// A difficulty may have no levels, or damaged ones; then it is an easier one.
std::unique_ptr<puzzle::LevelConfig> SudokuLiveOpsAppStateSender::PuzzleOf(
    const LiveOpsLevelInfo& level, int difficulty) {
  // A locked puzzle comes before the difficulty asked for, so a player who returns with another
  // difficulty gets the same one.
  if (auto locked = _locker.TryGetLockedLevel(level.EventId, level.LOLevelNum)) return locked;
  constexpr int Easiest = static_cast<int>(LevelDifficulty::Easy) + 1,
                Hardest = static_cast<int>(LevelDifficulty::Evil) + 1;
  // Difficulty here is one above the enum's value, hence the - 1 below: 3 tries
  // LevelDifficulty{2}, then easier ones down to Easy. Anything above Hardest starts at Hardest,
  // while anything below Easiest skips the loop and gives null.
  for (int hardness = std::min(difficulty, Hardest); hardness >= Easiest; --hardness) {
    // Declared inside the loop, so a try that finds nothing leaves it null and the next easier one
    // follows.
    std::unique_ptr<puzzle::LevelConfig> puzzle;
    engine::Guard("finding a level for an event", [&] {
      puzzle = _levels.GetNextLevel(puzzle::GameModeHelper::CurrentGameMode,
                                    LevelDifficulty{hardness - 1});
    });
    if (!puzzle) continue;
    // Locked before it is handed out, whatever difficulty it was found at; the next request for
    // this level number ends at TryGetLockedLevel.
    _locker.LockLevel(level.EventId, level.LOLevelNum, *puzzle);
    return puzzle;
  }
  return nullptr;
}

// Its start --------------------------------------------------------------------------------------

void SudokuLiveOpsAppStateSender::Ask(puzzle::LevelProgress saved, const Info& level,
                                      engine::Node* button) {
  constexpr float OffsetPostcard = 50, OffsetMap = 30;
  // Shared, because both actions of the sheet hold the puzzle and either may be the one that runs.
  const std::shared_ptr<const puzzle::LevelConfig> puzzle = std::move(saved.Level);
  const std::shared_ptr<puzzle::LevelData> data = std::move(saved.Data);
  const LiveOpsEvent* event = _services.Events.CurrentEvent();
  const bool isMap = event && event->EventType() == LiveOpsEventType::map;
  engine::Event<bool>& changed = _services.Ui.AppPopupStateChanged;
  // Raised before the sheet opens and answered by false in ClosedAction, so listeners get the two
  // in order. The event belongs to the UI adapter, which outlives this object, so the actions may
  // hold a reference to it.
  changed.Raise(true);
  // A new game takes the saved puzzle too, but with null data: the player begins the same puzzle
  // again rather than getting another.
  core::Service<menus::IContinueSheet>().Open(
      {.NewGameAction = [this, puzzle, level] { StartGame(puzzle, nullptr, level); },
       .ContinueAction = [this, puzzle, data, level] { StartGame(puzzle, data, level); },
       .ClosedAction = [&changed] { changed.Raise(false); },
       .TargetRect = button,
       .OffsetY = isMap ? OffsetMap : OffsetPostcard});
}

void SudokuLiveOpsAppStateSender::StartGame(std::shared_ptr<const puzzle::LevelConfig> config,
                                            std::shared_ptr<puzzle::LevelData> data,
                                            const Info& level) {
  // Filled before StartLevelWithAds, which is given none of this as an argument. Null data stands
  // for a game from the beginning.
  auto& next = _services.CrossSceneData;
  next.StartingGameWindowId = puzzle::WindowsId::LiveOpsWindow;
  next.SetLevelMetaInfo(level);
  next.Config = std::move(config);
  next.Data = std::move(data);
  next.From = puzzle::WindowsId::LiveOpsScreen;
  next.IsPause = false;
  // Hiding the events' UI is left to the callback, so it stays up until the start controller calls
  // back.
  _services.Start.StartLevelWithAds(services::AdsPlacements::GameStartInterstitial, {},
                                    [this] { _services.Ui.HideLiveOpsUi.Raise(); });
}

}  // namespace liveops
