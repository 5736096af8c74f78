#pragma once
#include "puzzle/contract/autocomplete_sequence.h"

namespace board {

// Fills the cells of a sequence before the player's eyes. Each reaches the model as a change of its own.
class IAutocompletePlayer {
 public:
  virtual ~IAutocompletePlayer() = default;
  virtual void PlayAutocompleteAnimation(const puzzle::AutocompleteSequence& sequence) = 0;
};

}  // namespace board
