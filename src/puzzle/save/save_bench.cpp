/*
 * Measures SaveManager::SaveLevelProgress alone while a Killer board keeps changing. The setup
 * fills a fresh database with thousands of excluded levels, plays as many moves as the argument
 * says and saves once. Each iteration then changes the board, times one save and rests. The sorted
 * times yield the two counters.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <thread>

#include "engine/device/folders.h"
#include "engine/device/test_folder.h"
#include "puzzle/model/killer_board_model.h"
#include "puzzle/save/save_manager.h"
#include "source_folder.h"

namespace {

using namespace puzzle;

// What the main thread pays for a saved move, at the pace of a hasty player, after so many moves
// that can be taken back and thousands of levels. What counts is the 99th percentile: below 2 ms,
// and the same for all.
void SaveMove(benchmark::State& state) {
  const engine::TestFolder folder;
  engine::Folders::Get().Persistent = folder.Path / "data";
  engine::Folders::Get().Assets = CAGEGRID_ROOT "/assets";
  DbProvider provider(SqliteMigrationTool(SqliteMigrationToolSettings::Load()));
  SaveManager saves(provider);

  KillerLevelConfig config;
  config.Mode = GameMode::Killer;
  config.Width = config.Height = config.MaxNumber = 9;
  config.NonetWidth = config.NonetHeight = 3;
  config.CellsVisibilityData.assign(81, 0);
  for (int i = 0; i < 81; ++i) {
    // Rows are shifted copies of 1 to 9: cell 0 gets 1, cell 9 gets 4 and cell 27 gets 2, so no
    // digit repeats in a row, column or block.
    config.CellsData.push_back((i / 9 * 3 + i / 27 + i % 9) % 9 + 1);
    config.Groups.push_back({i});
  }
  provider.DoTransactionCommand([](DbConnection& db) {
    db.RunScript(
        "WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i+1 FROM n WHERE i<5000)"
        "INSERT INTO excluded_levels(level_id, mode, difficulty) SELECT i, 1, i % 4 FROM n");
  });
  config.LevelId = 5001;
  saves.AddExcludedLevel(config, GameType::Default);

  KillerLevelData data;
  data.Cells.assign(81, 0);
  data.Edits.assign(81, 0);
  data.RewardedCells.assign(81, false);
  KillerBoardModel model(data, config);
  const auto play = [&](int move) {
    model.SetCell({move % 9, move / 9 % 9}, move % 9 + 1, false, false);
  };
  for (int move = 0; move < state.range(0); ++move) play(move);
  // This save inserts the row outside the measured time, so the loop times only updates.
  saves.SaveLevelProgress(model);

  std::vector<double> milliseconds;
  for (auto _ : state) {
    // Moves and undos alternate, so a thousand iterations do not pile up a thousand more moves.
    if (milliseconds.size() % 2)
      model.Undo();
    else
      play(7);
    const auto start = std::chrono::steady_clock::now();
    saves.SaveLevelProgress(model);
    const std::chrono::duration<double> spent = std::chrono::steady_clock::now() - start;
    state.SetIterationTime(spent.count());
    milliseconds.push_back(spent.count() * 1000);
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
  }
  std::ranges::sort(milliseconds);
  // With 1000 iterations this is index 990 of the sorted times; nine come after it.
  state.counters["p99_ms"] = milliseconds[milliseconds.size() * 99 / 100];
  state.counters["worst_ms"] = milliseconds.back();
}
BENCHMARK(SaveMove)->Arg(20)->Arg(2000)->UseManualTime()->Iterations(1000)->Unit(
    benchmark::kMillisecond);

}  // namespace
