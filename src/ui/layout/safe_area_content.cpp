/*
 * Shrinks the node vertically by the covered strips, at start, on rotation and at each screen
 * change. Every run first restores the placement recorded by the first one and only then measures,
 * so that insets never add up.
 */
#include "ui/layout/safe_area_content.h"

#include "core/util/screen_utils.h"
#include "engine/scene/world.h"

namespace ui {

void SafeAreaContent::OnStart() {
  Apply();
  engine::World::Get().ScreenChanged.Add<&SafeAreaContent::Apply>(this);
}

void SafeAreaContent::Apply() {
  RestorePlacement();
  const engine::Vec2 full = Owner().Size();
  const engine::Rect safe = core::ScreenUtils::ScaledSafeArea({0, 0, full.X, full.Y});
  _bottomSafeAreaSize = safe.Y;
  _topSafeAreaSize = full.Y - safe.Top();

  const float bottom = _ignoreBottom ? 0 : _bottomSafeAreaSize;
  const float top = _ignoreTop ? 0 : _topSafeAreaSize;
  // With a height of 100, 10 covered below and 5 above, the node begins 10 from the bottom and is
  // 85 high.
  Owner().SetInset(engine::Node::Edge::Bottom, bottom, full.Y - bottom - top);
  IsApplied = true;
  Applied.Raise();
}

// The screen may have another size than the last time, so the node first takes all its room again.
void SafeAreaContent::RestorePlacement() {
  engine::Node& node = Owner();
  // Recorded only once, before the first inset changes it.
  if (!_initialRect)
    _initialRect = {node.AnchorMin().Y, node.AnchorMax().Y, node.OffsetMin().Y, node.OffsetMax().Y};
  // The X values are handed back as they are now; only the vertical placement is restored.
  node.SetAnchors({node.AnchorMin().X, _initialRect->AnchorMin},
                  {node.AnchorMax().X, _initialRect->AnchorMax});
  node.SetOffsets({node.OffsetMin().X, _initialRect->OffsetMin},
                  {node.OffsetMax().X, _initialRect->OffsetMax});
}

}  // namespace ui
