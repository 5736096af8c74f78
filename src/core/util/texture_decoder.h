#pragma once
#include <optional>
#include <string>

#include "core/util/pixels.h"
#include "core/util/pvr_image.h"

// Makes pictures out of PVR files. Those are stored for graphics chips, whose formats the painter does
// not know, so they are decoded here: ETC1, ETC2, DXT1, DXT3, DXT5 and PVRTC with 2 and 4 bits.
namespace core::PVRExtensions {

bool IsValidTextureFormat(const PVRImage& image);

// The picture in its full size. Nothing when it can't be read; then `error` says why.
std::optional<Pixels> LoadIntoTexture(const PVRImage& image, std::string* error = nullptr);

}  // namespace core::PVRExtensions
