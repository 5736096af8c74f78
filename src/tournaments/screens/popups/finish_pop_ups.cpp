/*
 * Fills in what two of the pop-ups show: a text key from the settings, and a trophy picture asked
 * for on show and cleared after hide.
 */
#include "tournaments/screens/popups/finish_pop_ups.h"

#include "tournaments/league/tournaments_controller.h"

namespace tournaments {

void TournamentsCalibrationFinishedPopUpVc::OnInit() {
  const std::string& key = TournamentsController::Instance().Data.Settings.CalibrationFinishKey;
  if (_description && !key.empty()) _description->SetKey(key);
}

void TournamentsFinishedWithAward::ShowLogic(ui::Action onComplete) {
  // The base gets an empty action so that onComplete runs only after the picture has been asked
  // for.
  FinishPopUpBase::ShowLogic({});
  medalView->Show(Settings().MedalId);
  if (onComplete) onComplete();
}

void TournamentsFinishedWithAward::AfterHide() {
  if (!IsShown()) medalView->Clear();
  FinishPopUpBase::AfterHide();
}

}  // namespace tournaments
