#pragma once
#include <functional>
#include <memory>

#include "engine/base/color.h"
#include "engine/base/math.h"
#include "engine/base/ref.h"

namespace engine {

class Node;

// How a movement spreads over its time. OutQuad where none is named.
enum class Ease {
  Linear,
  InSine, OutSine, InOutSine,
  InQuad, OutQuad, InOutQuad,
  InCubic, OutCubic, InOutCubic,
  InQuart, OutQuart, InOutQuart,
  InExpo, OutExpo, InOutExpo,
  InCirc, OutCirc, InOutCirc,
  InBack, OutBack, InOutBack,
};

// The part of the way at a part of the time, both from 0 to 1. `overshoot` matters to Back only.
float EaseAt(Ease ease, float time, float overshoot = 1.70158f);

// A change over time that belongs to an object and ends with it. A tween is a sentence:
//
//   MoveTo(window, {0, 0}, 0.28f).Ease(Ease::OutCubic).Then([=] { Opened(); });
//   FadeTo(group, 0, 0.2f).Delay(0.1f);
//
// It starts by itself in the next tween step, unless a sequence takes it. Copies speak of the same.
class Tween {
 public:
  Tween() = default;

  // Any value: `get` is read when the tween starts, `set` is called at every step.
  static Tween Value(Trackable* owner, std::function<float()> get, float to, float seconds,
                     std::function<void(float)> set);
  static Tween Value(Trackable* owner, float from, float to, float seconds,
                     std::function<void(float)> set);
  static Tween Value(Trackable* owner, std::function<Vec2()> get, Vec2 to, float seconds,
                     std::function<void(Vec2)> set);
  static Tween Value(Trackable* owner, std::function<Color()> get, Color to, float seconds,
                     std::function<void(Color)> set);
  // Nothing but the passing of time: `action` runs at its end.
  static Tween Call(Trackable* owner, float seconds, std::function<void()> action);

  Tween& Ease(engine::Ease ease, float overshoot = 1.70158f);
  Tween& Curve(Vec2 first, Vec2 second);     // a cubic curve from (0, 0) to (1, 1)
  Tween& Delay(float seconds);
  Tween& From(float value);                  // instead of what `get` says when it starts
  Tween& From(Vec2 value);
  Tween& FromNow();                          // jumps to its end value at once and moves back from there
  Tween& Unscaled();                         // real time, whatever the game's time scale is
  enum class Loop { Restart, YoYo, Increment };
  Tween& Loops(int times, Loop loop = Loop::Restart);  // -1: without end
  Tween& Named(const void* target);          // for KillAll and CompleteAll, beside its owner
  Tween& ChangeEnd(float to, float seconds); // of a running tween, from where it is

  Tween& OnStart(std::function<void()> action);     // when the delay is over
  Tween& OnStep(std::function<void()> action);      // after every change
  Tween& OnPlay(std::function<void()> action);      // when it starts and whenever it goes on
  Tween& OnPause(std::function<void()> action);
  Tween& Then(std::function<void()> action);        // at its end; each call adds one
  // When it is over, however that came; but not where its owner was deleted without being destroyed.
  Tween& OnKill(std::function<void()> action);

  // Stops where it is and runs nothing more (but OnKill). Safe at any time.
  void Kill();
  // Jumps to the end and runs what was left, callbacks included; one that asks for this itself ends
  // first. An endless one just stops.
  void Complete();
  void Pause();
  void Play();

  bool IsActive() const;   // neither ended nor killed
  bool IsPlaying() const;  // and neither paused nor waiting for its first step
  float Elapsed() const;   // seconds without the delay
  explicit operator bool() const { return _state != nullptr; }

  struct State;
  static Tween Of(std::shared_ptr<State> state) { return Tween(std::move(state)); }

 protected:
  explicit Tween(std::shared_ptr<State> state) : _state(std::move(state)) {}
  friend class Sequence;
  std::shared_ptr<State> _state;
};

// Tweens, pauses and calls in order. It is a tween itself: it may be eased, looped, nested.
//
//   Sequence(this).Append(FadeTo(flash, 1, 0.1f)).Wait(0.2f).Append(FadeTo(flash, 0, 0.1f)).Call(done);
class Sequence : public Tween {
 public:
  Sequence() = default;
  explicit Sequence(Trackable* owner);

  Sequence& Append(Tween tween);                  // after all that is there
  Sequence& Join(Tween tween);                    // together with the one appended last
  Sequence& Insert(float seconds, Tween tween);   // at a time from the start
  Sequence& Wait(float seconds);
  Sequence& Call(std::function<void()> action);
  Sequence& CallAt(float seconds, std::function<void()> action);
};

// Ends all tweens that belong to an object or were named after it.
void KillAll(const void* target);
void CompleteAll(const void* target);

// The usual movements of a node.
Tween MoveTo(Node& node, Vec2 position, float seconds);
Tween MoveXTo(Node& node, float x, float seconds);
Tween MoveYTo(Node& node, float y, float seconds);
Tween MoveWorldTo(Node& node, Vec2 worldPosition, float seconds);
Tween ScaleTo(Node& node, Vec2 scale, float seconds);
Tween ScaleTo(Node& node, float both, float seconds);
Tween TurnTo(Node& node, float degrees, float seconds);  // as far as the number says, also beyond 180
Tween SizeTo(Node& node, Vec2 sizeDelta, float seconds);
Tween AnchorMaxTo(Node& node, Vec2 anchor, float seconds);

}  // namespace engine
