/*
 * Runs queued actions on one thread, which the first Do starts; mutex and condition variable guard
 * the queue and the ending flag.
 */
#include "engine/base/worker.h"

#include <utility>

namespace engine {

Worker::~Worker() {
  if (!_thread.joinable()) return;
  {
    const std::lock_guard lock(_mutex);
    // Set under the lock, so Run cannot miss it between its check and its sleep.
    _isEnding = true;
  }
  _changed.notify_one();
  _thread.join();
}

void Worker::Do(std::function<void()> action) {
  {
    const std::lock_guard lock(_mutex);
    _actions.push_back(std::move(action));
    if (!_thread.joinable()) _thread = std::thread([this] { Run(); });
  }
  _changed.notify_one();
}

void Worker::Run() {
  std::unique_lock lock(_mutex);
  while (true) {
    _changed.wait(lock, [this] { return _isEnding || !_actions.empty(); });
    if (_isEnding) return;
    const std::function<void()> action = std::move(_actions.front());
    _actions.pop_front();
    // Unlocked while the action runs, so others, and the action itself, can call Do.
    lock.unlock();
    action();
    lock.lock();
  }
}

}  // namespace engine
