/*
 * Moves one bubble between levels. SetData only stores the next target; ChangeView takes it over,
 * after a fade-out if the bubble is shown, then fades in and places the bubble by its target.
 * While a target waits, ShowAnimation does nothing, so the old picture can't come back for the new
 * level.
 */
#include "liveops/screens/live_ops_level_preview_controller.h"

#include <algorithm>

#include "core/container/project_context.h"
#include "engine/scene/world.h"
#include "liveops/events/live_ops_controller.h"

namespace liveops {

using engine::Vec2;

void LiveOpsLevelPreviewController::SetData(const LiveOpsLevel& level, engine::Node& area,
                                            engine::Node& target) {
  _target = {level, &area, &target};
}

void LiveOpsLevelPreviewController::ChangeView(bool isAnimated) {
  const auto goOver = [this, isAnimated] {
    TakeTarget();
    ShowAnimation(isAnimated);
  };
  // The old level fades out first, and the swap runs at the end of that fade, so picture and place
  // change unseen.
  if (isAnimated && _isShown) return Fade(false, true, 0, goOver);
  goOver();
}

void LiveOpsLevelPreviewController::TakeTarget() {
  if (!_target) return;
  _current = std::exchange(_target, std::nullopt);
  if (_current->Area) Owner().SetParent(_current->Area.Get());
  const engine::Sprite picture = PictureOf(_current->Level);
  _previewImage->SetSprite(picture);
  _previewImage->SetEnabled(static_cast<bool>(picture));
}

void LiveOpsLevelPreviewController::ShowAnimation(bool isAnimated, float delay) {
  if (_target || !_current) return;
  Fade(true, isAnimated, delay);
  UpdatePosition();
}

// It takes touches only while it is all there.
void LiveOpsLevelPreviewController::Fade(bool isShown, bool isAnimated, float delay,
                                         std::function<void()> done) {
  _isShown = isShown;
  _fade.Complete();
  _canvasGroup->SetInteractable(false);
  _canvasGroup->SetBlocksTouches(false);
  const auto end = [this, isShown, done = std::move(done)] {
    _canvasGroup->SetInteractable(isShown);
    _canvasGroup->SetBlocksTouches(isShown);
    if (done) done();
  };
  if (isAnimated) {
    _fade = FadeTo(*_canvasGroup, isShown ? 1 : 0, isShown ? _showDuration : _hideDuration)
                .Delay(delay)
                .Unscaled()
                .Then(end);
  } else {
    _canvasGroup->SetAlpha(isShown ? 1 : 0);
    end();
  }
}

// Above the level, or below it where the area ends. Its arrow points there also where the edge of
// the area holds it back.
void LiveOpsLevelPreviewController::UpdatePosition() {
  if (!_current || !_current->Area || !_current->Target) return;
  // The bubble may just have got another parent, so the layout is brought up to date before sizes
  // and places are read.
  engine::World::Get().LayOutNow();
  engine::Node& node = Owner();
  const engine::Node& target = *_current->Target;
  const engine::Rect room = _current->Area->LocalRect(), seen = target.LocalRect();
  const auto placeOf = [&](float y) {
    return _current->Area->ToLocal(target.ToWorld() * Vec2{seen.Center().X, y});
  };
  // With the level's top at 200, a bubble 148 high and an area ending at 300, 348 is too much and
  // the bubble goes below.
  const bool isBelow = placeOf(seen.Top()).Y + node.Size().Y > room.Top();
  const Vec2 end = placeOf(isBelow ? seen.Y : seen.Top());
  // The smaller width keeps the clamp's bounds in order in an area narrower than the bubble, which
  // is then centred. With a bubble 132 wide in an area from 0 to 400, a level at 20 gives x = 66,
  // and the arrow is moved by -46.
  const float half = std::min(node.Size().X, room.Width) / 2;
  const float x = std::clamp(end.X, room.X + half, room.Right() - half);
  const Vec2 tip{0.5f, isBelow ? 1.0f : 0.0f};
  node.SetPivot(tip);
  node.SetWorldPosition(_current->Area->ToWorld() * Vec2{x, end.Y});
  // Boards are never mirrored.
  const float side = _current->Area->IsMirrored() ? -1 : 1;
  node.SetScale({side, 1});
  _arrow->SetAnchors(tip, tip);
  _arrow->SetScale({1, isBelow ? 1.0f : -1.0f});
  _arrow->SetX((end.X - x) * side);
}

void LiveOpsLevelPreviewController::OnScreenHide(engine::Node& screen) {
  HideAnimation(false);
  _current.reset();
  _target.reset();
  _previewImage->SetSprite({});
  // The bubble leaves the area, whose nodes may be made anew while the screen is away.
  Owner().SetParent(&screen);
}

engine::Sprite LiveOpsInPackPreviewController::PictureOf(const LiveOpsLevel& level) const {
  return core::Service<LiveOpsController>().GetSpriteFromLevelsPack("Preview/" + level.LevelId);
}

}  // namespace liveops
