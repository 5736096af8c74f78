/*
 * Moves a sheet up from one height below its place while the ground fades in; a popover moves only
 * by PopoverRise and fades as well. PlayShow settles the layout, finds the resting place, shifts
 * the sheet away from it and lets Slide bring it back. PlayHide goes the other way and then
 * restores the place.
 */
#include "ui/controls/sheet_animation.h"

#include "core/util/screen_utils.h"
#include "engine/scene/world.h"

namespace ui {
namespace {

constexpr float AnimationTime = 0.3f;
constexpr float PopoverRise = 10;

}  // namespace

bool SheetMotion::IsPopover() const { return _tabletAnimation && core::ScreenUtils::IsTablet(); }

void SheetMotion::FollowTarget() {
  if (IsPopover() && _content->IsActive()) MoveToTarget();
}

void SheetMotion::MoveToTarget() {
  // The bounds read below are only right once the layout is up to date.
  engine::World::Get().LayOutNow();
  engine::Node& sheet = _content->Owner();
  if (TargetRect && TargetRect->IsActive())
    return sheet.SetWorldPosition(TargetRect->WorldBounds().Center());
  // Keeps the distance between pivot and middle, so that the sheet's middle, not its pivot, lands
  // in the middle of the parent.
  const engine::Vec2 fromMiddle = sheet.WorldPosition() - sheet.WorldBounds().Center();
  sheet.SetWorldPosition(sheet.Parent()->WorldBounds().Center() + fromMiddle);
}

// The ground fades in and out along with it.
engine::Sequence SheetMotion::Slide(engine::Vec2 place, float alpha) {
  const auto ease = [](engine::Tween tween) { return tween.Curve({0.25f, 0.1f}, {0.25f, 1}); };
  engine::Sequence sequence(_content.Get());
  sequence.Append(ease(engine::MoveTo(_content->Owner(), place, AnimationTime)))
      .Join(ease(engine::FadeTo(*_back, alpha, AnimationTime)));
  if (IsPopover()) sequence.Join(ease(engine::FadeTo(*_content, alpha, AnimationTime)));
  sequence.Unscaled();
  return sequence;
}

engine::Tween SheetMotion::PlayShow(Action showLogic, Action onComplete) {
  // Comes first, so that what it changes in the content counts in the layout and the size read
  // below.
  showLogic();
  engine::Node& sheet = _content->Owner();
  _back->SetAlpha(0);
  // Slide fades the content of a popover only, so a plain sheet has to be opaque from the start.
  _content->SetAlpha(IsPopover() ? 0 : 1);
  if (IsPopover())
    MoveToTarget();
  else
    engine::World::Get().LayOutNow();
  const engine::Vec2 place = IsPopover() ? sheet.Position() : engine::Vec2{};
  // A plain sheet 300 high starts at -300 and rests at zero.
  sheet.SetPosition(place - engine::Vec2{0, IsPopover() ? PopoverRise : sheet.Size().Y});
  return Slide(place, 1).Then(std::move(onComplete));
}

engine::Tween SheetMotion::PlayHide(Action hideLogic, Action onComplete) {
  engine::Node& sheet = _content->Owner();
  // A target holds for one showing; the next one needs it set again.
  TargetRect = nullptr;
  const engine::Vec2 place = sheet.Position();
  const float way = IsPopover() ? PopoverRise : sheet.Size().Y;
  // The place is restored only after hideLogic has run, and before onComplete, which may therefore
  // show the sheet again.
  return Slide(place - engine::Vec2{0, way}, 0)
      .Then(std::move(hideLogic))
      .Then([&sheet, place] { sheet.SetPosition(place); })
      .Then(std::move(onComplete));
}

}  // namespace ui
