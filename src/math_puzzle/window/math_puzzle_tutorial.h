#pragma once
#include "engine/ui/canvas_group.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "math_puzzle/board/grid_math_puzzle.h"
#include "puzzle/analytics/sudoku_analytics.h"

namespace math_puzzle {

// Leads the player through the first moves of a level: a finger shows what to do, a bubble says it.
class MathPuzzleTutorial : public engine::Component {
 public:
  engine::Event<> Finished;  // also when the player has had enough

  // Some steps may be left out. It is told apart who is new and who looks at the rules again.
  void Begin(GridMathPuzzle& grid, int firstStep, bool isNewcomer);
  void PlayStep();
  // Once more, where its targets are by now.
  void PlaceStep();
  bool IsRunning() const { return Owner().IsActiveSelf(); }
  void SendCloseEvent() const;

  void OnCreate() override;
  void OnSizeChanged() override;

 private:
  void OnStepDone();
  void OnHeld(bool isHeld);
  void Skip();
  void PlaceTooltip(engine::Vec2 target);
  void ShowCarried(bool isShown);
  void MoveFinger(engine::Vec2 from, std::optional<engine::Vec2> to);

  engine::Ref<engine::Text> _stepText, _tooltipText;
  engine::Ref<engine::Button> _skipButton;
  engine::Ref<engine::Node> _fingerRect, _tooltipRect, _tooltipArrow;
  engine::Ref<CellMathPuzzle> _carried;  // what the finger drags: a copy

  engine::Ref<GridMathPuzzle> _grid;
  engine::Ref<engine::CanvasGroup> _original;  // the clue itself, which seems to leave its place
  int _stepIndex = 0;
  puzzle::SudokuAnalytics::TutorialSource _source{};
  double _openTime = 0, _stepTime = 0;
  engine::Tween _movement;

 public:
  using Described =
      engine::Fields<&MathPuzzleTutorial::_stepText, &MathPuzzleTutorial::_tooltipText,
                     &MathPuzzleTutorial::_skipButton, &MathPuzzleTutorial::_fingerRect,
                     &MathPuzzleTutorial::_tooltipRect, &MathPuzzleTutorial::_tooltipArrow,
                     &MathPuzzleTutorial::_carried>;
};
inline const bool MathPuzzleTutorialKnown = engine::Know<MathPuzzleTutorial>();

}  // namespace math_puzzle
