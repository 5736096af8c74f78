#include <SDL.h>
#include <benchmark/benchmark.h>

#include <ctime>

#include "engine/device/folders.h"
#include "engine/draw/palette.h"
#include "engine/draw/renderer.h"
#include "liveops/content/live_ops_bundle_data.h"
#include "liveops/screens/map/map_controller.h"
#include "ui/localization/components.h"
#include "ui/themes/library/themed_elements.h"

namespace {

using namespace liveops;

double Seconds() {  // that this thread has worked
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

// 60 levels from the first to the last and back, in a window without a graphics card. A frame over
// 8 ms would be felt. Pictures are made meanwhile, on another thread.
void ScrollsAMap(benchmark::State& state) {
  const int width = int(state.range(0)), height = int(state.range(1));
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  SDL_Init(SDL_INIT_VIDEO);
  SDL_Window* window = SDL_CreateWindow("", 0, 0, width, height, 0);
  double longest = 0;
  {
    engine::World world;
    engine::Clock::Get().Hold(engine::DateTime::FromParts(2026, 1, 1));
    world.SetScreen({float(width), float(height)}, float(height) / 768);
    engine::Renderer renderer(window);
    const auto file = engine::Folders::Get().Content / "online/events/packages/look/valley";
    auto package = core::AssetBundle::Open(file);
    const auto look = ui::BundleAssets::Load(*package, EventAssets);
    for (const char* color : {"event_ribbon", "event_thread", "event_hero", "event_onHero",
                              "event_ink", "event_cloud", "shadow"})
      engine::palette::Set(color, engine::White);
    engine::palette::Set("event_veil", engine::Clear);
    auto& map = *look->Find("event/scene")->Instantiate<MapController>(nullptr);
    map.Owner().Fill();
    map.CreateMap({{20, 20, 20}, {{20, engine::Sprite::Named("event/medal_1")}}});
    for (int i = 0; i < 30; ++i) map.Level(i).SetState(MapLevelStateType::Done);
    map.Way().SetThread(30);
    auto& scroll = *map.Owner().GetInChildren<engine::ScrollView>();

    float part = 0, step = 1.0f / 240;
    int frame = 0;
    constexpr int Opening = 10;  // frames in which the first pictures arrive
    for (auto _ : state) {
      const double start = Seconds();
      part += step;
      if (part < 0 || part > 1) step = -step;
      engine::Clock::Get().Advance(1.0 / 60);
      engine::Clock::Get().NextFrame();
      scroll.SetNormalizedPosition({0, part});
      world.Update();
      renderer.Prepare();
      renderer.Present();
      world.EndFrame();
      const double took = Seconds() - start;
      state.SetIterationTime(took);
      if (frame++ > Opening) longest = std::max(longest, took);
    }
    look->WithdrawPictures();
  }
  state.counters["ms of the longest frame"] = longest * 1000;
  engine::Clock::Get().Release();
  SDL_DestroyWindow(window);
  SDL_Quit();
}
BENCHMARK(ScrollsAMap)
    ->Args({1024, 768})
    ->Args({1920, 1080})
    ->Args({1500, 937})
    ->UseManualTime()
    ->Iterations(960)
    ->Unit(benchmark::kMillisecond);

}  // namespace
