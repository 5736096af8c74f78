/*
 * Adds reports, canvas order and a closing callback to pop-ups with several pages. The base keeps
 * the name and callback on opening, reports each step between pages, and passes the callback to
 * TellClosed after hide. The tutorial also reports the step it reaches, and the award pop-up fills
 * its pages with trophies on show and clears them after hide. Both report their closing action
 * before the base closes them.
 */
#include "tournaments/screens/popups/slided_pop_ups.h"

#include "engine/ui/canvas.h"
#include "tournaments/screens/popups/finish_pop_up_base.h"
#include "tournaments/screens/popups/tournaments_award_page_view.h"

namespace tournaments {

using Action = TournamentsAnalytics::CloseAction;

void TournamentsSlidedPopUpVcBase::OnOpen() {
  _name = Settings().Tournament->Name();
  // A copy of its own, because TellClosed empties the function it is given.
  _onClose = Settings().OnClose;
}

void TournamentsSlidedPopUpVcBase::ShowLogic(ui::Action onComplete) {
  if (auto* canvas = Owner().Get<engine::Canvas>()) canvas->SetScreenOrder(Settings().SortingOrder);
  SlidedPopUpVc::ShowLogic(std::move(onComplete));
}

void TournamentsSlidedPopUpVcBase::AfterHide() {
  if (!IsShown()) TellClosed(_onClose);
}

void TournamentsSlidedPopUpVcBase::SendOnBoardingStep(int stepNumber, int fromPage) {
  // Going from page 1 to 2 gives 1 < 2, so continue_; going from 2 to 1 gives back. The page
  // reported is the one being left.
  Report(fromPage < stepNumber ? Action::continue_ : Action::back, fromPage);
}

void TournamentsSlidedPopUpVcBase::Report(Action action, std::optional<int> page) const {
  TournamentsAnalytics::TournamentScreenAction(_name, AnalyticsPopUpType(), action, page);
}

// How tournaments are played ---------------------------------------------------------------------

void TournamentsTutorialPopUpVc::OnOpen() {
  TournamentsSlidedPopUpVcBase::OnOpen();
  TournamentsAnalytics::TournamentScreenWithStep(TournamentName(), AnalyticsPopUpType(),
                                                 Settings().Placement, 1);
}

void TournamentsTutorialPopUpVc::SendOnBoardingStep(int stepNumber, int fromPage) {
  TournamentsSlidedPopUpVcBase::SendOnBoardingStep(stepNumber, fromPage);
  // The base has just reported the page left; this reports the one reached. Step 1 was reported by
  // OnOpen.
  TournamentsAnalytics::TournamentScreenWithStep(TournamentName(), AnalyticsPopUpType(),
                                                 Settings().Placement, stepNumber);
}

void TournamentsTutorialPopUpVc::ClosePopUp() {
  // The page count serves as the number of the last page: with three pages, ok is reported for
  // page 3.
  Report(Action::ok, static_cast<int>(Settings().Pages.size()));
  TournamentsSlidedPopUpVcBase::ClosePopUp();
}

// What the player has won ------------------------------------------------------------------------

void TournamentsFinishedWithAwards::OnOpen() {
  TournamentsSlidedPopUpVcBase::OnOpen();
  TournamentsAnalytics::TournamentScreen(TournamentName(), AnalyticsPopUpType(),
                                         Settings().Placement);
}

void TournamentsFinishedWithAwards::ShowLogic(ui::Action onComplete) {
  TournamentsSlidedPopUpVcBase::ShowLogic({});
  const auto pages = Owner().GetAllInChildren<TournamentsAwardPageView>();
  // Pages and medals are paired by index up to the shorter list: with three pages and two medals,
  // the third page is not told to show anything.
  for (std::size_t i = 0; i < std::min(pages.size(), Settings().Medals.size()); ++i)
    pages[i]->Show(Settings().Medals[i]);
  if (onComplete) onComplete();
}

void TournamentsFinishedWithAwards::ClosePopUp() {
  Report(Action::collect);
  TournamentsSlidedPopUpVcBase::ClosePopUp();
}

void TournamentsFinishedWithAwards::AfterHide() {
  // The pages are cleared before the base passes on the callback, and keep their trophies while
  // the pop-up is still shown.
  if (!IsShown())
    for (auto* page : Owner().GetAllInChildren<TournamentsAwardPageView>()) page->Clear();
  TournamentsSlidedPopUpVcBase::AfterHide();
}

}  // namespace tournaments
