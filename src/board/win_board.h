#pragma once
#include <optional>
#include <vector>

#include "board/baseline_text.h"
#include "board/board_lines.h"
#include "board/cell_config.h"
#include "board/killer_board_view_helper.h"
#include "engine/draw/palette.h"
#include "engine/ui/canvas_group.h"
#include "puzzle/model/level_config.h"

namespace board {

// The solved board, which becomes a quilt. At first it looks as it did in the game. Then a binding
// takes the place of its lines, and cage by cage it gets its tints; boards without cages are sewn
// along their boxes or regions. At home the quilt fills its parent.
class WinBoard : public engine::Component {
 public:
  // `isLocked`: cells that looked as if they were given.
  void Show(const puzzle::LevelConfig& level, const std::vector<bool>& isLocked = {});

  // The cells cover this part of the screen, as they did in the game.
  void MoveTo(const engine::Rect& cellsOnScreen);
  void MoveHome();
  // As it is at home, whatever it was before. An unfinished one has only that part of its patches
  // and of its seam, and no digits: the level may still be played.
  void ShowSewn(const puzzle::LevelConfig& level, float part = 1);
  engine::Tween GoHome(float seconds);
  engine::Rect PlaceOnScreen() const;  // of the whole quilt

  // How far it has come: each from 0, the game's board, to 1, the quilt.
  void SetBound(float part);
  void SetSewn(float part);
  // How much of the binding's own seam there is.
  void SetSeam(float part);
  void SetShadow(const engine::Paint& paint);

  void OnDraw(engine::Painter& painter) override;

 private:
  struct Cell {
    engine::Rect Place;
    engine::Vec2 Corner;  // of the board, where it has one
    int Cage = 0;
    bool IsGiven = false;
    KillerBoardViewHelper::CellInfo Info;
    std::vector<PlacedPiece> Bends;
    std::optional<BaselineText> Sum = {}, Digit = {}, SewnDigit = {};
  };
  struct Tint {
    engine::Paint Patch, Seam;
  };

  void ShowLines(const puzzle::KillerLevelConfig& level, const BoardLayout& layout);
  void WriteDigit(Cell& cell, int digit) const;
  struct ShadowShape {
    float Radius, Drop, Blur;
  };
  void DrawGround(engine::Painter& painter) const;
  void DrawShadow(engine::Painter& painter, const engine::Rect& quilt, const ShadowShape& shape,
                  float scale, const engine::Color& color) const;
  void DrawCell(engine::Painter& painter, const Cell& cell) const;
  void DrawPatch(engine::Painter& painter, const Cell& cell, float part) const;
  void DrawSeam(engine::Painter& painter, const Cell& cell, float sewn,
                const engine::Color& seam) const;
  float SewnPartOf(int cage) const;
  float HomeScale() const;

  engine::Ref<BoardLines> _lines;
  engine::Ref<engine::CanvasGroup> _linesGroup;

  std::vector<Cell> _cells;
  std::vector<Tint> _tints;  // of the cages
  bool _hasCages = true;     // they are seen before it is sewn
  CellConfig _writing;       // of a cell of the usual size
  float _cellScale = 1;      // how much larger these cells are
  engine::Paint _shadow = engine::Paint::Named("WinScreen_FrameShadow");
  float _bound = 0, _sewn = 0, _seam = 1;
  bool _isUnfinished = false;
  float _gameScale = 1;  // of the board in the game

 public:
  using Described = engine::Fields<&WinBoard::_lines, &WinBoard::_linesGroup>;
};
inline const bool WinBoardKnown = engine::Know<WinBoard>();

}  // namespace board
