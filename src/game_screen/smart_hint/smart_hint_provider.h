#pragma once
#include <functional>
#include <optional>

#include "game_screen/smart_hint/smart_hint_helper.h"
#include "puzzle/model/board_model.h"

namespace game_screen {

// Finds the next step that a player could take by thinking, and writes what follows from it into
// the board. It knows the solution, so that it never leads astray.
//
//   auto step = provider.Prepare(board).FindSolution({HintSolution::last_free_cell});
//
// Ways that go by the player's notes are right as long as `notes` is tried before them.
class SmartHintProvider {
 public:
  // Whether a level has the rules that all this goes by: the digits 1 to 9 in rows, columns and
  // boxes. Others may come on top, but for cages.
  static bool Knows(const puzzle::LevelConfig& config);

  // First, and again whenever the board has changed.
  SmartHintProvider& Prepare(puzzle::IBoardModel& level);

  // What the first way finds that finds anything.
  std::optional<SmartHintSolution> FindSolution(const std::vector<HintSolution>& activeSolutions);
  // For a step that can't be explained: whether the player may choose a free cell instead.
  static bool CanTryDefaultSolution(const SmartHintSolution& currentSolution,
                                    const std::vector<HintSolution>& activeSolutions);
  std::optional<SmartHintSolution> DefaultSolution() { return FreeCell(); }

  // Ways to a digit.
  std::optional<SmartHintSolution> LastFreeCell();
  std::optional<SmartHintSolution> LastRemainingCell();
  std::optional<SmartHintSolution> LastPossibleNumber();
  std::optional<SmartHintSolution> ObviousSingles();
  std::optional<SmartHintSolution> HiddenSingles();
  std::optional<SmartHintSolution> FreeCell();
  // Ways to better digits and notes.
  std::optional<SmartHintSolution> IncorrectNumbers();
  std::optional<SmartHintSolution> Notes();
  std::optional<SmartHintSolution> ObviousPairs();
  std::optional<SmartHintSolution> ObviousTriples();
  std::optional<SmartHintSolution> HiddenPairs();
  std::optional<SmartHintSolution> PointingPairs();

  // Writes notes into empty cells. The right digit never goes.
  void SetCorrectedEdits(const std::vector<CellEdits>& correctedEdits) const;
  // Writes notes in place of wrong digits.
  void ApplyIncorrectNumbers(const std::vector<CellEdits>& data) const;
  // Writes into every empty cell what is possible there.
  void SetAllRightEdits();

 private:
  // Looks for a step within one zone, which is given by its cells.
  using Zone = std::vector<int>;
  using RemainingCellIteration =
      std::function<std::optional<SmartHintSolution>(ZoneType, const Zone&)>;
  static std::optional<SmartHintSolution> ZoneSearchGeneral(const RemainingCellIteration& func);
  static std::optional<SmartHintSolution> PieceIterator(ZoneType searchType,
                                                        const RemainingCellIteration& func);

  // The digits that no other digit on the board keeps out of a cell, whatever its notes say.
  const std::vector<int>& GetPossibleNotesMap();
  // Those that the board lets the player note there.
  int GetAllowedNotes(int index);
  void SetEdits(const CellEdits& edits) const;

  int AnswerOf(int index) const { return _data->GetCellAnswer(index); }
  int EditsOf(int index) const { return _data->GetEditsBits(index); }
  // Those of the cells, but for some, whose notes have any of the digits.
  Zone CellsWith(int digits, const Zone& cells, const Zone& except = {}) const;
  Zone CellsWithFew(int most, const Zone& zone) const;  // two notes, or up to so many

  void CollectReasons(const Zone& zone, SmartHintSolution& solution) const;
  std::vector<puzzle::GridPoint> GetCellsInRowColBox(puzzle::GridPoint mainCell) const;
  std::optional<SmartHintSolution> ShareDigits(const Zone& cells, ZoneType type,
                                               const Zone& zone) const;
  SmartHintSolution AboutCells(HintSolution type, ZoneType zone, const Zone& cells) const;
  void RemoveEdits(int digits, int cell, SmartHintSolution& solution) const;

  engine::Ref<puzzle::IBoardModel> _data;
  std::vector<int> _cells;             // the digits on the board, 0 where there is none
  std::vector<int> _possibleNotesMap;  // made when it is asked for
};

}  // namespace game_screen
