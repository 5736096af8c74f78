/*
 * Measures the frames of a leaderboard that scrolls, at two window sizes. The view comes from the
 * tournament's asset bundle and gets 500 made-up players. Then each pass of the loop moves the
 * list one step and draws one frame.
 */
#include <benchmark/benchmark.h>

#include "engine/device/folders.h"
#include "engine/draw/bench_window.h"
#include "engine/draw/palette.h"
#include "tournaments/screens/leaderboards/tournaments_leaderboards_screen_view.h"
#include "ui/windows/bundle_assets.h"

namespace {

using namespace tournaments;

// 500 players from the first to the last and back: each second frame a new row comes in.
void ScrollsALeaderboard(benchmark::State& state) {
  engine::BenchWindow window(state);
  auto package = core::AssetBundle::Open(engine::Folders::Get().Content /
                                         "online/tolm/files/tournaments_default");
  const auto look = ui::BundleAssets::Load(*package, {"tournament/", "tournaments"});
  for (const char* color :
       {"tn_player", "tn_player_highlighted", "tn_player_divider", "inkFaint", "shadow"})
    engine::palette::Set(color, engine::White);
  auto& view = *look->Find("tournament/leaderboard")->Instantiate<LeaderboardView>(nullptr);
  view.Owner().Fill();
  IPlayerAvatarController avatars;
  view.SetConfig({.AvatarController = &avatars}, false);
  LeaderboardData players{LeaderboardType::total_score, {}};
  for (int i = 0; i < 500; ++i)
    players.data.push_back({"Player " + std::to_string(i), i == 499, 100'000 - i * 10, 0, i});
  view.Init({}, players);
  auto& list = *view.Owner().GetInChildren<ui::RecyclingList>();

  float place = 0, step = 28;
  for (auto _ : state) {
    // Turns before the step would pass an end: at 0 with a step of -28 the next place would be
    // -28, so it goes to 28 instead.
    if (place + step < 0 || place + step > list.PlaceOf(499)) step = -step;
    window.Frame([&] { list.SetContentPosition({0, place += step}); });
  }
  look->WithdrawPictures();
}
BENCHMARK(ScrollsALeaderboard)
    ->Args({1024, 768})
    ->Args({1920, 1080})
    ->UseManualTime()
    ->Iterations(960)
    ->Unit(benchmark::kMillisecond);

}  // namespace
