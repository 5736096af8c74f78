#pragma once
#include <optional>
#include <string>

#include "core/util/pixels.h"
#include "core/util/pvr_image.h"

namespace core {

// Whether a PVR picture can be read: the formats of ETC, DXT, BC and PVRTC, YUY2, and ASTC in
// squares.
bool IsValidTextureFormat(const PVRImage& image);

// The picture of a PVR file in its full size. It is stored for graphics chips, in formats that the
// painter does not know. Nothing when it can't be read; then `error` says why.
std::optional<Pixels> LoadIntoTexture(const PVRImage& image, std::string* error = nullptr);

}  // namespace core
