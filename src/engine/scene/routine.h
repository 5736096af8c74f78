#pragma once
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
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
//
// It can wait for another one to end, `co_await OtherRoutine();`, whose failure passes on, and for
// one that ends with a result:
//
//   RoutineFor<int> CountStars(Sky& sky);
//   ...
//   const int stars = co_await CountStars(sky);
//
// Two faults of g++ 12: what is written as `{...}` inside a co_await is destroyed twice, so records
// need a name before it; and a co_await inside `?:` loses its result.
template <class Result>
class RoutineFor;
using Routine = RoutineFor<void>;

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
  void await_suspend(std::coroutine_handle<> innermost);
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

struct RoutinePromise {
  std::coroutine_handle<> Outer;  // the routine that waits for this one to end
  std::exception_ptr Failure;

  // The end of a nested routine goes straight on with the outer one.
  struct Finish {
    bool await_ready() const noexcept { return false; }
    template <class Promise>
    std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> ended) const noexcept {
      const std::coroutine_handle<> outer = ended.promise().Outer;
      return outer ? outer : std::noop_coroutine();
    }
    void await_resume() const noexcept {}
  };

  std::suspend_always initial_suspend() noexcept { return {}; }
  Finish final_suspend() noexcept { return {}; }
  void unhandled_exception() { Failure = std::current_exception(); }
};

template <class Result>
struct ResultPromise : RoutinePromise {
  std::optional<Result> Value;
  void return_value(Result value) { Value.emplace(std::move(value)); }
  Result Take() { return std::move(*Value); }
};
template <>
struct ResultPromise<void> : RoutinePromise {
  void return_void() {}
  void Take() {}
};

template <class Result>
class RoutineFor {
 public:
  struct promise_type : ResultPromise<Result> {
    RoutineFor get_return_object() { return RoutineFor(Handle::from_promise(*this)); }
  };
  using Handle = std::coroutine_handle<promise_type>;

  RoutineFor(RoutineFor&& other) noexcept : _handle(std::exchange(other._handle, {})) {}
  RoutineFor& operator=(RoutineFor&& other) noexcept {
    std::swap(_handle, other._handle);
    return *this;
  }
  ~RoutineFor() {
    if (_handle) _handle.destroy();
  }

  struct Nested {
    RoutineFor Inner;
    bool await_ready() const noexcept { return false; }
    std::coroutine_handle<> await_suspend(std::coroutine_handle<> outer) {
      Inner._handle.promise().Outer = outer;
      return Inner._handle;
    }
    Result await_resume() {
      promise_type& promise = Inner._handle.promise();
      if (promise.Failure) std::rethrow_exception(promise.Failure);
      return promise.Take();
    }
  };
  Nested operator co_await() && { return {std::move(*this)}; }

 private:
  friend class RoutineRunner;
  explicit RoutineFor(Handle handle) : _handle(handle) {}
  Handle _handle;
};

}  // namespace engine
