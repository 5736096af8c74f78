/*
 * Builds tweens and sequences and moves them through the world's runner. What a Tween holds is a
 * shared State: the makers fill one and add it to the runner, and the chained calls write into it
 * until it starts. Once a frame TweenRunner::Step advances each state that no sequence owns,
 * finishes those that are done and then drops them. A Sequence is such a state with a list of
 * items sorted by time; it takes its children from the runner and moves them itself. Making a
 * tween needs a present world, since the runner is found through it.
 */
#include "engine/scene/tween.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/scene/tween_runner.h"
#include "engine/scene/tween_state.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

// Slots that a type does not use become zero in both start and end, so moving all four numbers
// does no harm to it.
TweenValues ToValues(float value) { return {value}; }
TweenValues ToValues(Vec2 value) { return {value.X, value.Y}; }
TweenValues ToValues(const Color& value) { return {value.R, value.G, value.B, value.A}; }

void FromValues(const TweenValues& values, float& value) { value = values[0]; }
void FromValues(const TweenValues& values, Vec2& value) { value = {values[0], values[1]}; }
void FromValues(const TweenValues& values, Color& value) {
  value = {values[0], values[1], values[2], values[3]};
}

// Packs typed functions into the untyped ones of the state, so that the stepping code knows
// nothing but arrays of four floats. An empty `get` or `set` stays empty, because the state asks
// for their presence to decide what to do.
template <class T>
std::shared_ptr<Tween::State> MakeState(Trackable* owner, std::function<T()> get, T to,
                                        float seconds, std::function<void(T)> set) {
  auto state = std::make_shared<Tween::State>();
  state->Owner = owner;
  // The raw `Owner` is only compared with targets; whether the owner still exists is asked of
  // `Life`.
  state->Life = AnyRef(owner);
  if (get) state->Get = [get = std::move(get)] { return ToValues(get()); };
  if (set)
    state->Set = [set = std::move(set)](const TweenValues& values) {
      T value;
      FromValues(values, value);
      set(value);
    };
  state->End = ToValues(to);
  // A negative time counts as none, and a tween without duration is at its end in its first step.
  state->Duration = std::max(seconds, 0.0f);
  // Registered at once, before the caller has chained its settings; they still count, as nothing
  // is read before the next step.
  TweenRunner::Get().Add(state);
  return state;
}

}  // namespace

Tween Tween::Value(Trackable* owner, std::function<float()> get, float to, float seconds,
                   std::function<void(float)> set) {
  return Tween(MakeState<float>(owner, std::move(get), to, seconds, std::move(set)));
}

// The fixed start is wrapped as a getter, so a later From still takes precedence over it.
Tween Tween::Value(Trackable* owner, float from, float to, float seconds,
                   std::function<void(float)> set) {
  return Value(owner, [from] { return from; }, to, seconds, std::move(set));
}

Tween Tween::Value(Trackable* owner, std::function<Vec2()> get, Vec2 to, float seconds,
                   std::function<void(Vec2)> set) {
  return Tween(MakeState<Vec2>(owner, std::move(get), to, seconds, std::move(set)));
}

Tween Tween::Value(Trackable* owner, std::function<Color()> get, Color to, float seconds,
                   std::function<void(Color)> set) {
  return Tween(MakeState<Color>(owner, std::move(get), to, seconds, std::move(set)));
}

// With no setter the value goes nowhere; the state only counts its time and then runs `action`
// like any other Then.
Tween Tween::Call(Trackable* owner, float seconds, std::function<void()> action) {
  return Value(owner, 0, 1, seconds, std::function<void(float)>()).Then(std::move(action));
}

Tween& Tween::Ease(engine::Ease ease, float overshoot) {
  _state->Ease = ease;
  _state->Overshoot = overshoot;
  return *this;
}
// Where a curve is set it is used instead of the ease, whichever of the two was called last.
Tween& Tween::Curve(Vec2 first, Vec2 second) {
  _state->Curve = {first, second};
  return *this;
}
Tween& Tween::Delay(float seconds) {
  _state->Delay = seconds;
  return *this;
}
// A given start takes the place of the getter, which is then not read when the tween begins.
Tween& Tween::From(float value) {
  _state->GivenStart = ToValues(value);
  return *this;
}
Tween& Tween::From(Vec2 value) {
  _state->GivenStart = ToValues(value);
  return *this;
}
// Swaps the ends: with a present value of 5 and an end of 100, it jumps to 100 now and moves back
// to 5. The old end must be saved before it is overwritten. Needs both a getter and a setter, as
// it calls them right here.
Tween& Tween::FromNow() {
  _state->GivenStart = _state->End;
  _state->End = _state->Get();
  _state->Set(*_state->GivenStart);
  return *this;
}
// Read by the runner only: a child moves by the time of its sequence.
Tween& Tween::Unscaled() {
  _state->IsUnscaled = true;
  return *this;
}
// Zero times is taken as once; a negative number means endless.
Tween& Tween::Loops(int times, Loop loop) {
  _state->Loops = times == 0 ? 1 : times;
  _state->LoopKind = loop;
  return *this;
}
Tween& Tween::Named(const void* target) {
  _state->Names.push_back(target);
  return *this;
}
// Sets both starts: `Start` serves a tween that has begun, `GivenStart` one that has yet to. At 30
// on the way to 100, ChangeEnd(0, 1) moves from 30 to 0 within a second. A delay already waited
// for is not waited for again.
Tween& Tween::ChangeEnd(float to, float seconds) {
  State& state = *_state;
  if (!state.Lives()) return *this;
  state.GivenStart = state.Start = state.Get ? state.Get() : state.Start;
  state.End = ToValues(to);
  state.Duration = seconds;
  state.Time = 0;
  return *this;
}
Tween& Tween::OnStart(std::function<void()> action) {
  _state->OnStart = std::move(action);
  return *this;
}
Tween& Tween::OnStep(std::function<void()> action) {
  _state->OnStep = std::move(action);
  return *this;
}
Tween& Tween::OnPlay(std::function<void()> action) {
  _state->OnPlay = std::move(action);
  return *this;
}
Tween& Tween::OnPause(std::function<void()> action) {
  _state->OnPause = std::move(action);
  return *this;
}
// Empty actions are dropped here, so the list holds callable ones only.
Tween& Tween::Then(std::function<void()> action) {
  if (action) _state->Then.push_back(std::move(action));
  return *this;
}
Tween& Tween::OnKill(std::function<void()> action) {
  _state->OnKill = std::move(action);
  return *this;
}

void Tween::Kill() {
  if (_state) _state->Finish();
}

void Tween::Complete() {
  const std::shared_ptr<State> state = _state;  // a callback may let go of this tween
  if (state) state->Complete();
}

// The exchange sets the flag and tells its old value in one, so pausing twice calls OnPause once.
void Tween::Pause() {
  if (!IsActive() || std::exchange(_state->IsPaused, true)) return;
  if (_state->OnPause) _state->OnPause();
}

// One paused before its first step gets no OnPlay here, since Begin will call it.
void Tween::Play() {
  if (!IsActive() || !std::exchange(_state->IsPaused, false)) return;
  if (_state->HasStarted && _state->OnPlay) _state->OnPlay();
}

// Only looks at the owner; unlike State::Lives it does not end the tween when that is gone.
bool Tween::IsActive() const {
  return _state && !_state->IsOver && !_state->Life.IsLost();
}
bool Tween::IsPlaying() const { return IsActive() && _state->HasStarted && !_state->IsPaused; }
float Tween::Elapsed() const { return _state ? static_cast<float>(_state->Time) : 0; }

// Sequences -------------------------------------------------------------------------------------

Sequence::Sequence(Trackable* owner) : Tween(std::make_shared<State>()) {
  _state->IsSequence = true;
  // Not the OutQuad that states have by default: the items would then run on a bent time.
  _state->Ease = engine::Ease::Linear;
  _state->Owner = owner;
  _state->Life = AnyRef(owner);
  TweenRunner::Get().Add(_state);
}

Sequence& Sequence::Append(Tween tween) { return Insert(_state->Duration, std::move(tween)); }

// Starts where the last tween was placed, be it by Append, Join or Insert. A Call in between does
// not move that place.
Sequence& Sequence::Join(Tween tween) { return Insert(_state->LastAppended, std::move(tween)); }

// Reads the child's delay, duration and loops now to find the new length, so they must be set
// before it is handed over. A 0.3 s tween with a 0.1 s delay, appended at 0.5, gives a length of
// 0.9. An endless child counts with one loop.
Sequence& Sequence::Insert(float seconds, Tween tween) {
  const std::shared_ptr<State>& child = tween._state;
  // From here on the runner passes over the child and drops it after its next step; the item keeps
  // it alive.
  child->IsOwned = true;
  auto& items = _state->Items;
  // The place behind all items of the same time, so that equal ones keep the order they were added
  // in.
  const auto place = std::ranges::upper_bound(items, seconds, {}, &State::Item::At);
  items.insert(place, {seconds, child, {}});
  _state->LastAppended = seconds;
  // Summed in the same order as the child's end in State::RunItems, so that what is appended next
  // stands at exactly that end.
  _state->Duration = std::max(_state->Duration, seconds + child->Delay + static_cast<float>(child->Total()));
  return *this;
}

// Moves the place for Join too, so a tween joined after a pause starts behind it.
Sequence& Sequence::Wait(float seconds) {
  _state->Duration += seconds;
  _state->LastAppended = _state->Duration;
  return *this;
}

Sequence& Sequence::Call(std::function<void()> action) {
  return CallAt(_state->Duration, std::move(action));
}

// Lengthens the sequence if the call lies beyond its end, but leaves the place for Join alone.
Sequence& Sequence::CallAt(float seconds, std::function<void()> action) {
  auto& items = _state->Items;
  const auto place = std::ranges::upper_bound(items, seconds, {}, &State::Item::At);
  items.insert(place, {seconds, nullptr, std::move(action)});
  _state->Duration = std::max(_state->Duration, seconds);
  return *this;
}

// The runner ------------------------------------------------------------------------------------

TweenRunner& TweenRunner::Get() { return World::Get().Tweens(); }

void TweenRunner::Step(float gameSeconds, float realSeconds) {
  // Tweens that start meanwhile have their first step in the next frame.
  const std::size_t count = _tweens.size();
  for (std::size_t i = 0; i < count; ++i) {
    // A copy, because callbacks may add tweens and so move the list's storage.
    const std::shared_ptr<Tween::State> tween = _tweens[i];
    if (tween->IsOwned || !tween->Lives() || tween->IsPaused) continue;
    tween->Advance(tween->IsUnscaled ? realSeconds : gameSeconds);
    if (tween->IsDone) tween->Finish();
  }
  // Removed only after the walk, so that the indices above stay right.
  std::erase_if(_tweens, [](const auto& tween) { return tween->IsOwned || tween->IsOver; });
}

// The size is read anew each time, so tweens begun by an OnKill are looked at as well.
// FreeDestroyed repeats this until it returns false.
bool TweenRunner::EndLost() {
  bool isAny = false;
  for (std::size_t i = 0; i < _tweens.size(); ++i) {
    const std::shared_ptr<Tween::State> tween = _tweens[i];  // OnKill may start others
    isAny |= tween->EndLost();
  }
  return isAny;
}

// Tweens in game time have their wait converted to real seconds before they are compared. Paused
// ones do not count, and with none left the answer is Never.
double TweenRunner::SecondsUntilDue() const {
  double least = Never;
  for (const auto& tween : _tweens) {
    if (tween->IsOwned || tween->IsOver || tween->IsPaused || tween->Life.IsLost()) continue;
    const double seconds = tween->SecondsUntilDue();
    least = std::min(least, tween->IsUnscaled ? seconds : Clock::Get().ToRealSeconds(seconds));
  }
  return least;
}

void TweenRunner::KillAll(const void* target) {
  // Walks a copy, as OnKill may start tweens; those are spared.
  const auto tweens = _tweens;
  for (const auto& tween : tweens)
    if (tween->Owner == target || std::ranges::count(tween->Names, target)) tween->Finish();
}

void TweenRunner::CompleteAll(const void* target) {
  const auto tweens = _tweens;
  for (const auto& tween : tweens)
    if (tween->Owner == target || std::ranges::count(tween->Names, target))
      Tween::Of(tween).Complete();
}

void KillAll(const void* target) { TweenRunner::Get().KillAll(target); }
void CompleteAll(const void* target) { TweenRunner::Get().CompleteAll(target); }

}  // namespace engine
