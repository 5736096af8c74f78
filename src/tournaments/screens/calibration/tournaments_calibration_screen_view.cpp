#include "tournaments/screens/calibration/tournaments_calibration_screen_view.h"

#include "core/container/project_context.h"
#include "core/util/text_format.h"
#include "engine/ui/canvas.h"
#include "tournaments/league/tournaments_settings.h"
#include "tournaments/screens/games_left_text.h"
#include "ui/localization/localization_controller.h"

namespace tournaments {

void TournamentsCalibrationScreenView::ShowLogic(ui::Action onComplete) {
  const int order = core::Service<TournamentsSettings>().ScreenSortingOrder;
  if (auto* canvas = Owner().Get<engine::Canvas>())
    canvas->SetScreenOrder(order >= 0 ? std::optional(order) : std::nullopt);
  AbstractWindowView::ShowLogic(std::move(onComplete));
}

// From right to left the marked part has a line of its own.
void TournamentsCalibrationScreenView::ShowGamesLeft(int games) {
  const auto& settings = core::Service<TournamentsSettings>();
  const char* line = core::Service<ui::LocalizationController>().IsArabic() ? "\n" : "";
  _description->SetText(GamesLeftText(
      games, settings.CalibrationManyLevelsLeftKey, settings.CalibrationOneLevelLeftKey,
      core::Format("{0}<color=ink><b><cspace=-0.028em><size={1}>", line, markedSize),
      "</size></cspace></b></color>"));
}

}  // namespace tournaments
