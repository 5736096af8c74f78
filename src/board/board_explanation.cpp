/*
 * Fades a veil over the cells, draws choice squares and a binding above it, and turns a click into
 * a cell. Show and Lift both go through ChangeVeil, which remembers how dark each cell is now and
 * starts a tween from there. The tweens just move _veilPart and _bindingPart from 0 to 1 and ask
 * for a redraw; the drawing methods work out the rest from these two numbers.
 */
#include "board/board_explanation.h"

#include <cmath>

#include "board/group_sprites.h"
#include "engine/draw/painter.h"
#include "engine/draw/palette.h"
#include "engine/scene/node.h"

namespace board {

using engine::Color;
using engine::Ease;
using engine::Paint;
using engine::Rect;
using engine::Tween;
using puzzle::GridPoint;

namespace {

Rect Inside(const Rect& rect, float by) { return rect.Shrunk({by, by, by, by}); }

}  // namespace

void BoardExplanation::Show(const Page& page, float seconds) {
  constexpr float BindingSeconds = 0.6f;
  _isShown = true;
  // Must come before _page is replaced: it reads the old page to know where the veil stands.
  ChangeVeil(page.IsOpen, seconds);
  _page = page;
  // A binding still closing in is brought to its end, so that one that is not new is drawn in
  // place at once.
  _bindingTween.Complete();
  if (page.Binding && page.Binding->IsNew) _bindingTween = Grow(_bindingPart, BindingSeconds);
}

void BoardExplanation::Clear() {
  _isShown = false;
  _page.Binding.reset();
  _page.Choices.clear();
  Redraw();
}

// The veil --------------------------------------------------------------------------------------

void BoardExplanation::Lift(float seconds) {
  ChangeVeil(std::vector<bool>(_page.IsOpen.size(), true), seconds);
}

void BoardExplanation::ChangeVeil(const std::vector<bool>& isOpen, float seconds) {
  std::vector<float> before(isOpen.size());
  // Taken before the new page and part are set, so a change halfway goes on without a jump: a cell
  // at 0.5 that is opened fades from 0.5 to 0. The first call has nothing to copy and starts from
  // 0.
  for (std::size_t i = 0; i < _veilBefore.size(); ++i) before[i] = VeilOn(i);
  _veilBefore = before;
  _page.IsOpen = isOpen;
  _veilTween.Kill();
  _veilTween = Grow(_veilPart, seconds);
  if (seconds <= 0) _veilTween.Complete();
}

Tween BoardExplanation::Grow(float& part, float seconds) {
  part = 0;
  // The callback keeps a reference to part, which must outlive the tween; both callers pass a
  // member.
  return Tween::Value(this, 0, 1, seconds,
                      [this, &part](float value) {
                        part = value;
                        Redraw();
                      })
      .Ease(Ease::Linear);
}

float BoardExplanation::VeilOn(std::size_t index) const {
  return engine::Lerp(_veilBefore[index], _page.IsOpen[index] ? 0 : 1, _veilPart);
}

// Drawing ---------------------------------------------------------------------------------------

Rect BoardExplanation::PlaceOf(GridPoint first, GridPoint last) const {
  const Rect board = Owner().LocalRect();
  // Rows count downwards while Y grows upwards. The last cell is included, hence the + 1: (3, 3)
  // to (5, 5) spans three cells each way.
  return Rect::Between(
      {board.X + float(first.x) * CellSize, board.Top() - float(last.y + 1) * CellSize},
      {board.X + float(last.x + 1) * CellSize, board.Top() - float(first.y) * CellSize});
}

void BoardExplanation::OnDraw(engine::Painter& painter) {
  constexpr float SquareInset = 2.2f, SquareRadius = 4, SquareWidth = 1.15f;
  DrawVeil(painter);
  _boardLines->DrawBold(painter);
  for (const GridPoint cell : _page.Choices)
    GroupSprites::SewAround(painter, Inside(PlaceOf(cell, cell), SquareInset), SquareRadius,
                            SquareWidth, Paint::Named("cage").Get());
  if (_page.Binding) DrawBinding(painter);
}

void BoardExplanation::DrawVeil(engine::Painter& painter) const {
  constexpr float BoardRadius = 5;
  const int columns = static_cast<int>(std::lround(Owner().Size().X / CellSize));
  const Color veil = Paint::Named("veil").Get();
  painter.PushRoundedClip(Owner().LocalRect(), BoardRadius);
  for (std::size_t i = 0; i < _page.IsOpen.size(); ++i) {
    const GridPoint cell{int(i) % columns, int(i) / columns};
    if (const float part = VeilOn(i); part > 0)
      painter.Fill(PlaceOf(cell, cell), veil.WithAlpha(veil.A * part));
  }
  painter.PopClip();
}

// It comes from outside, and is all there halfway.
void BoardExplanation::DrawBinding(engine::Painter& painter) const {
  constexpr float Outside = 4, Width = 5, Radius = 6, SeamWidth = 1.05f, Way = 10;
  // The binding starts 4 + 10 = 14 outside its cells and ends 4 outside; a negative number makes
  // Inside widen the rectangle.
  const float distance = Way * (1 - engine::EaseAt(Ease::OutExpo, _bindingPart));
  const Rect edge = Inside(PlaceOf(_page.Binding->First, _page.Binding->Last), -Outside - distance);
  // (5 - 1.05) / 2 = 1.975 puts the seam in the middle of the outline; the radius shrinks as much,
  // which keeps the corners parallel.
  constexpr float ToSeam = (Width - SeamWidth) / 2;
  painter.PushOpacity(std::min(2 * _bindingPart, 1.0f));
  painter.Outline(edge, Radius, Width, Paint::Named("accent").Get());
  GroupSprites::SewAround(painter, Inside(edge, ToSeam), Radius - ToSeam, SeamWidth,
                          Paint::Named("onAccent").Get());
  painter.PopOpacity();
}

// Choosing --------------------------------------------------------------------------------------

void BoardExplanation::OnPointerClick(engine::Pointer& pointer) {
  const Rect board = Owner().LocalRect();
  const engine::Vec2 place = Owner().ToLocal(pointer.Position) - engine::Vec2{board.X, board.Top()};
  if (-place.Y >= board.Height) return;  // the lower edge belongs to no cell
  // Cutting off the fraction gives the cell: 2.6 cells right and 1.3 down is (2, 1).
  Clicked.Raise({int(place.X / CellSize), int(-place.Y / CellSize)});
}

}  // namespace board
