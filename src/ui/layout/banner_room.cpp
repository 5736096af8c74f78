/*
 * Works out the strip that a banner takes at the bottom of the screen, and shrinks a screen node
 * to stand above it.
 */
#include "ui/layout/banner_room.h"

#include "core/container/project_context.h"
#include "core/util/screen_utils.h"
#include "engine/scene/world.h"
#include "services/ads/i_ads_sudoku_manager.h"

namespace ui {

float PlaceBanner() {
  auto& ads = core::Service<services::IAdsSudokuManager>();
  if (!ads.HasBanners()) return 0;
  // A banner is 32 by 5.
  const engine::World& world = engine::World::Get();
  const engine::Vec2 screen = world.ScreenSize();
  // A share of the screen's height: at 375 by 812 it is 58.6 / 812, or about 0.072.
  const float height = screen.X * 5 / 32 / screen.Y;
  const float covered = core::ScreenUtils::ScaledSafeArea({0, 0, 1, 1}).Y;
  ads.SetBannerNormalizedRect({0, 1 - height - covered, 1, height});
  return float(ads.GetBannerHeight()) / world.PixelsPerUnit();
}

void LeaveRoomBelow(engine::Node& screen, float height) {
  const engine::Vec2 whole = screen.Parent()->Size();
  const float scale = 1 - height / whole.Y;
  screen.SetPivot({0.5f, 1});
  screen.SetScale(scale);
  // Scaling narrows the node too, so a stretched one is widened first: at 400 by 800 and a room of
  // 80 the scale is 0.9, and 444.4 * 0.9 is 400 again.
  screen.SetSizeDelta({whole.X / scale - whole.X, 0});
}

}  // namespace ui
