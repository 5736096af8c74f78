#pragma once
#include "tournaments/league/tournaments_analytics.h"
#include "tournaments/league/tournaments_controller.h"
#include "tournaments/screens/calibration/tournaments_calibration_screen_view.h"

namespace tournaments {

// The tournament before the player has a place: how many games he still has to win for it.
class TournamentsCalibrationScreenController
    : public ui::AbstractWindowController<TournamentsCalibrationScreenView>,
      public ui::IOpen<TournamentUISettings> {
 public:
  std::string ScreenId() const override { return ITournamentsWindows::CalibrationScreenId; }
  void Open(TournamentUISettings settings) override;

 private:
  void OnShow(bool playAnimation, ui::Action onComplete) override;
  void OnLanguageChanged(const std::string&) override { ShowGamesLeft(); }
  void OnSubscribe() override;
  void OnHide(bool playAnimation, ui::Action onComplete) override;

  // Null when it is over, or the player's place is known.
  const TournamentEvent* TournamentWithoutPlace() const;
  void ShowGamesLeft();
  void OnTournamentUpdated();
  void Leave(TournamentsAnalytics::CloseAction how);
  void Report(TournamentsAnalytics::CloseAction action) const;

  TournamentsController& _controller = TournamentsController::Instance();
  std::string _name;  // of the tournament, in reports
};

}  // namespace tournaments
