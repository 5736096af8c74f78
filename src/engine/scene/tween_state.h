#pragma once
#include <array>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "engine/scene/tween.h"

namespace engine {

// Numbers, points and colours are all moved as up to four numbers.
using TweenValues = std::array<float, 4>;

// What a tween knows. Sequences are the same with items instead of a value.
struct Tween::State {
  using Action = std::function<void()>;

  AnyRef Life;  // of the owner
  const void* Owner = nullptr;
  std::vector<const void*> Names;

  std::function<TweenValues()> Get;
  std::function<void(const TweenValues&)> Set;
  std::optional<TweenValues> GivenStart;
  TweenValues Start{}, End{};

  struct Item {
    float At;
    std::shared_ptr<State> Child;  // or:
    Action Call;
  };
  std::vector<Item> Items;  // by time; equal ones in the order they were added
  bool IsSequence = false;
  float LastAppended = 0;   // where the item stands that others may join

  float Duration = 0;
  float Delay = 0;
  engine::Ease Ease = engine::Ease::OutQuad;
  float Overshoot = 1.70158f;
  std::optional<std::array<Vec2, 2>> Curve;
  int Loops = 1;
  Loop LoopKind = Loop::Restart;
  bool IsUnscaled = false;

  Action OnStart, OnStep, OnPlay, OnPause, OnKill;
  std::vector<Action> Then;

  bool IsOwned = false;    // by a sequence, which moves it
  bool IsPaused = false;
  bool HasStarted = false;
  bool IsDone = false;     // has run its last callback
  bool IsOver = false;     // will never move again
  bool IsMoving = false;   // right now: whoever asks is one of its own callbacks
  bool IsCompletionAsked = false;
  double Waited = 0;       // of the delay
  double Time = 0;         // since then, all loops together; endless ones run for days

  bool IsEndless() const { return Loops < 0; }
  double Total() const { return double{Duration} * std::max(Loops, 1); }

  bool Lives();                  // ends it where its owner is gone
  void Advance(double seconds);  // a step of the runner
  void Seek(double time);       // to a time behind the delay, callbacks included
  void Rewind();                // as if it had not moved yet, but for the start value it has read
  void Complete();
  void Finish();
  bool EndLost();               // it, or what is in it; true when that ended any
  // How long its steps change nothing: the delay, the pauses of a sequence.
  double SecondsUntilDue() const;

 private:
  void Begin();
  void Move(double time);
  float Part(double time) const;  // 0 to 1 within the present loop
  void Apply(double time);
  void RunItems(float from, float to);
  void RunItemsBack(float to);
  void SeekItems(double time);
};

}  // namespace engine
