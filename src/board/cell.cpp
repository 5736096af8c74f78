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
  ResetCustomMode();
  _config = config;
  _corner = {};
  _isHidden = false;
  _modifier = CellModifier::None;
  _edits->Initialize(maxValue, config.EditConfig);
  // The digit's node ends on the baseline.
  engine::Node& digit = _text->Owner();
  digit.SetInset(engine::Node::Edge::Top, config.TopPadding - digit.Size().Y, digit.Size().Y);
  _number = 0;
  _state = CellState::Empty;
  ChangeTheme(palette);
}

// What it shows ---------------------------------------------------------------------------------

void Cell::SetNumber(int number) {
  _number = number;
  ShowNumber(number);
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

void Cell::ShowNumber(int number) {
  _text->SetText(number > 0 ? BoardNumberFormatter::ToString(number) : "");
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

void Cell::HighlightEdit(int number) { HighlightEdits(number > 0 ? 1 << number : 0); }
void Cell::HighlightEdits(int mask) {
  if (_edits->SetHighlighted(mask)) Redraw();
}

void Cell::SetEditsDisc(bool isShown) {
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
  if (_modifier != CellModifier::Custom) _groundTween.Complete();
  _palette = &palette;
  _edits->DefaultColor = palette.BoardPalette().EditsColors.Default;
  _edits->HighlightColor = palette.BoardPalette().EditsColors.Lightning;
  ApplyState();
  OnModifierUpdate();
  Redraw();
}

void Cell::SetModifier(CellModifier modifier) {
  if (_modifier == modifier) return;
  if (_modifier == CellModifier::Custom) ResetCustomMode();
  _modifier = modifier;
  OnModifierUpdate();
}

Color Cell::FadeModifier(CellModifier modifier, float seconds) {
  _groundTween.Complete();
  const Color before = _ground;
  SetModifier(modifier);
  const Color after = _ground;
  if (seconds <= 0 || after == before || after.A == 0) return after;
  ShowGround(before.A > 0 ? before : after.WithAlpha(0));
  _groundTween = GroundTo(after, seconds).Ease(Ease::Linear);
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
    case CellModifier::Custom:
      return;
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
  if (isFinishAnimation && _isAnimationHint) ResetAnimationHint();
  AnimateWithColor(time, timeout, NumberSelectedColor());
}

void Cell::AnimateRepeatNumbers() {
  AnimateWithColor(repeatAnimationTime, 0, _palette->BoardPalette().CellsColors.Error);
}

void Cell::AnimateWithColor(float time, float timeout, const Color& color) {
  StopAnimation();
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
  _digitTween.Kill();
  _text->Owner().SetScale(1);
}

// Explanations ----------------------------------------------------------------------------------

// Changes that follow each other begin this many seconds apart, and take as long.
constexpr float ExplanationStep = 0.6f;

void Cell::CustomizeCell(const HighlightParams& params) {
  if (params.Type == HgType::None || params.Type == HgType::EditsBack) return;
  SetModifier(CellModifier::Custom);
  if (params.Type == HgType::Back)
    ColorGround(params);
  else if (params.Type == HgType::DigitCol)
    ColorDigit(params);
  else
    BlinkDigit(params);
}

void Cell::ColorGround(const HighlightParams& params) {
  _groundTween.Complete();
  if (params.Param < 1) return ShowGround(params.Color);
  ShowGround(_palette->BoardPalette().CellsColors.Default);
  _groundTween =
      GroundTo(params.Color, ExplanationStep).Delay(float(params.Param - 1) * ExplanationStep);
}

void Cell::ColorDigit(const HighlightParams& params) {
  if (params.Param < 1) return _text->SetColor(params.Color);
  _digitTween.Complete();
  _digitTween = engine::ColorTo(*_text, params.Color, ExplanationStep)
                    .Delay(float(params.Param - 1) * ExplanationStep);
}

void Cell::BlinkDigit(const HighlightParams& params) {
  _digitTween.Kill();
  const bool hasDigit = params.Param != 0;
  ShowNumber(params.Param);
  _text->SetEnabled(hasDigit);
  _areEditsShown = !hasDigit;
  _text->SetColor(engine::White.WithAlpha(0));
  _digitTween = engine::ColorTo(*_text, params.Color, 0.9f)
                    .Ease(Ease::InOutSine)
                    .Loops(-1, Tween::Loop::YoYo);
  if (!hasDigit) return;
  _groundTween.Complete();
  _groundTween = GroundTo(_palette->BoardPalette().CellsColors.NearSelected, 0.2f)
                     .Ease(Ease::OutSine)
                     .Loops(2, Tween::Loop::YoYo);
}

void Cell::ResetCustomMode() {
  _digitTween.Complete();
  _groundTween.Complete();
  if (_modifier != CellModifier::Custom) return;
  _areEditsShown = true;
  ShowNumber(_number);
  ApplyState();
}

Tween Cell::GroundTo(const Color& color, float seconds) {
  return Tween::Value(
      this, [this] { return _ground; }, color, seconds,
      [this](const Color& value) { ShowGround(value); });
}

// Drawing ---------------------------------------------------------------------------------------

void Cell::DrawGround(engine::Painter& painter) const {
  if (_ground.A > 0) Fill(painter, _ground);
  if (_flash.A > 0) Fill(painter, _flash);
}

void Cell::OnDraw(engine::Painter& painter) {
  DrawGround(painter);
  if (!_areEditsShown || _isHidden) return;
  _edits->BackgroundColor = _isEditsDiscShown ? NumberSelectedColor() : engine::Clear;
  _edits->Draw(painter, Owner().LocalRect());
}

void Cell::Fill(engine::Painter& painter, const Color& color) const {
  constexpr float BoardRadius = 5;
  const Rect cell = Owner().LocalRect();
  if (_corner == Vec2{}) return painter.Fill(cell, color);
  // Only the corner of the board is round, so the shape goes on behind the other three.
  const Vec2 inwards = _corner * cell.Size() * -0.5f;
  const Rect board{cell.X + std::min(inwards.X, 0.0f), cell.Y + std::min(inwards.Y, 0.0f),
                   cell.Width * 1.5f, cell.Height * 1.5f};
  painter.PushClip(cell);
  painter.RoundedRect(board, BoardRadius, color);
  painter.PopClip();
}

}  // namespace board
