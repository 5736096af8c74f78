/*
 * Times how long a renderer takes to prepare a board, with everything redrawn, with one node
 * redrawn or with a new renderer, and to read the finished picture back. Each benchmark builds and
 * updates its world before the timed loop.
 */
#include <benchmark/benchmark.h>

#include "engine/draw/board_example.h"
#include "engine/draw/renderer.h"

namespace {

using namespace engine;

void PreparesABoard(benchmark::State& state) {
  World world;
  example::MakeBoard(world);
  world.Update();
  Renderer renderer;
  // This first Prepare is not timed, so the loop does not count filling a new atlas.
  renderer.Prepare();
  for (auto _ : state) {
    world.Redraw();
    renderer.Prepare();
  }
  state.counters["nodes"] = world.NodeCount();
  state.counters["draw calls"] = renderer.Last().DrawCalls;
  state.counters["quads"] = renderer.Last().Quads;
}
BENCHMARK(PreparesABoard)->Unit(benchmark::kMillisecond);

// All else is as it was.
void PreparesAChangedCell(benchmark::State& state) {
  World world;
  example::MakeBoard(world);
  world.Update();
  Renderer renderer;
  renderer.Prepare();
  // The root's first child must have at least 41 children.
  Node& cell = *world.Persistent().Root().Children()[0]->Children()[40];
  for (auto _ : state) {
    cell.Redraw();
    renderer.Prepare();
  }
}
BENCHMARK(PreparesAChangedCell)->Unit(benchmark::kMillisecond);

// Letters and shapes are not yet in the atlas.
void PreparesTheFirstPicture(benchmark::State& state) {
  World world;
  example::MakeBoard(world);
  world.Update();
  // Making and destroying the renderer is timed too.
  for (auto _ : state) Renderer().Prepare();
}
BENCHMARK(PreparesTheFirstPicture)->Unit(benchmark::kMillisecond);

void DrawsABoardInMemory(benchmark::State& state) {
  World world;
  example::MakeBoard(world);
  world.Update();
  Renderer renderer;
  renderer.Prepare();
  for (auto _ : state) benchmark::DoNotOptimize(renderer.Read());
}
BENCHMARK(DrawsABoardInMemory)->Unit(benchmark::kMillisecond);

}  // namespace
