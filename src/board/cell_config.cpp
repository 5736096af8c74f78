/*
 * Works out the paddings that put a cell's digit and its grid of notes in the middle, both from
 * one baseline formula.
 */
#include "board/cell_config.h"

#include "board/edits_view.h"

namespace board {

float MiddleBaseline(float cellSize, float fontSize) {
  constexpr float DigitHeight = 0.73f;  // of the font size
  return (cellSize + DigitHeight * fontSize) / 2;
}

CellEditConfig CellEditConfig::InMiddle(int maxNumber, float cellSize, float fontSize,
                                        float distance) {
  // Half of the steps between rows lie above the middle: 9 numbers in 3 rows move the first
  // baseline up by 1 distance, 6 numbers in 2 rows by 0.5.
  const auto rowsAbove = static_cast<float>(EditsView::RowsFor(maxNumber) - 1) / 2;
  return {fontSize, MiddleBaseline(cellSize, fontSize) - rowsAbove * distance, distance, distance};
}

CellConfig CellConfig::InMiddle(int maxNumber) {
  return InMiddle(maxNumber, CellSize * 0.254f, CellSize * (maxNumber > 9 ? 0.235f : 0.276f));
}

CellConfig CellConfig::InMiddle(int maxNumber, float noteSize, float noteDistance) {
  const float fontSize = CellSize * (maxNumber < 9 ? 0.62f : 0.67f);
  return {fontSize, MiddleBaseline(CellSize, fontSize),
          CellEditConfig::InMiddle(maxNumber, CellSize, noteSize, noteDistance)};
}

}  // namespace board
