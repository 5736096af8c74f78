#pragma once

namespace board {

// How notes are written, in the units of the cell.
struct CellEditConfig {
  float FontSize = 8.4f;
  float TopPadding = 17.9f;  // from the cell's top to the baseline of the first row
  float LineSpacing = 7.9f;  // from row to row
  float CharSpacing = 8.6f;  // from column to column

  // In the middle of a cell, so far apart in both directions.
  static CellEditConfig InMiddle(int maxNumber, float cellSize, float fontSize, float distance);
};

// How a cell is written. As it stands here, there is room for a cage's sum.
struct CellConfig {
  static constexpr float CellSize = 39;

  float FontSize = 24;
  float TopPadding = 30;  // from the cell's top to the baseline
  CellEditConfig EditConfig;

  // In the middle of its cell.
  static CellConfig InMiddle(int maxNumber);
  // The same with smaller notes, where something else needs room.
  static CellConfig InMiddle(int maxNumber, float noteSize, float noteDistance);
};

// From the top of a cell to the baseline of a digit that stands in its middle.
float MiddleBaseline(float cellSize, float fontSize);

}  // namespace board
