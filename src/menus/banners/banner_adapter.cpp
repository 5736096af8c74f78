/*
 * Keeps a place in the row active only while its banner is shown. The animation given to the
 * banner reports its coming and going, and SetShown passes real changes on to the row.
 */
#include "menus/banners/banner_adapter.h"

#include "daily_challenge/results/i_dc_banner.h"
#include "menus/banners/banner_animation_with_callbacks.h"
#include "menus/banners/banner_scroller.h"
#include "puzzle/analytics/sudoku_analytics.h"

namespace menus {

// Needs a banner in the place; the controller calls it only where there is one.
void BannerAdapter::Initialize() {
  _banner->Root().SetActive(false);
  _banner->Initialize(std::make_unique<BannerAnimationWithCallbacks>(
      _banner->Root(), [this](bool isShown) { SetShown(isShown); }));
}

void BannerAdapter::SetShown(bool isShown) {
  if (Owner().IsActiveSelf() == isShown) return;
  Owner().SetActive(isShown);
  auto& row = *Owner().GetInParents<BannerScroller>();
  if (isShown)
    row.OnBannerShown(Owner());
  else
    row.OnBannerHidden();
}

void DcBannerAdapter::Initialize() {
  BannerAdapter::Initialize();
  auto* daily = dynamic_cast<daily_challenge::IDcBanner*>(Banner());
  // A banner of another kind keeps the common setup, without reports of its clicks.
  if (!daily) return;
  daily->BannerClick.Add(this, [](bool opensCalendar) {
    using puzzle::SudokuAnalytics;
    SudokuAnalytics::SendScreenAction("start", puzzle::ScreenAction::dc_banner);
    if (opensCalendar) SudokuAnalytics::SendScreen("dc_calendar", "start");
  });
}

}  // namespace menus
