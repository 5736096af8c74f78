/*
 * Measures how long a board takes to answer a digit, to be prepared again unchanged, and to be
 * opened. Each benchmark builds a Screen, which holds the clock, picks the phone profile, puts the
 * services at the root and only then creates the board from its template. Frame moves the clock on
 * by a sixtieth of a second, then updates the world, prepares the picture and ends the frame.
 */
#include <benchmark/benchmark.h>

#include "board/board_example.h"
#include "core/container/project_context.h"
#include "core/storage/prefs_data_provider.h"
#include "engine/base/clock.h"
#include "engine/device/device_profile.h"
#include "engine/draw/clip_area.h"
#include "engine/draw/renderer.h"
#include "engine/ui/components.h"
#include "ui/localization/localized_scene_object.h"
#include "ui/themes/theme_manager.h"

namespace {

using namespace board;

// The colours of the White theme.
class Services : public core::ProjectContext {
  void InitContainer() override {
    _modules.Init(&_storage, ui::themes::ThemesCatalog::Load());
    Bind<ui::IThemeManager>(std::make_unique<ui::ThemeManager>(_modules, _preferences));
  }
  engine::Preferences _preferences;
  core::JsonProvider _json;
  // The storage is built from the two members above it, so they must stay declared before it.
  core::PrefsDataProvider _storage{&_json, _preferences};
  ui::themes::ThemeManager _modules;
};

// A board halfway through, with notes in a third of its cells.
struct Screen {
  Screen() {
    engine::Clock::Get().Hold(engine::DateTime::FromParts(2026, 1, 1));
    engine::DeviceProfile::Choose(*engine::DeviceProfile::Named("phone"));
    engine::Node::MakeRoot().Add<Services>();
    example = engine::Template::Named("gallery/board")->Instantiate<BoardExample>(nullptr);
    Frame();
  }
  void Frame() {
    engine::Clock::Get().Advance(1.0 / 60);
    engine::Clock::Get().NextFrame();
    world.Update();
    renderer.Prepare();
    world.EndFrame();
  }

  engine::World world;
  engine::Renderer renderer;
  BoardExample* example;
};

// Events, highlights and the next picture. Every second round takes the digit away again.
void EntersADigit(benchmark::State& state) {
  Screen screen;
  puzzle::KillerBoardModel& model = screen.example->Model();
  for (auto _ : state) {
    // The point and the index must name the same cell: on a board nine wide, 6 + 4 * 9 = 42.
    model.SetCell({6, 4}, model.GetCell(42) == 0 ? 5 : 0, false, false);
    screen.Frame();
  }
  state.counters["draw calls"] = screen.renderer.Last().DrawCalls;
  state.counters["quads"] = screen.renderer.Last().Quads;
  state.counters["nodes"] = screen.world.NodeCount();
}
BENCHMARK(EntersADigit)->Unit(benchmark::kMillisecond);

void DrawsTheSameBoardAgain(benchmark::State& state) {
  Screen screen;
  for (auto _ : state) screen.renderer.Prepare();
}
BENCHMARK(DrawsTheSameBoardAgain)->Unit(benchmark::kMillisecond);

void OpensABoard(benchmark::State& state) {
  // The temporary is gone at the end of the statement, so each round also times the teardown.
  for (auto _ : state) Screen();
}
BENCHMARK(OpensABoard)->Unit(benchmark::kMillisecond);

}  // namespace
