#pragma once
#include <cstdint>

namespace core {

// A QPK package is one file with many named resources. Its numbers are little-endian and follow
// each other without gaps:
//
//   13 bytes              QPKFileHeader
//   6 for each category   QPKCategoryHeader
//   12 for each resource  QPKResourceHeader
//   the rest              the resources; in a compressed package each is a gzip stream of its own
//
// Names are not in the file, only their HashValue.

enum class QPKDataType : std::uint8_t { Uncompressed = 1, Compressed = 2 };

struct QPKFileHeader {
  static constexpr std::uint64_t Size = 13;
  static constexpr std::uint16_t ResourceDefinition = 2020;
  static constexpr std::uint16_t FormatVersion = 1000;

  QPKDataType DataType = QPKDataType::Compressed;
  std::uint32_t CategoriesCount = 0;
  std::uint32_t ResourcesCount = 0;
};

struct QPKCategoryHeader {
  static constexpr std::uint64_t Size = 6;

  std::uint32_t HashName = 0;
  std::uint16_t Count = 0;
};

struct QPKResourceHeader {
  static constexpr std::uint64_t Size = 12;
  // Packages are downloaded: a longer resource is not believed.
  static constexpr std::uint32_t LongestLength = 64u << 20;

  std::uint32_t HashName = 0;
  std::uint32_t Offset = 0;  // from the end of the tables
  std::uint32_t Length = 0;  // after decompression
};

// How a package keeps its pictures: as PNG, JPEG or SVG, or as PVR.
enum class QpkTextureType { Standard, ETC };

}  // namespace core
