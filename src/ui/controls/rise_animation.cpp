/*
 * Drives fade and movement from one number between 0 and 1, so that both stay in step. PlayShow
 * and PlayHide only choose the direction, the time and the moment at which the caller's logic
 * runs.
 */
#include "ui/controls/rise_animation.h"

namespace ui {
namespace {

constexpr float ShowSeconds = 0.28f, HideSeconds = 0.2f;
constexpr float Rise = 40;

}  // namespace

// 0: away, 1: there.
void RiseAnimation::ShowPart(float part, engine::Vec2 place) {
  _background->SetAlpha(part);
  _content->SetAlpha(part);
  _content->Owner().SetPosition(place - engine::Vec2{0, Rise * (1 - part)});
}

engine::Tween RiseAnimation::Play(float from, float to, float seconds, Action onEnd) {
  // Read before ShowPart moves the node, since every frame is offset from this resting place: a
  // part of 0.5 puts the content 20 below it.
  const engine::Vec2 place = _content->Owner().Position();
  ShowPart(from, place);
  return engine::Tween::Value(this, from, to, seconds,
                              [this, place](float part) { ShowPart(part, place); })
      .Ease(engine::Ease::OutCubic)
      .Unscaled()
      .Then(std::move(onEnd))
      .Then([this, place] { ShowPart(1, place); });  // ready for the next time
}

engine::Tween RiseAnimation::PlayShow(Action showLogic, Action onComplete) {
  // The start state is already applied when showLogic runs, so the content is still transparent
  // then.
  engine::Tween rise = Play(0, 1, ShowSeconds, {});
  showLogic();
  return rise.Then(std::move(onComplete));
}

engine::Tween RiseAnimation::PlayHide(Action hideLogic, Action onComplete) {
  // hideLogic runs at part 0, then Play restores alpha and place, and onComplete comes last.
  return Play(1, 0, HideSeconds, std::move(hideLogic)).Then(std::move(onComplete));
}

}  // namespace ui
