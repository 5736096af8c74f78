#pragma once
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "ui/kit/base_banner.h"

namespace math_puzzle {

// Leads from the start screen to the player's level.
class MathPuzzleBanner : public ui::BaseBanner {
 public:
  void OnSizeChanged() override;

 private:
  void UpdateBannerState() override { SetBannerState(ui::BannerState::Active, true); }
  void OnShow() override;
  void OnBecomeVisible() override { ShowLevel(); }
  void OnSubscribe() override;
  void OnUnsubscribe() override;

  void ShowLevel();
  void StartGame();

  engine::Ref<engine::Button> _puzzleButton;
  engine::Ref<engine::Text> _levelText, _buttonText;
  engine::Ref<engine::Node> _hole, _number;      // in the equation
  std::vector<engine::Ref<engine::Node>> _wide;  // what a narrow one has no room for

 public:
  using Described =
      engine::Extends<BaseBanner, &MathPuzzleBanner::_puzzleButton, &MathPuzzleBanner::_levelText,
                      &MathPuzzleBanner::_buttonText, &MathPuzzleBanner::_hole,
                      &MathPuzzleBanner::_number, &MathPuzzleBanner::_wide>;
};
inline const bool MathPuzzleBannerKnown = engine::Know<MathPuzzleBanner>();

}  // namespace math_puzzle
