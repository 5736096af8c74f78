/*
 * Tells which difficulties are open by comparing the wins of the difficulty below with a
 * configured number. Won games come in through Take, are added to counters in the data provider
 * and are read from there at each question, so no count is kept in memory. The only state held
 * here is the configuration, read at construction and again whenever ConfigUpdated is raised.
 * Whether an unlock popup was shown is stored beside the counters, under a key of its own for each
 * difficulty.
 */
#include "puzzle/progress/unlock_difficulty_controller.h"

#include <algorithm>

#include "puzzle/analytics/error_handler.h"
#include "puzzle/contract/level_meta_info.h"
#include "puzzle/progress/difficulty_name.h"

namespace puzzle {
namespace {

constexpr const char* DifficultyUnlockConfigKey = "difficulty_unlock";

// The key holds the lower-case name, as in "difficulty_solved_count_easy", so a renamed difficulty
// would lose its stored count.
std::string SolvedCountKey(LevelDifficulty difficulty) {
  return "difficulty_solved_count_" + LowerCaseName(difficulty);
}
std::string UnlockPopupKey(LevelDifficulty difficulty) {
  return "difficulty_unlock_show_" + LowerCaseName(difficulty);
}

LevelDifficulty GetPreviousDifficulty(LevelDifficulty difficulty) {
  switch (difficulty) {
    case LevelDifficulty::Hard:
      return LevelDifficulty::Medium;
    case LevelDifficulty::Expert:
      return LevelDifficulty::Hard;
    case LevelDifficulty::Evil:
      return LevelDifficulty::Expert;
    // Medium lands here too, because Easy lies below it. Easy itself needs no wins, so its answer
    // is never used for a count.
    default:
      return LevelDifficulty::Easy;
  }
}

}  // namespace

bool UnlockDifficultyConfig::IsConfigValid() const {
  // One negative number rejects the whole configuration; 0 is allowed and opens that difficulty.
  return (Enabled == 0 || Enabled == 1) && Style >= 0 && Style <= 2 &&
         std::min({OpenMediumLvl, OpenHardLvl, OpenExpertLvl, OpenEvilLvl}) >= 0;
}

int UnlockDifficultyConfig::GamesNeeded(LevelDifficulty difficulty) const {
  switch (difficulty) {
    case LevelDifficulty::Medium:
      return OpenMediumLvl;
    case LevelDifficulty::Hard:
      return OpenHardLvl;
    case LevelDifficulty::Expert:
      return OpenExpertLvl;
    case LevelDifficulty::Evil:
      return OpenEvilLvl;
    default:
      return 0;
  }
}

UnlockDifficultyController::UnlockDifficultyController(
    services::IConfigController& configController, core::IDataProvider& dataProvider)
    : _configController(configController), _dataProvider(dataProvider) {
  // The event tells only of later changes, so the first reading is done by hand.
  UpdateConfig();
  _configController.ConfigUpdated.Add<&UnlockDifficultyController::UpdateConfig>(this);
}

void UnlockDifficultyController::UpdateConfig() {
  _config = _configController.GetConfigValue(DifficultyUnlockConfigKey, UnlockDifficultyConfig());
  if (_config.IsConfigValid()) return;
  // All fields go back to their defaults, not just the wrong one: style 3 with 9 games for Hard
  // ends as Hard needing 4 and Enabled being 0.
  _config = {};
  ErrorHandler::Send(
      {ModuleType::game, SourceType::config, ReasonType::invalid_value, DifficultyUnlockConfigKey});
}

bool UnlockDifficultyController::IsDifficultyUnlocked(LevelDifficulty difficulty) const {
  return LevelsToUnlockedDifficulty(difficulty) <= 0;
}

int UnlockDifficultyController::LevelsToUnlockedDifficulty(LevelDifficulty difficulty) const {
  const int needed = GamesNeeded(difficulty);
  // With 4 needed and 5 Medium wins this gives -1. A need of 0 gives 0 without a look at the
  // counter.
  return needed <= 0 ? 0 : needed - GetSolvedCont(GetPreviousDifficulty(difficulty));
}

LevelDifficulty UnlockDifficultyController::GetLastUnlockedDifficulty() const {
  // Each difficulty looks only at the one below it, so a harder one can be open while an easier
  // one is still closed; the hardest wins.
  for (const auto difficulty : {LevelDifficulty::Evil, LevelDifficulty::Expert,
                                LevelDifficulty::Hard, LevelDifficulty::Medium})
    if (IsDifficultyUnlocked(difficulty)) return difficulty;
  return LevelDifficulty::Easy;
}

bool UnlockDifficultyController::HasCounted() const {
  return std::ranges::any_of(engine::EnumValues<LevelDifficulty>(),
                             [this](LevelDifficulty difficulty) {
                               return _dataProvider.HasKey(SolvedCountKey(difficulty));
                             });
}

void UnlockDifficultyController::Take(const std::vector<GameRecord>& games, bool) {
  // Summed up first, so that each difficulty is written once for the whole batch.
  std::map<LevelDifficulty, int> won;
  for (const GameRecord& game : games)
    if (game.What == GameRecord::Event::Won && game.Type == GameType::Default &&
        game.Mode == GameModeHelper::CurrentGameMode)
      ++won[game.Difficulty];
  for (const auto& [difficulty, count] : won) SaveSolvedCount(difficulty, count);
}

void UnlockDifficultyController::SaveSolvedCount(LevelDifficulty difficulty, int value) {
  // The value is added to the stored count, not put in its place: the same games given twice count
  // twice.
  _dataProvider.SetValue(SolvedCountKey(difficulty), GetSolvedCont(difficulty) + value);
}
int UnlockDifficultyController::GetSolvedCont(LevelDifficulty difficulty) const {
  return _dataProvider.GetValue(SolvedCountKey(difficulty), 0);
}

bool UnlockDifficultyController::NeedShowUnlockPopup(LevelDifficulty difficulty) const {
  // A missing key reads as true, so the popup stays due until SaveUnlockPopupShown writes false.
  return difficulty != LevelDifficulty::Easy && Enabled() && IsDifficultyUnlocked(difficulty) &&
         _dataProvider.GetValue(UnlockPopupKey(difficulty), true);
}
void UnlockDifficultyController::SaveUnlockPopupShown(LevelDifficulty difficulty) {
  _dataProvider.SetValue(UnlockPopupKey(difficulty), false);
}

}  // namespace puzzle
