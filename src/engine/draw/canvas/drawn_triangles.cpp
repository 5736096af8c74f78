/*
 * Gathers the vertices and indices of one picture while keeping those of the picture before, so
 * that unchanged stretches can be copied. Add brings new polygons, Repeat copies a stretch, and
 * what lies between the copies in either picture widens one box of news. That box is complete only
 * after Finish.
 */
#include "engine/draw/canvas/drawn_triangles.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {
namespace {

constexpr float BeyondAll = 1e6f;  // no picture is so large

}  // namespace

void DrawnTriangles::Begin() {
  std::swap(_present, _before);
  _present.Vertices.clear();
  _present.Indices.clear();
  _newsMin = {BeyondAll, BeyondAll};
  // The box starts inside out, so the first vertex sets both of its ends.
  _newsMax = -_newsMin;
  _known = _knownBefore = 0;
}

void DrawnTriangles::Add(std::span<const Vertex> polygon) {
  auto& [vertices, indices] = _present;
  const int first = int(vertices.size());
  vertices.insert(vertices.end(), polygon.begin(), polygon.end());
  // A fan around the first corner: four corners give 0, 1, 2 and 0, 2, 3.
  for (int i = 2; i < int(polygon.size()); ++i) {
    indices.push_back(first);
    indices.push_back(first + i - 1);
    indices.push_back(first + i);
  }
}

void DrawnTriangles::Repeat(const DrawnPlace& from, const DrawnPlace& to) {
  // Has to come before the copying, or the copied vertices would count as news.
  NoteNews(from.Vertex);
  auto& [vertices, indices] = _present;
  const int shift = int(vertices.size()) - from.Vertex;
  const auto firstIndex = indices.size();
  const Vertex* const oldVertices = _before.Vertices.data();
  const int* const oldIndices = _before.Indices.data();
  vertices.insert(vertices.end(), oldVertices + from.Vertex, oldVertices + to.Vertex);
  indices.insert(indices.end(), oldIndices + from.Index, oldIndices + to.Index);
  // Indices count from the start of their own picture. If the stretch began at vertex 10 and now
  // begins at 14, index 12 becomes 16.
  if (shift != 0)
    for (int& index : std::span(indices).subspan(firstIndex)) index += shift;
  _known = int(vertices.size());
  _knownBefore = to.Vertex;
}

// All that came since the last call is new, and what the picture before had up to there is gone.
void DrawnTriangles::NoteNews(int endBefore) {
  NoteNews(std::span(_present.Vertices).subspan(_known));
  NoteNews(std::span(_before.Vertices).subspan(_knownBefore, endBefore - _knownBefore));
}

void DrawnTriangles::NoteNews(std::span<const Vertex> vertices) {
  for (const auto& [place, color, texture] : vertices) {
    _newsMin = {std::min(_newsMin.X, place.X), std::min(_newsMin.Y, place.Y)};
    _newsMax = {std::max(_newsMax.X, place.X), std::max(_newsMax.Y, place.Y)};
  }
}

PixelArea DrawnTriangles::News() const {
  // Clamped first, because a float beyond the range of int must not be converted.
  const auto pixel = [](float place) { return int(std::clamp(place, -BeyondAll, BeyondAll)); };
  const int left = pixel(std::floor(_newsMin.X)), top = pixel(std::floor(_newsMin.Y));
  return {left, top, pixel(std::ceil(_newsMax.X)) - left, pixel(std::ceil(_newsMax.Y)) - top};
}

}  // namespace engine
