#pragma once
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "ui/windows/windows.h"

namespace tournaments {

// What is seen of a screen of the tournament: the way back, help, and a level to play.
class TournamentsCalibrationScreenView : public ui::AbstractWindowView {
 public:
  engine::Button& BackButton() const { return *_backButton; }
  engine::Button& HelpButton() const { return *_helpButton; }
  engine::Button* ActionButton() const { return _actionButton.Get(); }  // may be missing
  // How many games are left. The marked part of the sentence is larger.
  void ShowGamesLeft(int games);

 private:
  void ShowLogic(ui::Action onComplete) override;

  engine::Ref<engine::Button> _backButton, _helpButton;
  engine::OptionalRef<engine::Button> _actionButton;
  engine::Ref<engine::Text> _description;
  float markedSize = 34;

 public:
  using Described =
      engine::Extends<AbstractWindowView, &TournamentsCalibrationScreenView::_backButton,
                      &TournamentsCalibrationScreenView::_helpButton,
                      &TournamentsCalibrationScreenView::_actionButton,
                      &TournamentsCalibrationScreenView::_description,
                      &TournamentsCalibrationScreenView::markedSize>;
};
inline const bool TournamentsCalibrationScreenViewKnown =
    engine::Know<TournamentsCalibrationScreenView>();

}  // namespace tournaments
