/*
 * Adds a restart and its own events to the common result screen. Open keeps the two restart
 * callbacks and gives the rest to SetResult. Each of the three ways out, calendar, back and
 * restart, reports its own action before the screen closes.
 */
#include "daily_challenge/results/daily_challenge_lose_screen.h"

#include "core/container/project_context.h"
#include "daily_challenge/progress/daily_challenge_analytics.h"
#include "daily_challenge/progress/i_daily_challenge_app_state_sender.h"
#include "daily_challenge/results/daily_challenge_win_screen.h"

template bool ui::IsNamedWindow<daily_challenge::DailyChallengeLoseScreen>;

namespace daily_challenge {

using Analytics = DailyChallengeAnalytics;

DailyChallengeLoseScreenSettings DailyChallengeLoseScreen::Example() {
  DailyChallengeLoseScreenSettings result{DailyChallengeWinScreen::Example()};
  result.Progress = 0.64f;
  result.OnRestart = [] {};
  result.OnCheckForRestart = [] { return true; };
  return result;
}

void DailyChallengeLoseScreen::Open(DailyChallengeLoseScreenSettings settings) {
  // Both callbacks are taken out first, as SetResult keeps only the base part of the settings.
  _onRestart = std::move(settings.OnRestart);
  _onCheckForRestart = std::move(settings.OnCheckForRestart);
  SetResult(std::move(settings));
  // Comes after SetResult, because Percent and Month are read from the stored result, with the
  // progress already clamped.
  Analytics::DailyChallengeLoseScreen(Result().Widgets, Percent(),
                                      core::Service<IDailyChallengeAppStateSender>().LevelId(),
                                      Result().Month);
}

void DailyChallengeLoseScreen::ApplyLocalization(const std::string& languageCode) {
  DailyChallengeGameResultScreen::ApplyLocalization(languageCode);
  // Percent cuts off instead of rounding: 0.999 gives 99.
  _title->SetKey("dc_losescreen_title", Percent());
}

void DailyChallengeLoseScreen::OnSubscribe() {
  DailyChallengeGameResultScreen::OnSubscribe();
  _restartButton->Clicked.Add(WhileSubscribed(), [this] { Restart(); });
}

void DailyChallengeLoseScreen::NextLevel() {
  Analytics::DailyChallengeLoseScreenClose(Result().Widgets, LoseScreenAction::calendar);
  DailyChallengeGameResultScreen::NextLevel();
}

void DailyChallengeLoseScreen::OnBack() {
  Analytics::DailyChallengeLoseScreenClose(Result().Widgets, LoseScreenAction::back);
  // Calls the base and not this class's NextLevel, which would report a calendar action as well.
  DailyChallengeGameResultScreen::NextLevel();
}

void DailyChallengeLoseScreen::Restart() {
  Analytics::DailyChallengeLoseScreenClose(Result().Widgets, LoseScreenAction::restart);
  const std::function<void()> restart = _onRestart;  // it may open this screen again
  // Leave without NextLevel keeps the calendar flag unset, so PlayHide hides at once and opens no
  // calendar. The check is called as it is and must be set, while the restart itself may be empty.
  if (_onCheckForRestart()) Leave();
  if (restart) restart();
}

}  // namespace daily_challenge
