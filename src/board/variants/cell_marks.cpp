/*
 * Finds what a solved cell shows besides its digit: the sums of a Kakuro cell without one, or the
 * mark of an even cell.
 */
#include "board/variants/cell_marks.h"

#include <algorithm>

#include "board/variants/even_odd_cell.h"
#include "board/variants/run_sums.h"
#include "engine/draw/painter.h"
#include "engine/draw/palette.h"
#include "puzzle/model/level_config.h"

namespace board {

using engine::Painter;
using engine::Rect;

CellMark MarkOf(const puzzle::LevelConfig& level, int index) {
  const auto* kakuro = dynamic_cast<const puzzle::KakuroLevelConfig*>(&level);
  // The sums are made now and kept inside the function, so drawing needs the level no longer.
  if (kakuro && kakuro->CellsData[index] == 0)
    return
        [sums =
             RunSums(kakuro->CellsKeysHorizontalData[index], kakuro->CellsKeysVerticalData[index])](
            Painter& painter, const Rect& cell, float alpha) { sums.Draw(painter, cell, alpha); };
  const auto* evenOdd = dynamic_cast<const puzzle::EvenOddLevelConfig*>(&level);
  if (evenOdd && std::ranges::count(evenOdd->EvenCells, index) > 0)
    return [](Painter& painter, const Rect& cell, float alpha) {
      EvenOddCell::DrawMark(painter, cell, engine::Paint::Named("linen", alpha).Get());
    };
  // An empty function means no mark, so callers must test it before they call it.
  return {};
}

}  // namespace board
