/*
 * Gives the screen's canvas, if it has one, the sorting order from the settings before the base
 * shows the screen.
 */
#include "tournaments/screens/tournament_screen_view.h"

#include "engine/ui/canvas.h"
#include "tournaments/league/tournaments_controller.h"

namespace tournaments {

void TournamentScreenView::ShowLogic(ui::Action onComplete) {
  if (auto* canvas = Owner().Get<engine::Canvas>())
    canvas->SetScreenOrder(TournamentsController::Instance().Data.Settings.ScreenSortingOrder);
  AbstractWindowView::ShowLogic(std::move(onComplete));
}

}  // namespace tournaments
