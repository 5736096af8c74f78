#pragma once
#include "puzzle/progress/user_level_resolver.h"

namespace puzzle {

// Picks how hard the next level is, where the player does not choose it.
class ILevelDifficultyResolver {
 public:
  virtual ~ILevelDifficultyResolver() = default;
  virtual LevelDifficulty UserLevel() = 0;
  virtual LevelDifficulty GetNextDifficulty() = 0;
};

// How likely each difficulty is, in percent.
struct ProbabilitySet {
  float Easy = 0;
  float Medium = 0;
  float Hard = 0;
  float Expert = 0;
};

// Picks by chance, mostly the player's own level and now and then one beside it.
class FavoriteLevelDifficultyResolver : public UserLevelResolverBase,
                                        public ILevelDifficultyResolver {
 public:
  LevelDifficulty UserLevel() override;
  LevelDifficulty GetNextDifficulty() override;

  // Anything but Easy to Expert is an exception.
  static ProbabilitySet GetProbabilitySet(LevelDifficulty favorite);
  // The draw lies between 0 and the sum of the set, both included.
  static LevelDifficulty GetDifficultyFromProbabilitySet(const ProbabilitySet& set, float draw);

 protected:
  // With too few games the basic difficulty is taken, without chance.
  virtual bool HasEnoughGames(const CompletedGames& /*data*/) const { return true; }
  virtual LevelDifficulty BasicDifficulty() const { return LevelDifficulty::Easy; }

 private:
  LevelDifficulty GetUserFavoriteDifficulty(bool& hasEnoughGames);
};

// For ordinary levels, and for those of the days.
class StandardLevelDifficultyResolver : public FavoriteLevelDifficultyResolver {};

}  // namespace puzzle
