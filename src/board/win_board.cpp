#include "board/win_board.h"

#include "board/board_number_formatter.h"
#include "board/cage_colors.h"
#include "board/group_sprites.h"
#include "core/container/project_context.h"
#include "engine/draw/painter.h"
#include "engine/scene/node.h"
#include "engine/ui/graphics/text_style.h"
#include "puzzle/model/killer_board_model.h"
#include "ui/themes/i_theme_manager.h"

namespace board {

using engine::Color;
using engine::Paint;
using engine::Rect;
using engine::Vec2;
using puzzle::GridPoint;

namespace {

constexpr float PatchSize = GroupSprites::CellSize;  // of a cell

// The colours that the game's board gives its cages, where it has some.
std::vector<std::uint8_t> TintsOf(const puzzle::KillerLevelConfig& level) {
  puzzle::KillerLevelData data;
  data.Cells = level.CellsData;
  data.Edits.resize(level.CellCount());
  data.RewardedCells.resize(level.CellCount());
  const puzzle::KillerBoardModel model(data, level);
  return PaintGroups(int(level.Groups.size()), {{1, 2, 3, 4, 5, 6, 7}, {}, 7},
                     [&](int cage) { return model.GetAdjacentGroupsOfAGroup(cage); });
}

bool AreCagesColoured() {
  const auto& themes = core::Service<ui::IThemeManager>();
  return themes.CurrentTheme() == ui::ThemeState::Color;
}

}  // namespace

// What it shows -----------------------------------------------------------------------------------

void WinBoard::Show(const puzzle::KillerLevelConfig& level) {
  const BoardLayout layout({level.Width, level.Height}, {PatchSize, PatchSize});
  Owner().SetSizeDelta(layout.Size());
  _isUnfinished = false;
  _tints.clear();
  for (const int tint : TintsOf(level)) {
    const std::string name = "patch" + std::to_string(tint);
    _tints.push_back({Paint::Named(name), Paint::Named(name + "Seam", SeamAlpha)});
  }

  const engine::TextStyle& given = engine::text_styles::Get("GivenDigit");
  const engine::TextStyle& entered = engine::text_styles::Get("EnteredDigit");
  const engine::TextStyle& sums = engine::text_styles::Get("CageSum");
  _cells.clear();
  const auto cages = KillerBoardViewHelper::GetGroupsInfo(level);
  for (int cage = 0; cage < int(cages.size()); ++cage)
    for (const auto& info : cages[cage].CellsInfo) {
      const GridPoint at{info.Index % level.Width, info.Index / level.Width};
      const Vec2 corner = layout.PlaceOf(at) - Vec2{PatchSize, PatchSize} / 2;
      const std::string digit = BoardNumberFormatter::ToString(level.CellsData[info.Index]);
      const bool isGiven = level.CellsVisibilityData[info.Index] != 0;
      Cell& cell = _cells.emplace_back(
          Cell{.Place = {corner.X, corner.Y, PatchSize, PatchSize},
               .Corner = layout.CornerOf(at),
               .Cage = cage,
               .IsGiven = isGiven,
               .Info = info,
               .Bends = KillerBoardViewHelper::GetSmallCorners(level, cages[cage], info),
               .Digit = {digit, isGiven ? given : entered},
               .SewnDigit = {digit, given}});
      if (info.Sum > 0) cell.Sum.emplace(std::to_string(info.Sum), sums);
    }
  ShowLines(level);
  Redraw();
}

void WinBoard::ShowLines(const puzzle::KillerLevelConfig& level) {
  const BoardLayout layout({level.Width, level.Height}, {PatchSize, PatchSize});
  const auto isBold = [&](GridPoint cell, GridPoint next) {
    return cell.x / level.NonetWidth != next.x / level.NonetWidth ||
           cell.y / level.NonetHeight != next.y / level.NonetHeight;
  };
  _lines->Show(layout.Lines(std::not_fn(isBold)), layout.Lines(isBold));
  _lines->SetColors(Paint::Named("thin").Get(), Paint::Named("bold").Get());
}

void WinBoard::SetBound(float part) {
  WinQuilt::SetBound(part);
  _linesGroup->SetAlpha(1 - part);
}

void WinBoard::MoveTo(const Rect& cellsOnScreen) {
  WinQuilt::MoveTo(cellsOnScreen);
  _gameScale = Owner().Scale().Y;
  _lines->SetBoardScale(_gameScale);
}

void WinBoard::ShowSewn(const puzzle::KillerLevelConfig& level, float part) {
  Show(level);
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
  if (later > 0)
    DrawQuiltShadow(painter, later);
  else
    DrawShadow(painter, {BoardRadius, 4, 16}, _gameScale, Paint::Named("cardShadow", -later).Get());
  if (_bound > 0) {
    constexpr float UnderCells = 1;
    const float binding = Owner().LocalRect().X - Quilt().X;
    painter.Outline(Quilt(), Radius(), UnderCells + binding, Paint::Named("button").Get());
  }
  DrawSeam(painter);
  painter.RoundedRect(Owner().LocalRect(), BoardRadius * (1 - _bound), Paint::Named("cell").Get());
}

void WinBoard::DrawCell(engine::Painter& painter, const Cell& cell) const {
  const float sewn = PartOf(cell.Cage);
  const Tint& tint = _tints[cell.Cage];
  const auto between = [&](const char* board, const Paint& quilt) {
    return engine::Lerp(Paint::Named(board).Get(), quilt.Get(), InkedPartOf(sewn));
  };

  const Color patch = tint.Patch.Get();
  const float part = AreCagesColoured() && !_isUnfinished ? 1 : sewn;
  if (part > 0) {
    // The corners of the board are round until it has its binding.
    const bool isRound = cell.Corner != Vec2{} && _bound < 1;
    if (isRound) painter.PushRoundedClip(Owner().LocalRect(), BoardRadius * (1 - _bound));
    painter.Fill(cell.Place, patch.WithAlpha(patch.A * part));
    if (isRound) painter.PopClip();
  }

  const Color seam = between("cage", tint.Seam);
  if (cell.Info.SideContact != KillerBoardViewHelper::All) {
    // The seam closes where the sum was.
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
  constexpr float Baseline = -30;
  const Vec2 corner{cell.Place.X, cell.Place.Top()};
  if (cell.Sum && sewn < 1)
    cell.Sum->Draw(painter, corner + SumPlace, Paint::Named("sum", 1 - sewn).Get());
  if (_isUnfinished) return;
  const BaselineText& digit = sewn < 0.5f ? cell.Digit : cell.SewnDigit;
  digit.Draw(painter, corner + Vec2{(PatchSize - digit.Width()) / 2, Baseline},
             between(cell.IsGiven ? "given" : "entered", Paint::Named("onPatch")));
}

float WinBoard::PartOf(int cage) const {
  const int count = int(_tints.size());
  if (_isUnfinished) return float(cage + 1) <= _sewn * float(count) ? 1 : 0;
  return SewnPartOf(cage, count);
}

}  // namespace board
