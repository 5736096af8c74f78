#pragma once
#include <memory>
#include <vector>

#include "engine/scene/component.h"

namespace engine {

// Resumes the world's routines when what they wait for has come.
class RoutineRunner {
 public:
  ~RoutineRunner();

  RoutineHandle Start(Component& host, Routine routine);
  void StopAll(const Component& host);

  // Resumes what waited for a frame, a time or a condition.
  void RunDue();
  // Resumes what waited for the end of the frame.
  void RunEndOfFrame();

  // How long none of them has anything to do.
  double SecondsUntilDue() const;

  // Frees what has ended or was stopped; not from inside a routine.
  void Sweep();

 private:
  friend class RoutineHandle;
  friend class Wait;
  using Run = RoutineHandle::Run;

  void Resume(Run& run);
  template <class Test>
  void ResumeWhere(Test isDue);
  bool IsDue(Run& run);
  static double SecondsLeft(const Run& run);

  std::vector<std::shared_ptr<Run>> _runs;
  long _frameEnds = 0;
  static inline Run* _resumed = nullptr;  // the one whose step runs right now
};

}  // namespace engine
