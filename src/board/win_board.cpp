#include "board/win_board.h"

#include <algorithm>

#include "board/board_number_formatter.h"
#include "board/group_sprites.h"
#include "board/solved_patches.h"
#include "core/container/project_context.h"
#include "engine/draw/painter.h"
#include "engine/scene/node.h"
#include "engine/ui/graphics/dashed_outline.h"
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
constexpr float Binding = 10.4f, BindingRadius = 12.4f, BoardRadius = 5;
constexpr float SeamAlpha = 0.78f;

bool AreCagesColoured() {
  const auto& themes = core::Service<ui::IThemeManager>();
  return themes.CurrentTheme() == ui::ThemeState::Color;
}

}  // namespace

// What it shows -----------------------------------------------------------------------------------

void WinBoard::Show(const puzzle::LevelConfig& level, const std::vector<bool>& isLocked) {
  const float cellSize = BoardSize / float(std::max(level.Width, level.Height));
  const BoardLayout layout({level.Width, level.Height}, {cellSize, cellSize});
  Owner().SetSizeDelta(layout.Size());
  _isUnfinished = false;
  _hasCages = level.Mode == puzzle::GameMode::Killer;
  _writing = _hasCages ? CellConfig() : CellConfig::InMiddle(level.MaxNumber);
  _cellScale = cellSize / CellConfig::CellSize;

  const SolvedPatches patches(level);
  _tints.clear();
  for (const int tint : patches.Tints) {
    const std::string name = "patch" + std::to_string(tint);
    _tints.push_back({Paint::Named(name), Paint::Named(name + "Seam", SeamAlpha)});
  }
  _cells.clear();
  const auto cages = KillerBoardViewHelper::GetGroupsInfo(patches.Cages);
  for (int cage = 0; cage < int(cages.size()); ++cage)
    for (const auto& info : cages[cage].CellsInfo) {
      const GridPoint at{info.Index % level.Width, info.Index / level.Width};
      const Vec2 corner = layout.PlaceOf(at) - Vec2{cellSize, cellSize} / 2;
      Cell& cell = _cells.emplace_back(
          Cell{.Place = {corner.X, corner.Y, cellSize, cellSize},
               .Corner = layout.CornerOf(at),
               .Cage = cage,
               .IsGiven = level.CellsVisibilityData[info.Index] != 0 ||
                          (!isLocked.empty() && isLocked[info.Index]),
               .Info = info,
               .Bends = KillerBoardViewHelper::GetSmallCorners(patches.Cages, cages[cage], info)});
      cell.Info.Number &= _hasCages;
      if (cell.Info.Number)
        cell.Sum.emplace(std::to_string(info.Sum), engine::text_styles::Get("CageSum"));
      WriteDigit(cell, level.CellsData[info.Index]);
    }
  ShowLines(patches.Cages, layout);
  Redraw();
}

void WinBoard::WriteDigit(Cell& cell, int digit) const {
  if (digit == 0) return;
  const auto write = [&](const char* name) {
    engine::TextStyle style = engine::text_styles::Get(name);
    style.Size = _writing.FontSize * _cellScale;
    return BaselineText(BoardNumberFormatter::ToString(digit), style);
  };
  cell.Digit = write(cell.IsGiven ? "GivenDigit" : "EnteredDigit");
  cell.SewnDigit = write("GivenDigit");
}

void WinBoard::ShowLines(const puzzle::KillerLevelConfig& level, const BoardLayout& layout) {
  std::vector<int> cageOf(level.CellCount());
  for (const Cell& cell : _cells) cageOf[cell.Info.Index] = cell.Cage;
  const auto isBold = [&](GridPoint cell, GridPoint next) {
    if (level.Mode == puzzle::GameMode::Kakuro) return false;
    if (!_hasCages)
      return cageOf[cell.x + cell.y * level.Width] != cageOf[next.x + next.y * level.Width];
    return cell.x / level.NonetWidth != next.x / level.NonetWidth ||
           cell.y / level.NonetHeight != next.y / level.NonetHeight;
  };
  _lines->Show(layout.Lines(std::not_fn(isBold)), layout.Lines(isBold));
  _lines->SetColors(Paint::Named(_hasCages ? "thin" : "cellLine").Get(),
                    Paint::Named("bold").Get());
}

void WinBoard::SetBound(float part) {
  _bound = part;
  _linesGroup->SetAlpha(1 - part);
  Redraw();
}

void WinBoard::SetSewn(float part) {
  _sewn = part;
  Redraw();
}

void WinBoard::SetSeam(float part) {
  _seam = part;
  Redraw();
}

void WinBoard::SetShadow(const Paint& paint) {
  _shadow = paint;
  Redraw();
}

// Its place ---------------------------------------------------------------------------------------

void WinBoard::MoveTo(const Rect& cellsOnScreen) {
  const float scale = cellsOnScreen.Width / Owner().Size().X;
  Owner().SetScale(scale);
  Owner().SetWorldPosition(cellsOnScreen.Center());
  _lines->SetBoardScale(scale);
  _gameScale = scale;
}

void WinBoard::MoveHome() {
  Owner().SetScale(HomeScale());
  Owner().SetPosition({});
}

void WinBoard::ShowSewn(const puzzle::LevelConfig& level, float part) {
  Show(level);
  _isUnfinished = part < 1;
  SetBound(1);
  SetSewn(part);
  SetSeam(part);
  MoveHome();
}

engine::Tween WinBoard::GoHome(float seconds) {
  return engine::Sequence(this)
      .Append(engine::MoveTo(Owner(), {}, seconds).Curve({0.64f, 0.04f}, {0.35f, 1}))
      .Join(engine::ScaleTo(Owner(), HomeScale(), seconds).Curve({0.64f, 0.04f}, {0.35f, 1}));
}

float WinBoard::HomeScale() const {
  const Vec2 cells = Owner().Size(), home = Owner().Parent()->Size();
  return std::min(home.X, home.Y) / (std::max(cells.X, cells.Y) + 2 * Binding);
}

Rect WinBoard::PlaceOnScreen() const {
  const float out = -Binding * Owner().Scale().Y;
  return Owner().WorldBounds().Shrunk({out, out, out, out});
}

// Drawing -----------------------------------------------------------------------------------------

void WinBoard::OnDraw(engine::Painter& painter) {
  if (_cells.empty()) return;
  DrawGround(painter);
  for (const Cell& cell : _cells) DrawCell(painter, cell);
}

void WinBoard::DrawGround(engine::Painter& painter) const {
  const Rect cells = Owner().LocalRect();
  const float out = -Binding * _bound, radius = engine::Lerp(BoardRadius, BindingRadius, _bound);
  const Rect quilt = cells.Shrunk({out, out, out, out});
  // One shadow goes before the other comes: both at once would be a lot to paint.
  const float later = 2 * _bound - 1;
  const Paint paint = later > 0 ? _shadow : Paint::Named("cardShadow");
  const Color shadow = paint.Get().WithAlpha(paint.Get().A * std::abs(later));
  if (later > 0)
    DrawShadow(painter, quilt, {BindingRadius, 10, 32}, HomeScale(), shadow);
  else
    DrawShadow(painter, quilt, {BoardRadius, 4, 16}, _gameScale, shadow);
  if (_bound > 0) {
    constexpr float UnderCells = 1;
    painter.Outline(quilt, radius, UnderCells - out, Paint::Named("button").Get());
    constexpr float Width = 1.6f;
    const float inset = -out / 2 - Width / 2;
    const Color thread = Paint::Named("onButton", SeamAlpha * _bound).Get();
    engine::DashedOutline{std::max(radius - inset, 0.0f), Width, 4.2f, 4.4f, _seam}.Draw(
        painter, quilt.Shrunk({inset, inset, inset, inset}), thread);
  }
  painter.RoundedRect(cells, BoardRadius * (1 - _bound), Paint::Named("cell").Get());
}

// Its own scale is that of one end of the way, so that it is not made anew at every step.
void WinBoard::DrawShadow(engine::Painter& painter, const Rect& quilt, const ShadowShape& shape,
                          float scale, const Color& color) const {
  if (color.A <= 0) return;
  const float present = Owner().Scale().Y;
  painter.PushTransform(engine::Matrix::Scale({scale / present, scale / present}));
  const float size = present / scale;
  painter.Shadow(
      {quilt.X * size, quilt.Y * size - shape.Drop, quilt.Width * size, quilt.Height * size},
      shape.Radius, shape.Blur, color, true);
  painter.PopTransform();
}

void WinBoard::DrawCell(engine::Painter& painter, const Cell& cell) const {
  const float sewn = SewnPartOf(cell.Cage);
  DrawPatch(painter, cell, _hasCages && AreCagesColoured() && !_isUnfinished ? 1 : sewn);
  // What is light on dark and will be dark on light changes fast, so that it can always be read.
  const float inked = std::clamp((sewn - 0.4f) / 0.2f, 0.0f, 1.0f);
  const auto between = [&](const char* board, const Paint& quilt) {
    return engine::Lerp(Paint::Named(board).Get(), quilt.Get(), inked);
  };
  if (_hasCages)
    DrawSeam(painter, cell, sewn, between("cage", _tints[cell.Cage].Seam));
  else if (cell.Digit && sewn > 0)
    DrawSeam(painter, cell, 1, _tints[cell.Cage].Seam.Get().WithAlpha(SeamAlpha * sewn));

  if (_isUnfinished || !cell.Digit) return;
  const BaselineText& digit = sewn < 0.5f ? *cell.Digit : *cell.SewnDigit;
  const Vec2 place{(cell.Place.Width - digit.Width()) / 2, -_writing.TopPadding * _cellScale};
  digit.Draw(painter, Vec2{cell.Place.X, cell.Place.Top()} + place,
             between(cell.IsGiven ? "given" : "entered", Paint::Named("onPatch")));
}

void WinBoard::DrawPatch(engine::Painter& painter, const Cell& cell, float part) const {
  if (part <= 0) return;
  // The corners of the board are round until it has its binding.
  const bool isRound = cell.Corner != Vec2{} && _bound < 1;
  if (isRound) painter.PushRoundedClip(Owner().LocalRect(), BoardRadius * (1 - _bound));
  const Color patch = _tints[cell.Cage].Patch.Get();
  painter.Fill(cell.Place, patch.WithAlpha(patch.A * part));
  if (isRound) painter.PopClip();
}

// It closes where the sum was.
void WinBoard::DrawSeam(engine::Painter& painter, const Cell& cell, float sewn,
                        const Color& seam) const {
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

// They begin one after the other, and a few are always on their way.
float WinBoard::SewnPartOf(int cage) const {
  if (_isUnfinished) return float(cage + 1) <= _sewn * float(_tints.size()) ? 1 : 0;
  constexpr float Share = 0.3f;  // of the whole time, for each
  const float start = (1 - Share) * float(cage) / float(_tints.size());
  return std::clamp((_sewn - start) / Share, 0.0f, 1.0f);
}

}  // namespace board
