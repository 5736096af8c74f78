#include <benchmark/benchmark.h>

#include <ctime>

#include "app/test_game.h"
#include "engine/draw/renderer.h"
#include "engine/ui/input/input.h"

namespace {

// What a digit costs on a full board, everything included: the key, the rules, saving and the next
// picture. In processor time of all threads; it has to stay below 2 ms.
void EnterDigit(benchmark::State& state) {
  app::TestGame game;
  game.Start("phone", {"--level", "killer:easy:1"});
  game.Play("tap _editsToggle");
  for (int i = 0; i < 100; ++i) game.Play("key " + std::to_string(i % 9 + 1));
  game.Play("tap _editsToggle");
  for (int cell = 2; cell < 18; ++cell) {
    const int x = cell % 9, y = cell / 9;
    game.Play("tap " + app::TestGame::Cell(x, y));
    game.Play("key " + std::to_string(app::TestGame::Answer(x, y)));
  }
  game.Play("tap " + app::TestGame::Cell(0, 0));
  game.Play("wait 3");

  const std::string digit = std::to_string(app::TestGame::Answer(0, 0));
  for (auto _ : state) {
    timespec start, end;
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &start);
    engine::Input::Get().Key(digit, true);
    engine::Clock::Get().Advance(1.0 / 60);
    game.App().Frame();
    game.App().Renderer().Prepare();
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &end);
    state.SetIterationTime(double(end.tv_sec - start.tv_sec) +
                           double(end.tv_nsec - start.tv_nsec) * 1e-9);
    engine::Input::Get().Key(digit, false);
    if (game.Model().GetCell(0) == 0) state.SkipWithError("the digit is not there");
    game.Play("tap _undoButton");
    game.Play("wait 1");
  }
}
BENCHMARK(EnterDigit)->UseManualTime()->Iterations(300)->Unit(benchmark::kMillisecond);

}  // namespace
