/*
 * Feeds arbitrary bytes through PVRImage and LoadIntoTexture, and traps when a failure has no
 * error text or a picture isn't four bytes a pixel.
 */
#include "core/util/texture_decoder.h"

// Reads any bytes as a PVR picture.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  const core::PVRImage image(engine::Bytes(data, data + size));
  std::string error;
  const auto pixels = core::LoadIntoTexture(image, &error);
  if (!pixels && error.empty()) __builtin_trap();
  if (pixels && pixels->Rgba.size() != std::size_t{4} * pixels->Width * pixels->Height)
    __builtin_trap();
  return 0;
}
