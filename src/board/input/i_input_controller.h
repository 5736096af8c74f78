#pragma once
#include <optional>
#include <string>

#include "engine/base/event.h"

namespace puzzle {
class LevelData;
}

namespace board {

class InputViewBase;

// How a tap on a number is understood.
enum class NumericInputType {
  None,              // it goes to the selected cell
  NumberFirstInput,  // a long press arms a number; then tapped cells take it
  FastMode,          // a number is always active, and follows the selected cell
};

// Why the controls can't be used. They can while no flag is set.
enum class InactivityReason { None = 0, Common = 2, Autocomplete = 4 };

// The numbers that can fill the runs through a cell of a kakuro board.
struct RunCombinations {
  std::string Row, Column;
};

// The controls under the board, as the board and its window know them.
class IInputController : public engine::Trackable {
 public:
  virtual float BannerHeight() const = 0;
  // The controls of the present screen layout. A new view is brought to the state of the old one.
  virtual InputViewBase* View() const = 0;
  virtual void SetView(InputViewBase* view) = 0;

  virtual bool Interactable() const = 0;
  virtual std::optional<int> NumberFirstInput() const = 0;  // the armed number, or the active one
  virtual int MaxNumber() const = 0;
  virtual void SetMaxNumber(int number) = 0;
  virtual board::NumericInputType NumericInputType() const = 0;
  virtual void SetNumericInputType(board::NumericInputType type) = 0;
  virtual bool Paused() const = 0;
  virtual void SetPaused(bool isPaused) = 0;
  virtual void SetPlayGameInter(bool isPlaying) = 0;
  virtual int HintsCount() const = 0;
  virtual bool IsAutocompleteButtonActive() const = 0;
  virtual bool IsActiveFastMode() const = 0;

  engine::Event<> UndoPressed;
  engine::Event<> ClearPressed;
  engine::Event<bool> EditsPressed;  // notes are written from now on, or digits
  engine::Event<std::optional<bool>> FastModePressed;
  engine::Event<bool> HintPressed;  // whether there is a hint left
  engine::Event<> AutocompletePressed;
  engine::Event<int> NumberClick;
  engine::Event<std::optional<int>> NumberFirstInputChanged;

  virtual void Initialize(puzzle::LevelData& data) = 0;
  virtual void UnInitialize() = 0;
  virtual void AddInactivityReason(InactivityReason reason) = 0;
  virtual void RemoveInactivityReason(InactivityReason reason) = 0;
  virtual void Reset() = 0;  // disarms the armed number
  virtual void SetNumberVisible(int number, bool isVisible) = 0;
  virtual void SetNumberAvailable(int number, bool isAvailable) = 0;
  virtual void SetSkipAutocompleteButtonActive(bool isActive) = 0;
  virtual void SetBannerHeight(float height) = 0;
  // Until the next level begins. Other boards have none.
  virtual void SetCombinations(const std::optional<RunCombinations>& runs) = 0;
  virtual bool NumberIsActive(int number) const = 0;  // false where there is no such button
};

}  // namespace board
