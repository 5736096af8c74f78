/*
 * Builds a world full of small nodes: MakeBoard sets the screen, then lays cells, cages and lines
 * into one board node. What a node shows hangs on it as a component, which draws in the node's own
 * coordinates. All contents follow from column, row and index by plain arithmetic, with 20 nodes
 * to a cell: 81 * 20 + 41 cages + 20 lines + the board = 1682.
 */
#pragma once
#include <string>

#include "engine/draw/line_renderer.h"
#include "engine/draw/painter.h"
#include "engine/draw/sprite_renderer.h"
#include "engine/draw/text/text_layout.h"
#include "engine/scene/world.h"

// A whole board with its pad, about as many nodes as the game has: for the test that counts draw
// calls and the benchmark that takes the time.
namespace engine::example {

constexpr float Cell = 39;

struct Letters : Component {
  TextLayout Layout;
  Color Tint;
  void OnDraw(Painter& painter) override { painter.Text(Layout, {0, 0}, Tint); }
};

// The stitches round a cage of one or two cells.
struct Cage : Component {
  void OnDraw(Painter& painter) override {
    constexpr float Period = Cell / 6, Inset = Period / 2, Half = 1.4f, Width = 1.15f;
    const Color thread = Color::FromRgb(0x587275);
    // Half a period of inset leaves 39 - 6.5 = 32.5 units in a single cell, five periods, and 71.5
    // or eleven in a double one, so the stitches come out even.
    const Rect frame = Owner().LocalRect().Shrunk({Inset, Inset, Inset, Inset});
    // Ends a unit early: rounding in the sum could otherwise set one more stitch on the corner,
    // which is sewn below.
    for (float x = frame.X + Period; x < frame.Right() - 1; x += Period)
      for (const float y : {frame.Y, frame.Top()})
        painter.Line({x - Half, y}, {x + Half, y}, Width, thread, thread, true);
    for (float y = frame.Y + Period; y < frame.Top() - 1; y += Period)
      for (const float x : {frame.X, frame.Right()})
        painter.Line({x, y - Half}, {x, y + Half}, Width, thread, thread, true);
    for (const float x : {frame.X, frame.Right()})
      for (const float y : {frame.Y, frame.Top()}) {
        const float left = x == frame.X ? Half : -Half, up = y == frame.Y ? Half : -Half;
        painter.Path(std::vector<Vec2>{{x + left, y}, {x, y}, {x, y + up}}, Width, thread, false,
                     true);
      }
  }
};

inline Node& AddNode(Node& parent, const Rect& place) {
  Node& node = Node::Make({}, &parent);
  // Anchors and pivot at the same corner, so that a place counts from that corner of the parent.
  node.SetAnchors({0, 0}, {0, 0});
  node.SetPivot({0, 0});
  node.SetSizeDelta(place.Size());
  node.SetPosition(place.Min());
  return node;
}

inline void AddText(Node& parent, Vec2 topLeft, const std::string& text, float size, Color tint) {
  auto& letters = AddNode(parent, {topLeft.X, topLeft.Y, 0, 0}).Add<Letters>();
  letters.Layout = TextLayout(text, {.Font = "M PLUS 1", .Size = size}, {});
  letters.Tint = tint;
}

inline void AddFill(Node& parent, const Rect& place, Color color) {
  AddNode(parent, place).Add<SpriteRenderer>().SetColor(color);
}

inline void AddCell(Node& board, int column, int row) {
  const Color ink = Color::FromRgb(0x14282B), soft = Color::FromRgb(0x465C60);
  Node& cell = AddNode(board, {float(column) * Cell, float(row) * Cell, Cell, Cell});
  AddFill(cell, {0, 0, Cell, Cell}, White);
  // Highlights of which one at most is seen.
  for (int kind = 0; kind < 5; ++kind)
    AddFill(cell, {0, 0, Cell, Cell}, Color::FromRgb(0xE5F0ED, (column + row) % 15 == kind));
  AddText(cell, {2, 37}, std::to_string(column + row + 3), 9, soft);
  // True where column and row leave the same rest by 4, in 21 of the 81 cells. Digit and notes are
  // both built either way, and one is switched off.
  const bool hasDigit = (column * 7 + row * 5) % 4 == 0;
  Node& digit = AddNode(cell, {0, 0, Cell, Cell});
  AddText(digit, {12, 34}, std::to_string(1 + (column + row) % 9), 24, ink);
  digit.SetActive(hasDigit);
  Node& notes = AddNode(cell, {0, 0, Cell, Cell});
  for (int i = 0; i < 9; ++i)
    AddText(notes, {8 + float(i % 3) * 8.6f, 30 - float(i / 3) * 7.9f}, std::to_string(i + 1), 8.4f,
            soft);
  notes.SetActive(!hasDigit);
}

inline void MakeBoard(World& world) {
  world.SetScreen({750, 1624}, 2);
  Node& board = AddNode(world.Persistent().Root(), {12, 300, 9 * Cell, 9 * Cell});
  for (int i = 0; i < 81; ++i) AddCell(board, i % 9, i / 9);
  // Two cells wide, except in the last column, where the second would hang over the board.
  for (int i = 0; i < 81; i += 2)
    AddNode(board, {float(i % 9) * Cell, float(i / 9) * Cell, i % 9 < 8 ? 2 * Cell : Cell, Cell})
        .Add<Cage>();
  // Even i lies flat and odd i stands, both i / 2 cells in; those at 0, 3, 6 and 9 are dark and
  // thick.
  for (int i = 0; i < 20; ++i) {
    const float at = float(i / 2) * Cell, end = 9 * Cell;
    auto& line = AddNode(board, {0, 0, end, end}).Add<LineRenderer>();
    line.SetPoints(i % 2 ? Vec2{at, 0} : Vec2{0, at}, i % 2 ? Vec2{at, end} : Vec2{end, at});
    const Color color = Color::FromRgb(i / 2 % 3 ? 0xD3DEDB : 0x3F585B);
    line.SetPaints(color, color);
    line.SetStartWidth(i / 2 % 3 ? 1 : 2);
  }
}

}  // namespace engine::example
