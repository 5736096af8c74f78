/*
 * Tests the palettes against the colours that ThemeColors loads, once for each theme where the
 * theme matters. Missing colours are found through the log: the fixture gathers its lines in
 * errors, which has to stay empty. The last test builds multicolor palettes with few sets or none,
 * to follow the fallback down to the exception.
 */
#include "ui/themes/palette.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/base/log.h"
#include "ui/themes/library/themes_catalog.h"
#include "ui/themes/palette_multicolor_board.h"
#include "ui/themes/theme_colors.h"

namespace {

using namespace ui;
using engine::Color;

// How much one colour stands out from another: 1 for equal ones, 21 for black on white.
double Contrast(const Color& one, const Color& other) {
  // Each part is made linear before it is weighted. The weights add up to 1, so white gives 1.05
  // and black 0.05, a ratio of 21; the added 0.05 also keeps black from causing a division by
  // zero.
  const auto light = [](const Color& color) {
    const auto linear = [](double part) {
      return part <= 0.04045 ? part / 12.92 : std::pow((part + 0.055) / 1.055, 2.4);
    };
    return 0.2126 * linear(color.R) + 0.7152 * linear(color.G) + 0.0722 * linear(color.B) + 0.05;
  };
  return std::max(light(one), light(other)) / std::min(light(one), light(other));
}

class PaletteTest : public testing::TestWithParam<ThemeState> {
 protected:
  const ThemeColors& Colors() const { return _themes[static_cast<int>(GetParam())]; }

  std::string errors;  // of a missing colour, for one

 private:
  // Members are initialised in the order of their declaration: errors has to exist before the
  // listener writes to it, and the listener stands before _themes to hear what is logged during
  // loading.
  int _listener = engine::AddLogListener(
      [this](engine::LogLevel, std::string_view line) { errors += std::string(line) + "\n"; });
  std::array<ThemeColors, ThemeColors::ThemeCount> _themes = ThemeColors::Load();

 public:
  // The listener holds this fixture, so a line logged after its end would be written to a dead
  // string.
  ~PaletteTest() override { engine::RemoveLogListener(_listener); }
};

TEST_P(PaletteTest, HasAColorForEveryPlace) {
  const Palette palette(Colors());
  // Asks for the multicolor places too, which the constructor of Palette passes over.
  for (const auto& [name, value] : engine::TypeOf<PaletteColors>().Members) Colors().Get(name);
  EXPECT_EQ(errors, "");
  EXPECT_EQ(palette.BoardPalette().CellsColors.Border, Colors().Get("bold"));
  EXPECT_EQ(palette.BoardPalette().MathPuzzle.Clue, Colors().Get("sunk"));
  EXPECT_EQ(palette.PopupsPalette().HighlightColor, Colors().Get("accentSoft"));
  EXPECT_THROW(palette.GetColor(PaletteColors::MulticolorPalette_Board_Default), std::out_of_range);
}

// Digits, notes and sums have to be read at a glance, whatever is highlighted.
TEST_P(PaletteTest, WhatStandsInCellsIsLegible) {
  std::vector<std::string> grounds{"cell", "near", "same", "select", "errorCell"};
  // In the Color theme, 7 sets with 3 names each add 21 grounds to the 5 above. In the other
  // themes the loop ends before its first round.
  for (int set = 1; GetParam() == ThemeState::Color && set <= 7; ++set)
    for (const char* highlight : {"", "Near", "Same"})
      grounds.push_back("patch" + std::to_string(set) + highlight);
  for (const std::string& ground : grounds)
    for (const char* text : {"given", "entered", "wrong", "note", "noteHot", "sum"})
      EXPECT_GE(Contrast(Colors().Get(text), Colors().Get(ground)), 4.5)
          << text << " on " << ground;
}

INSTANTIATE_TEST_SUITE_P(, PaletteTest, testing::ValuesIn(engine::EnumValues<ThemeState>()),
                         [](const auto& info) { return engine::EnumName(info.param); });

TEST(PaletteMulticolorBoard, AMissingSetIsReplacedByTheFirst) {
  const ThemeColors colors = ThemeColors::Load()[static_cast<int>(ThemeState::Color)];
  const PaletteMulticolorBoard palette(colors, 2), empty(colors, 0);
  constexpr auto Cell = PaletteColors::MulticolorPalette_Board_Default;
  constexpr auto Wrong = PaletteColors::MulticolorPalette_Board_Error;
  constexpr auto Ink = PaletteColors::Settings_TextColor;

  EXPECT_EQ(palette.GetColor(Cell, 2), colors.Get("patch2"));
  EXPECT_EQ(palette.GetColor(Wrong, 2), colors.Get("wrong"));
  // With two sets, 0 lies just below the range, 3 just above it, and 255 is the largest number
  // that the parameter can hold.
  for (const int missing : {0, 3, 255})
    EXPECT_EQ(palette.GetColor(Cell, missing), colors.Get("patch1")) << missing;
  EXPECT_EQ(palette.GetColor(Ink, 2), colors.Get("ink"));
  EXPECT_EQ(palette.GetColorValue(Ink, 2), std::nullopt);
  // Without a first set to fall back on, the request reaches the plain palette, which does not
  // know the place.
  EXPECT_THROW(empty.GetColor(Cell, 1), std::out_of_range);
}

}  // namespace
