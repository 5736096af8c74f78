/*
 * Shows and hides the banners of the row and keeps those on show in _activeBanners, in the order
 * they came. _subscribed is remembered so that a banner shown later is subscribed at once if the
 * others are.
 */
#include "menus/banners/banner_controller.h"

#include "core/container/project_context.h"
#include "services/ads/i_ads_sudoku_manager.h"

namespace menus {

void BannerController::OnCreate() {
  for (BannerAdapter* banner : AllBanners())
    if (banner->Banner()) banner->Initialize();
  Row().Swiped.Add(this, [] { core::Service<services::IAdsSudokuManager>().TrackUserAction(); });
}

void BannerController::ShowAll() {
  for (BannerAdapter* banner : AllBanners())
    if (banner->ComesWithAll()) ShowBanner(banner);
  Row().Show();
  const auto first = std::ranges::max_element(_activeBanners, {}, [](const auto* banner) {
    // An inactive place counts as 0: of 3 and an inactive 5, the 3 wins. Among equals the one
    // shown first is taken.
    return banner->Owner().IsActiveSelf() ? banner->Priority() : 0;
  });
  if (first != _activeBanners.end() && (*first)->Priority() > 0)
    Row().ScrollToBanner((*first)->Owner());
}

void BannerController::HideAll() {
  Row().Hide();
  while (!_activeBanners.empty()) HideBanner(_activeBanners.back());
}

void BannerController::ShowBanner(BannerAdapter* banner) {
  // Keeps the list free of duplicates and of places without a banner, which the loops below rely
  // on.
  if (!banner || !banner->Banner() || std::ranges::count(_activeBanners, banner)) return;
  _activeBanners.push_back(banner);
  banner->Banner()->Show();
  if (_subscribed) banner->Banner()->Subscribe();
}

void BannerController::HideBanner(BannerAdapter* banner) {
  // Erasing is also what brings the loop in HideAll to its end.
  if (std::erase(_activeBanners, banner) == 0) return;
  banner->Banner()->Hide();
  banner->Banner()->Unsubscribe();
}

void BannerController::Subscribe() {
  _subscribed = true;
  for (const BannerAdapter* banner : _activeBanners) banner->Banner()->Subscribe();
}

void BannerController::Unsubscribe() {
  _subscribed = false;
  for (const BannerAdapter* banner : _activeBanners) banner->Banner()->Unsubscribe();
  Row().InterruptDragging();
}

}  // namespace menus
