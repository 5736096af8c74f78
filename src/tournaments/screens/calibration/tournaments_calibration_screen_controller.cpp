/*
 * Runs the screen of a tournament in which the player has no place yet. Open takes the name for
 * the reports, OnShow starts listening for updates, and OnSubscribe ties the buttons. Updates
 * refresh the number of games, and close the screen when the tournament is over or the place is
 * known.
 */
#include "tournaments/screens/calibration/tournaments_calibration_screen_controller.h"

#include "core/util/delayed_calls.h"

namespace tournaments {
namespace {

using Action = TournamentsAnalytics::CloseAction;
constexpr auto CalibrationScreen = TournamentsAnalytics::PopupType::tr_calibration;

}  // namespace

// Coming and going -------------------------------------------------------------------------------

void TournamentsCalibrationScreenController::Open(TournamentUISettings settings) {
  // Kept for later reports, as there may be no current tournament any more when the screen closes.
  _name = settings.Tournament->Name();
  TournamentsAnalytics::TournamentScreen(_name, CalibrationScreen, settings.Placement,
                                         settings.Tournament->CalibrationGamesLeft());
  settings.Tournament->Data.SetVisitedTournamentScreen();
}

void TournamentsCalibrationScreenController::OnShow(bool playAnimation, ui::Action onComplete) {
  // Lasts from show to hide, while the clicks last only while subscribed: the number stays right
  // under a pop-up too.
  _controller.TournamentUpdated.Add(this, [this] { OnTournamentUpdated(); });
  AbstractWindowController::OnShow(playAnimation, std::move(onComplete));
}

void TournamentsCalibrationScreenController::OnHide(bool playAnimation, ui::Action onComplete) {
  _controller.TournamentUpdated.RemoveAll(this);
  AbstractWindowController::OnHide(playAnimation, std::move(onComplete));
}

// While it is open -------------------------------------------------------------------------------

void TournamentsCalibrationScreenController::OnSubscribe() {
  BackBy([this] { Leave(Action::back); }, _view->BackButton());
  _view->HelpButton().Clicked.Add(WhileSubscribed(), [this] {
    Report(Action::info);
    _controller.Ui.ShowTutorialPopUp();
  });
  // The view may have no such button.
  if (engine::Button* play = _view->ActionButton())
    play->Clicked.Add(WhileSubscribed(), [this] {
      Report(Action::play);
      _controller.Data.AppStateSender.PlayLevelRequested();
    });
  // A frame later it looks at the tournament again: if the place became known while something lay
  // over the screen, it leaves now; if not, the tutorial is opened unless IsTutorialPopUpShown
  // says otherwise.
  core::DelayFrames(
      *_view,
      [this] {
        if (!TournamentWithoutPlace()) return OnTournamentUpdated();
        if (!_controller.Ui.IsTutorialPopUpShown()) _controller.Ui.ShowTutorialPopUp();
      },
      1);
}

// Asked anew each time, as an update may replace the tournament; the pointer is not kept.
const TournamentEvent* TournamentsCalibrationScreenController::TournamentWithoutPlace() const {
  const TournamentEvent* current = _controller.CurrentTournament();
  return current && !current->IsCalibrated() ? current : nullptr;
}

void TournamentsCalibrationScreenController::ShowGamesLeft() {
  // With no such tournament the old text stays.
  if (const TournamentEvent* tournament = TournamentWithoutPlace())
    _view->ShowGamesLeft(tournament->CalibrationGamesLeft());
}

// What lies over it is read to its end.
void TournamentsCalibrationScreenController::OnTournamentUpdated() {
  ShowGamesLeft();
  // While unsubscribed it does not leave; the check in OnSubscribe catches up on that.
  if (!TournamentWithoutPlace() && IsSubscribed()) Leave(Action::close);
}

void TournamentsCalibrationScreenController::Leave(Action how) {
  // Leaving by the back button and by itself both pass here, so each is reported before the screen
  // goes.
  Report(how);
  _manager->Back();
}

void TournamentsCalibrationScreenController::Report(Action action) const {
  TournamentsAnalytics::TournamentScreenAction(_name, CalibrationScreen, action);
}

}  // namespace tournaments
