/*
 * Asks the base view for a pattern's lines the first time its id is met, and returns the kept ones
 * afterwards.
 */
#include "board/variants/jigsaw_board_view.h"

#include <map>

namespace board {

LevelLines JigsawBoardView::CreateLines(const BoardLayout& layout) const {
  // Outlives the view, so later levels with the same id find their lines here.
  static std::map<int, LevelLines> known;
  const int pattern = dynamic_cast<const puzzle::JigsawLevelConfig&>(Config()).PatternId;
  const auto [lines, isNew] = known.try_emplace(pattern);
  if (isNew) lines->second = BoardViewBase::CreateLines(layout);
  return lines->second;
}

}  // namespace board
