/*
 * Runs coroutines step by step for the components that host them. Start takes the first step at
 * once; a co_await on a Wait then notes in the current run what it waits for and since when.
 * RunDue and RunEndOfFrame go through the runs and resume those whose wait is over. Stopping only
 * sets a mark, and Sweep frees marked runs while no step is running.
 */
#include "engine/scene/routine.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/scene/node.h"
#include "engine/scene/routine_runner.h"

namespace engine {

struct RoutineHandle::Run {
  explicit Run(Routine task) : Task(std::move(task)) {}

  Routine Task;
  const Component* Host = nullptr;
  Ref<Component> HostLife;
  std::coroutine_handle<> Innermost;  // the nested routine that waits
  const Wait* Waiting = nullptr;      // lives in that routine's frame
  long Frame = 0;                     // when it began to wait
  long FrameEnds = 0;
  double GameStart = 0;
  double RealStart = 0;
  bool IsStopped = false;
};

void Wait::await_suspend(std::coroutine_handle<> innermost) {
  // Set by Resume around each step, so a Wait can only be awaited inside a routine that the runner
  // resumes.
  RoutineHandle::Run& run = *RoutineRunner::_resumed;
  const Clock& clock = Clock::Get();
  run.Innermost = innermost;
  run.Waiting = this;
  run.Frame = clock.Frame();
  run.GameStart = clock.GameSeconds();
  run.RealStart = clock.RealSeconds();
}

bool RoutineHandle::IsRunning() const {
  const auto run = _run.lock();
  return run && !run->IsStopped;
}

void RoutineHandle::Stop() {
  if (const auto run = _run.lock()) run->IsStopped = true;
}

RoutineRunner::~RoutineRunner() = default;

RoutineHandle RoutineRunner::Start(Component& host, Routine routine) {
  RoutineHandle handle;
  if (!host.Owner().IsActive()) {
    LogWarning("A routine of " + host.TypeName() + " was not started: its node is not active");
    return handle;
  }
  const auto run = std::make_shared<Run>(std::move(routine));
  run->Host = &host;
  run->HostLife = &host;
  run->Innermost = run->Task._handle;
  handle._run = run;
  // Listed before its first step, so that a StopAll from within that step finds it too.
  _runs.push_back(run);
  Resume(*run);
  return handle;
}

void RoutineRunner::StopAll(const Component& host) {
  for (const auto& run : _runs)
    if (run->Host == &host) run->IsStopped = true;
}

void RoutineRunner::Resume(Run& run) {
  // A step may start another routine, which runs its own first step right here; the outer one is
  // put back afterwards.
  Run* const outer = std::exchange(_resumed, &run);
  // The Wait lies in a coroutine frame that now goes on and may destroy it.
  run.Waiting = nullptr;
  run.FrameEnds = _frameEnds;
  run.Innermost.resume();
  _resumed = outer;

  // Only the outermost routine counts: a nested one's failure is thrown again in the routine that
  // awaits it, and gets here if nobody catches it.
  if (!run.Task._handle.done()) return;
  run.IsStopped = true;
  if (const std::exception_ptr failure = run.Task._handle.promise().Failure)
    Guard("routine", [&] { std::rethrow_exception(failure); });
}

template <class Test>
void RoutineRunner::ResumeWhere(Test isDue) {
  // What starts while this runs has had its first step already.
  const std::size_t count = _runs.size();
  for (std::size_t i = 0; i < count; ++i) {
    // A copy, since a step may start routines and so move the vector's elements.
    const std::shared_ptr<Run> run = _runs[i];
    if (run->IsStopped || !run->Waiting) continue;
    if (!run->HostLife)
      run->IsStopped = true;
    else if (isDue(*run))
      Resume(*run);
  }
  Sweep();
}

void RoutineRunner::Sweep() {
  // Never while one runs: it may have stopped itself or its host.
  if (!_resumed) std::erase_if(_runs, [](const auto& run) { return run->IsStopped; });
}

bool RoutineRunner::IsDue(Run& run) {
  // Ten frames of 0.1 add up to 0.9999999999999999, which still has to end a wait of 1.
  constexpr double rounding = 1e-6;  // sums of frame times miss round numbers by a little
  const Clock& clock = Clock::Get();
  // No wait ends in the frame it began in, not even Seconds(0).
  if (clock.Frame() <= run.Frame) return false;
  switch (run.Waiting->What) {
    case Wait::Kind::NextFrame:
      return true;
    case Wait::Kind::GameSeconds:
      return clock.GameSeconds() - run.GameStart >= run.Waiting->Span - rounding;
    case Wait::Kind::RealSeconds:
      return clock.RealSeconds() - run.RealStart >= run.Waiting->Span - rounding;
    case Wait::Kind::Until: {
      bool holds = false;
      run.IsStopped = !Guard("routine's condition", [&] { holds = run.Waiting->Test(); });
      return holds;
    }
    case Wait::Kind::EndOfFrame:
      return false;
  }
  return false;
}

double RoutineRunner::SecondsLeft(const Run& run) {
  const Clock& clock = Clock::Get();
  switch (run.Waiting->What) {
    case Wait::Kind::GameSeconds:
      return clock.ToRealSeconds(run.GameStart + run.Waiting->Span - clock.GameSeconds());
    case Wait::Kind::RealSeconds:
      return run.RealStart + run.Waiting->Span - clock.RealSeconds();
    default:
      return 0;  // wants every frame
  }
}

double RoutineRunner::SecondsUntilDue() const {
  double least = Never;
  for (const auto& run : _runs)
    if (!run->IsStopped && run->HostLife && run->Waiting)
      least = std::min(least, SecondsLeft(*run));
  return least;
}

void RoutineRunner::RunDue() {
  ResumeWhere([&](Run& run) { return IsDue(run); });
}

void RoutineRunner::RunEndOfFrame() {
  // Counted first: a run stamped 4 is due once this makes 5, and Resume then stamps it 5.
  ++_frameEnds;
  ResumeWhere([&](const Run& run) {
    return run.Waiting->What == Wait::Kind::EndOfFrame && run.FrameEnds < _frameEnds;
  });
}

}  // namespace engine
