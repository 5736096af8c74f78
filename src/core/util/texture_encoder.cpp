/*
 * Turns RGBA pixels into DXT5 blocks and writes PVR files around such data. EncodeDxt5 walks the
 * picture in squares of 4 by 4, row by row from the top, and appends 16 bytes for each: 8 of
 * opacities, then 8 of colours. Both halves work by trial: they propose two end values, let
 * MatchOpacities or MatchColors measure the error over the 16 texels, and store what came off
 * best. No state outlives a call.
 */
#include "core/util/texture_encoder.h"

#include <cmath>
#include <limits>

#include "core/util/dxt_block.h"
#include "core/util/little_endian.h"

namespace core {
namespace {

using Vector = std::array<float, 3>;

float Dot(const Vector& a, const Vector& b) { return a[0] * b[0] + a[1] * b[1] + a[2] * b[2]; }

// Pixels beyond the edge repeat those at it.
TexelBlock TakeBlock(const Pixels& picture, int left, int top) {
  TexelBlock block;
  // Texel i lies in column i % 4 and row i / 4. In a picture 37 wide the last block starts at 36,
  // so all its columns read x = 36. The picture must have at least one pixel, or the limits would
  // be -1.
  for (int i = 0; i < 16; ++i) {
    const int x = std::min(left + i % 4, picture.Width - 1);
    const int y = std::min(top + i / 4, picture.Height - 1);
    std::copy_n(&picture.Rgba[std::size_t{4} * (y * picture.Width + x)], 4, block[i].begin());
  }
  return block;
}

// What a block becomes with two given colours: the number of the nearest shade for each texel, and
// how far off they are together. What is hardly seen counts little.
struct Match {
  std::uint32_t Numbers = 0;
  int Error = 0;
};

Match MatchColors(const TexelBlock& block, std::uint16_t first, std::uint16_t second) {
  const auto shades = Dxt5Colors(first, second);
  Match match;
  for (int i = 0; i < 16; ++i) {
    int nearest = 0, least = std::numeric_limits<int>::max();
    for (int shade = 0; shade < 4; ++shade) {
      int distance = 0;
      for (int channel = 0; channel < 3; ++channel) {
        const int difference = block[i][channel] - shades[shade][channel];
        distance += difference * difference;
      }
      // An equal distance doesn't replace the earlier shade, so the lowest number wins a tie.
      if (distance >= least) continue;
      least = distance;
      nearest = shade;
    }
    match.Numbers |= static_cast<std::uint32_t>(nearest) << (2 * i);
    // An opaque texel counts 270 / 16, nearly 17 times its distance, a clear one 15 / 16. The sum
    // fits an int even at worst: 16 texels of 195075 * 270 / 16 make about 53 million.
    match.Error += least * (block[i][3] + 15) / 16;
  }
  return match;
}

std::uint16_t Packed(const Vector& color) {
  // Rounds to the nearest step: 128 of 255 becomes 15.56 of 31, so 16. The clamp is needed because
  // a point on the colour line can lie outside 0 to 255, and would then spill into the
  // neighbouring channel's bits.
  const auto part = [](float value, int highest) {
    return std::clamp(static_cast<int>(std::lround(value * highest / 255)), 0, highest);
  };
  return static_cast<std::uint16_t>(part(color[0], 31) << 11 | part(color[1], 63) << 5 |
                                    part(color[2], 31));
}

Vector MeanColor(const TexelBlock& block) {
  Vector sum{};
  float weight = 0;
  for (const Texel& texel : block) {
    // The small extra keeps the divisor above zero when all texels are clear; the result is then
    // their plain mean.
    const float opacity = texel[3] + 0.01f;
    for (int i = 0; i < 3; ++i) sum[i] += texel[i] * opacity;
    weight += opacity;
  }
  return {sum[0] / weight, sum[1] / weight, sum[2] / weight};
}

// The direction in which a block's colours differ most.
Vector MainDirection(const TexelBlock& block, const Vector& mean) {
  // Only a start: the rounds below are a power iteration on the covariance of the colours,
  // weighted by opacity, without building the matrix.
  Vector line{0.5f, 0.7f, 0.4f};
  // Each round turns the line further towards the colours that are far from their mean.
  for (int round = 0; round < 5; ++round) {
    Vector turned{};
    for (const Texel& texel : block) {
      const Vector away{texel[0] - mean[0], texel[1] - mean[1], texel[2] - mean[2]};
      const float pull = Dot(away, line) * texel[3];
      for (int i = 0; i < 3; ++i) turned[i] += away[i] * pull;
    }
    const float length = std::sqrt(Dot(turned, turned));
    // In a block of one colour, or a clear one, nothing pulls and the length is 0. The line then
    // stays as it was instead of being divided by zero.
    if (length < 1e-3f) break;
    for (int i = 0; i < 3; ++i) line[i] = turned[i] / length;
  }
  return line;
}

// The two ends of the line that a block's colours lie along.
std::array<std::uint16_t, 2> EndsOfColors(const TexelBlock& block) {
  const Vector mean = MeanColor(block);
  const Vector line = MainDirection(block, mean);
  // Both start at the mean, which is 0 along the line. Without any visible texel both ends are
  // therefore the mean colour.
  float nearest = 0, farthest = 0;
  for (const Texel& texel : block) {
    if (texel[3] == 0) continue;
    const float along = Dot({texel[0] - mean[0], texel[1] - mean[1], texel[2] - mean[2]}, line);
    nearest = std::min(nearest, along);
    farthest = std::max(farthest, along);
  }
  const auto at = [&](float along) {
    return Packed(
        {mean[0] + line[0] * along, mean[1] + line[1] * along, mean[2] + line[2] * along});
  };
  return {at(farthest), at(nearest)};
}

void AppendColors(engine::Bytes& bytes, const TexelBlock& block) {
  // Step 1: a good guess.
  auto ends = EndsOfColors(block);
  Match best = MatchColors(block, ends[0], ends[1]);

  // Step 2: move a channel of an end by one step as long as that helps.
  constexpr struct { int Shift, Highest; } Channels[] = {{11, 31}, {5, 63}, {0, 31}};
  // An accepted step lowers the error, which is a whole number and never below 0, so the loop must
  // end. It stops after a full round over both ends in which no step helped.
  for (bool isBetter = true; isBetter && best.Error > 0;) {
    isBetter = false;
    for (std::uint16_t& end : ends) {
      for (const auto& channel : Channels) {
        for (const int step : {-1, 1}) {
          const std::uint16_t before = end;
          // The shift binds tighter than the mask, so this is the channel's own value. A red of 31
          // can't go to 32: that would overflow the 16 bits, and for green or blue it would carry
          // into the next channel.
          const int value = (before >> channel.Shift & channel.Highest) + step;
          if (value < 0 || value > channel.Highest) continue;
          end = static_cast<std::uint16_t>(before + step * (1 << channel.Shift));
          const Match match = MatchColors(block, ends[0], ends[1]);
          // Equal errors count as no gain; accepting them could move an end back and forth without
          // end. The end is put back, so that it still belongs to the numbers in `best`.
          if (match.Error >= best.Error) {
            end = before;
            continue;
          }
          best = match;
          isBetter = true;
        }
      }
    }
  }
  AppendLittleEndian(bytes, ends[0]);
  AppendLittleEndian(bytes, ends[1]);
  AppendLittleEndian(bytes, best.Numbers);
}

struct OpacityMatch {
  std::uint64_t Bits = 0;  // both ends and the numbers, as they are stored
  int Error = 0;
};

OpacityMatch MatchOpacities(const TexelBlock& block, std::uint8_t first, std::uint8_t second) {
  const auto steps = Dxt5Opacities(first, second);
  // The ends take the lowest two bytes, and the numbers follow from bit 16 with three bits each:
  // 16 + 16 * 3 = 64.
  OpacityMatch match{first | std::uint64_t{second} << 8, 0};
  for (int i = 0; i < 16; ++i) {
    const auto distance = [&](std::uint8_t step) { return std::abs(block[i][3] - step); };
    const auto nearest = std::ranges::min_element(steps, {}, distance);
    match.Bits |= static_cast<std::uint64_t>(nearest - steps.begin()) << (16 + 3 * i);
    match.Error += distance(*nearest) * distance(*nearest);
  }
  return match;
}

void AppendOpacities(engine::Bytes& bytes, const TexelBlock& block) {
  // The range of all texels, and of those that are neither clear nor opaque.
  std::uint8_t least = 255, most = 0;
  // If no texel lies between, these stay crossed at 255 and 0.
  std::uint8_t leastBetween = 255, mostBetween = 0;
  for (const Texel& texel : block) {
    const std::uint8_t opacity = texel[3];
    least = std::min(least, opacity);
    most = std::max(most, opacity);
    if (opacity == 0 || opacity == 255) continue;
    leastBetween = std::min(leastBetween, opacity);
    mostBetween = std::max(mostBetween, opacity);
  }
  // Larger first: eight steps over the whole range. Smaller first: six steps, and 0 and 255.
  const OpacityMatch wide = MatchOpacities(block, most, least);
  // The min turns crossed limits into 0 and 0. Equal ends also select the table with 0 and 255, so
  // a block of only clear and opaque texels is still met exactly.
  const OpacityMatch withEnds =
      MatchOpacities(block, std::min(leastBetween, mostBetween), mostBetween);
  AppendLittleEndian(bytes, wide.Error <= withEnds.Error ? wide.Bits : withEnds.Bits);
}

}  // namespace

engine::Bytes EncodeDxt5(const Pixels& picture) {
  engine::Bytes bytes;
  // Sides are rounded up to whole blocks: 37 by 22 gives 10 * 6 blocks, 960 bytes. A side of 0
  // gives none.
  for (int top = 0; top < picture.Height; top += 4) {
    for (int left = 0; left < picture.Width; left += 4) {
      const TexelBlock block = TakeBlock(picture, left, top);
      AppendOpacities(bytes, block);
      AppendColors(bytes, block);
    }
  }
  return bytes;
}

engine::Bytes WritePvr(const PVRHeader& header, std::span<const std::uint8_t> data) {
  engine::Bytes bytes;
  // The fields go out one by one, lowest byte first, so the file depends neither on padding nor on
  // the machine's byte order. Their order is that of the format; together they take 52 bytes.
  AppendLittleEndian(bytes, header.Version);
  AppendLittleEndian(bytes, header.Flags);
  AppendLittleEndian(bytes, header.PixelFormat);
  for (const std::uint32_t number :
       {header.ColorSpace, header.ChannelType, header.Height, header.Width, header.Depth,
        header.NumSurfaces, header.NumFaces, header.MipMapCount, header.MetaDataSize})
    AppendLittleEndian(bytes, number);
  // If the header counts metadata, it has to be the front part of `data`; nothing is inserted for
  // it here.
  bytes.insert(bytes.end(), data.begin(), data.end());
  return bytes;
}

engine::Bytes WritePvr(const Pixels& picture) {
  return WritePvr({.Version = PVRHeader::HeaderVersion,
                   .PixelFormat = static_cast<std::uint32_t>(PixelFormat::DXT5),
                   .ColorSpace = 1,
                   .Height = static_cast<std::uint32_t>(picture.Height),
                   .Width = static_cast<std::uint32_t>(picture.Width),
                   .Depth = 1,
                   .NumSurfaces = 1,
                   .NumFaces = 1,
                   .MipMapCount = 1},
                  EncodeDxt5(picture));
}

}  // namespace core
