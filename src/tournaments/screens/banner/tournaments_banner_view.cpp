/*
 * Fills the banner from a tournament, without keeping anything of it, so Show has to be called
 * again after a change.
 */
#include "tournaments/screens/banner/tournaments_banner_view.h"

#include "tournaments/league/tournaments_controller.h"

namespace tournaments {

void TournamentsBannerView::Show(const TournamentEvent& tournament) {
  // Whatever is not Active gets the finished look; the caller keeps out tournaments that are yet
  // to begin.
  const bool isActive = tournament.State() == TournamentState::Active;
  _activeState->SetActive(isActive);
  _finishedState->SetActive(!isActive);
  _badgeContainer->SetActive(tournament.NeedShowBannerBadge());
  UpdateDescription(tournament);
}

// Points mean something to those who have seen the others'.
void TournamentsBannerView::UpdateDescription(const TournamentEvent& tournament) {
  const bool isPlaying = tournament.IsCalibrated() && tournament.Data.VisitedLeaderboards();
  const std::string& key = TournamentsController::Instance().Data.Settings.BannerDescKey;
  // Without a place or a visit he is invited; otherwise the configured key gets his total score,
  // and an empty key leaves the text blank.
  if (!isPlaying)
    _description->SetKey("tournaments_banner_partcipate");
  else if (key.empty())
    _description->SetText("");
  else
    _description->SetKey(key, tournament.TotalScore());
  if (_descriptionAdditional) _descriptionAdditional->SetActive(isPlaying && !key.empty());
}

}  // namespace tournaments
