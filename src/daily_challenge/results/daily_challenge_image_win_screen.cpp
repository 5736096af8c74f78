/*
 * Fills the win screen's shared settings and adds the picture that they carry for this screen.
 */
#include "daily_challenge/results/daily_challenge_image_win_screen.h"

template bool ui::IsNamedWindow<daily_challenge::DailyChallengeImageWinScreen>;

namespace daily_challenge {

DailyChallengeGameResultScreenSettings DailyChallengeImageWinScreen::Example() {
  auto result = DailyChallengeWinScreen::Example();
  result.ImageSprite = engine::Sprite::Named("menus/start/app_icon");
  return result;
}

void DailyChallengeImageWinScreen::Open(DailyChallengeGameResultScreenSettings settings) {
  SetResult(std::move(settings));
  // Taken from Result(), since the settings have been moved away by now.
  _image->SetSprite(Result().ImageSprite);
}

}  // namespace daily_challenge
