/*
 * Shows a trophy picture that may come at once or later, with a loader in its place meanwhile. The
 * callback goes on to ShowPicture only if the page still exists and still wants the same medal, so
 * a late answer for an earlier one is dropped.
 */
#include "tournaments/screens/popups/tournaments_award_page_view.h"

#include "tournaments/league/tournaments_controller.h"

namespace tournaments {

void TournamentsAwardPageView::Show(const std::string& medalId) {
  Clear();
  _medalId = medalId;
  TournamentsController::Instance().Awards.LoadMedalSprite(
      medalId, [self = engine::Ref(this), medalId](const engine::Sprite& picture) {
        if (self && self->_medalId == medalId) self->ShowPicture(picture);
      });
  // If the callback has already run, the award has its sprite and the loader stays off.
  _loader->SetActive(!_award->GetSprite());
}

void TournamentsAwardPageView::Clear() {
  _medalId.clear();
  _award->SetSprite({});
  _starsContainer->Owner().SetActive(false);
  _loader->SetActive(false);
}

// One that comes late fades in.
void TournamentsAwardPageView::ShowPicture(const engine::Sprite& picture) {
  constexpr float Seconds = 0.3f;
  // Read before the loader is turned off: it is on only when Show had to wait, so a picture that
  // comes at once does not fade.
  const bool isLate = _loader->IsActiveSelf();
  _loader->SetActive(false);
  _award->SetSprite(picture);
  _starsContainer->Owner().SetActive(true);
  _starsContainer->SetAlpha(1);
  if (isLate) FadeTo(*_starsContainer, 1, Seconds).From(0);
}

}  // namespace tournaments
