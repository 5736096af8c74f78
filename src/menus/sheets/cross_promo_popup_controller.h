/*
 * Declares a popup window with a play and a cancel button, which holds the pending opening of the
 * recommended app between the tap and the end of its delay.
 */
#pragma once
#include "engine/scene/tween.h"
#include "engine/ui/graphics/text.h"
#include "puzzle/progress/game_constants.h"
#include "ui/windows/windows.h"

namespace menus {

// Recommends another game: opens it, or the page where it can be had.
class CrossPromoPopupController : public ui::AbstractWindowViewController {
 public:
  std::string ScreenId() const override { return puzzle::WindowsId::CrossPromoPopup; }

 private:
  void OnInit() override;
  void OnSubscribe() override;
  void OnPlay();
  void OpenApp();

  engine::Ref<engine::Button> _playButton, _cancelButton;
  engine::Ref<engine::Text> _title;
  // Assigned by OnPlay. While it is active, OnPlay returns early, so one opening at most is
  // pending.
  engine::Tween _opening;

 public:
  using Described =
      engine::Extends<AbstractWindowViewController, &CrossPromoPopupController::_playButton,
                      &CrossPromoPopupController::_cancelButton,
                      &CrossPromoPopupController::_title>;
};
inline const bool CrossPromoPopupControllerKnown = engine::Know<CrossPromoPopupController>();

}  // namespace menus
