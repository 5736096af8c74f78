#include "engine/draw/canvas/coverage.h"

#include <algorithm>
#include <cmath>

namespace engine::coverage {
namespace {

// Rows are looked at in so many thin slices; along a row the coverage is exact.
constexpr int Slices = 16;

std::uint8_t ToByte(float part) { return std::uint8_t(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); }

// How far in from the left the quarter of an ellipse begins, at a distance from its top.
float EllipseStart(float radiusX, float radiusY, float y) {
  if (y >= radiusY || radiusX <= 0) return 0;
  const float up = (radiusY - y) / radiusY;
  return radiusX * (1 - std::sqrt(std::max(0.0f, 1 - up * up)));
}

float PartRightOf(float start, float pixel) { return std::clamp(pixel + 1 - start, 0.0f, 1.0f); }

}  // namespace

Bitmap Corner(float radiusX, float radiusY, float edgeWidth) {
  const int width = 2 + int(std::ceil(std::max(radiusX, edgeWidth)));
  const int height = 2 + int(std::ceil(std::max(radiusY, edgeWidth)));
  const float innerX = std::max(0.0f, radiusX - edgeWidth),
              innerY = std::max(0.0f, radiusY - edgeWidth);
  Bitmap bitmap(width, height);
  std::vector<float> row(width);
  for (int y = 1; y < height; ++y) {
    std::ranges::fill(row, 0.0f);
    for (int slice = 0; slice < Slices; ++slice) {
      const float depth = float(y - 1) + (float(slice) + 0.5f) / Slices;
      const float outer = EllipseStart(radiusX, radiusY, depth);
      const bool isHollow = edgeWidth > 0 && depth >= edgeWidth;
      const float inner = edgeWidth + EllipseStart(innerX, innerY, depth - edgeWidth);
      for (int x = 1; x < width; ++x) {
        row[x] += PartRightOf(outer, float(x - 1));
        if (isHollow) row[x] -= PartRightOf(inner, float(x - 1));
      }
    }
    for (int x = 1; x < width; ++x) bitmap.At(x, y) = Pixel::Covered(ToByte(row[x] / Slices));
  }
  return bitmap;
}

Bitmap StrokeEnd(float width, bool isRound) {
  const float radius = isRound ? width / 2 : 0;
  const int length = 3 + int(std::ceil(radius));
  const int height = 2 + int(std::ceil(width));
  Bitmap bitmap(length, height);
  const float middle = float(height) / 2;
  for (int y = 0; y < height; ++y) {
    std::vector<float> row(length);
    for (int slice = 0; slice < Slices; ++slice) {
      const float away = std::abs(float(y) + (float(slice) + 0.5f) / Slices - middle);
      if (away >= width / 2) continue;
      const float start = EllipseStart(radius, radius, radius - away);
      for (int x = 1; x < length; ++x) row[x] += PartRightOf(start, float(x - 1));
    }
    for (int x = 1; x < length; ++x) bitmap.At(x, y) = Pixel::Covered(ToByte(row[x] / Slices));
  }
  return bitmap;
}

// Shadows ----------------------------------------------------------------------------------------

namespace {

// A blur by this length spreads like a bell of half that width, which is clear after three of them.
constexpr float DeviationPerBlur = 0.5f, Reach = 3;

// Some numbers in rows and columns.
struct Field {
  int Width, Height;
  std::vector<float> Values;
  Field(int width, int height)
      : Width(width), Height(height), Values(std::size_t(width) * std::size_t(height)) {}
  float& At(int x, int y) { return Values[std::size_t(y) * std::size_t(Width) + std::size_t(x)]; }
};

std::vector<float> Bell(float deviation) {
  const int reach = std::max(1, int(std::ceil(deviation * Reach)));
  std::vector<float> weights;
  float sum = 0;
  for (int i = -reach; i <= reach; ++i) {
    weights.push_back(std::exp(-float(i * i) / (2 * deviation * deviation)));
    sum += weights.back();
  }
  for (float& weight : weights) weight /= sum;
  return weights;
}

// Spreads a quarter along its rows and turns it over, so that doing it twice spreads both ways.
// Beyond the middle the shape is its own mirror image; beyond the outside there is nothing.
Field SpreadAndTurn(Field& quarter, const std::vector<float>& weights) {
  const int reach = int(weights.size()) / 2;
  Field spread(quarter.Height, quarter.Width);
  for (int y = 0; y < quarter.Height; ++y)
    for (int x = 0; x < quarter.Width; ++x) {
      float sum = 0;
      for (int i = -reach; i <= reach; ++i) {
        int from = x + i;
        if (from >= quarter.Width) from = 2 * quarter.Width - 1 - from;
        if (from >= 0) sum += weights[i + reach] * quarter.At(from, y);
      }
      spread.At(y, x) = sum;
    }
  return spread;
}

}  // namespace

float ShadowReach(float blur) { return std::ceil(blur * DeviationPerBlur * Reach); }

Bitmap Shadow(float halfWidth, float halfHeight, float radius, float blur) {
  // Step 1: as few pixels as show the bell without corners.
  constexpr float FinestDeviation = 4;
  const float deviation = std::max(blur * DeviationPerBlur, 0.3f);
  const float scale = std::min(1.0f, FinestDeviation / deviation);
  const float reach = ShadowReach(blur);
  Field shape(std::max(2, int(std::ceil((reach + halfWidth) * scale))),
              std::max(2, int(std::ceil((reach + halfHeight) * scale))));
  const float stepX = (reach + halfWidth) / float(shape.Width);
  const float stepY = (reach + halfHeight) / float(shape.Height);

  // Step 2: the sharp shape.
  for (int y = 0; y < shape.Height; ++y)
    for (int x = 0; x < shape.Width; ++x) {
      const float left = (float(x) + 0.5f) * stepX - reach, top = (float(y) + 0.5f) * stepY - reach;
      const float outX = std::max(radius - left, 0.0f), outY = std::max(radius - top, 0.0f);
      const bool isAtCorner = outX > 0 && outY > 0;
      const float depth = isAtCorner ? radius - std::hypot(outX, outY) : std::min(left, top);
      shape.At(x, y) = std::clamp(depth * scale + 0.5f, 0.0f, 1.0f);
    }

  // Step 3: spread it.
  const std::vector<float> weights = Bell(deviation * scale);
  Field turned = SpreadAndTurn(shape, weights);
  Field spread = SpreadAndTurn(turned, weights);
  Bitmap bitmap(spread.Width, spread.Height);
  std::ranges::transform(spread.Values, bitmap.Pixels.begin(),
                         [](float part) { return Pixel::Covered(ToByte(part)); });
  return bitmap;
}

}  // namespace engine::coverage
