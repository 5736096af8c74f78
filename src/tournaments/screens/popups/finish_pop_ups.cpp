#include "tournaments/screens/popups/finish_pop_ups.h"

#include "core/container/project_context.h"
#include "tournaments/league/tournaments_settings.h"

namespace tournaments {

void TournamentsCalibrationFinishedPopUpVc::OnInit() {
  const std::string& key = core::Service<TournamentsSettings>().CalibrationFinishKey;
  if (_description && !key.empty()) _description->SetKey(key);
}

void TournamentsFinishedWithAward::ShowLogic(ui::Action onComplete) {
  FinishPopUpBase::ShowLogic({});
  medalView->Show(Settings().MedalId);
  if (onComplete) onComplete();
}

void TournamentsFinishedWithAward::AfterHide() {
  if (!IsShown()) medalView->Clear();
  FinishPopUpBase::AfterHide();
}

}  // namespace tournaments
