/*
 * Carries one tween or sequence through its time and runs its callbacks on the way. The runner
 * calls Advance, which uses up the delay and passes the rest to Seek; Move then begins the state
 * if need be, sets the value or walks the items, and runs OnStep and finally Then. Sequences call
 * Seek on their children, so nesting takes the same path. A callback may end the state at any
 * point, which is why IsOver or Lives is asked again after them.
 */
#include "engine/scene/tween_state.h"

#include <algorithm>
#include <cmath>

#include "engine/base/log.h"
#include "engine/scene/curve.h"

namespace engine {
namespace {

void Run(const Tween::State::Action& action) {
  if (action) Guard("tween", action);
}

}  // namespace

// Asking may itself end the tween and run OnKill, so a caller has to stop on false.
bool Tween::State::Lives() {
  if (Life.IsLost()) Finish();
  return !IsOver;
}

void Tween::State::Advance(double seconds) {
  if (Waited < Delay) {
    Waited += seconds;
    if (Waited < Delay) return;
    // What exceeds the delay is not lost: with a delay of 0.1 and steps of 0.06, the second step
    // moves the tween by 0.02.
    seconds = Waited - Delay;
  }
  Seek(Time + seconds);
}

// OnStart and OnPlay run before the start value is read, so what they change is still taken into
// account.
void Tween::State::Begin() {
  HasStarted = true;
  Run(OnStart);
  Run(OnPlay);
  if (IsSequence || !Lives()) return;
  // Where the getter fails there is no start to move from; dropping the setter lets time and
  // callbacks go on without it.
  if (GivenStart)
    Start = *GivenStart;
  else if (Get && !Guard("tween", [&] { Start = Get(); }))
    Set = nullptr;
}

// While IsMoving is set, Complete only leaves a request, which is carried out here once the move
// is through.
void Tween::State::Seek(double time) {
  IsMoving = true;
  Move(time);
  IsMoving = false;
  if (std::exchange(IsCompletionAsked, false)) Complete();
}

void Tween::State::Move(double time) {
  if (!Lives()) return;
  if (!HasStarted) Begin();
  if (IsOver) return;
  const bool isAtEnd = !IsEndless() && time >= Total();
  if (isAtEnd) time = Total();
  if (IsSequence)
    SeekItems(time);
  else
    Apply(time);
  // Stored only now, because SeekItems still needs the old time to know which items lie between.
  Time = time;
  if (IsOver) return;
  Run(OnStep);
  if (!isAtEnd || IsDone || IsOver) return;
  // Set before the callbacks, so a Complete that one of them asks for finds nothing left to seek
  // and only finishes.
  IsDone = true;
  for (std::size_t i = 0; i < Then.size(); ++i) Run(Then[i]);
}

void Tween::State::Complete() {
  if (!Lives()) return;
  if (IsEndless()) return Finish();
  if (IsMoving) {  // what is left follows the callback that asks for it
    IsCompletionAsked = true;
    return;
  }
  if (!IsDone) {
    // Counts the delay as waited for, even if the tween never had a step.
    Waited = Delay;
    Seek(Total());
  }
  Finish();
}

// The exchange lets this happen once, also when OnKill calls Kill. Children end after the
// sequence's own OnKill.
void Tween::State::Finish() {
  if (std::exchange(IsOver, true)) return;
  if (!Life.IsFreed()) Run(OnKill);  // which may speak of its owner
  for (const Item& item : Items)
    if (item.Child) item.Child->Finish();
}

// Children are asked too, since they may belong to other owners than the sequence does.
bool Tween::State::EndLost() {
  if (IsOver) return false;
  bool isAny = !Lives();
  if (!isAny)
    for (const Item& item : Items) isAny |= item.Child && item.Child->EndLost();
  return isAny;
}

// HasStarted stays set, so a repeated loop neither reads the start value again nor runs OnStart
// again.
void Tween::State::Rewind() {
  if (!HasStarted) return;
  IsDone = false;
  Time = 0;
  if (IsSequence)
    RunItemsBack(0);
  else
    Apply(0);
}

// With a duration of 2 and YoYo, time 2.5 is loop 1 at 0.25, which turned round gives 0.75. The
// very end is handled apart: there the division yields a whole number, whose fraction 0 would
// throw the value back to the start.
float Tween::State::Part(double time) const {
  if (Duration <= 0) return 1;
  const double loops = time / Duration;
  const double whole = std::floor(loops);
  const bool isAtEnd = !IsEndless() && time >= Total();
  float part = isAtEnd ? 1 : static_cast<float>(loops - whole);
  const int index = isAtEnd ? Loops - 1 : static_cast<int>(whole);
  if (LoopKind == Loop::YoYo && index % 2 != 0) part = 1 - part;
  return part;
}

void Tween::State::Apply(double time) {
  if (!Set || !Lives()) return;
  const float part = Part(time);
  float way = Curve ? CurveAt(*Curve, part) : EaseAt(Ease, part, Overshoot);
  // Each finished loop adds a whole way: from 0 to 10, linear, the middle of the third loop gives
  // 25. At the end the part is already 1, so only Loops - 1 are added.
  if (LoopKind == Loop::Increment && Duration > 0) {
    const bool isAtEnd = !IsEndless() && time >= Total();
    way += static_cast<float>(isAtEnd ? Loops - 1 : std::floor(time / Duration));
  }
  TweenValues values;
  for (std::size_t i = 0; i < values.size(); ++i) values[i] = Start[i] + (End[i] - Start[i]) * way;
  // What fails once would fail at every step: from now on it only passes its time.
  if (!Guard("tween", [&] { Set(values); })) Set = nullptr;
}

double Tween::State::SecondsUntilDue() const {
  // A child's delay is left out here, because the sequence counts it in the item's wait below.
  if (!IsOwned && Waited < Delay) return Delay - Waited;
  // A setter or OnStep makes every step matter. Only bare waiting and sequences get past this.
  if (!HasStarted || OnStep || Set || Duration <= 0) return 0;
  const bool isSteady = Ease == engine::Ease::Linear && !Curve && LoopKind == Loop::Restart;
  // The wait below is taken straight from the items' times, which holds only where the sequence
  // runs evenly and forwards.
  if (IsSequence && !isSteady) return 0;
  const double place = std::fmod(Time, double{Duration});
  double least = Duration - place;
  for (const Item& item : Items) {
    const auto& child = item.Child;
    // In a sequence of 1 s at place 0.3, a call at 0.5 gives a wait of 0.2.
    const double wait = item.At + (child ? child->Delay : 0) - place;
    if (wait > 0)
      least = std::min(least, wait);
    else if (child && !child->IsDone && !child->IsOver)
      least = std::min(least, child->SecondsUntilDue());
  }
  return least;
}

// Sequences -------------------------------------------------------------------------------------

void Tween::State::SeekItems(double time) {
  if (Duration <= 0) return RunItems(-1, 0);
  const auto loopAt = [&](double moment) {
    const int loop = static_cast<int>(moment / Duration);
    return IsEndless() ? loop : std::min(loop, Loops - 1);
  };
  const auto placeIn = [&](int loop, double moment) {
    const auto part = static_cast<float>(std::clamp(moment / Duration - loop, 0.0, 1.0));
    return Duration * (Curve ? CurveAt(*Curve, part) : EaseAt(Ease, part, Overshoot));
  };

  // Every loop is walked to its end before the next begins, so that no callback is left out.
  int loop = loopAt(Time);
  const int lastLoop = loopAt(time);
  // Below zero at the very start, so that a call at 0 still counts as ahead.
  float from = Time == 0 ? -1 : placeIn(loop, Time);
  for (; !IsOver; ++loop, from = -1) {
    // With a duration of 1, going from 0.8 to 2.3 walks loop 0 to its end, loop 1 whole and loop 2
    // up to 0.3.
    const float to = loop < lastLoop ? Duration : placeIn(loop, time);
    if (LoopKind == Loop::YoYo && loop % 2 != 0) {
      // Backward loops only move children back; calls among the items do not run.
      RunItemsBack(Duration - to);
    } else {
      if (from < 0 && loop > 0 && LoopKind == Loop::Restart) RunItemsBack(0);
      RunItems(from, to);
    }
    if (loop >= lastLoop) return;
  }
}

void Tween::State::RunItems(float from, float to) {
  for (std::size_t i = 0; i < Items.size() && !IsOver; ++i) {
    // A copy, since the callback may change the items while it runs.
    const Item item = Items[i];
    if (item.At > to) return;
    if (item.Call) {
      // Strictly later than `from`: a call standing exactly there ran in the step before.
      if (item.At > from) Run(item.Call);
    } else if (!item.Child->IsDone && !item.Child->IsOver) {
      const float start = item.At + item.Child->Delay;
      const double total = item.Child->Total();
      // What follows it stands at this very sum. The difference may be a hair too short.
      const bool isAtEnd = !item.Child->IsEndless() && to >= start + static_cast<float>(total);
      if (to >= start) item.Child->Seek(isAtEnd ? total : to - start);
    }
  }
}

void Tween::State::RunItemsBack(float to) {
  // Last item first: where several move the same value, the start of the earliest is what remains.
  for (std::size_t i = Items.size(); i-- > 0;) {
    const auto& child = Items[i].Child;
    if (!child || !child->HasStarted || child->IsOver) continue;
    const float time = to - Items[i].At - child->Delay;
    if (time <= 0) {
      child->Rewind();
    } else if (!child->IsSequence) {
      child->Time = std::min<double>(time, child->Total());
      child->Apply(child->Time);
    } else {
      child->RunItemsBack(time);
    }
    // Lets the next forward loop run the child to its end again, Then included.
    child->IsDone = false;
  }
}

}  // namespace engine
