/*
 * Turns what happens in the game into named counts for the goals. Hints and custom triggers go
 * straight to Tell, which raises EventHandled under the name of the enumerator; finished games go
 * through Take, which counts wins of the present day. A secret level raises no count there and can
 * only complete the day's level.
 */
#include "todays_goals/goals/todays_goals_game_events.h"

namespace todays_goals {

TodaysGoalsGameEvents::TodaysGoalsGameEvents(ITodaysGoalsGame& game,
                                             TodaysGoalsLevelsProvider& levels,
                                             puzzle::UserProfileManager& player)
    : _game(game), _levels(levels) {
  player.HintsCountChanged.Add(this, [this](int) { Tell(TodaysGoalsEvents::tg_use_hints, 1); });
  TodaysGoalsEventHandler::OnTriggerEvent.Add<&TodaysGoalsGameEvents::Tell>(this);
}

void TodaysGoalsGameEvents::Tell(TodaysGoalsEvents event, int count) {
  _game.EventHandled.Raise(engine::EnumName(event), count);
}

void TodaysGoalsGameEvents::Take(const std::vector<puzzle::GameRecord>& games, bool isNow) {
  using enum TodaysGoalsEvents;
  using puzzle::GameType;
  const engine::DateTime today = TodaysGoalsTimeController::Now().Date();
  for (const puzzle::GameRecord& game : games) {
    if (game.What != puzzle::GameRecord::Event::Won || game.Time.Date() != today) continue;
    if (game.Type == GameType::SecretLevel) {
      if (!isNow) _levels.CompleteActualLevel();  // otherwise the game reports it
      continue;
    }
    _game.ActivityChanged.Raise(1);
    Tell(tg_any_lvls, 1);
    // A won daily challenge thus counts twice, for tg_any_lvls and for tg_dc_lvls.
    Tell(game.Type == GameType::DailyChallenge ? tg_dc_lvls
         : game.Type == GameType::LiveOps      ? tg_liveops_lvls
                                               : tg_regular_lvls,
         1);
  }
}

}  // namespace todays_goals
