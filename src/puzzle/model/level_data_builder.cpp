/*
 * Fills a new level's state from its puzzle: givens show their digits, other cells, notes and
 * rewards start empty, and the game type picks which view of the shared settings the level gets.
 */
#include "puzzle/model/level_data_builder.h"

#include "board/contract/fast_mode.h"

namespace puzzle {

void LevelDataBuilder::Fill(LevelData& data, const LevelConfig& config,
                            const ILevelMetaInfo* meta) {
  const int count = config.CellCount();
  data.Cells.assign(count, 0);
  for (int i = 0; i < count; ++i)
    if (config.CellsVisibilityData[i] != 0) data.Cells[i] = config.CellsData[i];
  data.Edits.assign(count, 0);
  data.RewardedCells.assign(count, false);
  // FastMode stays without a value where it is not offered; otherwise it starts switched off.
  if (board::FastModeHelper::IsEnabled()) data.FastMode = false;

  switch (ToGameType(meta)) {
    case GameType::LiveOps:
      data.LocalSettings = std::make_unique<LiveOpsLocalLevelSettings>(_settings);
      break;
    case GameType::DailyChallenge:
      data.LocalSettings = std::make_unique<DcLocalLevelSettings>(_settings);
      break;
    default: data.LocalSettings = std::make_unique<LocalLevelSettings>(_settings);
  }
}

}  // namespace puzzle
