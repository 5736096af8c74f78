/*
 * Draws a solved level as a board that turns into a quilt. Show prepares the tints, the cells in
 * order of their cages, the digits, signs and lines, and OnDraw paints the cells by the progress
 * kept in WinQuilt: _bound drives the binding, the shadows and the fading marks, _sewn the tints,
 * seams and digits cage by cage. Show has to run before MoveTo or MoveHome, whose scales depend on
 * the node size it sets; ShowSewn keeps to that order itself.
 */
#include "board/win_board.h"

#include <algorithm>

#include "board/board_number_formatter.h"
#include "board/group_sprites.h"
#include "board/solved_patches.h"
#include "core/container/project_context.h"
#include "engine/draw/painter.h"
#include "engine/scene/node.h"
#include "engine/ui/graphics/text_style.h"
#include "ui/themes/i_theme_manager.h"

namespace board {

using engine::Color;
using engine::Paint;
using engine::Rect;
using engine::Vec2;
using puzzle::GridPoint;

namespace {

constexpr float BoardSize = 351;

bool AreCagesColoured() {
  const auto& themes = core::Service<ui::IThemeManager>();
  return themes.CurrentTheme() == ui::ThemeState::Color;
}

}  // namespace

// What it shows -----------------------------------------------------------------------------------

void WinBoard::Show(const puzzle::LevelConfig& level, const std::vector<bool>& isLocked) {
  // The longer side fills 351 units: cells are 39 wide on a 9 by 9 board and 58.5 on a 6 by 6 one.
  const float cellSize = BoardSize / float(std::max(level.Width, level.Height));
  const BoardLayout layout({level.Width, level.Height}, {cellSize, cellSize});
  Owner().SetSizeDelta(layout.Size());
  _isUnfinished = false;
  // MakeCells and WriteDigit read _hasCages, _writing and _cellScale, so these are set before any
  // cell is made.
  _hasCages = level.Mode == puzzle::GameMode::Killer;
  _writing = _hasCages ? CellConfig() : CellConfig::InMiddle(level.MaxNumber);
  _cellScale = cellSize / CellConfig::CellSize;

  const SolvedPatches patches(level);
  _tints.clear();
  // DrawCell looks up a tint by the number of its cage, so this order has to match that of the
  // groups MakeCells gets.
  for (const int tint : patches.Tints) {
    const std::string name = "patch" + std::to_string(tint);
    _tints.push_back({Paint::Named(name), Paint::Named(name + "Seam", SeamAlpha)});
  }
  MakeCells(patches.Cages, layout);
  for (Cell& cell : _cells) {
    const int index = cell.Info.Index;
    // WriteDigit chooses the text style by IsGiven, so this comes first.
    cell.IsGiven = level.CellsVisibilityData[index] != 0 || (!isLocked.empty() && isLocked[index]);
    cell.Mark = MarkOf(level, index);
    WriteDigit(cell, level.CellsData[index]);
  }
  _signs->Show(level);
  _signs->Owner().SetScale(_cellScale);
  ShowLines(level, layout);
  Redraw();
}

void WinBoard::MakeCells(const puzzle::KillerLevelConfig& patches, const BoardLayout& layout) {
  const float size = _cellScale * CellConfig::CellSize;
  _cells.clear();
  const auto cages = KillerBoardViewHelper::GetGroupsInfo(patches);
  for (int cage = 0; cage < int(cages.size()); ++cage)
    for (const auto& info : cages[cage].CellsInfo) {
      const GridPoint at{info.Index % patches.Width, info.Index / patches.Width};
      const Vec2 corner = layout.PlaceOf(at) - Vec2{size, size} / 2;
      Cell& cell = _cells.emplace_back(
          Cell{.Place = {corner.X, corner.Y, size, size},
               .Corner = layout.CornerOf(at),
               .Cage = cage,
               .Info = info,
               .Bends = KillerBoardViewHelper::GetSmallCorners(patches, cages[cage], info)});
      // Outside killer mode the groups are mere patches: clearing Number leaves them without a sum
      // and without the gap for it in the seam.
      cell.Info.Number &= _hasCages;
      if (cell.Info.Number)
        cell.Sum.emplace(std::to_string(info.Sum), engine::text_styles::Get("CageSum"));
    }
}

void WinBoard::WriteDigit(Cell& cell, int digit) const {
  // Both texts stay empty, by which DrawCell knows a cell that takes no digit.
  if (digit == 0) return;
  const auto write = [&](const char* name) {
    engine::TextStyle style = engine::text_styles::Get(name);
    // Digits are drawn without a scaling transform, so the font itself has to grow with the cell.
    style.Size = _writing.FontSize * _cellScale;
    return BaselineText(BoardNumberFormatter::ToString(digit), style);
  };
  cell.Digit = write(cell.IsGiven ? "GivenDigit" : "EnteredDigit");
  cell.SewnDigit = write("GivenDigit");
}

void WinBoard::ShowLines(const puzzle::LevelConfig& level, const BoardLayout& layout) {
  const LevelLines lines = layout.LinesOf(level);
  const bool isKakuro = level.Mode == puzzle::GameMode::Kakuro;
  _lines->Show(lines.Thin, lines.Bold);
  _lines->SetColors(Paint::Named(_hasCages ? "thin" : "cellLine").Get(),
                    Paint::Named(isKakuro ? "linenEdge" : "bold").Get(),
                    Paint::Named("bold").Get());
}

void WinBoard::SetBound(float part) {
  WinQuilt::SetBound(part);
  _linesGroup->SetAlpha(1 - part);
}

void WinBoard::MoveTo(const Rect& cellsOnScreen) {
  WinQuilt::MoveTo(cellsOnScreen);
  // DrawGround sizes the board's shadow by this scale even after the node has begun to change its
  // own.
  _gameScale = Owner().Scale().Y;
  _lines->SetBoardScale(_gameScale);
}

void WinBoard::ShowSewn(const puzzle::LevelConfig& level, float part) {
  Show(level);
  // Show clears this flag, so it can only be set afterwards.
  _isUnfinished = part < 1;
  SetBound(1);
  SetSewn(part);
  SetSeam(part);
  MoveHome();
}

// Drawing -----------------------------------------------------------------------------------------

void WinBoard::OnDraw(engine::Painter& painter) {
  if (_cells.empty()) return;
  DrawGround(painter);
  for (const Cell& cell : _cells) DrawCell(painter, cell);
}

void WinBoard::DrawGround(engine::Painter& painter) const {
  // One shadow goes before the other comes: both at once would be a lot to paint.
  const float later = 2 * _bound - 1;
  // At _bound 0 the board's shadow is at its strongest, at 0.5 neither is seen, and at 0.75 the
  // quilt's shadow has half of its own alpha.
  if (later > 0)
    DrawQuiltShadow(painter, later);
  else
    DrawShadow(painter, {BoardRadius, 4, 16}, _gameScale, Paint::Named("cardShadow", -later).Get());
  if (_bound > 0) {
    constexpr float UnderCells = 1;
    // This is 10.4 once the binding is complete. The outline is one unit wider, and the ground of
    // the cells, painted later, covers that edge so that no gap shows.
    const float binding = Owner().LocalRect().X - Quilt().X;
    painter.Outline(Quilt(), Radius(), UnderCells + binding, Paint::Named("button").Get());
  }
  DrawSeam(painter);
  painter.RoundedRect(Owner().LocalRect(), BoardRadius * (1 - _bound), Paint::Named("cell").Get());
}

void WinBoard::DrawCell(engine::Painter& painter, const Cell& cell) const {
  const float sewn = PartOf(cell.Cage);
  // What takes no digit is linen from the first.
  if (!cell.Digit) DrawPatch(painter, cell, Paint::Named("linen"), 1 - sewn);
  // In the coloured theme killer cages wear their full tint before they are sewn, except on an
  // unfinished board.
  DrawPatch(painter, cell, _tints[cell.Cage].Patch,
            _hasCages && AreCagesColoured() && !_isUnfinished ? 1 : sewn);
  if (cell.Mark && _bound < 1) cell.Mark(painter, cell.Place, 1 - _bound);
  // The board's colour holds up to a sewn part of 0.4, is mixed half and half at 0.5 and has given
  // way to the quilt's at 0.6.
  const auto between = [&](const char* board, const Paint& quilt) {
    return engine::Lerp(Paint::Named(board).Get(), quilt.Get(), InkedPartOf(sewn));
  };
  // Killer cages are outlined from the start and only change colour; the seams of other boards
  // fade in with their patches.
  if (_hasCages)
    DrawCage(painter, cell, sewn, between("cage", _tints[cell.Cage].Seam));
  else if (cell.Digit && sewn > 0)
    DrawCage(painter, cell, 1, _tints[cell.Cage].Seam.Get().WithAlpha(SeamAlpha * sewn));

  if (_isUnfinished || !cell.Digit) return;
  // The style switches halfway through the change of colour.
  const BaselineText& digit = sewn < 0.5f ? *cell.Digit : *cell.SewnDigit;
  const Vec2 place{(cell.Place.Width - digit.Width()) / 2, -_writing.TopPadding * _cellScale};
  digit.Draw(painter, Vec2{cell.Place.X, cell.Place.Top()} + place,
             between(cell.IsGiven ? "given" : "entered", Paint::Named("onPatch")));
}

void WinBoard::DrawPatch(engine::Painter& painter, const Cell& cell, const Paint& paint,
                         float part) const {
  if (part <= 0) return;
  // The corners of the board are round until it has its binding.
  const bool isRound = cell.Corner != Vec2{} && _bound < 1;
  if (isRound) painter.PushRoundedClip(Owner().LocalRect(), BoardRadius * (1 - _bound));
  const Color patch = paint.Get();
  painter.Fill(cell.Place, patch.WithAlpha(patch.A * part));
  if (isRound) painter.PopClip();
}

// The seam closes where the sum was.
void WinBoard::DrawCage(engine::Painter& painter, const Cell& cell, float sewn,
                        const Color& seam) const {
  // A cell with its own cage on all sides needs no seam along them. For the others a seam with a
  // gap fades into a closed one: with a sum and a sewn part of 0.25 they have 75 and 25 percent of
  // the alpha. Without a sum only the closed one is seen.
  if (cell.Info.SideContact != KillerBoardViewHelper::All) {
    KillerBoardViewHelper::CellInfo closed = cell.Info;
    closed.Number = false;
    const float open = cell.Sum ? 1 - sewn : 0;
    GroupSprites::Sew(painter, KillerBoardViewHelper::GetGroupItem(cell.Info), cell.Place,
                      seam.WithAlpha(seam.A * open));
    GroupSprites::Sew(painter, KillerBoardViewHelper::GetGroupItem(closed), cell.Place,
                      seam.WithAlpha(seam.A * (1 - open)));
  }
  for (const PlacedPiece& bend : cell.Bends) GroupSprites::Sew(painter, bend, cell.Place, seam);
  constexpr Vec2 SumPlace{2.2f, -9.3f};  // of the baseline, from the upper left
  if (cell.Sum && sewn < 1)
    cell.Sum->Draw(painter, Vec2{cell.Place.X, cell.Place.Top()} + SumPlace,
                   Paint::Named("sum", 1 - sewn).Get());
}

float WinBoard::PartOf(int cage) const {
  const int count = int(_tints.size());
  // Patches of an unfinished board are either sewn or not: with 9 of them and _sewn at 0.5, the
  // limit is 4.5 and cages 0 to 3 are sewn.
  if (_isUnfinished) return float(cage + 1) <= _sewn * float(count) ? 1 : 0;
  return SewnPartOf(cage, count);
}

}  // namespace board
