#pragma once
#include "engine/ui/controls/button.h"
#include "tournaments/league/tournaments_controller.h"
#include "tournaments/screens/card/widget_position_indicator.h"
#include "ui/kit/abstract_widget_controller.h"

namespace tournaments {

// The tournament's card on the win screen: how many games are left until the player has a place,
// and then his places. A tap on it leads to all of them.
class TournamentsWidgetController : public ui::AbstractWidgetController {
 public:
  void Init() override;
  void Subscribe() override;
  void Unsubscribe() override;
  void Show() override;
  void Hide() override;
  bool GetWidgetStateOnShow() const override;

 private:
  void UpdateTournamentStats();
  bool IsOffline(const TournamentEvent& tournament) const;
  void ShowGamesLeft(const TournamentEvent& tournament);
  void ShowPlaces(const TournamentEvent& tournament);

  engine::Ref<engine::Text> _titleText;
  engine::Ref<engine::Node> _calibrationStateContainer, _activeStateContainer;
  engine::Ref<engine::Text> _calibrationText;
  engine::Ref<engine::Node> _noInternetContainer;          // beside it
  std::vector<engine::Ref<WidgetPositionIndicator>> _row;  // two
  engine::Ref<engine::Node> _rowScoreContainer;            // in place of the second one
  engine::Ref<engine::Text> _rowScoreText;
  engine::Ref<engine::Button> _seeAllButton;

  engine::Ref<TournamentsController> _controller;  // none where there are no tournaments

 public:
  using Described = engine::Extends<
      AbstractWidgetController, &TournamentsWidgetController::_titleText,
      &TournamentsWidgetController::_calibrationStateContainer,
      &TournamentsWidgetController::_activeStateContainer,
      &TournamentsWidgetController::_calibrationText,
      &TournamentsWidgetController::_noInternetContainer, &TournamentsWidgetController::_row,
      &TournamentsWidgetController::_rowScoreContainer, &TournamentsWidgetController::_rowScoreText,
      &TournamentsWidgetController::_seeAllButton>;
};
inline const bool TournamentsWidgetControllerKnown = engine::Know<TournamentsWidgetController>();

}  // namespace tournaments
