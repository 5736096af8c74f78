/*
 * Draws the patches of the tablet's quilt and sews them together in full rows. GetRows alone
 * decides which patches share a row; measuring, placing and the badges all ask it with the same
 * pieces and width, so they agree without storing anything. In a row the width is shared out by
 * metrics and not by patches, so all items there are equally wide. A patch draws its own ground,
 * the lines between its metrics and a stitched seam that leaves room for the name.
 */
#include "stats/screens/overall/stats_patch.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <iterator>
#include <numeric>

#include "engine/draw/painter.h"
#include "stats/screens/overall/stats_overall_section.h"

namespace stats {

using engine::Vec2;

namespace {

// Each side runs along one axis, so one of the two terms is 0 and no root is needed.
float Length(Vec2 side) { return std::abs(side.X) + std::abs(side.Y); }  // of an upright one

}  // namespace

// A patch ---------------------------------------------------------------------------------------

void StatsPatch::Dress(const engine::Paint& ground, const engine::Paint& seam) {
  SetPaint(ground);
  _seam = seam;
  Redraw();
}

void StatsPatch::OnDraw(engine::Painter& painter) {
  constexpr float Inset = 11, Period = 17, Stitch = 9.8f, Width = 2, NameGap = 7, NameHeight = 38;
  const engine::Rect ground = Owner().LocalRect();
  painter.Fill(ground, CurrentColor());
  const engine::Rect seam = ground.Shrunk({Inset, Inset, Inset, Inset});
  const engine::Color color = _seam.Get();
  const engine::Node& name = _name->Owner();
  // Measured from the left end of the seam, as the stitches are: a name that starts at 20 and is
  // 100 wide ends at 20 + 100 + 7 - 11 = 116.
  const float nameEnd = name.OffsetMin().X + _name->TextSize().X + NameGap - Inset;

  for (const engine::Node* metric : _list->Children()) {
    constexpr float LineWidth = 1.6f, Above = 26, Below = 27;
    const float x = metric->OffsetMin().X;
    // The line stands at the left edge of a metric, so the first one gets none; items that are
    // switched off are passed over.
    if (!metric->IsActiveSelf() || x <= 0) continue;
    painter.Fill(engine::Rect{ground.X + x - LineWidth / 2, ground.Y + Below, LineWidth,
                              ground.Height - Above - Below},
                 engine::White.WithAlpha(CurrentColor().A));
  }

  // A stitch lies on every corner, bent there at its middle.
  const Vec2 corners[] = {
      {seam.X, seam.Top()}, {seam.Right(), seam.Top()}, {seam.Right(), seam.Y}, {seam.X, seam.Y}};
  // Goes round from the upper left: along the top, down the right, back along the bottom and up
  // the left.
  for (int side = 0; side < 4; ++side) {
    const Vec2 from = corners[side], way = corners[(side + 1) % 4] - from;
    const float length = Length(way);
    const Vec2 along = way * (1 / length);
    // The spacing is stretched or squeezed a little so that whole stitches fit: a side of 378 gets
    // 22, about 17.2 apart. The corner at its end belongs to the next side.
    const int count = std::max(1, static_cast<int>(std::lround(length / Period)));
    for (int i = 0; i < count; ++i) {
      const float middle = length * static_cast<float>(i) / static_cast<float>(count);
      // The name has the upper left corner to itself.
      if (side == 0 && middle - Stitch / 2 < nameEnd) continue;
      // This side runs upwards, so what is left of its length is the distance to the corner with
      // the name.
      if (side == 3 && length - middle < NameHeight - Inset) continue;
      const Vec2 end = from + along * (middle + Stitch / 2);
      if (i > 0) {
        painter.Line(from + along * (middle - Stitch / 2), end, Width, color, color, true);
        continue;
      }
      // Points back along the side before, so the corner stitch starts half a stitch down that
      // side, bends at the corner and ends half a stitch along this one.
      const Vec2 before = corners[(side + 3) % 4] - from;
      const Vec2 start = from + before * (Stitch / 2 / Length(before));
      painter.Path(std::array{start, from, end}, Width, color, false, true);
    }
  }
}

// All of them -----------------------------------------------------------------------------------

std::vector<int> StatsQuiltGroup::GetRows(const std::vector<Piece>& pieces, float width) {
  constexpr float Narrowest = 164;
  constexpr int Most = 5, MostLong = 4;
  // A width of 960 has room for five metrics, 704 for four and 300 for one.
  const int room = std::clamp(static_cast<int>(width / Narrowest), 1, Most);
  std::vector<int> rows;
  int items = 0;
  bool hasLong = false;
  for (const Piece& piece : pieces) {
    items += piece.Items;
    hasLong |= piece.HasLongValues;
    // The piece is counted before the check, with its long values, and begins the next row if it
    // is too much. A piece is not split, so one that is larger than the room still gets a row.
    if (rows.empty() || items > (hasLong ? std::min(room, MostLong) : room)) {
      rows.push_back(0);
      items = piece.Items;
      hasLong = piece.HasLongValues;
    }
    ++rows.back();
  }
  // A metric is not left alone below others.
  if (items == 1 && rows.size() > 1 && rows[rows.size() - 2] > 1) {
    // Rows of 1, 2, 2 and 1 patches become 1, 2, 1 and 2. The row above must have more than one
    // patch, or it would be left empty.
    --rows[rows.size() - 2];
    ++rows.back();
  }
  return rows;
}

void StatsQuiltGroup::OnSizeChanged() {
  LayoutGroup::OnSizeChanged();
  // Another width can break the rows elsewhere and changes the room of each item.
  PlaceBadges();
}

void StatsQuiltGroup::PlaceBadges() {
  const auto sections = Sections();
  const float width = Owner().Size().X;
  auto section = sections.begin();
  for (const int count : GetRows(Pieces(), width)) {
    std::vector<StatsOverallItem*> items;
    for (const auto end = section + count; section != end; ++section)
      std::ranges::copy((*section)->Items(), std::back_inserter(items));
    // Place shares out the width in the same way, so this is the width an item will get, apart
    // from rounding.
    const float itemWidth = width / static_cast<float>(items.size());
    const bool areBeside =
        std::ranges::all_of(items, [&](const auto* item) { return item->FitsBeside(itemWidth); });
    // One badge without room sends all those of its row below, so that the row looks the same
    // throughout.
    for (StatsOverallItem* item : items) item->SetBadgeBelow(!areBeside);
  }
}

// Place steps through Children() and the pieces made from these side by side, so both must hold
// the same children in the same order.
std::vector<StatsOverallSection*> StatsQuiltGroup::Sections() const {
  std::vector<StatsOverallSection*> sections;
  for (const engine::Node* child : Owner().Children())
    if (child->IsActiveSelf()) sections.push_back(child->Get<StatsOverallSection>());
  return sections;
}

std::vector<StatsQuiltGroup::Piece> StatsQuiltGroup::Pieces() const {
  std::vector<Piece> pieces;
  for (const auto* section : Sections()) {
    const auto& figures = section->Figures();
    pieces.push_back(
        {static_cast<int>(figures.Items.size()),
         figures.Section == StatsSection::time || figures.Section == StatsSection::scores});
  }
  return pieces;
}

engine::Component::Wish StatsQuiltGroup::Measure(engine::Axis axis) {
  if (axis == engine::Axis::Horizontal) return {};
  // The height follows from the width, so the width has to be settled before this is asked.
  const auto rows = GetRows(Pieces(), Owner().Size().X);
  return {.Preferred = rowHeight * static_cast<float>(rows.size())};
}

void StatsQuiltGroup::Place(engine::Axis axis) {
  const std::vector<Piece> pieces = Pieces();
  const float width = Owner().Size().X;
  auto child = Children().begin();
  auto piece = pieces.begin();
  float top = 0;
  for (const int count : GetRows(pieces, width)) {
    const int items = std::accumulate(piece, piece + count, 0,
                                      [](int sum, const Piece& next) { return sum + next.Items; });
    int before = 0;
    for (int i = 0; i < count; ++i, ++child, ++piece) {
      if (axis == engine::Axis::Vertical) {
        PlaceChild(*child, axis, top, rowHeight);
        continue;
      }
      // Whole units, so that there is no gap between two patches.
      const auto edge = [&](int item) {
        return std::round(width * static_cast<float>(item) / static_cast<float>(items));
      };
      // Taken as the difference of two rounded edges: at a width of 400 with three metrics the
      // edges are 0, 133, 267 and 400, so a patch of one is 133 wide and a patch of two beside it
      // 267.
      PlaceChild(*child, axis, edge(before), edge(before + piece->Items) - edge(before));
      before += piece->Items;
    }
    top += rowHeight;
  }
}

}  // namespace stats
