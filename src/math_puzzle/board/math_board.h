#pragma once
#include <cstdint>
#include <vector>

#include "math_puzzle/generator/math_field.h"
#include "math_puzzle/generator/math_puzzle_generator.h"

namespace math_puzzle {

// A level as the player has it before him: its equations, the holes in them, and the clues, which
// are the numbers to fill these with.
class MathBoard {
 public:
  static constexpr int None = -1;

  enum class CellType { Undefined, Number, Operator, Equal, Space };
  struct Cell {
    CellType Type = CellType::Undefined;  // a hole is a Space
    int Value = 0;                        // a number, or the character of a sign
    int Clue = None;                      // what lies in the hole, or is on its way there
    int Correct = 0;                      // 1: its equation is right; -1: wrong, for holes only

    bool IsSign() const { return Type == CellType::Operator || Type == CellType::Equal; }
  };
  struct Clue {
    int Value = 0;
    int Cell = None;  // none: it lies in the tray
    bool IsOnItsWay = false;
  };
  // By their places on the board.
  struct Equation {
    std::vector<int> Numbers;  // the result comes last
    std::vector<int> Signs;    // between them
  };

  // What is stored of a level: the seed that has put the clues in order, then the hole of each, or
  // None. Anything else begins anew.
  using SavedData = std::vector<std::int16_t>;
  MathBoard() = default;
  MathBoard(const MpField& field, const SavedData& saved);
  SavedData GetSavedData() const;

  int Size() const { return _size; }
  const std::vector<Cell>& Cells() const { return _cells; }
  const std::vector<Clue>& Clues() const { return _clues; }
  const std::vector<Equation>& Equations() const { return _equations; }
  GridPoint CoordOf(int cell) const { return {cell % _size, cell / _size}; }

  // Sends a clue to a hole, or to the tray. Answers the one that has to go there from the hole.
  int Send(int clue, int cell);
  // It is there, and counts.
  void Settle(int clue) { _clues[clue].IsOnItsWay = false; }

  // Says of each cell whether its equations are right.
  void CalculateEquations();
  bool IsSolved() const { return _isSolved; }  // all of them were right then

 private:
  void SetupClues(std::u16string_view clues, std::int16_t seed);
  void FindEquations();
  const Clue* ClueIn(const Cell& cell) const;
  int CheckEquality(const Equation& equation) const;
  void MarkEquation(const Equation& equation, int mark);

  int _size = 0;
  std::vector<Cell> _cells;
  std::vector<Clue> _clues;
  std::vector<Equation> _equations;
  std::int16_t _shuffleSeed = 0;
  bool _isSolved = false;
};

}  // namespace math_puzzle
