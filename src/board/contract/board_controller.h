#pragma once
#include <functional>
#include <optional>

#include "engine/base/event.h"
#include "engine/scene/component.h"
#include "puzzle/contract/played_level.h"

namespace engine {
class Node;
}
namespace puzzle {
class ILevelDataBuilder;
}  // namespace puzzle

namespace board {

// The board as it is seen. Cells are told by column and row, from the upper left.
class IBoardView : public engine::Component {
 public:
  virtual bool IsInteractive() const = 0;  // whether it hears touches
  virtual void SetInteractive(bool isInteractive) = 0;
  virtual bool IsPaused() const = 0;  // paused: its cells are hidden
  virtual void SetPaused(bool isPaused) = 0;
  virtual void MockPauseState(bool isPaused) = 0;  // the flag alone; the cells stay
  virtual void SetNumberFirstInputNumber(std::optional<int> number) = 0;

  engine::Event<int, int> CellClick;

  virtual void Initialize(puzzle::IBoardModel& model) = 0;
  virtual void UnInitialize() = 0;
  virtual float ChangeBoardSize(float zoom) = 0;  // fits it into its area; returns the scale

  virtual void SelectCurrentCell() = 0;
  virtual void ClearSelection(bool changeFlag) = 0;
  virtual void HighlightSameNumbers(int x, int y, int number) = 0;
  virtual void HighlightRepeatErrorNumbers(int x, int y, int number) = 0;
  virtual bool IsHasMistake(int x, int y, int number) const = 0;
  virtual bool FindRepeatNumbers(int x, int y, int number) = 0;

  virtual void ShowZoom(int x, int y, bool square) = 0;
  virtual void HideZoom() = 0;
  virtual void AnimateBoardAlpha(float boardAlpha, float cellAlpha, float time) = 0;
  virtual void AnimateFullBoard(puzzle::GridPoint start) = 0;
  virtual engine::Node& GetCellTransform(int x, int y) = 0;
};

// Joins a board's rules, its view and the controls; one for each mode, in the mode's gameplay
// scene.
class IBoardController : public engine::Component {
 public:
  virtual bool IsInteractive() const = 0;
  virtual void SetInteractive(bool isInteractive) = 0;
  virtual puzzle::IBoardModel& Model() = 0;  // made by Initialize
  virtual IBoardView& View() = 0;

  // Gives the level its rules; a new one gets its state from the builder. What it has must be of
  // the mode's own types, or it is a bad cast, and the old level stays.
  virtual void Initialize(std::shared_ptr<puzzle::PlayedLevel> level,
                          puzzle::ILevelDataBuilder& builder) = 0;

  virtual void GiveHint() = 0;  // spends one, and fills the selected cell

  virtual void Pause() = 0;
  virtual void Resume() = 0;
  virtual void MockPauseState(bool isPaused) = 0;
  virtual void RefreshBoardSize(float zoom) = 0;
  virtual void AnimateBoardAlpha(float boardAlpha, float cellAlpha, float time) = 0;
  virtual void AnimateFullBoard(puzzle::GridPoint start) = 0;
  virtual void SetSkipAutocompleteButton(bool isActive, std::function<void()> callback) = 0;
  virtual void OnOrientationChange(bool isLandscape) = 0;
};

}  // namespace board
