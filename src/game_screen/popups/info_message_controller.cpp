#include "game_screen/popups/info_message_controller.h"

#include "engine/ui/input/input.h"

namespace game_screen {

using engine::Vec2;

namespace {

constexpr float StepSeconds = 0.15f, WaitSeconds = 1.5f, HideSeconds = 0.3f;
// How far the bubble stands from the middle of the cell, in cells. It goes a little too far first.
constexpr float MainOffset = 0.75f, MiddleOffset = 0.83f;
constexpr float ArrowOffset = 15;  // from the corner of the bubble

const char* TextKey(bool isConst, bool isClr) {
  if (isClr) return isConst ? "game_screen_prefilled_cell_clear" : "game_screen_solved_cell_clear";
  return isConst ? "game_screen_prefilled_cell_fill" : "game_screen_solved_cell_fill";
}

// Where a bubble stands beside its cell: towards the middle of the board, so that it never leaves
// the screen.
struct Place {
  Vec2 Side;
  float ArrowRotation;
  Vec2 Pivot;  // the part of the bubble that faces the cell
};
Place PlaceFor(int x, int y) {
  if (x == 0) return {{1, 0}, 90, {0, 0.5f}};
  if (x == 8) return {{-1, 0}, -90, {1, 0.5f}};
  const float across = float(x / 3) / 2;
  if (y <= 2) return {{0, -1}, 0, {across, 1}};
  return {{0, 1}, 180, {across, 0}};
}

}  // namespace

void InfoMessageController::OnCreate() {
  _closeButton->Clicked.Add<&InfoMessageController::Close>(this);
}

// Whoever goes on to the next cell has read it.
void InfoMessageController::OnEnable() {
  engine::Input::Get().KeyPressed.Add<&InfoMessageController::OnKey>(this);
}
void InfoMessageController::OnDisable() {
  engine::Input::Get().KeyPressed.Remove<&InfoMessageController::OnKey>(this);
}
void InfoMessageController::OnKey(const engine::KeyPress& key) {
  for (const char* arrow : {"Left", "Right", "Up", "Down"})
    if (key.Name == arrow) Close();
}

void InfoMessageController::Show(int x, int y, bool isConst, bool isClr, engine::Node& cell) {
  const Place place = PlaceFor(x, y);
  Owner().SetActive(true);
  _text->SetKey(TextKey(isConst, isClr));

  // The arrow bridges the way to the cell, however large that is.
  const float scale = cell.WorldScale().Y;
  _arrow->SetScale(scale);
  _arrow->SetRotation(place.ArrowRotation);
  const float fromCorner = ArrowOffset + _arrow->Size().X / 2 * scale;
  const bool isUpright = place.Side.X == 0;
  _bubble->SetPivot(place.Pivot);
  _bubble->SetPosition({isUpright ? (place.Pivot.X * 2 - 1) * fromCorner : 0, 0});

  const engine::Rect bounds = cell.WorldBounds();
  const auto beside = [&](float cells) {
    return bounds.Center() + place.Side * (bounds.Width * cells);
  };
  Animate(beside(MainOffset / 2), beside(MiddleOffset), beside(MainOffset));
}

void InfoMessageController::Animate(Vec2 start, Vec2 middle, Vec2 end) {
  auto& group = *Owner().Get<engine::CanvasGroup>();
  const auto fade = [&](float alpha, float seconds) {
    return engine::FadeTo(group, alpha, seconds).Ease(engine::Ease::Linear);
  };
  const auto move = [this](Vec2 place, float seconds) {
    return engine::MoveWorldTo(*_content, place, seconds).Ease(engine::Ease::Linear);
  };
  _tween.Kill();
  group.SetAlpha(0);
  _content->SetWorldPosition(start);
  _tween = engine::Sequence(this)
               .Append(fade(0.7f, StepSeconds))
               .Join(move(middle, StepSeconds))
               .Append(fade(1, StepSeconds))
               .Join(move(end, StepSeconds))
               .Wait(WaitSeconds)
               .Append(fade(0, HideSeconds))
               .Join(move(start, HideSeconds))
               .Then([this] { Close(); });
}

void InfoMessageController::Close() {
  _tween.Kill();
  Owner().SetActive(false);
}

}  // namespace game_screen
