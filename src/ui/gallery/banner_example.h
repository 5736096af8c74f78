#pragma once
#include "ui/kit/base_banner.h"

namespace ui::gallery {

// An event to look at. A real one asks whether there is any.
class BannerExample : public BaseBanner {
 public:
  void Turn() {
    _isWanted = !_isWanted;
    UpdateBannerState();
  }

 private:
  void UpdateBannerState() override {
    SetBannerState(_isWanted ? BannerState::Active : BannerState::Hidden, true);
  }

  bool _isWanted = true;

 public:
  using Described = engine::Extends<BaseBanner>;
};
inline const bool BannerExampleKnown = engine::Know<BannerExample>();

}  // namespace ui::gallery
