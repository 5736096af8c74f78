#pragma once
#include <map>
#include <optional>

#include "board/input/i_input_controller.h"
#include "core/util/rx_property.h"

namespace board {

// What the controls under the board share: their controller and whichever layout of them is seen.
class InputModel : public engine::Trackable {
 public:
  // What they show. Whoever sets a value tells it again, also when it is the same.
  core::RxProperty<int> MaxNumber;
  core::RxProperty<int> HintsCount;
  core::RxProperty<bool> EditsMode;
  core::RxProperty<std::optional<bool>> FastMode;  // nothing where the level does not offer it
  core::RxProperty<board::NumericInputType> NumericInputType;
  core::RxProperty<std::optional<int>> NumberFirstInput;
  core::RxProperty<board::InactivityReason> InactivityReason;
  core::RxProperty<bool> Paused;
  core::RxProperty<bool> IsSkipShown;  // the button that ends the board's filling by itself
  core::RxProperty<std::optional<RunCombinations>> Combinations;
  bool PlayGameInter = false;  // an animation rules how opaque the controls are

  bool IsInteractable() const { return InactivityReason == board::InactivityReason::None; }

  // One button of the number pad.
  struct Number {
    bool IsVisible = true;
    bool IsAvailable = true;  // false: there are enough of it on the board
    bool operator==(const Number&) const = default;
  };
  Number GetNumber(int number) const;
  void SetNumber(int number, const Number& state);
  engine::Event<int> NumberChanged;
  engine::Event<int> NumberActivated;  // fast input has chosen it

  // What the player does.
  engine::Event<> UndoPressed, ClearPressed, HintPressed, AutocompletePressed;
  engine::Event<bool> EditsPressed, FastPressed;
  engine::Event<int> NumberClick, NumberPressed, NumberLongPress;
  engine::Event<int> NumberTyped;  // for fast input
  engine::Event<> ResetLongPress;  // the pages of the pad move

 private:
  std::map<int, Number> _numbers;
};

inline InputModel::Number InputModel::GetNumber(int number) const {
  const auto found = _numbers.find(number);
  return found == _numbers.end() ? Number() : found->second;
}

inline void InputModel::SetNumber(int number, const Number& state) {
  if (GetNumber(number) == state) return;
  _numbers[number] = state;
  NumberChanged.Raise(number);
}

}  // namespace board
