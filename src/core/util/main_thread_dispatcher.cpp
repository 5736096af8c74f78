#include "core/util/main_thread_dispatcher.h"

#include <atomic>
#include <deque>
#include <mutex>

#include "engine/base/log.h"
#include "engine/device/wake_up.h"
#include "engine/scene/world.h"

namespace core {
namespace {

struct Queue {
  std::mutex Lock;
  std::deque<MainThreadDispatcher::Action> Actions;
  std::atomic<bool> HasHost = false;
};

// Lives for ever: a worker may still have something to say while the program ends.
Queue& Shared() {
  static Queue& queue = *new Queue;
  return queue;
}

}  // namespace

void MainThreadDispatcher::EnqueueStatic(Action action) {
  if (!action) return;
  if (!Shared().HasHost)
    engine::LogWarning(
        "[EngineMainThreadDispatcher] Not initialized! If there is EngineMainThreadDispatcher "
        "instance on the scene, ignore this message");
  {
    std::lock_guard lock(Shared().Lock);
    Shared().Actions.push_back(std::move(action));
  }
  engine::WakeUp();
}

void MainThreadDispatcher::Initialize() {
  if (_instance) return;
  engine::Node::Make("EngineMainThreadDispatcher", &engine::World::Get().Persistent().Root())
      .Add<MainThreadDispatcher>();
}

MainThreadDispatcher* MainThreadDispatcher::Instance() {
  Initialize();
  return _instance.Get();
}

void MainThreadDispatcher::OnCreate() {
  if (_instance) return Destroy();
  _instance = this;
  Owner().SurviveSceneLoads();
  Shared().HasHost = true;
}

void MainThreadDispatcher::OnUpdate() {
  Queue& queue = Shared();
  // One at a time, and never under the lock: an action may wait for a worker that wants to queue
  // more. The first that fails ends the work of this frame; what is left runs in the next.
  while (true) {
    Action action;
    {
      std::lock_guard lock(queue.Lock);
      if (queue.Actions.empty()) return;
      action = std::move(queue.Actions.front());
      queue.Actions.pop_front();
    }
    action();
  }
}

double MainThreadDispatcher::SecondsUntilDue() const {
  std::lock_guard lock(Shared().Lock);
  return Shared().Actions.empty() ? engine::Never : 0;
}

void MainThreadDispatcher::OnDestroy() {
  // A second one, which has only taken itself away, is not the host.
  if (!_instance) Shared().HasHost = false;
}

}  // namespace core
