#include "core/util/pvrtc_decoder.h"

#include <algorithm>
#include <array>
#include <bit>
#include <vector>

#include "core/util/little_endian.h"

namespace core {
namespace {

constexpr int BlockHeight = 4;
constexpr std::size_t BlockBytes = 8;

// How much of the second picture a pixel shows, in eighths; one more value also makes it clear.
constexpr std::uint8_t HalfAndClear = 12;

using Channels = std::array<int, 4>;  // five bits for red, green and blue, four for opacity

// The colour of the first picture has one bit less for blue than the second one's.
Channels Unpacked(std::uint32_t color, int blueBits) {
  const auto field = [&](int low, int bits) {
    return static_cast<int>(color >> low & ((1u << bits) - 1));
  };
  // Fields that are too short repeat their highest bits.
  const auto widened = [](int value, int bits) {
    return value << (5 - bits) | value >> (2 * bits - 5);
  };
  const bool isOpaque = color >> 15;
  const int low = 5 - blueBits;
  if (isOpaque) return {field(10, 5), field(5, 5), widened(field(low, blueBits), blueBits), 15};
  return {widened(field(8, 4), 4), widened(field(4, 4), 4),
          widened(field(low, blueBits - 1), blueBits - 1), field(12, 3) << 1};
}

class Decoder {
 public:
  Decoder(PvrtcForm form, int width, int height, std::span<const std::uint8_t> data)
      : _data(data),
        _isTwoBits(form == PvrtcForm::TwoBits),
        _blockWidth(_isTwoBits ? 8 : 4),
        _columns(std::max(2, width / _blockWidth)),
        _rows(std::max(2, height / BlockHeight)) {}

  Pixels Decode(int width, int height) {
    ReadBlocks();
    if (_isTwoBits) FillGaps();
    Pixels pixels{width, height, engine::Bytes(std::size_t{4} * width * height)};
    for (int y = 0; y < height; ++y)
      for (int x = 0; x < width; ++x) Mix(x, y, &pixels.Rgba[std::size_t{4} * (y * width + x)]);
    return pixels;
  }

 private:
  // Where the mixes of every other pixel are left out, they come from these neighbours.
  enum class Gaps : std::uint8_t { None, FromAllSides, FromTheSides, FromAboveAndBelow };
  struct Block {
    Channels First, Second;
    Gaps Missing = Gaps::None;
  };

  int Width() const { return _columns * _blockWidth; }
  int Height() const { return _rows * BlockHeight; }
  // The picture repeats beyond its edges.
  const Block& BlockAt(int column, int row) const {
    return _blocks[(row & (_rows - 1)) * _columns + (column & (_columns - 1))];
  }
  std::uint8_t& MixAt(int x, int y) {
    return _mixes[static_cast<std::size_t>(y & (Height() - 1)) * Width() + (x & (Width() - 1))];
  }

  // Blocks lie in the order of a Z that is made of smaller ones; a longer side goes on in a row.
  std::size_t Place(int column, int row) const {
    const int square = std::min(_columns, _rows);
    std::size_t place = 0;
    int shift = 0;
    for (int bit = 1; bit < square; bit <<= 1, ++shift) {
      place |= static_cast<std::size_t>(row & bit) << shift;
      place |= static_cast<std::size_t>(column & bit) << (shift + 1);
    }
    const int rest = (_columns > _rows ? column : row) >> shift;
    return place | static_cast<std::size_t>(rest) << (2 * shift);
  }

  void ReadBlocks() {
    _blocks.resize(static_cast<std::size_t>(_columns) * _rows);
    _mixes.resize(static_cast<std::size_t>(Width()) * Height());
    for (int row = 0; row < _rows; ++row) {
      for (int column = 0; column < _columns; ++column) {
        const std::size_t offset = Place(column, row) * BlockBytes;
        const auto mixes = ReadLittleEndian<std::uint32_t>(_data, offset);
        const auto colors = ReadLittleEndian<std::uint32_t>(_data, offset + 4);
        Block& block = _blocks[static_cast<std::size_t>(row) * _columns + column];
        block.First = Unpacked(colors & 0xFFFF, 4);
        block.Second = Unpacked(colors >> 16, 5);
        const bool isSecondMode = colors & 1;
        if (!_isTwoBits)
          ReadMixes(column, row, mixes, isSecondMode);
        else if (isSecondMode)
          block.Missing = ReadEveryOtherMix(column, row, mixes);
        else
          ReadOneBitMixes(column, row, mixes);
      }
    }
  }

  static constexpr std::uint8_t Eighths[4] = {0, 3, 5, 8};

  void ReadMixes(int column, int row, std::uint32_t mixes, bool hasClearTexels) {
    constexpr std::uint8_t WithClear[4] = {0, 4, HalfAndClear, 8};
    for (int i = 0; i < 16; ++i, mixes >>= 2)
      MixAt(column * 4 + i % 4, row * 4 + i / 4) =
          (hasClearTexels ? WithClear : Eighths)[mixes & 3];
  }

  void ReadOneBitMixes(int column, int row, std::uint32_t mixes) {
    for (int i = 0; i < 32; ++i, mixes >>= 1)
      MixAt(column * 8 + i % 8, row * 4 + i / 8) = mixes & 1 ? 8 : 0;
  }

  // Two bits for every other pixel, like the black fields of a chessboard. The lower bits of the
  // first and of the middle one may say where the white fields come from instead.
  Gaps ReadEveryOtherMix(int column, int row, std::uint32_t mixes) {
    constexpr std::uint32_t First = 1, Middle = 1u << 20;
    Gaps missing = Gaps::FromAllSides;
    const auto doubleUpperBit = [&](std::uint32_t lower) {
      mixes = mixes & lower << 1 ? mixes | lower : mixes & ~lower;
    };
    if (mixes & First) {
      missing = mixes & Middle ? Gaps::FromAboveAndBelow : Gaps::FromTheSides;
      doubleUpperBit(Middle);
    }
    doubleUpperBit(First);
    for (int i = 0; i < 32; ++i) {
      const int x = i % 8, y = i / 8;
      if ((x ^ y) & 1) continue;
      MixAt(column * 8 + x, row * 4 + y) = Eighths[mixes & 3];
      mixes >>= 2;
    }
    return missing;
  }

  void FillGaps() {
    for (int y = 0; y < Height(); ++y) {
      for (int x = 1 - y % 2; x < Width(); x += 2) {
        const int sides = MixAt(x - 1, y) + MixAt(x + 1, y);
        const int aboveAndBelow = MixAt(x, y - 1) + MixAt(x, y + 1);
        switch (BlockAt(x / _blockWidth, y / BlockHeight).Missing) {
          case Gaps::None:
            break;
          case Gaps::FromAllSides:
            MixAt(x, y) = (sides + aboveAndBelow + 2) / 4;
            break;
          case Gaps::FromTheSides:
            MixAt(x, y) = (sides + 1) / 2;
            break;
          case Gaps::FromAboveAndBelow:
            MixAt(x, y) = (aboveAndBelow + 1) / 2;
            break;
        }
      }
    }
  }

  // One pixel of both pictures, each blended from the four blocks whose middles are around it.
  void Mix(int x, int y, std::uint8_t* rgba) {
    const int fromMiddleX = x + _blockWidth / 2, fromMiddleY = y + BlockHeight / 2;
    const int column = fromMiddleX / _blockWidth - 1, row = fromMiddleY / BlockHeight - 1;
    const int right = fromMiddleX % _blockWidth, below = fromMiddleY % BlockHeight;
    const int left = _blockWidth - right, above = BlockHeight - below;
    const Block& a = BlockAt(column, row);
    const Block& b = BlockAt(column + 1, row);
    const Block& c = BlockAt(column, row + 1);
    const Block& d = BlockAt(column + 1, row + 1);
    const auto blended = [&](Channels Block::*picture, int channel) {
      const int sum = ((a.*picture)[channel] * left + (b.*picture)[channel] * right) * above +
                      ((c.*picture)[channel] * left + (d.*picture)[channel] * right) * below;
      // To eight bits: the weights make up 16 or 32, and the highest bits fill the gap.
      const int scaled = _isTwoBits ? sum : 2 * sum;
      return channel < 3 ? (scaled >> 2) + (scaled >> 7) : (scaled >> 1) + (scaled >> 5);
    };
    const int mix = MixAt(x, y);
    const int second = mix == HalfAndClear ? 4 : mix;
    for (int i = 0; i < 4; ++i)
      rgba[i] = static_cast<std::uint8_t>(
          (blended(&Block::First, i) * (8 - second) + blended(&Block::Second, i) * second) / 8);
    if (mix == HalfAndClear) rgba[3] = 0;
  }

  std::span<const std::uint8_t> _data;
  bool _isTwoBits;
  int _blockWidth;
  int _columns, _rows;
  std::vector<Block> _blocks;
  std::vector<std::uint8_t> _mixes;  // one for each pixel
};

}  // namespace

std::size_t PvrtcSize(PvrtcForm form, int width, int height) {
  if (width < 1 || height < 1) return 0;
  if (!std::has_single_bit(unsigned(width)) || !std::has_single_bit(unsigned(height))) return 0;
  // Small pictures still take two blocks each way.
  const std::size_t columns = std::max(2, width / (form == PvrtcForm::TwoBits ? 8 : 4));
  const std::size_t rows = std::max(2, height / BlockHeight);
  return columns * rows * BlockBytes;
}

Pixels DecodePvrtc(PvrtcForm form, int width, int height, std::span<const std::uint8_t> data) {
  return Decoder(form, width, height, data).Decode(width, height);
}

}  // namespace core
