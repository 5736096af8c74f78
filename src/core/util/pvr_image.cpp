/*
 * Splits a PVR file into its header and the bytes after it; a file that fails a check leaves the
 * default header, whose version 0 makes IsValid() false.
 */
#include "core/util/pvr_image.h"

#include "core/util/little_endian.h"

namespace core {
namespace {

PVRHeader ReadHeader(std::span<const std::uint8_t> file) {
  const auto number = [&](std::size_t offset) {
    return ReadLittleEndian<std::uint32_t>(file, offset);
  };
  return {.Version = number(0),
          .Flags = number(4),
          .PixelFormat = ReadLittleEndian<std::uint64_t>(file, 8),
          .ColorSpace = number(16),
          .ChannelType = number(20),
          .Height = number(24),
          .Width = number(28),
          .Depth = number(32),
          .NumSurfaces = number(36),
          .NumFaces = number(40),
          .MipMapCount = number(44),
          .MetaDataSize = number(48)};
}

}  // namespace

PVRImage::PVRImage(engine::Bytes file) {
  if (file.size() < PVRHeader::Size) return;
  const PVRHeader header = ReadHeader(file);
  if (header.Version != PVRHeader::HeaderVersion) return;
  // The size check above keeps this subtraction from wrapping. A file of 60 bytes may claim at
  // most 8 bytes of metadata.
  if (header.MetaDataSize > file.size() - PVRHeader::Size) return;
  _header = header;
  _content = std::move(file);
  // Without the header, the metadata start at offset 0, as MetaData() and TextureData() expect.
  _content.erase(_content.begin(), _content.begin() + PVRHeader::Size);
}

}  // namespace core
