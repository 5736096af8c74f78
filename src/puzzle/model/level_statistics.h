#pragma once
#include "puzzle/contract/puzzle_types.h"

namespace puzzle {

// What a player has achieved in a level so far.
struct LevelStatistics {
  int Mistakes = 0;          // those that count against the limit
  int AllMistakes = 0;       // every one; a second chance takes none back
  float TimePlayed = 0;      // seconds
  float LastActionTime = 0;  // TimePlayed at the last cell that scored
  int Score = 0;
  int Turns = 1;  // digits placed and cells cleared

  int Time1S() const;  // whole seconds, halves to the even neighbour

  void AddMistake() { AddMistakes(1); }
  void AddMistakes(int count) {
    Mistakes += count;
    AllMistakes += count;
  }
  void SetMistakes(int count) { Mistakes = AllMistakes = count; }
  void RemoveMistake() { RemoveMistakes(1); }
  void RemoveMistakes(int count) { Mistakes -= count; }
  void AddTurn() { ++Turns; }
  // For games of the earlier edition, which knew the two apart.
  void SetMistakesMigration(int mistakes) { Mistakes = mistakes; }
  void SetAllMistakesMigration(int allMistakes) { AllMistakes = allMistakes; }

  static constexpr std::string_view StoredName = "Sudoku.Game.Mechanics.Base.Data.LevelStatistics";
  using Described = engine::Fields<&LevelStatistics::Mistakes, &LevelStatistics::AllMistakes,
                                   &LevelStatistics::TimePlayed, &LevelStatistics::LastActionTime,
                                   &LevelStatistics::Score, &LevelStatistics::Turns>;
};

}  // namespace puzzle
