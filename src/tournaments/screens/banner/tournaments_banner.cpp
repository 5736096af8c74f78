/*
 * Keeps the banner in step with the controller's current tournament. Each update works out a state
 * from the tournament, makes a view from the downloaded template if there is none for it yet, and
 * fills it. When there is nothing to show the banner is hidden first, and its view is destroyed
 * once the root is inactive. A change of user destroys the view at once.
 */
#include "tournaments/screens/banner/tournaments_banner.h"

#include "core/container/project_context.h"
#include "core/util/delayed_calls.h"
#include "tournaments/league/tournaments_wrapper.h"

namespace tournaments {

using ui::BannerState;

void TournamentsBanner::OnInitialize() {
  _controller = core::ProjectContext::GetInstance<TournamentsController>();
  // Added here and not in OnSubscribe, so that the view also goes when the user changes while the
  // banner is unsubscribed.
  if (_controller) _controller->UserChanged.Add<&TournamentsBanner::DestroyView>(this);
}

void TournamentsBanner::OnSubscribe() {
  if (!_controller) return;
  _controller->TournamentUpdated.Add<&TournamentsBanner::UpdateBannerState>(this);
  // Makes up for updates that came while it was not listening.
  UpdateBannerState();
}

void TournamentsBanner::OnUnsubscribe() {
  if (_controller)
    _controller->TournamentUpdated.Remove<&TournamentsBanner::UpdateBannerState>(this);
}

// It may have begun or ended meanwhile.
void TournamentsBanner::OnFocused() {
  core::DelayFrames(
      *this, [this] { UpdateBannerState(); }, 1);
}

// What it shows ----------------------------------------------------------------------------------

void TournamentsBanner::OnShow() {
  _isAllowed = false;
  BaseBanner::OnShow();
}

// One that had ended before its screen came is told of by a pop-up alone.
void TournamentsBanner::UpdateBannerState() {
  TournamentEvent* tournament = _controller ? _controller->CurrentTournament() : nullptr;
  // Once set it stays until the next OnShow, so a tournament that ends while the banner is shown
  // does not lose it.
  if (tournament && core::Service<TournamentsWrapper>().HasVisibleTournament()) _isAllowed = true;
  const BannerState state = tournament && _isAllowed ? StateOf(*tournament) : BannerState::Hidden;
  // A null tournament has given Hidden above, so HasView is not reached with one. It fails when
  // there is no template.
  if (state == BannerState::Hidden || !HasView(*tournament)) return HideBanner();
  // IsBannerShown has to be read before OnBannerShown is called below: the second argument is true
  // just for a banner not yet marked as shown.
  SetBannerState(state, state == BannerState::Active && !tournament->Data.IsBannerShown());
  _view->Show(*tournament);
  if (state == BannerState::Active) tournament->OnBannerShown();
}

// A finished tournament counts only if its banner was shown before; a silent or a coming one is
// Hidden.
BannerState TournamentsBanner::StateOf(const TournamentEvent& tournament) const {
  if (tournament.State() == TournamentState::Active && !tournament.IsSilent())
    return BannerState::Active;
  const bool hasEnded = tournament.State() == TournamentState::Finished;
  return hasEnded && tournament.Data.IsBannerShown() ? BannerState::ActiveStub
                                                     : BannerState::Hidden;
}

// It fades when the tournament has gone.
void TournamentsBanner::HideBanner() {
  // A view exists only where there is a controller, so testing it first also guards the call.
  const bool isFading = _view && !_controller->CurrentTournament();
  SetBannerState(BannerState::Hidden, isFading, [this] { OnStateUpdated(); });
}

// Nobody sees it any more.
void TournamentsBanner::OnStateUpdated() {
  // A root that is still active may be fading, and needs its view until then.
  if (State() == BannerState::Hidden && !Root().IsActiveSelf()) DestroyView();
}

// Its look ---------------------------------------------------------------------------------------

bool TournamentsBanner::HasView(const TournamentEvent& tournament) {
  // The same tournament keeps its view; another id gets a new one from its own template.
  if (_view && _viewId == tournament.Id()) return true;
  if (_view) _view->Owner().Destroy();
  const auto* look = _controller->Ui.GetTemplate<TournamentsBannerView>();
  _view = look ? look->Instantiate<TournamentsBannerView>(&Root()) : nullptr;
  _viewId = tournament.Id();
  _controller->Events.IsBannerActive = _view.Get();
  if (_view) _view->Clicked().Add<&TournamentsUiController::OnBannerClicked>(&_controller->Ui);
  return _view.Get();
}

// The bundle was kept for it.
void TournamentsBanner::DestroyView() {
  if (!_view) return;
  _view->Owner().Destroy();
  _controller->Events.IsBannerActive = false;
  // The view goes first, then the resources it was made from, and those stay while there is a
  // current tournament.
  if (!_controller->CurrentTournament()) _controller->Events.UnloadResources();
}

}  // namespace tournaments
