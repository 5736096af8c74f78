/*
 * Keeps the row at a place counted in pages, where 1.5 is half way from the second page to the
 * third. Drags, turns and direct jumps all set it through SetPlace, and a new window size lays the
 * pages out again from it. A finger moves the place freely; when it is let go, Swipe picks a page
 * and SetPage runs a tween there. _isTold is shared by drags and turns, so that an end is raised
 * once for each movement that was told.
 */
#include "ui/controls/pager.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/scene/world.h"
#include "engine/ui/layout/line_group.h"

namespace ui {

using engine::Node;
using engine::Pointer;
using engine::Vec2;

// Pages ------------------------------------------------------------------------------------------

int Pager::PagesCount() const {
  return static_cast<int>(std::ranges::count_if(Content().Children(), &Node::IsActiveSelf));
}

engine::LineGroup* Pager::Group() const {
  return _content ? _content->Get<engine::LineGroup>() : nullptr;
}

float Pager::PageWidth() const {
  // With a group, 100 wide pages and a spacing of 10 make a step of 110. Without one a page is as
  // wide as the window.
  const engine::LineGroup* group = Group();
  if (!group || Content().Children().empty()) return Owner().Size().X;
  return Content().Children().front()->Size().X + group->Spacing();
}

bool Pager::Fits() const { return Group() && Content().Size().X <= Owner().Size().X; }

void Pager::MovePages(float place) {
  Content().SetX(-place * PageWidth());
  if (Group()) return;
  // Each page fills the row as its template says, and stands so many rows further on.
  float left = 0;
  for (Node* page : Content().Children()) {
    // Anchors are shares of the row, so the third page spans 2 to 3 at whatever size the window
    // has.
    page->SetAnchors({left, page->AnchorMin().Y}, {left + 1, page->AnchorMax().Y});
    ++left;
  }
}

int Pager::LastPage() const { return std::max(PagesCount() - 1, 0); }

void Pager::SetPlace(float place) {
  _place = place;
  MovePages(place);
}

// Turning ----------------------------------------------------------------------------------------

void Pager::SetPage(int page, bool isAnimated) {
  // The old turn must not go on moving the pages, and a finger still down loses its hold: its
  // later events no longer match _finger.
  _turn.Kill();
  _finger = nullptr;
  page = std::clamp(page, 0, LastPage());
  const bool isOther = std::exchange(_page, page) != page;
  const auto goal = static_cast<float>(page);
  if (!isAnimated) {
    _isTold = false;
    return SetPlace(goal);
  }
  // A steady turn from 1.75 to 2 takes a quarter of the duration; more than one page never takes
  // longer than one.
  const float seconds = isSteady ? duration * std::min(std::abs(goal - _place), 1.0f) : duration;
  _turn =
      engine::Tween::Value(this, _place, goal, seconds, [this](float place) { SetPlace(place); })
          .Ease(ease)
          .Unscaled();
  _turn.Then([this] {
    if (std::exchange(_isTold, false)) PageChangeEnded.Raise(_page);
  });
  // A pull that falls back to its own page still glides, and its end is told if its drag was.
  if (!isOther) return;
  _turnTime = engine::Clock::Get().PlaySeconds();
  _isTold = true;
  // Raised last, when page, turn and flag are set, as a listener may call SetPage again.
  PageChanged.Raise(page);
}

bool Pager::HasJustTurned() const {
  constexpr double Seconds = 0.7;
  return engine::Clock::Get().PlaySeconds() - _turnTime < Seconds;
}

void Pager::StopAnimation() {
  _turn.Kill();
  _isTold = false;
}

void Pager::Swipe(int page) {
  const int before = _page;
  SetPage(page, true);
  // Compared after clamping: a swipe past the last page tells nothing here.
  if (_page != before) Swiped.Raise(_page);
}

// The player -------------------------------------------------------------------------------------

void Pager::OnBeginDrag(Pointer& pointer) {
  const Vec2 way = pointer.Position - pointer.PressPosition;
  if (_finger || Fits() || std::abs(way.Y) > std::abs(way.X)) return;
  // The pages are caught where they are. _isTold stays set if their turn was told, so BeginDrag is
  // not raised again.
  _turn.Kill();
  _finger = &pointer;
  _screen = engine::World::Get().ScreenSize();
  _pullStart = _place;
  _pull = 0;
}

void Pager::OnDrag(Pointer& pointer) {
  if (_finger != &pointer) return;
  // On a screen of another shape the finger is elsewhere, and has not moved.
  const Vec2 screen = engine::World::Get().ScreenSize();
  // The first event after a change of the screen only takes over the new size.
  if (std::exchange(_screen, screen) != screen) return;

  // A finger going left has a negative delta and pulls towards the next page. At a scale of 2, 100
  // to the left on pages of 400 adds 0.125. A mirrored row has a negative scale, which turns the
  // direction round.
  _pull -= pointer.Delta.X / Owner().WorldScale().X / PageWidth();
  const float place = _pullStart + _pull;
  const float inside = std::clamp(place, 0.0f, static_cast<float>(LastPage()));
  const bool isElastic = edge == engine::ScrollView::Edge::Elastic;
  SetPlace(isElastic ? inside + engine::Rubber(place - inside, 1) : inside);

  constexpr float Noticeable = 0.01f;  // pages
  if (_isTold || std::abs(_place - _pullStart) < Noticeable) return;
  _isTold = true;
  BeginDrag.Raise();
}

void Pager::OnEndDrag(Pointer& pointer) {
  if (_finger != &pointer) return;
  const auto seconds = static_cast<float>(engine::Clock::Get().PlaySeconds() - pointer.PressTime);
  Swipe(pointer.IsCancelled ? _page : PageAfterPull(_pull, seconds));
}

int Pager::PageAfterPull(float way, float seconds) const {
  const float length = std::abs(way);
  // At a speed of 1, a pull of 0.2 pages counts as fast if it took at most 0.2 seconds.
  const bool isFast = speed > 0 && length >= speed * seconds;
  // With a threshold of 0, no way at all would not be too short, and would turn one page back.
  if (way == 0 || (length < threshold && !isFast)) return _page;
  return _page + (way > 0 ? 1 : -1);
}

int Pager::WayOf(const engine::KeyPress& key) const {
  if (key.Name != "Left" && key.Name != "Right") return 0;
  return (key.Name == "Right") != Owner().IsMirrored() ? 1 : -1;
}

bool Pager::OnWheel(Vec2 notches) {
  const bool isSideways = std::abs(notches.X) > std::abs(notches.Y);
  if ((!isSideways && hasLists) || Fits()) return false;
  // Notches that come during a turn or a pull are used up, so they do not add further pages.
  if (_turn.IsActive() || _finger) return true;
  const float way = isSideways ? notches.X / Owner().WorldScale().X : -notches.Y;
  Swipe(_page + (way > 0 ? 1 : -1));
  return true;
}

void Pager::OnDisable() {
  // Without animation, so that no page is left half way and no end is told.
  if (_finger) SetPage(_page);
}

}  // namespace ui
