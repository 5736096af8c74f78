/*
 * Shows the current tournament as a card: either the games left until the player has a place, or
 * his places and score. Show and Hide add and remove the listeners for updates, while Subscribe
 * and Unsubscribe do so for the button. Each update, and each failed request, fills the card anew
 * from the controller.
 */
#include "tournaments/screens/card/tournaments_widget_controller.h"

#include "core/container/project_context.h"
#include "tournaments/screens/games_left_text.h"
#include "ui/localization/localized.h"

namespace tournaments {

// Coming and going -------------------------------------------------------------------------------

void TournamentsWidgetController::Init() {
  // May be null, so the methods that can be called from outside test it.
  _controller = core::ProjectContext::GetInstance<TournamentsController>();
}

bool TournamentsWidgetController::GetWidgetStateOnShow() const {
  // Also decides in Show whether the card appears at all.
  return _controller && _controller->Events.HasActiveAndVisibleTournament();
}

void TournamentsWidgetController::Subscribe() {
  if (_controller)
    _seeAllButton->Clicked.Add<&TournamentsUiController::OnWidgetClicked>(&_controller->Ui);
}

void TournamentsWidgetController::Unsubscribe() {
  if (_controller)
    _seeAllButton->Clicked.Remove<&TournamentsUiController::OnWidgetClicked>(&_controller->Ui);
}

void TournamentsWidgetController::Show() {
  // Removes the listeners of an earlier Show, so that calling it twice does not add them twice.
  // OnHide is therefore raised on each Show too.
  Hide();
  if (!GetWidgetStateOnShow()) return;
  Owner().SetActive(true);
  _controller->TournamentUpdated.Add(this, [this] { UpdateTournamentStats(); });
  // A failed request brings no new data, but it can turn the card to its offline look.
  _controller->Backend.OnTournamentSingleUpdatedFailed.Add(this,
                                                           [this] { UpdateTournamentStats(); });
  UpdateTournamentStats();
}

void TournamentsWidgetController::Hide() {
  if (_controller) {
    _controller->TournamentUpdated.RemoveAll(this);
    _controller->Backend.OnTournamentSingleUpdatedFailed.RemoveAll(this);
  }
  Owner().SetActive(false);
  OnHide.Raise();
}

// What it tells ----------------------------------------------------------------------------------

void TournamentsWidgetController::UpdateTournamentStats() {
  // Show comes here, and adds the listeners, only after it has found a controller.
  const TournamentEvent* tournament = _controller->CurrentTournament();
  const bool isActive = tournament && tournament->State() == TournamentState::Active;
  // Without a tournament the button goes and the rest keeps what it showed last.
  _seeAllButton->Owner().SetActive(isActive);
  if (tournament) {
    _titleText->SetKey(tournament->Leaderboards().size() > 1 ? "tournaments_widget_title_1"
                                                             : "tournaments_widget_title");
    _calibrationStateContainer->SetActive(!tournament->IsCalibrated());
    // With a place but no leaderboards yet, neither container is shown.
    _activeStateContainer->SetActive(tournament->IsCalibrated() &&
                                     !tournament->Leaderboards().empty());
    tournament->IsCalibrated() ? ShowPlaces(*tournament) : ShowGamesLeft(*tournament);
  }
  // Raised after each refresh, not just when the card appears, so listeners must bear repeats.
  OnShow.Raise();
}

// While the service thinks, what was known before can be read.
bool TournamentsWidgetController::IsOffline(const TournamentEvent& tournament) const {
  // Waiting counts as offline only when no request is under way.
  return tournament.WaitingForUpdate() && !_controller->Backend.IsAsking();
}

void TournamentsWidgetController::ShowGamesLeft(const TournamentEvent& tournament) {
  const TournamentsSettings& settings = _controller->Data.Settings;
  const bool isOffline = IsOffline(tournament);
  // Set in both cases, so that it goes away again once the service answers.
  _noInternetContainer->SetActive(isOffline);
  if (isOffline)
    _calibrationText->SetKey("tournaments_widget_calibration_no_internet");
  else
    _calibrationText->SetText(GamesLeftText(tournament.CalibrationGamesLeft(),
                                            settings.WidgetCalibrationLevelKey,
                                            settings.WidgetCalibrationSingleLevelKey));
}

// With one leaderboard: the place in it, and the score.
void TournamentsWidgetController::ShowPlaces(const TournamentEvent& tournament) {
  // No leaderboards count as a single one here, but then the container around them is off.
  const bool isSingle = tournament.Leaderboards().size() < 2;
  const char* names[] = {
      isSingle ? "tournaments_widget_position" : "tournaments_widget_total_score",
      "tournaments_widget_best_score"};
  // Both rows are filled, even if the second is hidden below. Ranks count from zero, so 0 is shown
  // as 1; while an update is awaited the change of rank is given as 0.
  for (int i = 0; i < std::ssize(_row); ++i)
    _row[i]->Show(names[i], tournament.GetPlayerRank(i) + 1,
                  tournament.WaitingForUpdate() ? 0 : tournament.GetRankDelta(i),
                  IsOffline(tournament));
  _row[1]->Owner().SetActive(!isSingle);
  // The score takes the room of the second row: one of the two is shown, never both.
  _rowScoreContainer->SetActive(isSingle);
  _rowScoreText->SetText(ui::Localized(tournament.LocalTotalScore()));
}

}  // namespace tournaments
