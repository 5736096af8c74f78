/*
 * Leads through the pages of the tutorial and reports the player's way. OnOpen() counts the
 * opening and begins at page 1, SendOnBoardingStep() moves _page along, and ClosePopUp() reports
 * the page that was left last. The reports share _amount, so OnOpen() must come before them.
 */
#include "stats/screens/tutorial/stats_tutorial_popup_vc.h"

#include "core/container/project_context.h"
#include "stats/collector/stats_analytics.h"
#include "stats/record/stats_manager.h"
#include "stats/screens/tutorial/stats_tutorial_step2.h"

namespace stats {

StatsTutorialPopupSettings StatsTutorialPopupSettings::Of(StatsTutorialPlacement placement) {
  StatsTutorialPopupSettings settings;
  settings.Placement = placement;
  for (const int page : {1, 2, 3})
    settings.Pages.push_back(
        {page, engine::TemplateRef("stats/tutorial/page_" + std::to_string(page))});
  return settings;
}

void StatsTutorialPopupVc::OnOpen() {
  auto& manager = core::Service<StatsManager>();
  // Counted before it is read, so that _amount includes this opening.
  manager.IncreaseTutorialAmount();
  _amount = manager.TutorialAmount();
  _page = 1;
  StatsAnalytics::TutorialShown(Settings().Placement, _page, _amount);
}

void StatsTutorialPopupVc::OnSubscribe() {
  // The base goes first, so that turnBack holds the handler that is in place after it has
  // subscribed. That one serves the later pages; page 1 has none before it, so there the window
  // itself goes back.
  SlidedPopUpVc::OnSubscribe();
  _manager->OnEscape = [this, turnBack = _manager->OnEscape] {
    if (_page > 1) return turnBack();
    RequestButtonSound();
    _manager->Back();
  };
}

void StatsTutorialPopupVc::SendOnBoardingStep(int page, int before) {
  // The page that is left is reported before the one that comes: a step from 1 to 2 sends the
  // action on 1, then 2 as shown.
  StatsAnalytics::TutorialAction(Settings().Placement, before, _amount);
  StatsAnalytics::TutorialShown(Settings().Placement, page, _amount);
  _page = page;
  // This holds for the way back from page 3 too, where the scene starts anew.
  if (page == 2) Owner().GetInChildren<StatsTutorialStep2>()->Play();
}

void StatsTutorialPopupVc::ClosePopUp() {
  StatsAnalytics::TutorialAction(Settings().Placement, _page, _amount);
  StatsAnalytics::TutorialFinish(Settings().Placement, _amount);
  _manager->Back();
}

}  // namespace stats
