/*
 * Puts the number of games left into a localized sentence, with tags around the marked part.
 */
#include "tournaments/screens/calibration/tournaments_calibration_screen_view.h"

#include "core/util/text_format.h"
#include "tournaments/league/tournaments_controller.h"
#include "tournaments/screens/games_left_text.h"
#include "ui/localization/localization_controller.h"

namespace tournaments {

// From right to left the marked part has a line of its own.
void TournamentsCalibrationScreenView::ShowGamesLeft(int games) {
  const TournamentsInitializationData& data = TournamentsController::Instance().Data;
  // Goes in as {0}, ahead of the tags, with the size as {1}: a markedSize of 34 gives size=34. The
  // closing tags below mirror the opening ones in reverse order.
  const char* line = data.Localization.IsArabic() ? "\n" : "";
  _description->SetText(GamesLeftText(
      games, data.Settings.CalibrationManyLevelsLeftKey, data.Settings.CalibrationOneLevelLeftKey,
      core::Format("{0}<color=tn_title><b><cspace=-0.028em><size={1}>", line, markedSize),
      "</size></cspace></b></color>"));
}

}  // namespace tournaments
