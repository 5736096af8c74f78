/*
 * Turns what happens in the game into named counts for the goals. Hints and custom events arrive
 * as events and pass through Tell at once, while won levels come as records through Take, which
 * also moves the secret levels on.
 */
#include "todays_goals/goals/game_events.h"

namespace todays_goals {

GameEvents::GameEvents(IGame& game, TodaysGoalsLevelsProvider& levels,
                       puzzle::UserProfileManager& player)
    : _game(game), _levels(levels) {
  player.HintsCountChanged.Add(this, [this](int) { Tell(TodaysGoalsEvents::tg_use_hints, 1); });
  TodaysGoalsEventHandler::OnTriggerEvent.Add<&GameEvents::Tell>(this);
}

void GameEvents::Tell(TodaysGoalsEvents event, int count) {
  _game.OnEventHandled(engine::EnumName(event), count);
}

void GameEvents::Take(const std::vector<puzzle::GameRecord>& games, bool isNow) {
  using enum TodaysGoalsEvents;
  using puzzle::GameType;
  const engine::DateTime today = TodaysGoalsTimeController::Now().Date();
  for (const puzzle::GameRecord& game : games) {
    // A win from an earlier day, read only now, does not count towards today's goals.
    if (game.What != puzzle::GameRecord::Event::Won || game.Time.Date() != today) continue;
    // The game tells it, unless it ended right behind the level. Nobody knows then: in the
    // player's favour.
    if (!isNow) Tell(tg_lvls_nohints, 1);
    // A secret level completes the provider's current level and skips the counts below, though
    // tg_lvls_nohints above may already have counted it.
    if (game.Type == GameType::SecretLevel) {
      _levels.CompleteActualLevel();
      continue;
    }
    _game.ActivityChanged.Raise(1);
    Tell(tg_any_lvls, 1);
    Tell(game.Type == GameType::DailyChallenge ? tg_dc_lvls
         : game.Type == GameType::LiveOps      ? tg_liveops_lvls
                                               : tg_regular_lvls,
         1);
  }
}

}  // namespace todays_goals
