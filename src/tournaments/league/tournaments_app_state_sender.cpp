/*
 * Starts levels for the tournaments and passes won games on to them. A request to play first tries
 * to continue a level, and only then sets up a new one in the data shared between scenes. Won
 * games come in two steps: Take filters and gathers them, and Keep raises OnLevelCompleted for
 * what was gathered.
 */
#include "tournaments/league/tournaments_app_state_sender.h"

#include "core/container/project_context.h"
#include "puzzle/progress/game_constants.h"
#include "puzzle/progress/game_helpers.h"
#include "ui/windows/i_windows_manager.h"

namespace tournaments {

using puzzle::GameModeHelper, puzzle::GameplayDataUtils, puzzle::GameRecord;
using puzzle::WindowsId::TournamentsScreen;

// Goes on with the level that was left, if there is one.
void TournamentsAppStateSender::PlayLevelRequested() {
  const auto closeWindows = [] { core::Service<ui::IWindowsManager>().CloseAll(); };
  if (_services.Start.TryContinueLevel(TournamentsScreen, closeWindows)) return;
  // The callback has its own copy of closeWindows, so it does not depend on this function's locals
  // when it runs.
  _services.Start.StartLevelWithAds(services::AdsPlacements::GameStartInterstitial, [=, this] {
    closeWindows();
    PrepareNewLevel();
  });
}

void TournamentsAppStateSender::PrepareNewLevel() {
  puzzle::CrossSceneData& next = _services.CrossSceneData;
  next.SetLevelMetaInfo(std::make_shared<puzzle::DefaultLevelMetaInfo>());
  next.Config = _services.Levels.Default.GetLevelData(GameModeHelper::CurrentGameMode,
                                                      _difficulties.GetNextDifficulty(),
                                                      puzzle::GameType::Default);
  // No level was continued, so data of an earlier one must not stay behind.
  next.Data = nullptr;
  next.StartingGameWindowId = next.From = TournamentsScreen;
  next.IsPause = false;
}

// Those that were missed for longer than this belong to no tournament any more.
void TournamentsAppStateSender::Take(const std::vector<GameRecord>& games, bool /*isNow*/) {
  // That is 2,678,400 seconds; a game exactly this old is already left out.
  constexpr std::int64_t Longest = 31 * 86'400;
  const std::int64_t now = engine::Clock::Get().UtcNow().UnixSeconds();
  for (const GameRecord& game : games)
    if (game.What == GameRecord::Event::Won && now - game.Time.UnixSeconds() < Longest &&
        GameplayDataUtils::IsGameTypeScoreIncluded(game.Type) &&
        GameplayDataUtils::IsDifficultyScoreIncludedIn(game.Difficulty))
      _won.push_back(game);
}

void TournamentsAppStateSender::Keep(std::int64_t /*place*/) {
  // The list is emptied before the first event, so a listener that leads back to Take adds to a
  // new list and not to the one being walked.
  for (const GameRecord& game : std::exchange(_won, {}))
    OnLevelCompleted.Raise(game.Score, game.Time.UnixSeconds());
}

}  // namespace tournaments
