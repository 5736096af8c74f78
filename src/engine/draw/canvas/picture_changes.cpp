/*
 * Compares two pictures by a fingerprint for each small square, made from the triangles that may
 * touch it. The painter's news first narrows down which squares are looked at; their fingerprints
 * are then built anew and compared with those kept from earlier calls. Squares that differ are
 * joined into areas and cut to the news.
 */
#include "engine/draw/canvas/picture_changes.h"

#include <algorithm>
#include <bit>
#include <utility>

#include "engine/draw/canvas/atlas.h"
#include "engine/draw/canvas/marked_tiles.h"
#include "engine/draw/painter.h"

namespace engine {
namespace {

constexpr int TileSide = 16;  // of a square

}  // namespace

std::vector<PixelArea> PictureChanges::Since(const Painter& painter, const Bitmap& bitmap) {
  // Step 1: where to look. Beyond the news nothing has changed since the picture before.
  const long before = std::exchange(_picture, painter.PictureNumber());
  const bool isFirst = _tiles.empty();
  PixelArea news = bitmap.Whole();
  // The news only tells the difference from the picture just before. If one was left out, the
  // whole bitmap is looked at.
  if (!isFirst && before + 1 == _picture) news = news.Common(painter.News());
  if (news.IsEmpty()) return {};
  MarkedTiles changed(bitmap, TileSide);
  const auto tile = [](float pixel, int count) {
    return int(std::clamp(pixel / TileSide, 0.0f, float(count)));
  };
  const auto tilesBetween = [&](Vec2 min, Vec2 max) {
    const int left = tile(min.X, changed.Columns()), top = tile(min.Y, changed.Rows());
    // A whole square is added so that the end is exclusive: 20 to 40 gives squares 1 and 2. An
    // edge exactly at 32 takes in square 2 as well, which does no more than widen the search.
    return PixelArea{left, top, tile(max.X + TileSide, changed.Columns()) - left,
                     tile(max.Y + TileSide, changed.Rows()) - top};
  };
  const PixelArea newTiles =
      tilesBetween({float(news.X), float(news.Y)}, {float(news.Right()), float(news.Bottom())});

  // Step 2: what is drawn in each square there, triangle by triangle.
  std::vector<Fingerprint> tiles(std::size_t(changed.Columns()) * std::size_t(changed.Rows()));
  const auto vertices = painter.Vertices();
  const auto indices = painter.Indices();
  for (const DrawBatch& batch : painter.Batches()) {
    Fingerprint page;
    page.Add(std::uint64_t(batch.Page->Id));
    // With the version in it, the same triangles count as changed once their page has another
    // version.
    page.Add(std::uint64_t(batch.Page->Version));
    for (int i = batch.FirstIndex; i < batch.FirstIndex + batch.IndexCount; i += 3) {
      const Vertex& a = vertices[indices[i]];
      const Vertex& b = vertices[indices[i + 1]];
      const Vertex& c = vertices[indices[i + 2]];
      // The box around the triangle is used, so a square may count it without being touched by it.
      // That can only cause more painting.
      const PixelArea reach =
          newTiles.Common(tilesBetween({std::min({a.Place.X, b.Place.X, c.Place.X}),
                                        std::min({a.Place.Y, b.Place.Y, c.Place.Y})},
                                       {std::max({a.Place.X, b.Place.X, c.Place.X}),
                                        std::max({a.Place.Y, b.Place.Y, c.Place.Y})}));
      if (reach.IsEmpty()) continue;
      Fingerprint triangle = page;
      for (const Vertex* corner : {&a, &b, &c}) {
        triangle.Add(corner->Place);
        triangle.Add(corner->Texture);
        triangle.Add(std::bit_cast<std::uint32_t>(corner->Color));
      }
      for (int row = reach.Y; row < reach.Bottom(); ++row)
        for (int column = reach.X; column < reach.Right(); ++column)
          tiles[std::size_t(row) * changed.Columns() + column].Add(triangle.Value);
    }
  }

  // Step 3: the squares where that is not what it was.
  constexpr std::size_t Most = 100;  // more of them cost more than they save
  if (isFirst) {
    _tiles = std::move(tiles);
    return {bitmap.Whole()};
  }
  for (int row = newTiles.Y; row < newTiles.Bottom(); ++row)
    for (int column = newTiles.X; column < newTiles.Right(); ++column) {
      const std::size_t tile = std::size_t(row) * changed.Columns() + column;
      // Stores the new fingerprint while comparing the old one, so all squares are up to date even
      // if the areas are given up below.
      if (std::exchange(_tiles[tile], tiles[tile]) != tiles[tile]) changed.Mark(column, row);
    }
  std::vector<PixelArea> areas = changed.Areas();
  if (areas.size() > Most) return {news};
  for (PixelArea& area : areas) area = area.Common(news);
  // Squares that only touch the edge of the news have nothing left after the cut.
  std::erase_if(areas, [](const PixelArea& area) { return area.IsEmpty(); });
  return areas;
}

}  // namespace engine
