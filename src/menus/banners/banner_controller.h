#pragma once
#include "menus/banners/banner_adapter.h"
#include "menus/banners/banner_scroller.h"

namespace menus {

// The banners of a screen, which tells them when it comes and goes and when it takes input.
//
//   <use template="menus/banners/carousel" id="_bannerController" .../>
class BannerController : public engine::Component {
 public:
  void ShowAll();
  void HideAll();
  // A kind that has no banner in the game is never shown.
  template <class Adapter>
  void ShowBanner() {
    ShowBanner(GetBannerAdapter<Adapter>());
  }
  template <class Adapter>
  void HideBanner() {
    HideBanner(GetBannerAdapter<Adapter>());
  }
  void ShowBanner(BannerAdapter* banner);
  void HideBanner(BannerAdapter* banner);

  void Subscribe();
  void Unsubscribe();

  // The place of a kind; null when the row has none for it.
  template <class Adapter>
  Adapter* GetBannerAdapter() const {
    return Row().Content().GetInChildren<Adapter>();
  }

  void OnCreate() override;

 private:
  BannerScroller& Row() const { return *Owner().Get<BannerScroller>(); }
  std::vector<BannerAdapter*> AllBanners() const {
    return Row().Content().GetAllInChildren<BannerAdapter>();
  }

  std::vector<BannerAdapter*> _activeBanners;  // they decide themselves whether they are seen
  bool _subscribed = false;
};
inline const bool BannerControllerKnown = engine::Know<BannerController>();

}  // namespace menus
