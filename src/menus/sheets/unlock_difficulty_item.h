#pragma once
#include "engine/ui/graphics/text.h"
#include "puzzle/contract/puzzle_types.h"

namespace menus {

enum class UnDifItemState {
  unlocked,
  locked,
  open,   // the player has just got that far
  ahead,  // not recommended yet, but there for who wants it
};

// The square of a difficulty.
class UnlockDifficultyItem : public engine::Component {
 public:
  puzzle::LevelDifficulty Difficulty() const { return _difficulty; }
  void SetState(UnDifItemState state);

 private:
  puzzle::LevelDifficulty _difficulty = puzzle::LevelDifficulty::Undefined;
  engine::Ref<engine::Text> _name;
  engine::Ref<engine::Node> _unlocked, _locked, _open, _ahead;

 public:
  using Described = engine::Fields<&UnlockDifficultyItem::_difficulty, &UnlockDifficultyItem::_name,
                                   &UnlockDifficultyItem::_unlocked, &UnlockDifficultyItem::_locked,
                                   &UnlockDifficultyItem::_open, &UnlockDifficultyItem::_ahead>;
};
inline const bool UnlockDifficultyItemKnown = engine::Know<UnlockDifficultyItem>();

}  // namespace menus
