#pragma once
#include "ui/controls/popup_controller.h"
#include "ui/localization/localized.h"

namespace game_screen {

// Counts the rows, columns and boxes that the board has filled by itself, one after the other.
class AutocompletePopupController : public ui::PopupController<ui::BasePopupView> {
 public:
  void Show(engine::Vec2 position, int multiplier, Action onComplete) {
    _multiplier = multiplier;
    PopupController::Show(position, {}, std::move(onComplete));
  }
  // The board has moved.
  void UpdatePosition(engine::Vec2 position) { _view->SetPosition(position); }

 private:
  std::string GetText() const override {
    return ui::Localized("game_screen_autocomplete_streak", _multiplier);
  }

  int _multiplier = 0;

 public:
  using Described = engine::Extends<PopupController>;
};
inline const bool AutocompletePopupControllerKnown = engine::Know<AutocompletePopupController>();

}  // namespace game_screen
