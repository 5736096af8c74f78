/*
 * Orders the canvas by the settings before the screen is shown, and has the controller's Ui close
 * the tournaments screen when it hides.
 */
#include "tournaments/screens/tournaments_calibration_screen_view.h"

#include "core/container/project_context.h"
#include "engine/ui/canvas.h"

namespace tournaments {

TournamentsController& TournamentsCalibrationScreenView::Controller() {
  return core::Service<TournamentsController>();
}

void TournamentsCalibrationScreenView::ShowLogic(ui::Action onComplete) {
  const int order = Controller().Data.Settings.ScreenSortingOrder;
  if (auto* canvas = Owner().Get<engine::Canvas>()) {
    // An order of 5 makes the canvas global with order 5; -1 makes it not global, with order 0.
    canvas->SetGlobal(order >= 0);
    canvas->SetOrder(std::max(order, 0));
  }
  AbstractWindowView::ShowLogic(std::move(onComplete));
}

void TournamentsCalibrationScreenView::HideLogic(ui::Action onComplete) {
  // The base gets an empty action so that onComplete runs last, after CloseTournamentsScreen.
  AbstractWindowView::HideLogic({});
  Controller().Ui.CloseTournamentsScreen();
  if (onComplete) onComplete();
}

}  // namespace tournaments
