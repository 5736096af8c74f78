#pragma once
#include "engine/scene/template.h"
#include "engine/ui/input/pointer.h"
#include "engine/ui/input/touch_target.h"
#include "math_puzzle/board/grid_math_puzzle_clue.h"
#include "math_puzzle/board/math_board.h"

namespace math_puzzle {

// What a step of the tutorial asks for: to tap a hole, to tap a clue, or to drag a clue into a
// hole.
struct MathPuzzleTutorialStep {
  enum class TargetType { CellTap, ClueTap, ClueDrag } Type;
  int Clue = MathBoard::None;
  int Cell = MathBoard::None;
};

// The board of the math puzzle, and the clues that lie in their tray beside it. They come into
// holes by a tap on both, by dragging, and by keys.
class GridMathPuzzle : public engine::Component,
                       public engine::TouchTarget,
                       public engine::PointerClickListener {
 public:
  engine::Event<> OnFieldChanged;   // a clue has another place, which should be kept
  engine::Event<> OnLevelFinished;  // all equations are right
  engine::Event<bool> OnHeld;       // a clue was picked up, or let go
  engine::Event<> OnStepDone;       // the player has done what he was asked for

  void SetupGridData(const MpField& field, const MathBoard::SavedData& saved);
  const MathBoard& Board() const { return _board; }

  // From now on the player can do that only, or everything.
  void AllowOnly(const std::optional<MathPuzzleTutorialStep>& step) { _step = step; }
  void OnKey(const engine::KeyPress& key);
  // A clue that is held goes back to where it was. False: there is none.
  bool LetGo();

  // For pointing at them.
  engine::Node& CellAt(int index) const { return _cells[index]->Owner(); }
  engine::Node& ClueAt(int index) const { return _clues[index]->Owner(); }
  engine::Rect PlaceOnScreen() const { return _content->WorldBounds(); }

  bool IsHit(engine::Vec2) const override { return true; }
  void OnPointerClick(engine::Pointer& pointer) override;

 private:
  using Way = GridMathPuzzleClue::Way;
  using Target = MathPuzzleTutorialStep::TargetType;

  void MakeCells();
  void MakeClues();

  void Select(int hole);
  void OnSelectClue(int clue);
  void OnDragStarted(int clue);
  void OnDragEnded(int clue, std::optional<engine::Vec2> point);
  int HoleNear(engine::Vec2 worldPoint, float distance) const;
  float CellSize() const { return _content->Size().Y * _cellPart; }
  void LinkToCell(int clue, int cell, Way way);
  void CalculateEquations();
  MathLook LookOf(const MathBoard::Cell& cell) const;

  void SelectNeighbour(engine::Vec2 way);
  void SelectNext();
  void Type(char digit);

  bool Allows(Target type, int target) const;
  void TellDone(Target type);

  engine::Ref<engine::Node> _content;      // the cells
  engine::Ref<engine::Node> _cluesHolder;  // the tray
  engine::TemplateRef clueTemplate;
  ui::DeviceSpecificFloat magnetDistance;  // a clue falls into a hole from so far away

  MathBoard _board;
  std::vector<engine::Ref<CellMathPuzzle>> _cells;  // null where there is none
  std::vector<engine::Ref<GridMathPuzzleClue>> _clues;
  engine::Ref<CellMathPuzzle> _cellSelection;
  float _cellPart = 1;  // how much of the board's height a cell has
  int _selected = MathBoard::None;
  // The clue in the player's hand, and how everything was before it got there.
  int _held = MathBoard::None, _liftedFrom = MathBoard::None, _selectedBefore = MathBoard::None;
  std::string _typed;
  std::optional<MathPuzzleTutorialStep> _step;

 public:
  using Described = engine::Fields<&GridMathPuzzle::_content, &GridMathPuzzle::_cluesHolder,
                                   &GridMathPuzzle::clueTemplate, &GridMathPuzzle::magnetDistance>;
};
inline const bool GridMathPuzzleKnown = engine::Know<GridMathPuzzle>();

}  // namespace math_puzzle
