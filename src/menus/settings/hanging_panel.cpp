/*
 * Places a hanging panel, moves it in and out, and swaps one panel for another. Place gives the
 * resting state: it makes the panel whole, finds its button, sets position and arrow, and lets Fit
 * choose the height. PlayShow and Replace call it before they animate, PlayHide once the panel has
 * sunk, and OnSizeChanged when the screen has turned. The motions belong to the _panel group, so a
 * new show or hide can first kill what still runs there.
 */
#include "menus/settings/hanging_panel.h"

#include <algorithm>

#include "core/util/delayed_calls.h"
#include "engine/device/device_profile.h"
#include "engine/draw/clip_area.h"
#include "engine/scene/world.h"

namespace menus {

using engine::Node;
using engine::Rect;
using engine::Vec2;

namespace {

constexpr float ShowSeconds = 0.28f, HideSeconds = 0.2f, FadeSeconds = 0.15f;
constexpr float Rise = 40;
constexpr float ArrowHeight = 10.5f;
constexpr float ArrowRoom = 33;  // from the arrow's tip to the panel's round corner
constexpr float Margin = 24;     // to the lower edge of the screen

// How far inside a place another node's edges are.
engine::Edges Margins(const Node& place, const Node& node) {
  const Rect bounds = node.WorldBounds(), room = place.LocalRect();
  const Vec2 a = place.ToLocal(bounds.Min()), b = place.ToLocal(bounds.Max());
  // A negative margin means that the node reaches beyond the place on that side. Replace needs
  // those as they are, ClipTo raises them to 0.
  return {std::min(a.X, b.X) - room.X, room.Top() - std::max(a.Y, b.Y),
          room.Right() - std::max(a.X, b.X), std::min(a.Y, b.Y) - room.Y};
}

// What there is at each side of a tablet's screen in the middle of a wide window.
float RoomBeside(float width) {
  // The device width is in pixels and the window's in units: 1400 units around a device of 2048
  // pixels at 2 per unit leave (1400 - 1024) / 2 = 188 on each side.
  const auto& device = engine::DeviceProfile::Current();
  return (width - float(device.Width) / device.PixelsPerUnit) / 2;
}

}  // namespace

// Place overwrites the position, so the template's own is kept here for each later call to start
// from.
void HangingPanel::OnCreate() { _home = _panel->Owner().Position(); }

// The window beneath turns at the same time: its button is in its place in the next frame.
void HangingPanel::OnSizeChanged() {
  engine::CompleteAll(_panel.Get());
  if (!Owner().IsActive()) return;
  core::DelayFrames(
      *this, [this] { Place(); }, 2);
}

// Place -------------------------------------------------------------------------------------------

const Node* HangingPanel::FindButton(const Node& place) const {
  // Its own subtree is skipped, and so is whatever is hidden. With several names, the order in the
  // tree decides, not the order in the list.
  if (&place == &Owner() || !place.IsActive()) return nullptr;
  if (std::ranges::find(buttons, place.Id) != buttons.end()) return &place;
  for (const Node* child : place.Children())
    if (const Node* found = FindButton(*child)) return found;
  return nullptr;
}

// Whatever it was doing before, it is whole then.
void HangingPanel::Place() {
  _panel->SetAlpha(1);
  _inside->SetAlpha(1);
  _back->SetAlpha(1);
  _frame->SetActive(true);
  _frame->Fill();
  ClipTo(*_frame);
  // The bounds and sizes read below come from the layout, so it has to be up to date first.
  engine::World::Get().LayOutNow();
  Node& panel = _panel->Owner();
  const Node& screen = *panel.Parent();
  const Node* button = buttons.empty() ? nullptr : FindButton(*Owner().Parent());
  Vec2 place = _home;
  if (button) {
    const Rect bounds = button->WorldBounds();
    const Vec2 tip = screen.ToLocal({bounds.Center().X, bounds.Y});
    const float fromEnd = screen.LocalRect().Right() - tip.X;
    // The arrow must stay ArrowRoom away from both ends of the panel, which limits X on both
    // sides. With a width of 255 and a button 40 from the screen's end, X may go from -7 to 182,
    // so a home of -24 becomes -7.
    const float farthest = panel.Size().X - ArrowRoom - fromEnd;
    // Wide windows have the board and its buttons in their middle.
    const float middle = _home.X - RoomBeside(screen.Size().X);
    place = {std::clamp(_home.X > farthest ? middle : _home.X, ArrowRoom - fromEnd, farthest),
             tip.Y - ArrowHeight - screen.LocalRect().Top()};
    if (_arrow) _arrow->SetX(panel.Size().X / 2 - place.X - fromEnd);
  }
  if (_arrow) _arrow->SetActive(button);
  panel.SetPosition(place);
  // Fit reads the panel's position, so it comes after the move.
  Fit();
}

void HangingPanel::Fit() {
  if (!_list) return;
  engine::World::Get().LayOutNow();
  Node& panel = _panel->Owner();
  // What surrounds the list keeps its height, and the list gets the rest. If 100 is around a list
  // of 600 on a screen of 768 with the panel at -113, the 700 wanted are cut to 768 - 113 - 24 =
  // 631.
  const float around = panel.Size().Y - _list->Parent()->Size().Y;
  const float room = panel.Parent()->Size().Y + panel.Position().Y - Margin;
  panel.SetHeight(std::min(around + _list->Size().Y, room));
}

// Motion ------------------------------------------------------------------------------------------

engine::Sequence HangingPanel::Move(Vec2 place, float alpha, float seconds) {
  const auto ease = [](engine::Tween tween) { return tween.Ease(engine::Ease::OutCubic); };
  engine::Sequence sequence(_panel.Get());
  sequence.Append(ease(engine::MoveTo(_panel->Owner(), place, seconds)))
      .Join(ease(engine::FadeTo(*_panel, alpha, seconds)))
      .Join(ease(engine::FadeTo(*_back, alpha, seconds)));
  sequence.Unscaled();
  return sequence;
}

engine::Tween HangingPanel::PlayShow(ui::Action showLogic, ui::Action onComplete) {
  engine::KillAll(_panel.Get());
  // The window's logic may show or hide rows, so it runs before Place measures the list. Place
  // also sets the alphas to 1, so they are cleared only after it.
  showLogic();
  Place();
  const Vec2 place = _panel->Owner().Position();
  _panel->Owner().SetPosition(place - Vec2{0, Rise});
  _panel->SetAlpha(0);
  _back->SetAlpha(0);
  return Move(place, 1, ShowSeconds).Then(std::move(onComplete));
}

engine::Tween HangingPanel::PlayHide(ui::Action hideLogic, ui::Action onComplete) {
  engine::KillAll(_panel.Get());
  return Move(_panel->Owner().Position() - Vec2{0, Rise}, 0, HideSeconds)
      .Then(std::move(hideLogic))
      .Then([this] { Place(); })  // it may come back without a motion
      .Then(std::move(onComplete));
}

// What is in the panel is seen only where the frame is.
void HangingPanel::ClipTo(const Node& frame) {
  const engine::Edges margins = Margins(_panel->Owner(), frame);
  _inside->Owner().Get<engine::ClipArea>()->SetMargins(
      {std::max(0.f, margins.Left), std::max(0.f, margins.Top), std::max(0.f, margins.Right),
       std::max(0.f, margins.Bottom)});
}

void HangingPanel::Replace(HangingPanel& old, ui::Action onComplete) {
  Place();
  // Place has just decided whether there is a button to point at. The arrow waits until the frame
  // is at rest.
  const bool hasArrow = _arrow && _arrow->IsActiveSelf();
  if (_arrow) _arrow->SetActive(false);

  // The frame begins where the old one stands.
  const engine::Edges start = Margins(_panel->Owner(), *old._frame);
  // Part 1 is the old frame's bounds and part 0 the new panel's own. The old panel may be gone
  // before the motion ends, so it is checked at each step.
  const auto stretch = [this, start, old = engine::Ref(&old)](float part) {
    _frame->Fill({start.Left * part, start.Top * part, start.Right * part, start.Bottom * part});
    ClipTo(*_frame);
    if (old) old->ClipTo(*_frame);
  };
  stretch(1);
  // The old panel is left without frame and faded out; its own Place makes it whole when it next
  // comes.
  old._frame->SetActive(false);
  if (old._arrow) old._arrow->SetActive(false);
  old.Owner().MoveLast();
  _back->SetAlpha(0);
  _inside->SetAlpha(0);

  const auto linear = [](engine::Tween tween) { return tween.Ease(engine::Ease::Linear); };
  // The old contents fade from 0 to 0.15 seconds and the new ones from 0.15 to 0.3, so the two are
  // not mixed.
  engine::Sequence sequence(_panel.Get());
  sequence
      .Append(engine::Tween::Value(_panel.Get(), 1, 0, ShowSeconds, stretch)
                  .Ease(engine::Ease::OutCubic))
      .Join(linear(engine::FadeTo(*_back, 1, ShowSeconds)))
      .Join(linear(engine::FadeTo(*old._back, 0, ShowSeconds)))
      .Join(linear(engine::FadeTo(*old._inside, 0, FadeSeconds)))
      .Insert(FadeSeconds, linear(engine::FadeTo(*_inside, 1, FadeSeconds)));
  sequence.Unscaled()
      .Then([this, hasArrow] {
        if (_arrow) _arrow->SetActive(hasArrow);
      })
      .Then(std::move(onComplete));
}

void PanelTransition::Transition(Node* oldWindow, Node* newWindow, ui::Action onComplete) {
  newWindow->Get<HangingPanel>()->Replace(*oldWindow->Get<HangingPanel>(), std::move(onComplete));
}

}  // namespace menus
