/*
 * Turns a BC7 block of 16 bytes into its 16 texels. The count of zero bits before the first 1
 * picks a row of Kinds, which gives the width of each field that follows. DecodeBc7Block reads
 * these fields through one BitReader, which only moves forward, so the order of the reads is the
 * layout of the block and must not change. At the end each texel mixes the two colours of its part
 * by its step.
 */
#include "core/util/bc7_block.h"

#include <bit>
#include <utility>

#include "core/util/little_endian.h"

namespace core {
namespace {

// Hands out a block's bits, the lowest first.
class BitReader {
 public:
  explicit BitReader(std::span<const std::uint8_t, 16> block)
      : _low(ReadLittleEndian<std::uint64_t>(block, 0)),
        _high(ReadLittleEndian<std::uint64_t>(block, 8)) {}

  // The mask is made from a 32-bit 1, so count must stay below 32; the widest field here has 8
  // bits. What leaves the low half is filled up from the high one.
  int Take(int count) {
    // Without this, _high would be shifted by 64 below, which is undefined.
    if (count == 0) return 0;
    const int bits = static_cast<int>(_low & ((1u << count) - 1));
    _low = _low >> count | _high << (64 - count);
    _high >>= count;
    return bits;
  }

 private:
  std::uint64_t _low, _high;
};

// The widths of the fields of one kind. In each row of Kinds they add up to the 128 bits of a
// block: the first has 1 bit for its number, 4 for the partition, 72 for colours, 6 last bits and
// 16 * 3 - 3 = 45 for steps.
struct Kind {
  int Parts;  // each with two colours of its own, and the steps between them
  int PartitionBits, RotationBits, ChoiceBits;
  int ColorBits, OpacityBits;
  bool HasOwnLastBits, HasSharedLastBits;  // of all channels of a colour, or of both of a part
  int StepBits, SecondStepBits;
};

constexpr Kind Kinds[8] = {
    {3, 4, 0, 0, 4, 0, true, false, 3, 0},  {2, 6, 0, 0, 6, 0, false, true, 3, 0},
    {3, 6, 0, 0, 5, 0, false, false, 2, 0}, {2, 6, 0, 0, 7, 0, true, false, 2, 0},
    {1, 0, 2, 1, 5, 6, false, false, 2, 3}, {1, 0, 2, 0, 7, 8, false, false, 2, 2},
    {1, 0, 0, 0, 7, 7, true, false, 4, 0},  {2, 6, 0, 0, 5, 5, true, false, 2, 0}};

// Which of two parts a texel belongs to, a bit each.
constexpr std::uint16_t TwoParts[64] = {
    0xCCCC, 0x8888, 0xEEEE, 0xECC8, 0xC880, 0xFEEC, 0xFEC8, 0xEC80, 0xC800, 0xFFEC, 0xFE80,
    0xE800, 0xFFE8, 0xFF00, 0xFFF0, 0xF000, 0xF710, 0x008E, 0x7100, 0x08CE, 0x008C, 0x7310,
    0x3100, 0x8CCE, 0x088C, 0x3110, 0x6666, 0x366C, 0x17E8, 0x0FF0, 0x718E, 0x399C, 0xAAAA,
    0xF0F0, 0x5A5A, 0x33CC, 0x3C3C, 0x55AA, 0x9696, 0xA55A, 0x73CE, 0x13C8, 0x324C, 0x3BDC,
    0x6996, 0xC33C, 0x9966, 0x0660, 0x0272, 0x04E4, 0x4E40, 0x2720, 0xC936, 0x936C, 0x39C6,
    0x639C, 0x9336, 0x9CC6, 0x817E, 0xE718, 0xCCF0, 0x0FCC, 0x7744, 0xEE22};

// And of three, two bits each.
constexpr std::uint32_t ThreeParts[64] = {
    0xAA685050, 0x6A5A5040, 0x5A5A4200, 0x5450A0A8, 0xA5A50000, 0xA0A05050, 0x5555A0A0, 0x5A5A5050,
    0xAA550000, 0xAA555500, 0xAAAA5500, 0x90909090, 0x94949494, 0xA4A4A4A4, 0xA9A59450, 0x2A0A4250,
    0xA5945040, 0x0A425054, 0xA5A5A500, 0x55A0A0A0, 0xA8A85454, 0x6A6A4040, 0xA4A45000, 0x1A1A0500,
    0x0050A4A4, 0xAAA59090, 0x14696914, 0x69691400, 0xA08585A0, 0xAA821414, 0x50A4A450, 0x6A5A0200,
    0xA9A58000, 0x5090A0A8, 0xA8A09050, 0x24242424, 0x00AA5500, 0x24924924, 0x24499224, 0x50A50A50,
    0x500AA550, 0xAAAA4444, 0x66660000, 0xA5A0A5A0, 0x50A050A0, 0x69286928, 0x44AAAA44, 0x66666600,
    0xAA444444, 0x54A854A8, 0x95809580, 0x96969600, 0xA85454A8, 0x80959580, 0xAA141414, 0x96960000,
    0xAAAA1414, 0xA05050A0, 0xA0A5A5A0, 0x96000000, 0x40804080, 0xA9A8A9A8, 0xAAAAAA44, 0x2A4A5254};

// The texel of each part whose step has one bit less, since its highest is always 0. That of the
// first part is 0.
constexpr std::uint8_t SecondOfTwo[64] = {
    15, 15, 15, 15, 15, 15, 15, 15, 15, 15, 15, 15, 15, 15, 15, 15, 15, 2,  8, 2, 2, 8,
    8,  15, 2,  8,  2,  2,  8,  8,  2,  2,  15, 15, 6,  8,  2,  8,  15, 15, 2, 8, 2, 2,
    2,  15, 15, 6,  6,  2,  6,  8,  15, 15, 2,  2,  15, 15, 15, 15, 15, 2,  2, 15};
constexpr std::uint8_t SecondOfThree[64] = {
    3,  3,  15, 15, 8, 3,  15, 15, 8,  8,  6, 6,  6, 5,  3, 3,  3,  3,  8,  15, 3,  3,
    6,  10, 5,  8,  8, 6,  8,  5,  15, 15, 8, 15, 3, 5,  6, 10, 8,  15, 15, 3,  15, 5,
    15, 15, 15, 15, 3, 15, 5,  5,  5,  8,  5, 10, 5, 10, 8, 13, 15, 12, 3,  3};
constexpr std::uint8_t ThirdOfThree[64] = {
    15, 8, 8, 3,  15, 15, 3,  8,  15, 15, 15, 15, 15, 15, 15, 8,  15, 8,  15, 3,  15, 8,
    15, 8, 3, 15, 6,  10, 15, 15, 10, 8,  15, 3,  15, 10, 10, 8,  9,  10, 6,  15, 8,  15,
    3,  6, 6, 8,  15, 3,  15, 15, 15, 15, 15, 15, 15, 15, 15, 15, 3,  15, 15, 8};

// The first texel has the lowest bits. 0xCCCC has the upper two of each four bits set, so texels 2
// and 3 of each row belong to the second part.
int PartOf(int parts, int partition, int texel) {
  if (parts == 2) return TwoParts[partition] >> texel & 1;
  if (parts == 3) return static_cast<int>(ThreeParts[partition] >> (2 * texel) & 3);
  return 0;
}

// Decides how many bits the reader takes for a step, so a wrong answer for one texel would shift
// all the steps after it.
bool HasShortStep(int parts, int partition, int texel) {
  if (texel == 0) return true;
  if (parts == 2) return texel == SecondOfTwo[partition];
  return parts == 3 && (texel == SecondOfThree[partition] || texel == ThirdOfThree[partition]);
}

// Mixes in 64ths, where adding 32 rounds to the nearest. Step 1 of 2 bits has weight 21, so
// between 0 and 255 it gives (255 * 21 + 32) >> 6 = 84. The table begins at 2 bits, hence stepBits
// - 2.
std::uint8_t ColorAtStep(int first, int second, int step, int stepBits) {
  constexpr int Weights[3][16] = {{0, 21, 43, 64},
                                  {0, 9, 18, 27, 37, 46, 55, 64},
                                  {0, 4, 9, 13, 17, 21, 26, 30, 34, 38, 43, 47, 51, 55, 60, 64}};
  const int weight = Weights[stepBits - 2][step];
  return ToChannel((first * (64 - weight) + second * weight + 32) >> 6);
}

// Two colours for each part. The highest bits of a channel fill the gap below the lowest.
std::array<Texel, 6> ReadColors(const Kind& kind, BitReader& bits) {
  const int count = 2 * kind.Parts;
  std::array<std::array<int, 4>, 6> stored{};
  // The block holds the first channel of all colours, then the second, and so on. The last bits
  // come after all of them, so the values have to be kept until those are read.
  for (int channel = 0; channel < 4; ++channel)
    for (int i = 0; i < count; ++i)
      stored[i][channel] = bits.Take(channel < 3 ? kind.ColorBits : kind.OpacityBits);

  const bool hasLastBits = kind.HasOwnLastBits || kind.HasSharedLastBits;
  int lastBit = 0;
  std::array<Texel, 6> colors{};
  for (int i = 0; i < count; ++i) {
    // A shared bit is read at the first colour of a part and still stands in lastBit for the
    // second.
    if (kind.HasOwnLastBits || (kind.HasSharedLastBits && i % 2 == 0)) lastBit = bits.Take(1);
    for (int channel = 0; channel < 4; ++channel) {
      int width = channel < 3 ? kind.ColorBits : kind.OpacityBits, value = stored[i][channel];
      // Only the opacity can have no bits; such a kind is opaque.
      if (width == 0) {
        colors[i][channel] = 255;
        continue;
      }
      if (hasLastBits) {
        value = value << 1 | lastBit;
        ++width;
      }
      // The width is 5 to 8 here, so neither shift is negative. The five bits 10110 (22) become
      // 176 | 5 = 181, and eight bits stay as they are.
      colors[i][channel] = ToChannel(value << (8 - width) | value >> (2 * width - 8));
    }
  }
  return colors;
}

}  // namespace

TexelBlock DecodeBc7Block(std::span<const std::uint8_t, 16> block) {
  TexelBlock texels{};
  // Eight zero bits would count as kind 8, one past the end of Kinds, so such a block leaves all
  // channels 0.
  if (block[0] == 0) return texels;  // no kind at all
  const int number = std::countr_zero(block[0]);
  const Kind& kind = Kinds[number];
  BitReader bits(block);
  // Skips the zeros and the 1 that ends them: 0x40 as the first byte means kind 6 and uses up 7
  // bits.
  bits.Take(number + 1);
  const int partition = bits.Take(kind.PartitionBits);
  const int rotation = bits.Take(kind.RotationBits);
  // A kind without this bit reads 0, so if it has second steps they go to the opacity.
  const bool hasColorTheSecondSteps = bits.Take(kind.ChoiceBits) == 1;
  const std::array<Texel, 6> colors = ReadColors(kind, bits);

  std::array<int, 16> steps{}, secondSteps{};
  for (int i = 0; i < 16; ++i)
    steps[i] = bits.Take(kind.StepBits - HasShortStep(kind.Parts, partition, i));
  // The kinds with second steps have a single part, so only texel 0 is a bit short.
  if (kind.SecondStepBits > 0)
    for (int i = 0; i < 16; ++i) secondSteps[i] = bits.Take(kind.SecondStepBits - (i == 0));

  for (int i = 0; i < 16; ++i) {
    const int part = PartOf(kind.Parts, partition, i);
    const Texel &first = colors[2 * part], &second = colors[2 * part + 1];
    for (int channel = 0; channel < 4; ++channel) {
      const bool isSecond = kind.SecondStepBits > 0 && (channel < 3) == hasColorTheSecondSteps;
      texels[i][channel] =
          ColorAtStep(first[channel], second[channel], isSecond ? secondSteps[i] : steps[i],
                      isSecond ? kind.SecondStepBits : kind.StepBits);
    }
    // The opacity may have changed places with a colour that needs finer steps.
    if (rotation > 0) std::swap(texels[i][3], texels[i][rotation - 1]);
  }
  return texels;
}

}  // namespace core
