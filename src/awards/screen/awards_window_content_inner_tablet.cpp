/*
 * Fits the awards onto a tablet: the content's width depends on the orientation, and the island is
 * as high as its page needs. Both are set again on a change of tab and on a turn.
 */
#include "awards/screen/awards_window_content_inner_tablet.h"

#include <algorithm>

#include "core/util/screen_utils.h"

namespace awards {

void AwardsWindowContentInnerTablet::ShowTab(AwardsTabType tab, bool animated) {
  SetOffsets();
  AwardsScreenView::ShowTab(tab, animated);
  // Set before the island is sized, which measures the page of _tab.
  _tab = tab;
  ConfigureIsland(animated);
}

void AwardsWindowContentInnerTablet::OnOrientationChanged(ui::LumoScreenOrientation orientation) {
  AwardsScreenView::OnOrientationChanged(orientation);
  SetOffsets();
  ConfigureIsland(false);
}

void AwardsWindowContentInnerTablet::SetOffsets() {
  const float offset = core::ScreenUtils::IsLandscape() ? offsetXLandscape : offsetXPortrait;
  _innerContentRt->SetSizeDelta({-offset, _innerContentRt->SizeDelta().Y});
  // Laid out at once, because sizes are read straight after.
  engine::World::Get().LayOutNow();
}

void AwardsWindowContentInnerTablet::ConfigureIsland(bool animated) {
  constexpr float Seconds = 0.3f;
  // Content of 350 in a parent of 900 gives 350; content of 1200 gives 900.
  const float height = std::min(Page(_tab).ContentHeight(), _island->Parent()->Size().Y);
  _sequence.Kill();
  if (!animated) return _island->SetHeight(height);
  _sequence = engine::Tween::Value(this, _island->Size().Y, height, Seconds, [this](float value) {
                _island->SetHeight(value);
              }).Ease(engine::Ease::InOutCubic);
}

}  // namespace awards
