#pragma once
#include "awards/screen/awards_screen_view.h"

namespace awards {

// The awards as a panel over another window of a tablet. The ground of its pages is as high as what
// lies on it.
class AwardsWindowContentInnerTablet : public AwardsScreenView {
 public:
  void ShowTab(AwardsTabType tab, bool animated) override;
  void OnOrientationChanged(ui::LumoScreenOrientation orientation) override;

 private:
  void SetOffsets();
  void ConfigureIsland(bool animated);

  engine::Ref<engine::Node> _innerContentRt, _island;
  float offsetXPortrait = 32, offsetXLandscape = 112;  // so much narrower than the screen
  AwardsTabType _tab = AwardsTabType::Challenges;
  engine::Tween _sequence;

 public:
  using Described =
      engine::Extends<AwardsScreenView, &AwardsWindowContentInnerTablet::_innerContentRt,
                      &AwardsWindowContentInnerTablet::_island,
                      &AwardsWindowContentInnerTablet::offsetXPortrait,
                      &AwardsWindowContentInnerTablet::offsetXLandscape>;
};
inline const bool AwardsWindowContentInnerTabletKnown =
    engine::Know<AwardsWindowContentInnerTablet>();

}  // namespace awards
