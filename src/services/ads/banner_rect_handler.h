#pragma once
#include "engine/scene/template_component.h"
#include "services/ads/ads_manager.h"

namespace services {

// Stands on the node of a template that a banner shall cover.
class BannerRectHandler : public engine::Component {
 public:
  void Apply(IAdsSudokuManager& adsManager) const {
    adsManager.SetBannerNormalizedRect(AdsManager::GetNativeAdPos(Owner()));
  }
  using Described = engine::Fields<>;
};
inline const bool BannerRectHandlerKnown = engine::Know<BannerRectHandler>();

}  // namespace services
