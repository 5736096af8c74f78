/*
 * Turns the compressed texels of a PVR picture into plain RGBA bytes. LoadIntoTexture checks
 * validity, format and size in that order, then picks one of three ways: separate blocks through a
 * table of decoders, ASTC, or PVRTC. The block decoders read without checking bounds, so they
 * depend on HasAllLevels having compared the promised size with the data. Just the largest level
 * is decoded, though all levels are counted.
 */
#include "core/util/texture_decoder.h"

#include <algorithm>
#include <bit>
#include <cstring>

#include "core/util/astc_decoder.h"
#include "core/util/bc7_block.h"
#include "core/util/dxt_block.h"
#include "core/util/etc_block.h"
#include "core/util/pvrtc_decoder.h"
#include "engine/base/type_info.h"

namespace core {
namespace {

// Also bounds the memory: 8192 by 8192 texels of four bytes are 256 MiB.
constexpr std::uint32_t LongestSide = 8192;

// YUY2: the brightness of two neighbours, and the hue that they share.
TexelBlock DecodePair(std::span<const std::uint8_t, 4> pair) {
  // The bytes are brightness, blue difference, brightness, red difference; 128 stands for no
  // colour.
  const int blue = pair[1] - 128, red = pair[3] - 128;
  const auto texel = [&](int brightness) {
    // Fixed-point numbers in 256ths, with 128 added for rounding. Brightness 16 gives 0, and 235
    // gives (298 * 219 + 128) >> 8 = 255.
    const int light = 298 * (brightness - 16) + 128;
    return Texel{ToChannel((light + 409 * red) >> 8),
                 ToChannel((light - 100 * blue - 208 * red) >> 8),
                 ToChannel((light + 516 * blue) >> 8), 255};
  };
  // The other 14 texels stay zero. The size of 2 by 1 given for this format keeps them out of the
  // picture.
  return {texel(pair[0]), texel(pair[2])};
}

struct BlockFormat {
  std::size_t BlockBytes;
  int Width, Height;
  TexelBlock (*Decode)(const std::uint8_t* block);
};

// Wraps a decoder that takes a span of fixed length into a plain function pointer, so that formats
// with different block sizes fit one table.
template <std::size_t Bytes, TexelBlock (*Function)(std::span<const std::uint8_t, Bytes>),
          int Width = 4, int Height = 4>
constexpr BlockFormat Blocks{Bytes, Width, Height, [](const std::uint8_t* block) {
                               return Function(std::span<const std::uint8_t, Bytes>(block, Bytes));
                             }};

// How a format that consists of separate blocks is decoded; null for all others.
const BlockFormat* FindBlockFormat(PixelFormat format) {
  switch (format) {
    // ETC2 extends ETC1, so one decoder reads both.
    case PixelFormat::ETC1:
    case PixelFormat::ETC2_RGB:
      return &Blocks<8, DecodeEtc2Block>;
    case PixelFormat::ETC2_RGBA:
      return &Blocks<16, DecodeEtc2AlphaBlock>;
    case PixelFormat::ETC2_RGB_A1:
      return &Blocks<8, DecodeEtc2ClearableBlock>;
    case PixelFormat::DXT1:
      return &Blocks<8, DecodeDxt1Block>;
    case PixelFormat::DXT3:
      return &Blocks<16, DecodeDxt3Block>;
    case PixelFormat::DXT5:
      return &Blocks<16, DecodeDxt5Block>;
    case PixelFormat::BC4:
      return &Blocks<8, DecodeBc4Block>;
    case PixelFormat::BC5:
      return &Blocks<16, DecodeBc5Block>;
    case PixelFormat::BC7:
      return &Blocks<16, DecodeBc7Block>;
    case PixelFormat::YUY2:
      return &Blocks<4, DecodePair, 2, 1>;
    default:
      return nullptr;
  }
}

std::optional<PvrtcForm> FindPvrtcForm(PixelFormat format) {
  switch (format) {
    case PixelFormat::PVRTC_2bpp_RGB:
    case PixelFormat::PVRTC_2bpp_RGBA:
      return PvrtcForm::TwoBits;
    case PixelFormat::PVRTC_4bpp_RGB:
    case PixelFormat::PVRTC_4bpp_RGBA:
      return PvrtcForm::FourBits;
    default:
      return std::nullopt;
  }
}

// The side of a square of texels in the ASTC formats; 0 for all others.
int FindAstcSide(PixelFormat format) {
  switch (format) {
    case PixelFormat::ASTC_4x4:
      return 4;
    case PixelFormat::ASTC_5x5:
      return 5;
    case PixelFormat::ASTC_6x6:
      return 6;
    case PixelFormat::ASTC_8x8:
      return 8;
    case PixelFormat::ASTC_10x10:
      return 10;
    case PixelFormat::ASTC_12x12:
      return 12;
    default:
      return 0;
  }
}

// The format must have passed IsValidTextureFormat, since the block format is used without a check
// for null.
std::size_t SizeOfLevel(PixelFormat format, int width, int height) {
  if (const auto form = FindPvrtcForm(format)) return PvrtcSize(*form, width, height);
  if (const int side = FindAstcSide(format)) return AstcSize(side, width, height);
  const BlockFormat& blocks = *FindBlockFormat(format);
  // Rounds up, as a block that is partly used is stored whole: a width of 5 takes (5 + 3) / 4 = 2
  // columns.
  const std::size_t columns = (width + blocks.Width - 1) / blocks.Width;
  const std::size_t rows = (height + blocks.Height - 1) / blocks.Height;
  return columns * rows * blocks.BlockBytes;
}

// Whether the file holds what its header promises.
bool HasAllLevels(const PVRImage& image) {
  const PVRHeader& header = image.Header();
  // The sides are unsigned, so 0 - 1 wraps to the largest number and an empty picture is refused
  // as well.
  if (header.Width - 1 >= LongestSide || header.Height - 1 >= LongestSide) return false;
  // Halving down to 1 gives this many levels: a longest side of 5 has 5, 2 and 1, and its bit
  // width is 3.
  const auto mostLevels = std::bit_width(std::max(header.Width, header.Height));
  if (header.MipMapCount < 1 || header.MipMapCount > static_cast<unsigned>(mostLevels))
    return false;
  std::size_t size = 0;
  for (unsigned level = 0; level < header.MipMapCount; ++level) {
    const std::size_t levelSize =
        SizeOfLevel(image.PixelFormat(), static_cast<int>(std::max(1u, header.Width >> level)),
                    static_cast<int>(std::max(1u, header.Height >> level)));
    if (levelSize == 0) return false;
    size += levelSize;
  }
  // Data may be longer than needed, but not shorter.
  return size <= image.TextureData().size();
}

Pixels DecodeBlocks(const BlockFormat& format, int width, int height, const std::uint8_t* block) {
  // Starting with a size_t keeps the whole product out of int.
  Pixels pixels{width, height, engine::Bytes(std::size_t{4} * width * height)};
  for (int top = 0; top < height; top += format.Height) {
    // The block pointer moves on for each block, also for those cut off at an edge, because they
    // are stored in full.
    for (int left = 0; left < width; left += format.Width, block += format.BlockBytes) {
      const TexelBlock texels = format.Decode(block);
      // Blocks at the right and lower edge may stick out of the picture.
      const int columns = std::min(format.Width, width - left);
      const int rows = std::min(format.Height, height - top);
      // Rows in a TexelBlock are four texels apart, whatever the format's width; the copy takes
      // just the columns inside the picture.
      for (int y = 0; y < rows; ++y)
        std::memcpy(&pixels.Rgba[std::size_t{4} * ((top + y) * width + left)], &texels[4 * y],
                    sizeof(Texel) * columns);
    }
  }
  return pixels;
}

}  // namespace

bool IsValidTextureFormat(const PVRImage& image) {
  const PixelFormat format = image.PixelFormat();
  return FindBlockFormat(format) || FindPvrtcForm(format) || FindAstcSide(format) > 0;
}

std::optional<Pixels> LoadIntoTexture(const PVRImage& image, std::string* error) {
  // Writes the reason if the caller wants one, and gives the empty answer to return.
  const auto fail = [&](std::string reason) {
    if (error) *error = std::move(reason);
    return std::nullopt;
  };
  if (!image.IsValid()) return fail("This is no PVR picture");
  if (!IsValidTextureFormat(image))
    return fail("Unsupported PixelFormat! " + engine::EnumName(image.PixelFormat()));
  // Has to follow the format check, because SizeOfLevel relies on a known format.
  if (!HasAllLevels(image)) return fail("The PVR picture's size does not fit its data");

  const int width = static_cast<int>(image.Header().Width);
  const int height = static_cast<int>(image.Header().Height);
  if (const BlockFormat* format = FindBlockFormat(image.PixelFormat()))
    return DecodeBlocks(*format, width, height, image.TextureData().data());
  if (const int side = FindAstcSide(image.PixelFormat())) {
    auto pixels = DecodeAstc(side, width, height, image.TextureData());
    return pixels ? std::move(pixels) : fail("The library for ASTC pictures does not work here");
  }
  // The format is a known one and neither of the other two kinds, so this lookup has a value.
  return DecodePvrtc(*FindPvrtcForm(image.PixelFormat()), width, height, image.TextureData());
}

}  // namespace core
