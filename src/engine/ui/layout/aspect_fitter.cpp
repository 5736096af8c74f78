#include "engine/ui/layout/aspect_fitter.h"

#include <cmath>

namespace engine {

void AspectFitter::SetRatio(float value) {
  if (ratio == value) return;
  ratio = value;
  Relayout();
}

void AspectFitter::OnEnable() {
  SelfSizer::OnEnable();
  // Stretched over the parent, the node hears of every change of the parent's size.
  if (FollowsParent()) Owner().SetAnchors({0, 0}, {1, 1});
}

// Heights are settled after widths, so a width that follows from one may need another round.
void AspectFitter::OnSizeChanged() {
  const Vec2 size = Owner().Size();
  constexpr float unnoticed = 0.01f;
  if (mode == Mode::WidthFromHeight && std::abs(size.X - size.Y * ratio) > unnoticed) Relayout();
  else SelfSizer::OnSizeChanged();
}

void AspectFitter::FitSize(Axis axis) {
  if (ratio <= 0) return;
  Node& node = Owner();
  const bool isAcross = axis == Axis::Horizontal;
  if (mode == Mode::HeightFromWidth && !isAcross) node.SetHeight(node.Size().X / ratio);
  if (mode == Mode::WidthFromHeight && isAcross) node.SetWidth(node.Size().Y * ratio);
  if (!FollowsParent() || !node.Parent()) return;

  const Vec2 room = node.Parent()->Size();
  const bool isRoomWider = room.X > room.Y * ratio;
  const bool isAsWideAsParent = isRoomWider == (mode == Mode::FillParent);
  node.SetSize(isAsWideAsParent ? Vec2{room.X, room.X / ratio} : Vec2{room.Y * ratio, room.Y});
}

Component::Wish AspectFitter::WidthWish() {
  if (mode != Mode::WidthFromHeight || ratio <= 0) return {};
  return {-1, Owner().Size().Y * ratio};
}

Component::Wish AspectFitter::HeightWish() {
  if (mode != Mode::HeightFromWidth || ratio <= 0) return {};
  return {-1, Owner().Size().X / ratio};
}

}  // namespace engine
