#include "core/util/etc_block.h"

namespace core {
namespace {

// A block is one number, highest byte first; its fields are named by their highest and lowest bit.
struct Bits {
  std::uint64_t Value = 0;

  explicit Bits(std::span<const std::uint8_t, 8> bytes) {
    for (const std::uint8_t byte : bytes) Value = Value << 8 | byte;
  }
  int operator()(int high, int low) const {
    return static_cast<int>(Value >> low & ((std::uint64_t{1} << (high - low + 1)) - 1));
  }
  int operator()(int bit) const { return (*this)(bit, bit); }
  // Which of its four shades a texel has; texels are counted down the columns.
  int Shade(int x, int y) const { return (*this)(16 + 4 * x + y) << 1 | (*this)(4 * x + y); }
};

using Rgb = std::array<int, 3>;

// A colour of 4, 5, 6 or 7 bits a channel as one of 8: the highest bits fill the gap.
int Widened(int value, int bits) { return value << (8 - bits) | value >> (2 * bits - 8); }
Rgb Widened(const Rgb& color, int bits) {
  return {Widened(color[0], bits), Widened(color[1], bits), Widened(color[2], bits)};
}

Texel Lighter(const Rgb& color, int by) {
  return {ToChannel(color[0] + by), ToChannel(color[1] + by), ToChannel(color[2] + by), 255};
}

constexpr Texel ClearTexel{0, 0, 0, 0};

// Two halves with a colour and a table of shades each.
TexelBlock DecodeHalves(const Bits& bits, const std::array<Rgb, 2>& colors, bool hasClearTexels) {
  constexpr int Steps[8][2] = {{2, 8},   {5, 17},  {9, 29},   {13, 42},
                               {18, 60}, {24, 80}, {33, 106}, {47, 183}};
  const int tables[2] = {bits(39, 37), bits(36, 34)};
  const bool areHalvesStacked = bits(32);
  TexelBlock texels;
  for (int y = 0; y < 4; ++y) {
    for (int x = 0; x < 4; ++x) {
      const int half = (areHalvesStacked ? y : x) / 2;
      const int* steps = Steps[tables[half]];
      const int smallStep = hasClearTexels ? 0 : steps[0];
      const int shades[4] = {smallStep, steps[1], -smallStep, -steps[1]};
      const int shade = bits.Shade(x, y);
      texels[4 * y + x] =
          hasClearTexels && shade == 2 ? ClearTexel : Lighter(colors[half], shades[shade]);
    }
  }
  return texels;
}

TexelBlock Painted(const Bits& bits, const std::array<Texel, 4>& colors, bool hasClearTexels) {
  TexelBlock texels;
  for (int y = 0; y < 4; ++y) {
    for (int x = 0; x < 4; ++x) {
      const int shade = bits.Shade(x, y);
      texels[4 * y + x] = hasClearTexels && shade == 2 ? ClearTexel : colors[shade];
    }
  }
  return texels;
}

constexpr int Distances[8] = {3, 6, 11, 16, 23, 32, 41, 64};

// One colour alone, the other in three shades.
TexelBlock DecodeOneAndThree(const Bits& bits, bool hasClearTexels) {
  const Rgb alone = Widened({bits(60, 59) << 2 | bits(57, 56), bits(55, 52), bits(51, 48)}, 4);
  const Rgb shaded = Widened({bits(47, 44), bits(43, 40), bits(39, 36)}, 4);
  const int distance = Distances[bits(35, 34) << 1 | bits(32)];
  return Painted(bits,
                 {Lighter(alone, 0), Lighter(shaded, distance), Lighter(shaded, 0),
                  Lighter(shaded, -distance)},
                 hasClearTexels);
}

// Both colours in two shades.
TexelBlock DecodeTwoAndTwo(const Bits& bits, bool hasClearTexels) {
  const Rgb first{bits(62, 59), bits(58, 56) << 1 | bits(52), bits(51) << 3 | bits(49, 47)};
  const Rgb second{bits(46, 43), bits(42, 39), bits(38, 35)};
  // The order of the colours holds the last bit of the distance.
  const int distance = Distances[bits(34) << 2 | bits(32) << 1 | (first >= second)];
  const Rgb a = Widened(first, 4), b = Widened(second, 4);
  return Painted(
      bits,
      {Lighter(a, distance), Lighter(a, -distance), Lighter(b, distance), Lighter(b, -distance)},
      hasClearTexels);
}

// A gradient between the colours of three corners.
TexelBlock DecodeGradient(const Bits& bits) {
  const auto color = [](int red, int green, int blue) {
    return Rgb{Widened(red, 6), Widened(green, 7), Widened(blue, 6)};
  };
  const Rgb origin = color(bits(62, 57), bits(56) << 6 | bits(54, 49),
                           bits(48) << 5 | bits(44, 43) << 3 | bits(41, 39));
  const Rgb right = color(bits(38, 34) << 1 | bits(32), bits(31, 25), bits(24, 19));
  const Rgb below = color(bits(18, 13), bits(12, 6), bits(5, 0));
  TexelBlock texels;
  for (int y = 0; y < 4; ++y) {
    for (int x = 0; x < 4; ++x) {
      Texel& texel = texels[4 * y + x] = {0, 0, 0, 255};
      for (int i = 0; i < 3; ++i)
        texel[i] = ToChannel(
            (x * (right[i] - origin[i]) + y * (below[i] - origin[i]) + 4 * origin[i] + 2) >> 2);
    }
  }
  return texels;
}

TexelBlock Decode(const Bits& bits, bool isClearable) {
  // One bit tells two full colours from a colour and a difference; clearable blocks always have a
  // difference, and the bit says whether all texels are opaque.
  const bool hasClearTexels = isClearable && !bits(33);
  if (!isClearable && !bits(33)) {
    const Rgb first{bits(63, 60), bits(55, 52), bits(47, 44)};
    const Rgb second{bits(59, 56), bits(51, 48), bits(43, 40)};
    return DecodeHalves(bits, {Widened(first, 4), Widened(second, 4)}, false);
  }
  const auto difference = [&](int high, int low) { return (bits(high, low) ^ 4) - 4; };
  const Rgb first{bits(63, 59), bits(55, 51), bits(47, 43)};
  const Rgb second{first[0] + difference(58, 56), first[1] + difference(50, 48),
                   first[2] + difference(42, 40)};
  // A difference that leads out of the range stands for one of the newer kinds of block.
  const auto isOutside = [](int channel) { return channel < 0 || channel > 31; };
  if (isOutside(second[0])) return DecodeOneAndThree(bits, hasClearTexels);
  if (isOutside(second[1])) return DecodeTwoAndTwo(bits, hasClearTexels);
  if (isOutside(second[2])) return DecodeGradient(bits);
  return DecodeHalves(bits, {Widened(first, 5), Widened(second, 5)}, hasClearTexels);
}

}  // namespace

TexelBlock DecodeEtc2Block(std::span<const std::uint8_t, 8> block) {
  return Decode(Bits(block), false);
}

TexelBlock DecodeEtc2ClearableBlock(std::span<const std::uint8_t, 8> block) {
  return Decode(Bits(block), true);
}

TexelBlock DecodeEtc2AlphaBlock(std::span<const std::uint8_t, 16> block) {
  constexpr int Steps[16][8] = {{-3, -6, -9, -15, 2, 5, 8, 14}, {-3, -7, -10, -13, 2, 6, 9, 12},
                                {-2, -5, -8, -13, 1, 4, 7, 12}, {-2, -4, -6, -13, 1, 3, 5, 12},
                                {-3, -6, -8, -12, 2, 5, 7, 11}, {-3, -7, -9, -11, 2, 6, 8, 10},
                                {-4, -7, -8, -11, 3, 6, 7, 10}, {-3, -5, -8, -11, 2, 4, 7, 10},
                                {-2, -6, -8, -10, 1, 5, 7, 9},  {-2, -5, -8, -10, 1, 4, 7, 9},
                                {-2, -4, -8, -10, 1, 3, 7, 9},  {-2, -5, -7, -10, 1, 4, 6, 9},
                                {-3, -4, -7, -10, 2, 3, 6, 9},  {-1, -2, -3, -10, 0, 1, 2, 9},
                                {-4, -6, -8, -9, 3, 5, 7, 8},   {-3, -5, -7, -9, 2, 4, 6, 8}};
  TexelBlock texels = DecodeEtc2Block(block.last<8>());
  const Bits bits(block.first<8>());
  const int base = bits(63, 56), factor = bits(55, 52);
  for (int y = 0; y < 4; ++y) {
    for (int x = 0; x < 4; ++x) {
      const int lowestBit = 45 - 3 * (4 * x + y);
      const int step = Steps[bits(51, 48)][bits(lowestBit + 2, lowestBit)];
      texels[4 * y + x][3] = ToChannel(base + step * factor);
    }
  }
  return texels;
}

}  // namespace core
