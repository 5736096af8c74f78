/*
 * Carries the wins per difficulty from the earlier edition's settings into this game in two steps;
 * between them the numbers wait under one key.
 */
#include "migration/ios/difficulty_migration_ios.h"

#include "puzzle/progress/difficulty_name.h"

namespace migration {

namespace {

constexpr const char* MigratedWins = "difficulty_solved_count_migrated";
using Wins = std::map<puzzle::LevelDifficulty, int>;

}  // namespace

void DifficultyMigrationIos::SetMigratedData(core::IDataProvider& data, const SettingsDTO& old) {
  using enum puzzle::LevelDifficulty;
  Wins wins;
  for (const auto difficulty : {Easy, Medium, Hard, Expert, Evil})
    wins[difficulty] = old.GetCount("simple_levels_wins_" + puzzle::LowerCaseName(difficulty));
  data.SetValue(MigratedWins, wins);
}

void DifficultyMigrationIos::Migrate(core::IDataProvider& data,
                                     puzzle::UnlockDifficultyController& difficulties) {
  if (!data.HasKey(MigratedWins)) return;
  // Only what is lacking is passed on: 8 won there and 5 counted here make 3.
  for (const auto& [difficulty, won] : data.GetValue<Wins>(MigratedWins))
    if (const int more = won - difficulties.GetSolvedCont(difficulty); more > 0)
      difficulties.SaveSolvedCount(difficulty, more);
  // Without the key a second call returns at once.
  data.Delete(MigratedWins);
}

}  // namespace migration
