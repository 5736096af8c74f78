/*
 * Draws a decorative piece of a killer board that fills its node. Sew turns the pattern strings
 * into a list of patches, by building a puzzle level from the cells in sight and asking the board
 * code for its cages and sums. OnDraw paints that list as it is, so a change of the pattern is
 * seen only after Sew has run again. Whether a sum is cut by the screen or a digit is covered by
 * another node is decided at each drawing.
 */
#include "menus/start/quilt.h"

#include <algorithm>
#include <cmath>

#include "board/edits_view.h"
#include "board/group_sprites.h"
#include "engine/draw/painter.h"
#include "engine/scene/world.h"
#include "engine/ui/graphics/text_style.h"
#include "puzzle/model/level_config.h"

namespace menus {

using board::GroupSprites;
using board::KillerBoardViewHelper;
using engine::Rect;
using engine::Vec2;

namespace {

constexpr char Hole = '.';
constexpr float BoardCell = 39;  // what the measures of a board are made for

// From the digits of a number to a mask.
int NotesOf(int digits) {
  int notes = 0;
  for (; digits > 0; digits /= 10) notes |= 1 << digits % 10;
  // The digits of 152 set bits 2, 5 and 1, which gives 38.
  return notes;
}

// A letter gives its place in the alphabet, 'c' for 3; such a cell has a value, though Sew writes
// out only '1' to '9'.
int DigitOf(char number) { return number >= 'a' ? number - 'a' + 1 : number - '0'; }

}  // namespace

char Quilt::At(const std::vector<std::string>& rows, int x, int y) const {
  const int width = int(rows.front().size()), height = int(rows.size());
  const auto again = [](int at, int length) {
    // The remainder is made positive: with a length of 3, -1 gives 2 and 10 gives 1. A length of
    // zero means no repeat and ends in a hole.
    return length ? (at % length + length) % length : -1;
  };
  if (x < 0 || x >= width) x = again(x, int(repeat.X));
  // Rows repeat upwards only; below the last one there are holes.
  if (y < 0) y = again(y, int(repeat.Y));
  return x < 0 || y < 0 || y >= height || x >= int(rows[y].size()) ? Hole : rows[y][x];
}

void Quilt::Sew() {
  _patches.clear();
  if (cages.empty()) return;
  // The upper left corner of the pattern, from the one of the node; y points down.
  const Rect area = Owner().LocalRect();
  const int width = int(cages.front().size());
  const Vec2 pattern = Vec2{float(width), float(cages.size())} * cell;
  const Vec2 room = area.Size() - pattern;
  // A corner of {0, 1} puts the pattern at the upper left; the room is negative when the pattern
  // is larger than the node.
  const Vec2 start{room.X * corner.X, room.Y * (1 - corner.Y)};
  // Rounded outwards to take in cells that the edge cuts: with a cell of 40 and a start of 100,
  // left is floor(-2.5) = -3, and a node 500 wide makes right 10, so 13 columns.
  const int left = int(std::floor(-start.X / cell)), top = int(std::floor(-start.Y / cell));
  const int right = int(std::ceil((area.Width - start.X) / cell));
  const int bottom = int(std::ceil((area.Height - start.Y) / cell));

  // What is seen of it is a level of its own, so that all seams close and all sums are right.
  puzzle::KillerLevelConfig level;
  level.Width = right - left;
  level.Height = bottom - top;
  std::string tints;
  for (int y = top; y < bottom; ++y) {
    for (int x = left; x < right; ++x) {
      // Row by row like CellsData, so that a cell's index finds its tint again below.
      tints += At(cages, x, y);
      level.CellsData.push_back(numbers.empty() ? 0 : DigitOf(At(numbers, x, y)));
    }
  }
  level.Groups = board::FindCages(tints, level.Width);

  const engine::TextStyle& sums = engine::text_styles::Get("CageSum");
  const engine::TextStyle& digits = engine::text_styles::Get("GivenDigit");
  for (const auto& group : KillerBoardViewHelper::GetGroupsInfo(level)) {
    for (const auto& info : group.CellsInfo) {
      // Back to the pattern's own columns and rows: with left at -3 and 13 columns, index 16 is
      // column 0 of the second row in sight.
      const int x = left + info.Index % level.Width, y = top + info.Index / level.Width;
      const std::string name = std::string("patch") + tints[info.Index];
      const bool isSelected = Vec2{float(x), float(y)} == selected;
      Patch patch{.Place = {area.X + start.X + float(x) * cell,
                            area.Top() - start.Y - float(y + 1) * cell, cell, cell},
                  .Ground = isSelected ? engine::Paint::Named("hero")
                                       : ground.value_or(engine::Paint::Named(name)),
                  .Seam = seam.value_or(engine::Paint::Named(name + "Seam")),
                  .Cell = info,
                  .Corners = KillerBoardViewHelper::GetSmallCorners(level, group, info)};
      if (hasSums && info.Sum > 0) patch.Sum.emplace(std::to_string(info.Sum), sums);
      if (const char number = numbers.empty() ? Hole : At(numbers, x, y);
          number >= '1' && number <= '9')
        patch.Number.emplace(std::string(1, number), digits);
      // Notes are not repeated with the pattern, and their list may be shorter than its cells.
      if (x >= 0 && x < width && y >= 0 && y * width + x < int(notes.size()))
        patch.Notes = NotesOf(notes[y * width + x]);
      _patches.push_back(std::move(patch));
    }
  }
  Redraw();
}

void Quilt::OnDraw(engine::Painter& painter) {
  for (const Patch& patch : _patches) DrawPatch(painter, patch);
}

void Quilt::DrawPatch(engine::Painter& painter, const Patch& patch) const {
  const auto gapAt = [&](int side) { return patch.Cell.SideContact & side ? 0 : gap; };
  const Rect& place = patch.Place;
  painter.Fill(
      place.Shrunk({gapAt(KillerBoardViewHelper::Left), gapAt(KillerBoardViewHelper::Top),
                    gapAt(KillerBoardViewHelper::Right), gapAt(KillerBoardViewHelper::Bottom)}),
      patch.Ground.Get());
  const Vec2 corner{place.X, place.Top()};
  // A sum that the edge of the screen would cut through is left out.
  const bool isCut = (Owner().ToWorld() * corner).Y > engine::World::Get().ScreenSize().Y;
  const bool hasSum = patch.Sum && !isCut;
  KillerBoardViewHelper::CellInfo info = patch.Cell;
  // The seam is chosen by what is really written, so a sum left out must not count.
  info.Number = hasSum;
  if (info.SideContact != KillerBoardViewHelper::All)
    GroupSprites::Sew(painter, KillerBoardViewHelper::GetGroupItem(info), patch.Place,
                      patch.Seam.Get());
  for (const board::PlacedPiece& piece : patch.Corners)
    GroupSprites::Sew(painter, piece, patch.Place, patch.Seam.Get());

  constexpr Vec2 SumPlace{2.2f, -9.3f};  // of the baseline, from the upper left
  constexpr float Baseline = -30;
  // With a cell of 78 the scale is 2, and a sum's baseline starts 4.4 right of the corner and 18.6
  // below it.
  const float scale = cell / BoardCell;
  if (hasSum) DrawNumber(painter, *patch.Sum, corner + SumPlace * scale, scale, patch.Seam.Get());
  if (patch.Notes) DrawNotes(painter, patch);
  // Only the middle half of the cell is tested, so a node that just grazes its rim leaves the
  // digit standing.
  if (!patch.Number || IsCovered(place.Shrunk({cell / 4, cell / 4, cell / 4, cell / 4}))) return;
  const float indent = (BoardCell - patch.Number->Width()) / 2;
  DrawNumber(painter, *patch.Number, corner + Vec2{indent, Baseline} * scale, scale, digit.Get());
}

bool Quilt::IsCovered(const Rect& digit) const {
  return std::ranges::any_of(above, [&](const auto& node) {
    if (!node || !node->IsActive()) return false;
    const Rect bounds = node->WorldBounds();
    // In a mirrored node left and right swap on the way to local space, hence the min and max on
    // x.
    const Vec2 a = Owner().ToLocal(bounds.Min()), b = Owner().ToLocal(bounds.Max());
    const Rect place = Rect::Between({std::min(a.X, b.X), a.Y}, {std::max(a.X, b.X), b.Y});
    return digit.Common(place).Width > 0 && digit.Common(place).Height > 0;
  });
}

void Quilt::DrawNotes(engine::Painter& painter, const Patch& patch) const {
  board::EditsView view;
  view.Initialize(9, {});
  view.SetVisible(patch.Notes);
  view.DefaultColor = digit.Get();
  const float scale = cell / BoardCell;
  // The origin goes to the middle of the cell, so that turning the notes back leaves them in their
  // place.
  painter.PushTransform(engine::Matrix::Move(patch.Place.Center()) *
                        engine::Matrix::Scale({Owner().IsMirrored() ? -scale : scale, scale}));
  view.Draw(painter, {-BoardCell / 2, -BoardCell / 2, BoardCell, BoardCell});
  painter.PopTransform();
}

// Where the screen is mirrored, numbers are turned back in their place.
void Quilt::DrawNumber(engine::Painter& painter, const board::BaselineText& text, Vec2 start,
                       float scale, const engine::Color& color) const {
  using engine::Matrix;
  const bool isMirrored = Owner().IsMirrored();
  // A negative scale draws leftwards from here, so the start moves to the far end: a width of 10
  // at scale 2 shifts it by 20.
  const Vec2 from = isMirrored ? start + Vec2{text.Width() * scale, 0} : start;
  painter.PushTransform(Matrix::Move(from) * Matrix::Scale({isMirrored ? -scale : scale, scale}));
  text.Draw(painter, {}, color);
  painter.PopTransform();
}

}  // namespace menus
