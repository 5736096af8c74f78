/*
 * Keeps a solved level as pieces ready to be drawn on the cloth that WinQuilt provides. Show fills
 * the pieces and tints, and the drawing methods only read them, asking the base class how far each
 * patch is sewn.
 */
#pragma once
#include "board/win_quilt.h"
#include "math_puzzle/board/math_board.h"
#include "math_puzzle/board/math_symbol.h"

namespace math_puzzle {

// A solved level on its cloth: a patch for each equation.
class MathQuilt : public board::WinQuilt {
 public:
  void Show(const MathBoard& level);
  void OnDraw(engine::Painter& painter) override;

 private:
  struct Cell {
    // In the node's own coordinates, like the place of a piece.
    engine::Rect Place;
    MathSymbol Symbol;
    bool IsEntered = false;
  };
  struct Piece {
    engine::Rect Place;
    // Index into _tints, and the patch's turn in the sewing. Several pieces can have the same one,
    // and then change together.
    int Patch = 0;
    std::vector<Cell> Cells;
  };
  Cell MakeCell(const MathBoard& level, int index) const;
  void DrawGround(engine::Painter& painter, const Piece& piece, const Cell& cell) const;
  void DrawSeam(engine::Painter& painter, const Piece& piece) const;
  void DrawSymbol(engine::Painter& painter, const Piece& piece, const Cell& cell) const;
  float PartOf(const Piece& piece) const {
    return SewnPartOf(piece.Patch, static_cast<int>(_tints.size()));
  }
  engine::Paint TintOf(const Piece& piece, const char* kind = "", float alpha = 1) const;

  std::vector<Piece> _pieces;
  std::vector<std::uint8_t> _tints;  // of the patches

 public:
  using Described = engine::Extends<WinQuilt>;
};
// Being inline, it is one variable for the whole program, so Know runs once for it however many
// files include this header.
inline const bool MathQuiltKnown = engine::Know<MathQuilt>();

}  // namespace math_puzzle
