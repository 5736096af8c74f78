/*
 * Sets its node's width or height to the minimum or preferred length that the layout reports for
 * that node, one axis at a time.
 */
#include "engine/ui/layout/size_fitter.h"

#include "engine/ui/layout/layout.h"

namespace engine {

void SizeFitter::SetFit(Fit across, Fit upright) {
  if (width == across && height == upright) return;
  width = across;
  height = upright;
  Relayout();
}

void SizeFitter::FitSize(Axis axis) {
  const Fit fit = axis == Axis::Horizontal ? width : height;
  if (fit == Fit::Free) return;
  const Wish wish = Layout::WishOf(Owner(), axis);
  const float length = fit == Fit::Min ? wish.Min : std::max(wish.Min, wish.Preferred);
  // A negative wish leaves the size as it is.
  if (length < 0) return;
  if (axis == Axis::Horizontal) Owner().SetWidth(length);
  else Owner().SetHeight(length);
}

}  // namespace engine
