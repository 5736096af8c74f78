#pragma once
#include <cstdint>
#include <span>

#include "engine/base/files.h"

namespace core {

// How the pixels of a PVR picture are stored.
// clang-format off
enum class PixelFormat : std::uint32_t {
  PVRTC_2bpp_RGB, PVRTC_2bpp_RGBA, PVRTC_4bpp_RGB, PVRTC_4bpp_RGBA, PVRTC_II_2bpp, PVRTC_II_4bpp,
  ETC1, DXT1, DXT2, DXT3, DXT4, DXT5, BC4, BC5, BC6, BC7, UYVY, YUY2, BW1bpp, R9G9B9E5, RGBG8888,
  GRGB8888, ETC2_RGB, ETC2_RGBA, ETC2_RGB_A1, EAC_R11, EAC_RG11,
  ASTC_4x4, ASTC_5x4, ASTC_5x5, ASTC_6x5, ASTC_6x6, ASTC_8x5, ASTC_8x6, ASTC_8x8, ASTC_10x5,
  ASTC_10x6, ASTC_10x8, ASTC_10x10, ASTC_12x10, ASTC_12x12,
  ASTC_3x3x3, ASTC_4x3x3, ASTC_4x4x3, ASTC_4x4x4, ASTC_5x4x4, ASTC_5x5x4, ASTC_5x5x5, ASTC_6x5x5,
  ASTC_6x6x5, ASTC_6x6x6,
  BC1 = DXT1, BC2 = DXT3, BC3 = DXT5
};
// clang-format on

// The first 52 bytes of a PVR file, little-endian.
struct PVRHeader {
  static constexpr std::size_t Size = 52;
  static constexpr std::uint32_t HeaderVersion = 0x03525650;  // "PVR" and the number 3

  std::uint32_t Version = 0;
  std::uint32_t Flags = 0;        // 2: the colours are multiplied by their opacity
  std::uint64_t PixelFormat = 0;  // a core::PixelFormat in its lower half
  std::uint32_t ColorSpace = 0;   // 0 linear, else sRGB
  std::uint32_t ChannelType = 0;
  std::uint32_t Height = 0;
  std::uint32_t Width = 0;
  std::uint32_t Depth = 0;
  std::uint32_t NumSurfaces = 0;
  std::uint32_t NumFaces = 0;
  std::uint32_t MipMapCount = 0;
  std::uint32_t MetaDataSize = 0;
};

// A picture file in the PVR 3 container: header, metadata, pixels of every mip level.
class PVRImage {
 public:
  explicit PVRImage(engine::Bytes file);

  // False for other files, for cut ones and for those written with the highest byte first; all else
  // here is empty then.
  bool IsValid() const { return _header.Version == PVRHeader::HeaderVersion; }

  const PVRHeader& Header() const { return _header; }
  core::PixelFormat PixelFormat() const {
    return static_cast<core::PixelFormat>(static_cast<std::uint32_t>(_header.PixelFormat));
  }

  // What follows the header. Both end with this object.
  std::span<const std::uint8_t> MetaData() const {
    return std::span(_content).first(_header.MetaDataSize);
  }
  std::span<const std::uint8_t> TextureData() const {
    return std::span(_content).subspan(_header.MetaDataSize);
  }

 private:
  PVRHeader _header;
  engine::Bytes _content;  // at least as long as the header says the metadata are
};

}  // namespace core
