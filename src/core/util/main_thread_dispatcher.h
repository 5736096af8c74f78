#pragma once
#include <functional>

#include "engine/scene/component.h"

namespace core {

// Brings work from other threads to the main thread, where all game state lives. What was queued
// runs in the order it came, in the next frame at the latest.
class MainThreadDispatcher : public engine::Component {
 public:
  using Action = std::function<void()>;

  // Any thread. Before there is a host the work waits.
  static void EnqueueStatic(Action action);
  void Enqueue(Action action) { EnqueueStatic(std::move(action)); }

  // Makes the host when there is none; main thread only. The project context does so at its start.
  static void Initialize();
  static MainThreadDispatcher* Instance();

  void OnCreate() override;
  void OnUpdate() override;
  double SecondsUntilDue() const override;
  void OnDestroy() override;

 private:
  static inline engine::Ref<MainThreadDispatcher> _instance;
};

}  // namespace core
