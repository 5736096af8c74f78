/*
 * Times SetCell on a full killer board by writing the right digits over themselves, cell after
 * cell.
 */
#include <benchmark/benchmark.h>

#include "core/container/project_context.h"
#include "puzzle/model/killer_board_model.h"
#include "puzzle/model/level_data_builder.h"

namespace {

using namespace puzzle;

// What a digit costs on a killer board with every switch on, listeners left out.
void PlaceDigit(benchmark::State& state) {
  engine::World world;
  GlobalSettings settings;
  for (const auto item : engine::EnumValues<SettingsItemType>()) settings.SetValue(item, true);
  KillerLevelConfig config;
  config.Mode = GameMode::Killer;
  config.Width = config.Height = config.MaxNumber = 9;
  config.NonetWidth = config.NonetHeight = 3;
  for (int i = 0; i < 81; ++i) {
    // Makes a valid solution by shifting each row: row 0 starts with 1, row 1 with 4, row 3 with
    // 2. Cages are three neighbours in a row.
    config.CellsData.push_back((i / 9 * 3 + i / 27 + i % 9) % 9 + 1);
    if (i % 3 == 0) config.Groups.push_back({i, i + 1, i + 2});
  }
  config.CellsVisibilityData.assign(81, 0);
  const auto data = LevelDataBuilder(settings).CreateLevelData<KillerLevelData>(config, nullptr);
  KillerBoardModel model(*data, config);
  // Filled before the timing starts, so that the first round costs the same as later ones.
  for (int i = 0; i < 81; ++i) model.SetCell({i % 9, i / 9}, config.CellsData[i], false, false);
  int cell = 0;
  for (auto _ : state) {
    cell = (cell + 1) % 81;
    model.SetCell({cell % 9, cell / 9}, config.CellsData[cell], false, false);
    // Keeps the undo history from growing with the number of iterations.
    if (data->History.size() > 200) data->History.clear();
  }
}
BENCHMARK(PlaceDigit);

}  // namespace
