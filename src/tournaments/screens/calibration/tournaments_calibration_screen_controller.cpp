#include "tournaments/screens/calibration/tournaments_calibration_screen_controller.h"

#include "core/container/project_context.h"
#include "core/util/delayed_calls.h"
#include "tournaments/league/tournaments_controller.h"

namespace tournaments {
namespace {

using Action = TournamentsAnalytics::CloseAction;
constexpr auto CalibrationScreen = TournamentsAnalytics::PopupType::tr_calibration;

TournamentsController& Tournaments() { return core::Service<TournamentsController>(); }

// Null when it is over, or the player's place is known.
const TournamentEvent* TournamentWithoutPlace() {
  const TournamentEvent* current = Tournaments().CurrentTournament();
  return current && !current->IsCalibrated() ? current : nullptr;
}

}  // namespace

// Coming and going -------------------------------------------------------------------------------

void TournamentsCalibrationScreenController::Open(TournamentUISettings settings) {
  _name = settings.Tournament->Name();
  TournamentsAnalytics::TournamentScreen(_name, CalibrationScreen, settings.Placement,
                                         settings.Tournament->CalibrationGamesLeft());
  settings.Tournament->Data.SetVisitedTournamentScreen();
}

void TournamentsCalibrationScreenController::OnShow(bool playAnimation, ui::Action onComplete) {
  Tournaments().TournamentUpdated.Add<&TournamentsCalibrationScreenController::OnTournamentUpdated>(
      this);
  AbstractWindowController::OnShow(playAnimation, std::move(onComplete));
}

void TournamentsCalibrationScreenController::OnHide(bool playAnimation, ui::Action onComplete) {
  Tournaments()
      .TournamentUpdated.Remove<&TournamentsCalibrationScreenController::OnTournamentUpdated>(this);
  Tournaments().Ui.CloseTournamentsScreen();
  AbstractWindowController::OnHide(playAnimation, std::move(onComplete));
}

// While it is open -------------------------------------------------------------------------------

void TournamentsCalibrationScreenController::OnSubscribe() {
  BackBy([this] { Leave(Action::back); }, engine::Ref(&_view->BackButton()));
  _view->HelpButton().Clicked.Add(WhileSubscribed(), [this] {
    Report(Action::info);
    Tournaments().Ui.ShowTutorialPopUp();
  });
  if (engine::Button* play = _view->ActionButton())
    play->Clicked.Add(WhileSubscribed(), [this] {
      Report(Action::play);
      Tournaments().Data.AppStateSender.PlayLevelRequested();
    });
  core::DelayFrames(
      *_view,
      [this] {
        if (!TournamentWithoutPlace()) return OnTournamentUpdated();
        if (!Tournaments().Ui.IsTutorialPopUpShown()) Tournaments().Ui.ShowTutorialPopUp();
      },
      1);
}

void TournamentsCalibrationScreenController::ShowGamesLeft() {
  if (const TournamentEvent* tournament = TournamentWithoutPlace())
    _view->ShowGamesLeft(tournament->CalibrationGamesLeft());
}

// What lies over it is read to its end.
void TournamentsCalibrationScreenController::OnTournamentUpdated() {
  ShowGamesLeft();
  if (!TournamentWithoutPlace() && IsSubscribed()) Leave(Action::close);
}

void TournamentsCalibrationScreenController::Leave(Action how) {
  Report(how);
  _manager->Back();
}

void TournamentsCalibrationScreenController::Report(Action action) const {
  TournamentsAnalytics::TournamentScreenAction(_name, CalibrationScreen, action);
}

}  // namespace tournaments
