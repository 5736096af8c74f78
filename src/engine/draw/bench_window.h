#pragma once
// For benchmarks: a window without a graphics card.
#include <SDL.h>
#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>
#include <functional>
#include <memory>

#include "engine/base/clock.h"
#include "engine/draw/renderer.h"
#include "engine/scene/world.h"

namespace engine {

// As wide and high as the benchmark's arguments say, and 768 canvas units high.
class BenchWindow {
 public:
  explicit BenchWindow(benchmark::State& state)
      : _state(state), _window(Open(int(state.range(0)), int(state.range(1))), SDL_DestroyWindow) {
    const auto width = float(state.range(0)), height = float(state.range(1));
    Clock::Get().Hold(DateTime::FromParts(2026, 1, 1));
    _world.SetScreen({width, height}, height / 768);
  }
  ~BenchWindow() {
    _state.counters["ms of the longest frame"] = _longest * 1000;
    Clock::Get().Release();
  }

  // The next frame, in which something moves. Its time is what this thread has worked; pictures are
  // made meanwhile, on another one.
  void Frame(const std::function<void()>& move) {
    constexpr int Opening = 10;  // frames in which the first pictures arrive
    const double start = WorkSeconds();
    Clock::Get().Advance(1.0 / 60);
    Clock::Get().NextFrame();
    move();
    _world.Update();
    _renderer.Prepare();
    _renderer.Present();
    _world.EndFrame();
    const double seconds = WorkSeconds() - start;
    _state.SetIterationTime(seconds);
    if (_frame++ > Opening) _longest = std::max(_longest, seconds);
  }

 private:
  static SDL_Window* Open(int width, int height) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    SDL_Init(SDL_INIT_VIDEO);
    return SDL_CreateWindow("", 0, 0, width, height, 0);
  }
  static double WorkSeconds() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
  }

  benchmark::State& _state;
  std::unique_ptr<SDL_Window, decltype(&SDL_DestroyWindow)> _window;
  World _world;
  Renderer _renderer{_window.get()};
  int _frame = 0;
  double _longest = 0;
};

}  // namespace engine
