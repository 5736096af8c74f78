#pragma once
#include "daily_challenge/results/daily_challenge_win_screen.h"
#include "engine/ui/graphics/image.h"

namespace daily_challenge {

// The same with a picture in place of the quilt. No event tells of it.
class DailyChallengeImageWinScreen : public DailyChallengeWinScreen {
 public:
  void Open(DailyChallengeGameResultScreenSettings settings) override;
  static DailyChallengeGameResultScreenSettings Example();

 private:
  engine::Ref<engine::Image> _image;

 public:
  using Described = engine::Extends<DailyChallengeWinScreen, &DailyChallengeImageWinScreen::_image>;
};
inline const bool DailyChallengeImageWinScreenKnown = engine::Know<DailyChallengeImageWinScreen>();

}  // namespace daily_challenge
