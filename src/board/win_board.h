#pragma once
#include <optional>
#include <vector>

#include "board/baseline_text.h"
#include "board/board_lines.h"
#include "board/cell_config.h"
#include "board/killer_board_view_helper.h"
#include "board/variants/cell_marks.h"
#include "board/variants/more_less_signs.h"
#include "board/win_quilt.h"
#include "engine/ui/canvas_group.h"
#include "puzzle/model/level_config.h"

namespace board {

// The solved board. The binding takes the place of its lines. Its patches are the cages; boards
// without any are sewn along their boxes or regions.
class WinBoard : public WinQuilt {
 public:
  // `isLocked`: cells that looked as if they were given.
  void Show(const puzzle::LevelConfig& level, const std::vector<bool>& isLocked = {});
  // As it is at home, whatever it was before. An unfinished one has only that part of its patches
  // and of its seam, and no digits: the level may still be played.
  void ShowSewn(const puzzle::LevelConfig& level, float part = 1);
  void MoveTo(const engine::Rect& cellsOnScreen) override;
  void SetBound(float part) override;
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
    CellMark Mark = {};  // seen until the binding has come
  };
  struct Tint {
    engine::Paint Patch, Seam;
  };

  void MakeCells(const puzzle::KillerLevelConfig& patches, const BoardLayout& layout);
  void WriteDigit(Cell& cell, int digit) const;
  void ShowLines(const puzzle::LevelConfig& level, const BoardLayout& layout);
  void DrawGround(engine::Painter& painter) const;
  void DrawCell(engine::Painter& painter, const Cell& cell) const;
  void DrawPatch(engine::Painter& painter, const Cell& cell, const engine::Paint& paint,
                 float part) const;
  void DrawCage(engine::Painter& painter, const Cell& cell, float sewn,
                const engine::Color& seam) const;
  float PartOf(int cage) const;

  engine::Ref<BoardLines> _lines;
  engine::Ref<engine::CanvasGroup> _linesGroup;
  engine::Ref<MoreLessSigns> _signs;

  std::vector<Cell> _cells;
  std::vector<Tint> _tints;  // of the cages
  bool _hasCages = true;     // they are seen before it is sewn
  CellConfig _writing;       // of a cell of the usual size
  float _cellScale = 1;      // how much larger these cells are
  bool _isUnfinished = false;
  float _gameScale = 1;  // of the board in the game

 public:
  using Described =
      engine::Extends<WinQuilt, &WinBoard::_lines, &WinBoard::_linesGroup, &WinBoard::_signs>;
};
inline const bool WinBoardKnown = engine::Know<WinBoard>();

}  // namespace board
