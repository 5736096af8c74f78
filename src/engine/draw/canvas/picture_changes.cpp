#include "engine/draw/canvas/picture_changes.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/draw/canvas/atlas.h"
#include "engine/draw/canvas/marked_tiles.h"
#include "engine/draw/painter.h"

namespace engine {
namespace {

constexpr int TileSide = 16;  // of a square

}  // namespace

std::vector<PixelArea> PictureChanges::Since(const Painter& painter, const Bitmap& bitmap) {
  // Step 1: what is drawn in each square, triangle by triangle.
  MarkedTiles changed(bitmap, TileSide);
  std::vector<Fingerprint> tiles(std::size_t(changed.Columns()) * std::size_t(changed.Rows()));
  for (const DrawBatch& batch : painter.Batches()) {
    Fingerprint page;
    page.Add(std::uint64_t(batch.Page->Id));
    page.Add(std::uint64_t(batch.Page->Version));
    for (int i = batch.FirstIndex; i < batch.FirstIndex + batch.IndexCount; i += 3) {
      Fingerprint triangle = page;
      Vec2 min = painter.Vertices()[painter.Indices()[i]].Place, max = min;
      for (const int index : painter.Indices().subspan(i, 3)) {
        const Vertex& corner = painter.Vertices()[index];
        triangle.Add(corner.Place);
        triangle.Add(corner.Texture);
        triangle.Add(std::bit_cast<std::uint32_t>(corner.Color));
        min = {std::min(min.X, corner.Place.X), std::min(min.Y, corner.Place.Y)};
        max = {std::max(max.X, corner.Place.X), std::max(max.Y, corner.Place.Y)};
      }
      const auto tile = [](float pixel, int count) {
        return int(std::clamp(std::floor(pixel / TileSide), 0.0f, float(count)));
      };
      const int left = tile(min.X, changed.Columns()), top = tile(min.Y, changed.Rows());
      const int right = tile(max.X + TileSide, changed.Columns());
      const int bottom = tile(max.Y + TileSide, changed.Rows());
      for (int row = top; row < bottom; ++row)
        for (int column = left; column < right; ++column)
          tiles[std::size_t(row) * changed.Columns() + column].Add(triangle.Value);
    }
  }

  // Step 2: the squares where that is not what it was.
  constexpr std::size_t Most = 100;  // more of them cost more than they save
  const std::vector<Fingerprint> before = std::exchange(_tiles, std::move(tiles));
  if (before.empty()) return {bitmap.Whole()};
  for (int row = 0; row < changed.Rows(); ++row)
    for (int column = 0; column < changed.Columns(); ++column) {
      const std::size_t tile = std::size_t(row) * changed.Columns() + column;
      if (before[tile] != _tiles[tile]) changed.Mark(column, row);
    }
  std::vector<PixelArea> areas = changed.Areas();
  if (areas.size() > Most) areas = {bitmap.Whole()};
  return areas;
}

}  // namespace engine
