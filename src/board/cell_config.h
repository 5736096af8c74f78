#pragma once
#include <cmath>

#include "engine/base/fields.h"

namespace board {

// How notes are written, in the units of the cell.
struct CellEditConfig {
  float FontSize = 8.4f;
  float TopPadding = 17.9f;  // from the cell's top to the baseline of the first row
  float LineSpacing = 7.9f;  // from row to row
  float CharSpacing = 8.6f;  // from column to column
  using Described = engine::Fields<&CellEditConfig::FontSize, &CellEditConfig::TopPadding,
                                   &CellEditConfig::LineSpacing, &CellEditConfig::CharSpacing>;
};

// How a cell is written on boards with so many numbers.
struct CellConfig {
  int Key = 9;
  float FontSize = 24;
  float TopPadding = 30;  // from the cell's top to the baseline
  CellEditConfig EditConfig;

  // The usual one, with smaller notes where more of them share a cell.
  static CellConfig For(int maxNumber) {
    CellConfig config;
    config.Key = maxNumber;
    const float part = 3 / std::ceil(std::sqrt(float(maxNumber)));
    config.EditConfig.FontSize *= part;
    config.EditConfig.LineSpacing *= part;
    config.EditConfig.CharSpacing *= part;
    return config;
  }
  using Described = engine::Fields<&CellConfig::Key, &CellConfig::FontSize, &CellConfig::TopPadding,
                                   &CellConfig::EditConfig>;
};

}  // namespace board
