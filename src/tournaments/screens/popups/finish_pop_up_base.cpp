/*
 * Takes a one-button pop-up from opening to closing. Open stores the settings and reports the
 * screen, ShowLogic gives the canvas its order, and the button reports ok before it goes back.
 * AfterHide then passes the stored callback to TellClosed.
 */
#include "tournaments/screens/popups/finish_pop_up_base.h"

#include "core/util/delayed_calls.h"
#include "engine/ui/canvas.h"
#include "tournaments/league/tournaments_controller.h"

namespace tournaments {

// The exchange empties onClose before the call is put off by a frame, so a second hide finds
// nothing to run.
void TellClosed(std::function<void()>& onClose) {
  if (auto closed = std::exchange(onClose, {}))
    core::DelayFrames(TournamentsController::Instance().Data.Host, std::move(closed), 1);
}

void FinishPopUpBase::Open(TournamentAwardPopUpSettings settings) {
  _settings = std::move(settings);
  _name = _settings.Tournament->Name();
  TournamentsAnalytics::TournamentScreen(_name, AnalyticsPopUpType(), _settings.Placement);
}

void FinishPopUpBase::ShowLogic(ui::Action onComplete) {
  if (auto* canvas = Owner().Get<engine::Canvas>()) canvas->SetScreenOrder(_settings.SortingOrder);
  AbstractWindowViewController::ShowLogic(std::move(onComplete));
}

void FinishPopUpBase::OnSubscribe() {
  BackBy(
      [this] {
        TournamentsAnalytics::TournamentScreenAction(_name, AnalyticsPopUpType(),
                                                     TournamentsAnalytics::CloseAction::ok);
        _manager->Back();
      },
      _actionButton);
}

void FinishPopUpBase::AfterHide() {
  // While IsShown still holds, the callback stays in the settings for a later hide.
  if (!IsShown()) TellClosed(_settings.OnClose);
}

}  // namespace tournaments
