#pragma once
#include "engine/ui/graphics/text.h"
#include "tournaments/screens/tournament_screen_view.h"

namespace tournaments {

// The tournament before the player has a place.
class TournamentsCalibrationScreenView : public TournamentScreenView {
 public:
  // How many games are left until then. The marked part of the sentence is larger.
  void ShowGamesLeft(int games);

 private:
  engine::Ref<engine::Text> _description;
  float markedSize = 34;

 public:
  using Described =
      engine::Extends<TournamentScreenView, &TournamentsCalibrationScreenView::_description,
                      &TournamentsCalibrationScreenView::markedSize>;
};
inline const bool TournamentsCalibrationScreenViewKnown =
    engine::Know<TournamentsCalibrationScreenView>();

}  // namespace tournaments
