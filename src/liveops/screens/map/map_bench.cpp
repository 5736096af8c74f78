/*
 * Loads a look from disk, builds a map half of which is done, and times frames while the scroll
 * position moves by a fixed step.
 */
#include <benchmark/benchmark.h>

#include "engine/device/folders.h"
#include "engine/draw/bench_window.h"
#include "engine/draw/palette.h"
#include "liveops/content/live_ops_bundle_data.h"
#include "liveops/screens/map/map_controller.h"
#include "ui/localization/components.h"
#include "ui/themes/library/themed_elements.h"

namespace {

using namespace liveops;

// 60 levels from the first to the last and back. A frame over 8 ms would be felt.
void ScrollsAMap(benchmark::State& state) {
  engine::BenchWindow window(state);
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

  // 240 steps make one way, so 960 iterations are about two journeys there and back. The position
  // passes an end by one step before it turns.
  float part = 0, step = 1.0f / 240;
  for (auto _ : state) {
    part += step;
    if (part < 0 || part > 1) step = -step;
    window.Frame([&] { scroll.SetNormalizedPosition({0, part}); });
  }
  look->WithdrawPictures();
}
// With manual time the library counts only what is given to SetIterationTime, so the timing is
// left to the window, which is handed the state. Each pair of Args is a run of its own.
BENCHMARK(ScrollsAMap)
    ->Args({1024, 768})
    ->Args({1920, 1080})
    ->Args({1500, 937})
    ->UseManualTime()
    ->Iterations(960)
    ->Unit(benchmark::kMillisecond);

}  // namespace
