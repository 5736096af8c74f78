#pragma once
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

namespace engine {

// Does things one after the other on a thread of its own.
class Worker {
 public:
  Worker() = default;
  ~Worker();  // what has not begun by now is left undone

  void Do(std::function<void()> action);

 private:
  void Run();

  std::mutex _mutex;
  std::condition_variable _changed;
  std::deque<std::function<void()>> _actions;
  bool _isEnding = false;
  std::thread _thread;  // there since the first action
};

}  // namespace engine
