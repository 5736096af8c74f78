/*
 * Lists the tutorial's pages when the window is opened and sets its cup when it is shown. Open
 * fills the list that the base class reads through Listed.
 */
#include "daily_challenge/results/daily_challenge_tutorial_window.h"

#include "core/container/project_context.h"
#include "daily_challenge/cups/daily_challenge_cup_image.h"
#include "daily_challenge/progress/daily_challenge_settings.h"
#include "daily_challenge/progress/daily_challenge_utils.h"
#include "ui/sound/playback_controller.h"

namespace daily_challenge {

void DailyChallengeTutorialWindow::Open(DailyChallengeTutorialSettings settings) {
  // A whole new value also drops the pages of an earlier Open, so none is listed twice.
  _listed = {.CurrentPage = settings.CurrentPage};
  const auto add = [this](const engine::TemplateRef& page) {
    // The number is the list's size before the page joins it: after three pages the next gets 3.
    _listed.Pages.push_back({static_cast<int>(_listed.Pages.size()), page});
  };
  for (const engine::TemplateRef& page : pages) add(page);
  if (core::Service<DailyChallengeSettings>().EnabledStarsProgressFeature) add(starsPage);
}

// The cup in it is the one that can be won now.
void DailyChallengeTutorialWindow::ShowLogic(ui::Action onComplete) {
  SlidedPopUp::ShowLogic(std::move(onComplete));
  // A window without a cup among its children is shown as it is.
  if (auto* cup = Owner().GetInChildren<DailyChallengeCupImage>())
    cup->LoadCupSprite(DailyChallengeTimeManager::Today(), false);
}

void DailyChallengeTutorialWindow::RequestButtonSound() {
  ui::PlaybackController::Get().PlaySound(ui::SoundType::DailyChallengeClick);
}

}  // namespace daily_challenge
