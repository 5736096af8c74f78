#include <benchmark/benchmark.h>

#include "engine/scene/world.h"
#include "game_screen/smart_hint/hint_explainer.h"
#include "game_screen/smart_hint/smart_hint_provider.h"
#include "puzzle/model/classic_like_board_model.h"

namespace {

using namespace game_screen;

// The longest search: every cell is empty and has all notes, so that no way leads anywhere but the
// last one.
void FindHint(benchmark::State& state) {
  engine::World world;
  puzzle::ClassicLevelConfig config;
  config.Width = config.Height = config.MaxNumber = 9;
  config.NonetWidth = config.NonetHeight = 3;
  for (int i = 0; i < 81; ++i) config.CellsData.push_back((i / 9 * 3 + i / 27 + i % 9) % 9 + 1);
  config.CellsVisibilityData.assign(81, 0);
  puzzle::ClassicLevelData data;
  data.Cells.assign(81, 0);
  data.Edits.assign(81, SmartHintHelper::AllDigits);
  data.RewardedCells.assign(81, false);
  puzzle::ClassicBoardModel board(data, config);

  const auto ways = engine::EnumValues<HintSolution>();
  SmartHintProvider provider;
  for (auto _ : state) {
    const auto found = provider.Prepare(board).FindSolution(ways);
    benchmark::DoNotOptimize(HintExplainer(*found).Steps());
  }
}
BENCHMARK(FindHint);

}  // namespace
