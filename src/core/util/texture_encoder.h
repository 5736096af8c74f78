#pragma once
#include <span>

#include "core/util/pixels.h"
#include "core/util/pvr_image.h"

namespace core {

// A picture in the DXT5 form: a quarter of its size, any opacity, hardly a visible loss. Takes its
// time, since it serves the making of content.
engine::Bytes EncodeDxt5(const Pixels& picture);

// A PVR file around pixels that are stored already; the header goes into it as it is.
engine::Bytes WritePvr(const PVRHeader& header, std::span<const std::uint8_t> data);

// Both together: a picture as a PVR file.
engine::Bytes WritePvr(const Pixels& picture);

}  // namespace core
