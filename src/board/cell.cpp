/*
 * Turns what a cell is told, its number, state, notes and modifier, into colours of the current
 * palette, and paints them in OnDraw: ground first, then the wash, then the notes. The digit is a
 * text node of its own, which ApplyState styles and switches on or off. Tweens change the ground,
 * the wash and the strength of marked notes over time, so methods that set one of these first end
 * the tween that writes it. Initialize has to come first, because it brings the palette that the
 * others read.
 */
#include "board/cell.h"

#include "board/board_number_formatter.h"
#include "engine/draw/painter.h"
#include "engine/scene/node.h"
#include "engine/ui/graphics/text_style.h"

namespace board {

using engine::Color;
using engine::Ease;
using engine::Rect;
using engine::Tween;
using engine::Vec2;
using puzzle::CellState;

void Cell::Initialize(int maxValue, const CellConfig& config, const ui::IPalette& palette) {
  StopAnimation();
  ResetAnimationHint();
  MarkEdits({});
  _config = config;
  // The corner is cleared here, so SetCorner has to follow Initialize.
  _corner = {};
  _isHidden = false;
  _modifier = CellModifier::None;
  _edits->Initialize(maxValue, config.EditConfig);
  // The digit's node ends on the baseline.
  engine::Node& digit = _text->Owner();
  // The lower edge lands at TopPadding: with a padding of 40 and a height of 50, the node starts
  // at -10 and ends at 40.
  digit.SetInset(engine::Node::Edge::Top, config.TopPadding - digit.Size().Y, digit.Size().Y);
  _number = 0;
  _state = CellState::Empty;
  ChangeTheme(palette);
}

void Cell::SetCorner(Vec2 side, float radius) {
  _corner = side;
  _cornerRadius = radius;
}

// What it shows ---------------------------------------------------------------------------------

void Cell::SetNumber(int number) {
  _number = number;
  _text->SetText(number > 0 ? BoardNumberFormatter::ToString(number) : "");
  // A digit put into an empty cell stays invisible until SetState gives it a state. SetState in
  // turn falls back to Empty without a number, so the number must be set first.
  if (number == 0)
    _state = CellState::Empty;
  else
    ChangeEdits(0);
  ApplyState();
}

void Cell::SetState(CellState state) {
  _state = _number > 0 ? state : CellState::Empty;
  ApplyState();
}

void Cell::ApplyState() {
  const ui::NumbersColors& colors = _palette->BoardPalette().NumberColors;
  const bool isGiven = _state == CellState::Constant;
  engine::TextStyle style = engine::text_styles::Get(isGiven ? "GivenDigit" : "EnteredDigit");
  style.Size = _config.FontSize;
  _text->SetStyle(style);
  _text->SetColor(isGiven ? colors.Const : _state == CellState::Error ? colors.Error : colors.Ok);
  _text->SetEnabled(_state != CellState::Empty && !_isHidden);
}

void Cell::ChangeEdits(int mask) {
  if (_edits->SetVisible(mask)) Redraw();
}

// Note 3 becomes the mask 8. For 0 the mask is empty, as 1 << 0 would mark bit 0 instead.
void Cell::HighlightEdit(int number) { HighlightEdits(number > 0 ? 1 << number : 0); }
void Cell::HighlightEdits(int mask) {
  if (_edits->SetHighlighted(mask)) Redraw();
}

void Cell::SetEditsDisc(bool isShown) {
  // The new value is kept in any case, but the disc lies only below highlighted notes, so without
  // them the picture stays the same.
  if (std::exchange(_isEditsDiscShown, isShown) != isShown && _edits->Highlighted()) Redraw();
}

void Cell::HideCell() {
  _isHidden = true;
  StopAnimation();
  ApplyState();
  Redraw();
}

void Cell::ShowCell() {
  _isHidden = false;
  ApplyState();
  Redraw();
}

// Colours ---------------------------------------------------------------------------------------

void Cell::ChangeTheme(const ui::IPalette& palette) {
  // A fade still under way would go on writing its old colour over the new one.
  _groundTween.Complete();
  _palette = &palette;
  _edits->DefaultColor = palette.BoardPalette().EditsColors.Default;
  _edits->HighlightColor = palette.BoardPalette().EditsColors.Lightning;
  ApplyState();
  OnModifierUpdate();
  Redraw();
}

void Cell::SetModifier(CellModifier modifier) {
  _groundTween.Complete();
  if (_modifier == modifier) return;
  _modifier = modifier;
  OnModifierUpdate();
}

// SetModifier puts the final ground in place at once, which is how its colour becomes known here,
// whatever OnModifierUpdate chooses. The ground is then set back and led there slowly. A ground
// that becomes clear does not fade but goes immediately.
Color Cell::FadeModifier(CellModifier modifier, float seconds, float delay) {
  _groundTween.Complete();
  const Color before = _ground;
  SetModifier(modifier);
  const Color after = _ground;
  if (seconds <= 0 || after == before || after.A == 0) return after;
  // From a clear ground only the alpha grows, so no other colour shows on the way. This start also
  // stays visible during the delay.
  ShowGround(before.A > 0 ? before : after.WithAlpha(0));
  _groundTween = Tween::Value(
                     this, [this] { return _ground; }, after, seconds,
                     [this](const Color& value) { ShowGround(value); })
                     .Ease(Ease::Linear)
                     .Delay(delay);
  return after;
}

Color Cell::NumberSelectedColor() const {
  return _palette->BoardPalette().CellsColors.NumberSelected;
}

void Cell::OnModifierUpdate() {
  const ui::CellsColors& colors = _palette->BoardPalette().CellsColors;
  switch (_modifier) {
    case CellModifier::None:
      return HideGround();
    case CellModifier::Selected:
      return ShowGround(colors.Selected);
    case CellModifier::NearSelected:
      return ShowGround(colors.NearSelected);
    case CellModifier::SameNumber:
      return ShowGround(NumberSelectedColor());
    case CellModifier::Error:
      return ShowGround(colors.Error);
  }
}

void Cell::ShowGround(const Color& color) {
  if (_ground == color) return;
  _ground = color;
  Redraw();
}
void Cell::HideGround() { ShowGround(engine::Clear); }

// Animations ------------------------------------------------------------------------------------

void Cell::Animate(float time, float timeout, bool isFinishAnimation) {
  // Only the finishing wash cuts short a digit that is still growing; other washes run beside it.
  if (isFinishAnimation && _isAnimationHint) ResetAnimationHint();
  AnimateWithColor(time, timeout, NumberSelectedColor());
}

void Cell::AnimateRepeatNumbers() {
  AnimateWithColor(repeatAnimationTime, 0, _palette->BoardPalette().CellsColors.Error);
}

void Cell::AnimateWithColor(float time, float timeout, const Color& color) {
  StopAnimation();
  // The alpha of the given colour is dropped: the wash begins invisible and is opaque at its
  // height. With a time of 0.4 and no delay it is full after 0.4 seconds and gone after 0.6.
  _flash = color.WithAlpha(0);
  const auto fade = [this](float alpha, float seconds) {
    return Tween::Value(
               this, [this] { return _flash.A; }, alpha, seconds,
               [this](float value) {
                 _flash.A = value;
                 Redraw();
               })
        .Ease(Ease::Linear);
  };
  _sequence = engine::Sequence(this).Wait(timeout).Append(fade(1, time)).Append(fade(0, time / 2));
}

void Cell::StopAnimation() {
  // Killed before the wash is cleared, or its next step would bring the alpha back.
  _sequence.Kill();
  if (_flash.A > 0) Redraw();
  _flash = engine::Clear;
}

void Cell::AnimateHint() {
  constexpr float Smallest = 0.3f, Seconds = 0.45f;
  ResetAnimationHint();
  _isAnimationHint = true;
  _digitTween = engine::ScaleTo(_text->Owner(), 1, Seconds)
                    .From(Vec2{Smallest, Smallest})
                    .Ease(Ease::OutBack)
                    .Then([this] { _isAnimationHint = false; });
}

void Cell::ResetAnimationHint() {
  if (!_isAnimationHint) return;
  _isAnimationHint = false;
  // A killed tween leaves the digit at the size it had reached, so the full scale is restored by
  // hand.
  _digitTween.Kill();
  _text->Owner().SetScale(1);
}

// Explanations ----------------------------------------------------------------------------------

constexpr float ExplanationSeconds = 0.6f;  // for each change

void Cell::CustomizeCell(const HighlightParams& params) {
  // Turns follow one another: turn 1 starts at once, turn 3 after 2 * 0.6 = 1.2 seconds. Turn 0
  // changes the ground immediately, and its negative delay is never used.
  FadeModifier(params.Ground, params.Turn > 0 ? ExplanationSeconds : 0,
               float(params.Turn - 1) * ExplanationSeconds);
  if (params.Digit) {
    SetNumber(*params.Digit);
    SetState(CellState::Ok);
  }
  if (params.IsDigitNew) AnimateHint();
  // Comes after the digit, whose Ok it has to replace. A cell without a digit stays Empty even so.
  if (params.Ground == CellModifier::Error) SetState(CellState::Error);
  MarkEdits(params.Edits);
}

void Cell::MarkEdits(const EditMarks& marks) {
  constexpr float Palest = 0.35f;
  if (_edits->Marks.All() == 0 && marks.All() == 0) return;
  // The fade of removed notes loops without end, between full strength and 0.35, so it stops only
  // when it is killed.
  _comingTween.Kill();
  _removedTween.Kill();
  _edits->Marks = marks;
  if (marks.Coming) _comingTween = FadeMarks(_edits->ComingAlpha, 0, 1);
  if (marks.Removed)
    _removedTween = FadeMarks(_edits->RemovedAlpha, 1, Palest)
                        .Ease(Ease::InOutSine)
                        .Loops(-1, Tween::Loop::YoYo);
  Redraw();
}

Tween Cell::FadeMarks(float& alpha, float from, float to) {
  alpha = from;
  // The tween keeps a reference to the alpha, so the notes view that holds it must live as long as
  // the tween does.
  return Tween::Value(this, from, to, ExplanationSeconds, [this, &alpha](float value) {
    alpha = value;
    Redraw();
  });
}

// Drawing ---------------------------------------------------------------------------------------

void Cell::DrawGround(engine::Painter& painter) const {
  if (_ground.A > 0) Fill(painter, _ground);
  if (_flash.A > 0) Fill(painter, _flash);
}

void Cell::OnDraw(engine::Painter& painter) {
  DrawGround(painter);
  // A hidden cell still shows its ground; only the notes are left out here, and ApplyState has
  // switched off the digit.
  if (_isHidden) return;
  _edits->BackgroundColor = _isEditsDiscShown ? NumberSelectedColor() : engine::Clear;
  _edits->Draw(painter, Owner().LocalRect());
}

void Cell::Fill(engine::Painter& painter, const Color& color) const {
  const Rect cell = Owner().LocalRect();
  if (_corner == Vec2{}) return painter.Fill(cell, color);
  // Only the corner of the board is round, so the shape goes on behind the other three.
  const Vec2 inwards = _corner * cell.Size() * -0.5f;
  // For the upper left corner (-1, 1) of a cell of 40 by 40 at the origin, inwards is (20, -20),
  // and the shape covers 60 by 60 from (0, -20). Its upper left corner meets that of the cell,
  // while the other three lie 20 outside. They stay out of sight as long as the radius is at most
  // half a cell.
  const Rect board{cell.X + std::min(inwards.X, 0.0f), cell.Y + std::min(inwards.Y, 0.0f),
                   cell.Width * 1.5f, cell.Height * 1.5f};
  // Without the clip the larger shape would cover parts of the neighbouring cells.
  painter.PushClip(cell);
  painter.RoundedRect(board, _cornerRadius, color);
  painter.PopClip();
}

}  // namespace board
