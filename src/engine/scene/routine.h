#pragma once
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>

#include "engine/base/ref.h"

namespace engine {

// A function that runs in steps, a frame or a while apart, on the main thread:
//
//   Routine Blink(Image& image) {
//     image.SetEnabled(false);
//     co_await Seconds(0.2f);
//     image.SetEnabled(true);
//   }
//   ...
//   Start(Blink(image));  // inside a component: the routine ends with it
//
// Arguments live as long as the routine does; take by value what the caller may not keep.
class Routine {
 public:
  struct promise_type;
  using Handle = std::coroutine_handle<promise_type>;

  explicit Routine(Handle handle) : _handle(handle) {}
  Routine(Routine&& other) noexcept : _handle(std::exchange(other._handle, {})) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(_handle, other._handle);
    return *this;
  }
  ~Routine() {
    if (_handle) _handle.destroy();
  }

  // Waits for another routine to end: `co_await OtherRoutine();`. Its failure passes on.
  struct Nested;
  Nested operator co_await() &&;

 private:
  friend class RoutineRunner;
  Handle _handle;
};

// What a routine waits for; made by the functions below.
class Wait {
 public:
  enum class Kind { NextFrame, EndOfFrame, GameSeconds, RealSeconds, Until };

  explicit Wait(Kind kind = Kind::NextFrame, double span = 0, std::function<bool()> test = {})
      : What(kind), Span(span), Test(std::move(test)) {}

  Kind What;
  double Span;
  std::function<bool()> Test;

  bool await_ready() const noexcept { return false; }
  void await_suspend(Routine::Handle innermost);
  void await_resume() const noexcept {}
};

// The next frame, right after the per-frame updates.
inline Wait NextFrame() { return Wait(); }
// The end of this frame, after it has been drawn.
inline Wait EndOfFrame() { return Wait(Wait::Kind::EndOfFrame); }
// The first frame by which this much time has passed; game time stands still at time scale 0.
inline Wait Seconds(double span) { return Wait(Wait::Kind::GameSeconds, span); }
inline Wait RealSeconds(double span) { return Wait(Wait::Kind::RealSeconds, span); }
// The first frame in which the test holds. A test that captures anything needs a name of its own
// before the co_await: g++ 12 destroys the captures of one that is written inside it twice.
inline Wait Until(std::function<bool()> test) {
  return Wait(Wait::Kind::Until, 0, std::move(test));
}

// A started routine. Copies speak of the same one.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  bool IsRunning() const;
  void Stop();  // where it stands; nothing more of it runs

  struct Run;

 private:
  friend class RoutineRunner;
  std::weak_ptr<Run> _run;
};

// ------------------------------------------------------------------------------------------------

struct Routine::promise_type {
  Handle Outer;  // the routine that waits for this one to end
  std::exception_ptr Failure;

  // The end of a nested routine goes straight on with the outer one.
  struct Finish {
    bool await_ready() const noexcept { return false; }
    std::coroutine_handle<> await_suspend(Handle ended) const noexcept {
      const Handle outer = ended.promise().Outer;
      return outer ? std::coroutine_handle<>(outer) : std::noop_coroutine();
    }
    void await_resume() const noexcept {}
  };

  Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
  std::suspend_always initial_suspend() noexcept { return {}; }
  Finish final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception() { Failure = std::current_exception(); }
};

struct Routine::Nested {
  explicit Nested(Routine inner) : Inner(std::move(inner)) {}
  Routine Inner;
  bool await_ready() const noexcept { return false; }
  Handle await_suspend(Handle outer) {
    Inner._handle.promise().Outer = outer;
    return Inner._handle;
  }
  void await_resume() const {
    if (Inner._handle.promise().Failure) std::rethrow_exception(Inner._handle.promise().Failure);
  }
};

inline Routine::Nested Routine::operator co_await() && {
  return Nested(std::move(*this));
}

}  // namespace engine
