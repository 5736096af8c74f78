#pragma once
#include "engine/ui/controls/button.h"
#include "menus/banners/banner_controller.h"
#include "ui/gallery/banner_example.h"

namespace menus {

// A row of banners to look at, and a button for each, with which it comes and goes.
class BannersExample : public engine::Component {
 public:
  void OnStart() override;

 private:
  engine::Ref<BannerController> _bannerController;
  std::vector<engine::Ref<ui::gallery::BannerExample>> _banner;
  std::vector<engine::Ref<engine::Button>> _turnButton;

 public:
  using Described = engine::Fields<&BannersExample::_bannerController, &BannersExample::_banner,
                                   &BannersExample::_turnButton>;
};
inline const bool BannersExampleKnown = engine::Know<BannersExample>();

}  // namespace menus
