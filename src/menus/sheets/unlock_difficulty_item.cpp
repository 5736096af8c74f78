/*
 * Puts a difficulty's square into one of four states by showing that state's node alone; the
 * locked and ahead states share one colour for the name.
 */
#include "menus/sheets/unlock_difficulty_item.h"

namespace menus {

void UnlockDifficultyItem::SetState(UnDifItemState state) {
  using enum UnDifItemState;
  _unlocked->SetActive(state == unlocked);
  _locked->SetActive(state == locked);
  _open->SetActive(state == open);
  _ahead->SetActive(state == ahead);
  _name->SetPaint(engine::Paint::Named(state == unlocked ? "onAccent"
                                       : state == open   ? "onHero"
                                                         : "inkSoft"));
}

}  // namespace menus
