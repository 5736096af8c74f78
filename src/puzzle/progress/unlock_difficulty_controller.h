#pragma once
#include <string>

#include "core/storage/data_provider.h"
#include "puzzle/contract/puzzle_types.h"
#include "puzzle/save/game_reader.h"
#include "services/config/config_controller.h"

namespace puzzle {

// How many games of the difficulty below open a difficulty; 0 leaves it always open.
struct UnlockDifficultyConfig {
  int Enabled = 0;  // 1: the player is told what has opened
  int Style = 0;    // 1 or 2: none can be played before
  int OpenMediumLvl = 2;
  int OpenHardLvl = 4;
  int OpenExpertLvl = 10;
  int OpenEvilLvl = 14;

  bool IsConfigValid() const;
  int GamesNeeded(LevelDifficulty difficulty) const;

  using Described =
      engine::Fields<engine::Named<&UnlockDifficultyConfig::Enabled, "enabled">,
                     engine::Named<&UnlockDifficultyConfig::Style, "style">,
                     engine::Named<&UnlockDifficultyConfig::OpenMediumLvl, "open_medium_lvl">,
                     engine::Named<&UnlockDifficultyConfig::OpenHardLvl, "open_hard_lvl">,
                     engine::Named<&UnlockDifficultyConfig::OpenExpertLvl, "open_expert_lvl">,
                     engine::Named<&UnlockDifficultyConfig::OpenEvilLvl, "open_evil_lvl">>;
};

// Says which difficulties are open.
class IUnlockDifficulty {
 public:
  virtual ~IUnlockDifficulty() = default;
  virtual bool IsDifficultyUnlocked(LevelDifficulty difficulty) const = 0;
  // How many games are missing; below 0 when there were more than needed.
  virtual int LevelsToUnlockedDifficulty(LevelDifficulty difficulty) const = 0;
};

// Opens harder difficulties to those who win, and knows which of them the player was not told of.
class UnlockDifficultyController : public IUnlockDifficulty,
                                   public IGameReader,
                                   public engine::Trackable {
 public:
  UnlockDifficultyController(services::IConfigController& configController,
                             core::IDataProvider& dataProvider);

  bool Enabled() const { return _config.Enabled == 1; }
  // False: all can be played, and what opens is a recommendation.
  bool AreLocked() const { return Enabled() && _config.Style > 0; }
  bool IsDifficultyUnlocked(LevelDifficulty difficulty) const override;
  int LevelsToUnlockedDifficulty(LevelDifficulty difficulty) const override;
  LevelDifficulty GetLastUnlockedDifficulty() const;  // the hardest one
  int GamesNeeded(LevelDifficulty difficulty) const { return _config.GamesNeeded(difficulty); }

  // Ordinary levels that were won.
  const char* Name() const override { return "difficulties"; }
  bool HasCounted() const override;
  void Take(const std::vector<GameRecord>& games, bool isNow) override;
  void SaveSolvedCount(LevelDifficulty difficulty, int value);
  int GetSolvedCont(LevelDifficulty difficulty) const;

  bool NeedShowUnlockPopup(LevelDifficulty difficulty) const;
  void SaveUnlockPopupShown(LevelDifficulty difficulty);

 private:
  void UpdateConfig();

  services::IConfigController& _configController;
  core::IDataProvider& _dataProvider;
  UnlockDifficultyConfig _config;
};

}  // namespace puzzle
