// Built by itself, with clang:
//
//   clang++ -std=c++20 -g -O1 -fsanitize=fuzzer,address,undefined -Isrc
//     src/core/util/{pvr_fuzz,pvr_image,texture_decoder,astc_decoder,bc7_block,dxt_block}.cpp
//     src/core/util/{etc_block,pvrtc_decoder}.cpp $(ls src/engine/base/*.cpp | grep -v _test)
//     -DASTCENC_DYNAMIC_LIBRARY -lastcenc -licuuc -licui18n -o /tmp/pvr_fuzz
//
// What it finds goes into the test beside it, as small as it gets.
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
