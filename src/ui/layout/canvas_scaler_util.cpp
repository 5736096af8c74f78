/*
 * Scales a canvas node so that a reference size fits the device, and resizes it to fill its parent
 * all the same. It does so at creation and again after each change of the screen.
 */
#include "ui/layout/canvas_scaler_util.h"

#include "core/util/screen_utils.h"
#include "engine/device/device_profile.h"
#include "engine/scene/world.h"

namespace ui {

using engine::Vec2;

void CanvasScalerUtil::OnCreate() {
  ApplyDefaultReferenceResolution();
  engine::World::Get().ScreenChanged.Add<&CanvasScalerUtil::ApplyDefaultReferenceResolution>(this);
}

Vec2 CanvasScalerUtil::ReferenceResolution() const {
  const bool isLandscape = core::ScreenUtils::IsLandscape();
  if (core::ScreenUtils::IsTablet())
    return isLandscape ? defaultTabletLandscapeReferenceResolution
                       : defaultTabletReferenceResolution;
  return isLandscape ? defaultPhoneLandscapeReferenceResolution : defaultPhoneReferenceResolution;
}

void CanvasScalerUtil::ApplyDefaultReferenceResolution() {
  // The device counts, not its window: that may have any shape, and shows more ground then.
  const auto& device = engine::DeviceProfile::Current();
  const Vec2 units = Vec2{float(device.Width), float(device.Height)} / device.PixelsPerUnit;
  const Vec2 reference = ReferenceResolution();
  // The smaller ratio lets both sides fit: 375 by 812 units against 375 by 667 give 1 and 1.22, so
  // 1 is taken and the spare height is shown.
  _scale = std::min(units.X / reference.X, units.Y / reference.Y);

  engine::Node& canvas = Owner();
  canvas.Fill();
  canvas.SetScale(_scale);
  // Makes up for the scale: at 0.5 a width of 375 becomes 750, which still covers 375.
  canvas.SetSizeDelta(canvas.Size() / _scale - canvas.Size());
}

float CanvasScalerUtil::ScaleFactor() const {
  return engine::World::Get().PixelsPerUnit() * _scale;
}

}  // namespace ui
