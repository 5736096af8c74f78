/*
 * Builds a playable level from one row of the old database. The type of the game picks the parser
 * and the pair of classes that Make fills: first the puzzle, then the player's board, which is
 * compared with the puzzle's solution, then the counters. A daily level that was lost keeps its
 * givens but none of the player's entries or results. Fits has the last word, so a broken solution
 * or cages that don't match need no check on the way.
 */
#include "migration/android/old_level.h"

#include <algorithm>

#include "migration/android/old_board.h"
#include "puzzle/progress/game_helpers.h"

namespace migration {

using namespace puzzle;

namespace {

constexpr int MistakesLimit = 3;

// The puzzle without its rules.
void FillConfig(LevelConfig& config, const SudokuGameDTO& game, const CellsCollection& board) {
  config.Difficulty = DbDataConvertersAndroid::GameComplexity(game.complexity);
  config.MaxMistakesCount = MistakesLimit;
  config.LevelId = game.levelId;
  config.Width = config.Height = board.Type.Size;
  // A solution that can't be read becomes an empty one. The maximum of an empty list is undefined,
  // hence the 0 in the next line.
  config.CellsData = SolutionConverter::Parse(game.solution).value_or(std::vector<int>());
  config.MaxNumber = config.CellsData.empty() ? 0 : std::ranges::max(config.CellsData);
  // Only givens belong to the puzzle. What the player has entered counts as 0 here and goes into
  // LevelData.
  for (const CellData& cell : board.Cells)
    config.CellsVisibilityData.push_back(cell.Editable ? 0 : cell.Value);
}

// A day's level that was lost begins anew when it is opened. It keeps its own givens: a level of
// today with the same number is another one.
bool IsLost(const SudokuGameDTO& game) {
  return game.dcDate && game.mistakesLimit == 0 && game.mistakesCount >= MistakesLimit;
}

void FillBoard(LevelData& data, const LevelConfig& config, const CellsCollection& board,
               bool isLost) {
  // Every cell gets an entry without notes, into which the loop then sets bits.
  data.Edits.resize(board.Cells.size());
  for (std::size_t i = 0; i < board.Cells.size(); ++i) {
    const CellData& cell = board.Cells[i];
    // For a lost day only the givens stay.
    data.Cells.push_back(isLost && cell.Editable ? 0 : cell.Value);
    // Each digit flips its own bit: the notes 1 and 3 give 0b1010. A digit that stands twice flips
    // back and is no note.
    if (!isLost)
      for (const int digit : cell.Note) data.Edits[i] ^= 1 << digit;
    if (cell.Selected) {
      const int index = static_cast<int>(i);
      // Column first, then row: index 40 on a board 9 wide is (4, 4).
      data.SelectedCellPosition = {index % config.Width, index / config.Width};
    }
    // Cells that are right already are marked as rewarded, givens too. The solution may be shorter
    // than the board, so the index is checked first. The comparison takes data.Cells, where a lost
    // day's entries are already gone.
    data.RewardedCells.push_back(i < config.CellsData.size() &&
                                 data.Cells[i] == config.CellsData[i]);
  }
}

void FillResult(LevelData& data, const SudokuGameDTO& game) {
  constexpr float Milliseconds = 0.001f;
  LevelStatistics& result = data.Statistics;
  result.SetMistakes(game.mistakesCountAll);
  // The old times are in milliseconds: 61500 becomes 61.5 seconds.
  result.TimePlayed = static_cast<float>(game.time) * Milliseconds;
  result.LastActionTime =
      TimeUtil::RoundToSeconds(static_cast<float>(game.scoreTime) * Milliseconds);
  result.Score = game.score;
  LevelAnalytics& counters = data.Analytics;
  counters.SetAttempts(std::max(game.attempt, 1));  // with 0 it would begin once more
  counters.SetErases(game.erases);
  counters.SetUndos(game.undoes);
  counters.SetHintClicks(game.hintsZero);
  counters.SetNotesFilled(game.notesFilled);
  counters.SetPencilOffCount(game.pencilOff);
  counters.SetPencilOnCount(game.pencilOn);
}

// The date and the season decide the kind of game. Only a live event takes no limit of mistakes
// from the old game.
std::unique_ptr<LocalLevelSettingsBase> SettingsOf(const SudokuGameDTO& game) {
  const bool hasLimit = game.mistakesLimit == 1;
  switch (DbDataConvertersAndroid::GameType(game.dcDate, game.seasonId)) {
    case GameType::DailyChallenge:
      return std::make_unique<DcLocalLevelSettings>(hasLimit);
    case GameType::LiveOps:
      return std::make_unique<LiveOpsLocalLevelSettings>();
    default:
      return std::make_unique<LocalLevelSettings>(hasLimit);
  }
}

template <class Config, class Data>
std::optional<OldLevel> Make(const SudokuGameDTO& game, const CellsCollection& board,
                             int noteModeGameId) {
  auto config = std::make_unique<Config>();
  config->Mode = DbDataConvertersAndroid::GameMode(game.type);
  // The type counts boxes, the level wants their size: 6 / 2 gives a width of 3, and 6 / 3 a
  // height of 2.
  config->NonetWidth = board.Type.Size / board.Type.CountSectorsH;
  config->NonetHeight = board.Type.Size / board.Type.CountSectorsV;
  if constexpr (std::is_same_v<Config, KillerLevelConfig>) config->Groups = board.Groups;
  FillConfig(*config, game, board);

  auto data = std::make_unique<Data>();
  const bool isLost = IsLost(game);
  // This must follow FillConfig, as it reads the width and the solution from the config.
  FillBoard(*data, *config, board, isLost);
  // A lost day keeps the fresh statistics and counters of a new level. Its hints and settings are
  // still taken over below.
  if (!isLost) FillResult(*data, game);
  data->EditEnabled = game.id == noteModeGameId;
  data->SetHintsCount(game.hintsLeft);
  data->LocalSettings = SettingsOf(game);
  // Checked last, when both halves are complete. Nothing half valid gets out.
  if (!data->Fits(*config)) return std::nullopt;
  return OldLevel{std::move(config), std::move(data)};
}

}  // namespace

std::optional<OldLevel> OldLevel::Of(const SudokuGameDTO& game, int noteModeGameId) {
  const bool isKiller = DbDataConvertersAndroid::GameMode(game.type) == GameMode::Killer;
  const auto board = isKiller ? CellCollectionKillerConverter::Parse(game.cells)
                              : CellCollectionConverter::Parse(game.cells);
  if (!board) return std::nullopt;
  return isKiller ? Make<KillerLevelConfig, KillerLevelData>(game, *board, noteModeGameId)
                  : Make<ClassicLevelConfig, ClassicLevelData>(game, *board, noteModeGameId);
}

}  // namespace migration
