/*
 * Opens the win screen: it keeps the result, plays the cup sound and reports the win to analytics.
 * It also supplies example settings with a board of their own and a calendar handler that does
 * nothing.
 */
#include "daily_challenge/results/daily_challenge_win_screen.h"

#include "board/board_example.h"
#include "core/container/project_context.h"
#include "daily_challenge/progress/daily_challenge_analytics.h"
#include "daily_challenge/progress/i_daily_challenge_app_state_sender.h"
#include "ui/sound/playback_controller.h"

// Instantiates the variable for this class here, though nothing else in this file names it.
template bool ui::IsNamedWindow<daily_challenge::DailyChallengeWinScreen>;

namespace daily_challenge {

DailyChallengeGameResultScreenSettings DailyChallengeWinScreen::Example() {
  return {.Month = engine::DateTime::FromParts(2026, 12, 22),
          .OnOpenDailyChallengeCalendar = [](const engine::Rect&) {},
          .Progress = 1,
          .NeedHideAnimation = true,
          .NeedFadeOnStart = true,
          .Board = std::make_shared<puzzle::KillerLevelConfig>(board::BoardExample::Level())};
}

void DailyChallengeWinScreen::Open(DailyChallengeGameResultScreenSettings settings) {
  // This moves the settings away, so what follows must read them through Result().
  SetResult(std::move(settings));
  ui::PlaybackController::Get().PlaySound(ui::SoundType::DailyChallengeCupScreen);
  DailyChallengeAnalytics::DailyChallengeWinScreen(
      Result().Widgets, core::Service<IDailyChallengeAppStateSender>().LevelId(), Result().Month);
}

}  // namespace daily_challenge
