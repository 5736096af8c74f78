#pragma once
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "tournaments/league/tournaments_controller.h"
#include "ui/windows/windows.h"

namespace tournaments {

// What the screens of a tournament have in common: a way back, one to its explanation, and mostly a
// button that starts a game for it.
class TournamentsCalibrationScreenView : public ui::AbstractWindowView {
 public:
  const engine::Ref<engine::Button>& BackButton() const { return _backBtn; }
  engine::Button& HelpButton() const { return *_helpBtn; }
  engine::Button* ActionButton() const { return _actionBtn.Get(); }  // or null
  engine::Text* Description() const { return _description.Get(); }   // or null

 protected:
  void ShowLogic(ui::Action onComplete) override;
  void HideLogic(ui::Action onComplete) override;
  static TournamentsController& Controller();

 private:
  engine::OptionalRef<engine::Text> _description;
  engine::Ref<engine::Button> _backBtn, _helpBtn;
  engine::OptionalRef<engine::Button> _actionBtn;

 public:
  using Described = engine::Extends<AbstractWindowView, &TournamentsCalibrationScreenView::_backBtn,
                                    &TournamentsCalibrationScreenView::_helpBtn,
                                    &TournamentsCalibrationScreenView::_description,
                                    &TournamentsCalibrationScreenView::_actionBtn>;
};
inline const bool TournamentsCalibrationScreenViewKnown =
    engine::Know<TournamentsCalibrationScreenView>();

}  // namespace tournaments
