#pragma once
#include <optional>
#include <vector>

#include "board/baseline_text.h"
#include "board/killer_board_view_helper.h"
#include "engine/draw/palette.h"
#include "engine/scene/template_component.h"

namespace menus {

// A piece of a killer board, sewn from its cages: the game's own ornament. It covers its node and
// is cut off by the screen.
//
//   <Quilt cages="4411, 2661, 2233" numbers="e318, 9g2f, f8d7" selected="2 2"/>
//
// Each character of `cages` is the tint of a cell; neighbours with the same one are a cage, and a
// point is a hole. In `numbers` a digit can be read, and a letter is one that still has to be
// found: a is 1. There may be notes in its place: `notes` has those of each cell, row by row, as
// one number (0 12 12 0). A digit that one of the nodes in `above` would cover is left out.
class Quilt : public engine::Component {
 public:
  void OnEnable() override { Sew(); }
  void OnSizeChanged() override { Sew(); }
  void OnDraw(engine::Painter& painter) override;

 private:
  struct Patch {
    engine::Rect Place;
    engine::Paint Ground, Seam;
    board::KillerBoardViewHelper::CellInfo Cell;
    std::vector<board::PlacedPiece> Corners;
    std::optional<board::BaselineText> Sum = {}, Number = {};
    int Notes = 0;  // bit n for note n
  };

  void Sew();
  char At(const std::vector<std::string>& rows, int x, int y) const;
  void DrawPatch(engine::Painter& painter, const Patch& patch) const;
  void DrawNumber(engine::Painter& painter, const board::BaselineText& text, engine::Vec2 start,
                  float scale, const engine::Color& color) const;
  bool IsCovered(const engine::Rect& digit) const;
  void DrawNotes(engine::Painter& painter, const Patch& patch) const;

  std::vector<std::string> cages, numbers;
  std::vector<int> notes;
  bool hasSums = true;
  float cell = 75;
  engine::Vec2 corner;  // the point of the node, and of the pattern, where both meet: 0 to 1
  engine::Vec2 repeat;  // so many columns and rows from the upper left come again beyond the edge
  engine::Vec2 selected{-1, -1};              // marigold: here and now
  std::optional<engine::Paint> ground, seam;  // instead of the tints
  engine::Paint digit = engine::Paint::Named("onPatch");
  float gap = 0;  // between cages
  std::vector<engine::Ref<engine::Node>> above;

  std::vector<Patch> _patches;

 public:
  using Described =
      engine::Fields<&Quilt::cages, &Quilt::numbers, &Quilt::notes, &Quilt::hasSums, &Quilt::cell,
                     &Quilt::corner, &Quilt::repeat, &Quilt::selected, &Quilt::ground, &Quilt::seam,
                     &Quilt::digit, &Quilt::gap, &Quilt::above>;
};
inline const bool QuiltKnown = engine::Know<Quilt>();

}  // namespace menus
