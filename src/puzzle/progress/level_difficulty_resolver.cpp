/*
 * Chooses a difficulty in two steps: the player's level is worked out from the completed games,
 * then a weighted draw picks that level or one near it. UserLevel stops after the first step.
 * GetNextDifficulty skips the draw when HasEnoughGames says no.
 */
#include "puzzle/progress/level_difficulty_resolver.h"

#include <stdexcept>

#include "core/util/collection_extensions.h"

namespace puzzle {

LevelDifficulty FavoriteLevelDifficultyResolver::UserLevel() {
  bool hasEnoughGames = false;
  return GetUserFavoriteDifficulty(hasEnoughGames);
}

LevelDifficulty FavoriteLevelDifficultyResolver::GetNextDifficulty() {
  bool hasEnoughGames = false;
  const LevelDifficulty favorite = GetUserFavoriteDifficulty(hasEnoughGames);
  if (!hasEnoughGames) return favorite;
  constexpr int Steps = 10'000;
  // The + 1 lets the index reach Steps, so the draw runs from 0 to 100 with both ends, in steps of
  // 0.01.
  const float percent = static_cast<float>(core::RandomIndex(Steps + 1)) * 100 / Steps;
  return GetDifficultyFromProbabilitySet(GetProbabilitySet(favorite), percent);
}

LevelDifficulty FavoriteLevelDifficultyResolver::GetUserFavoriteDifficulty(bool& hasEnoughGames) {
  const CompletedGames& data = CountCompletedGames();
  hasEnoughGames = HasEnoughGames(data);
  return hasEnoughGames ? CalculateUserLevel(data) : BasicDifficulty();
}

ProbabilitySet FavoriteLevelDifficultyResolver::GetProbabilitySet(LevelDifficulty favorite) {
  // Each set must add up to 100, the highest draw; with less, a high draw would find no difficulty
  // and end in an exception.
  switch (favorite) {
    case LevelDifficulty::Easy:
      return {65, 35, 0, 0};
    case LevelDifficulty::Medium:
      return {10, 70, 20, 0};
    case LevelDifficulty::Hard:
      return {0, 10, 70, 20};
    case LevelDifficulty::Expert:
      return {0, 0, 20, 80};
    default:
      throw std::out_of_range("favorite");
  }
}

LevelDifficulty FavoriteLevelDifficultyResolver::GetDifficultyFromProbabilitySet(
    const ProbabilitySet& set, float draw) {
  const std::pair<LevelDifficulty, float> bag[] = {{LevelDifficulty::Easy, set.Easy},
                                                   {LevelDifficulty::Medium, set.Medium},
                                                   {LevelDifficulty::Hard, set.Hard},
                                                   {LevelDifficulty::Expert, set.Expert}};
  float sum = 0;
  // The first running sum that reaches the draw wins. With 10, 70, 20, 0 the sums are 10, 80, 100,
  // 100: a draw of 10 gives Easy, 10.5 Medium and 85 Hard.
  for (const auto& [difficulty, weight] : bag) {
    sum += weight;
    if (sum >= draw) return difficulty;
  }
  throw std::logic_error("This exception cannot be thrown :-)");
}

}  // namespace puzzle
