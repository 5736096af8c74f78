/*
 * Times two steps apart from each other: parsing the text of a screen of buttons, and making nodes
 * from a template that is already parsed.
 */
#include <benchmark/benchmark.h>

#include "engine/scene/template_test_parts.h"
#include "engine/scene/world.h"

namespace {

using namespace engine;

// A screen of 100 nodes, as a list of buttons would have them.
std::string ScreenText() {
  std::string text = "<node fill=''>";
  for (int i = 0; i < 33; ++i) text += example::ButtonText;
  return text + "</node>";
}

void ReadsAScreen(benchmark::State& state) {
  const std::string text = ScreenText();
  std::string error;
  for (auto _ : state) benchmark::DoNotOptimize(Template::Parse(text, "screen", &error));
  // Looked at after the loop, so that the check adds nothing to the time.
  if (!error.empty()) state.SkipWithError(error.c_str());
}
BENCHMARK(ReadsAScreen)->Unit(benchmark::kMicrosecond);

void MakesAScreen(benchmark::State& state) {
  World world;
  const auto screen = Template::Parse(ScreenText(), "screen", nullptr);
  for (auto _ : state) {
    benchmark::DoNotOptimize(screen->Instantiate(nullptr));
    // Clearing away isn't part of making, so the clock stops for it. Without it the nodes of each
    // round would pile up.
    state.PauseTiming();
    world.Persistent().Root().DestroyChildren();
    world.Update();
    world.EndFrame();
    state.ResumeTiming();
  }
}
BENCHMARK(MakesAScreen)->Unit(benchmark::kMicrosecond);

}  // namespace
