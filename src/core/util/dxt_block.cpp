/*
 * Turns compressed blocks of 4 by 4 texels into plain ones. The colour forms build a table of four
 * colours from two 16-bit ones, and Painted picks from it with two bits a texel. Opacity and the
 * channels of BC4 and BC5 go through PaintInSteps, which picks from eight steps with three bits a
 * texel. In DXT3 and DXT5 the first eight bytes hold the opacity and the last eight the colours,
 * so the colours are painted first and their opacity of 255 is then overwritten.
 */
#include "core/util/dxt_block.h"

#include "core/util/little_endian.h"

namespace core {
namespace {

// Five, six and five bits for red, green and blue.
Texel Unpacked(std::uint16_t color) {
  // The highest bits are repeated at the bottom so that the full range is reached: a red of 31
  // becomes 248 | 7 = 255, and 0 stays 0.
  const int red = color >> 11, green = (color >> 5) & 63, blue = color & 31;
  return {ToChannel(red << 3 | red >> 2), ToChannel(green << 2 | green >> 4),
          ToChannel(blue << 3 | blue >> 2), 255};
}

Texel Between(const Texel& a, int partsOfA, const Texel& b, int partsOfB) {
  Texel mixed{0, 0, 0, 255};
  // Opacity is left at 255. The division rounds down: 255 and 0 mixed two to one give 170.
  for (int i = 0; i < 3; ++i)
    mixed[i] = ToChannel((a[i] * partsOfA + b[i] * partsOfB) / (partsOfA + partsOfB));
  return mixed;
}

TexelBlock Painted(std::span<const std::uint8_t> block, const std::array<Texel, 4>& colors) {
  const auto numbers = ReadLittleEndian<std::uint32_t>(block, 4);
  TexelBlock texels;
  // The shift binds tighter than the mask, so texel 5 takes bits 10 and 11.
  for (int i = 0; i < 16; ++i) texels[i] = colors[numbers >> (2 * i) & 3];
  return texels;
}

TexelBlock PaintedInFourColors(std::span<const std::uint8_t> block) {
  return Painted(block, Dxt5Colors(ReadLittleEndian<std::uint16_t>(block, 0),
                                   ReadLittleEndian<std::uint16_t>(block, 2)));
}

void PaintInSteps(TexelBlock& texels, int channel, std::span<const std::uint8_t, 8> block) {
  const auto steps = Dxt5Opacities(block[0], block[1]);
  // Drops the two end values and leaves 48 bits, three for each texel.
  const std::uint64_t numbers = ReadLittleEndian<std::uint64_t>(block, 0) >> 16;
  for (int i = 0; i < 16; ++i) texels[i][channel] = steps[numbers >> (3 * i) & 7];
}

}  // namespace

std::array<Texel, 4> Dxt5Colors(std::uint16_t first, std::uint16_t second) {
  const Texel a = Unpacked(first), b = Unpacked(second);
  return {a, b, Between(a, 2, b, 1), Between(a, 1, b, 2)};
}

std::array<std::uint8_t, 8> Dxt5Opacities(std::uint8_t first, std::uint8_t second) {
  std::array<std::uint8_t, 8> steps{first, second, 0, 0, 0, 0, 0, 255};
  // The order of the two says whether the ends 0 and 255 are among the steps.
  const int between = first > second ? 6 : 4;
  // With 70 and 0 there are six steps between, 60 down to 10. With 0 and 50 there are four, 10 to
  // 40, and the last two places keep 0 and 255.
  for (int i = 1; i <= between; ++i)
    steps[i + 1] = ToChannel((first * (between + 1 - i) + second * i) / (between + 1));
  return steps;
}

TexelBlock DecodeDxt1Block(std::span<const std::uint8_t, 8> block) {
  const auto first = ReadLittleEndian<std::uint16_t>(block, 0);
  const auto second = ReadLittleEndian<std::uint16_t>(block, 2);
  // Equal colours also take the second way, where number 2 is the even mix and number 3 a clear
  // texel.
  if (first > second) return PaintedInFourColors(block);
  const Texel a = Unpacked(first), b = Unpacked(second);
  return Painted(block, {a, b, Between(a, 1, b, 1), Texel{0, 0, 0, 0}});
}

TexelBlock DecodeDxt3Block(std::span<const std::uint8_t, 16> block) {
  TexelBlock texels = PaintedInFourColors(block.last<8>());
  const auto opacities = ReadLittleEndian<std::uint64_t>(block, 0);
  // Spreads 0 to 15 over 0 to 255, as 15 * 17 = 255.
  for (int i = 0; i < 16; ++i) texels[i][3] = ToChannel((opacities >> (4 * i) & 15) * 17);
  return texels;
}

TexelBlock DecodeDxt5Block(std::span<const std::uint8_t, 16> block) {
  TexelBlock texels = PaintedInFourColors(block.last<8>());
  PaintInSteps(texels, 3, block.first<8>());
  return texels;
}

TexelBlock DecodeBc4Block(std::span<const std::uint8_t, 8> block) {
  TexelBlock texels;
  texels.fill({0, 0, 0, 255});
  PaintInSteps(texels, 0, block);
  return texels;
}

TexelBlock DecodeBc5Block(std::span<const std::uint8_t, 16> block) {
  TexelBlock texels = DecodeBc4Block(block.first<8>());
  PaintInSteps(texels, 1, block.last<8>());
  return texels;
}

}  // namespace core
