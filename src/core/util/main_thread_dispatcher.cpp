#include "core/util/main_thread_dispatcher.h"

#include <deque>
#include <mutex>

#include "engine/base/log.h"
#include "engine/scene/world.h"

namespace core {
namespace {

struct Queue {
  std::mutex Lock;
  std::deque<MainThreadDispatcher::Action> Actions;
  bool HasHost = false;
  bool IsQuitting = false;
};

Queue& Shared() {
  static Queue queue;
  return queue;
}

}  // namespace

void MainThreadDispatcher::EnqueueStatic(Action action) {
  if (!action) return;
  Queue& queue = Shared();
  bool hasHost = false;
  {
    std::lock_guard lock(queue.Lock);
    queue.Actions.push_back(std::move(action));
    hasHost = queue.HasHost;
  }
  if (!hasHost)
    engine::LogWarning(
        "[EngineMainThreadDispatcher] Not initialized! If there is EngineMainThreadDispatcher "
        "instance on the scene, ignore this message");
}

void MainThreadDispatcher::Initialize() {
  {
    std::lock_guard lock(Shared().Lock);
    if (Shared().HasHost || Shared().IsQuitting) return;
  }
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
  std::lock_guard lock(Shared().Lock);
  Shared().HasHost = true;
  Shared().IsQuitting = false;
}

void MainThreadDispatcher::OnUpdate() {
  Queue& queue = Shared();
  // One at a time, and never under the lock: an action may wait for a worker that wants to queue more.
  // The first that fails ends the work of this frame; what is left runs in the next.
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

void MainThreadDispatcher::OnDestroy() {
  std::lock_guard lock(Shared().Lock);
  Shared().HasHost = false;
}

void MainThreadDispatcher::OnQuit() {
  std::lock_guard lock(Shared().Lock);
  Shared().IsQuitting = true;
}

}  // namespace core
