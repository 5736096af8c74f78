/*
 * Unpacks a whole ASTC picture into four bytes a texel with the astcenc library. AstcSize works
 * out the length of the packed data, and DecodeAstc hands that length to the library instead of
 * the size of the span.
 */
#include "core/util/astc_decoder.h"

#include <astcenc.h>

#include <memory>

namespace core {

std::size_t AstcSize(int side, int width, int height) {
  // Blocks cut by the edge count in full: 10 by 7 texels with side 6 take 2 by 2 blocks, 64 bytes.
  const std::size_t columns = (width + side - 1) / side, rows = (height + side - 1) / side;
  return 16 * columns * rows;
}

std::optional<Pixels> DecodeAstc(int side, int width, int height,
                                 std::span<const std::uint8_t> data) {
  const auto blockSide = static_cast<unsigned>(side);
  astcenc_config config{};
  if (astcenc_config_init(ASTCENC_PRF_LDR, blockSide, blockSide, 1, ASTCENC_PRE_FASTEST,
                          ASTCENC_FLG_DECOMPRESS_ONLY, &config) != ASTCENC_SUCCESS)
    return std::nullopt;
  astcenc_context* made = nullptr;
  // Made for one thread, so the decoding below runs as thread 0.
  if (astcenc_context_alloc(&config, 1, &made) != ASTCENC_SUCCESS) return std::nullopt;
  const std::unique_ptr<astcenc_context, decltype(&astcenc_context_free)> context(
      made, astcenc_context_free);

  // The 4 is a size_t so that the whole product is, as an int could overflow with a large picture.
  Pixels pixels{width, height, engine::Bytes(std::size_t{4} * width * height)};
  // The library wants a list of slices; a flat picture has one.
  void* slice = pixels.Rgba.data();
  astcenc_image picture{static_cast<unsigned>(width), static_cast<unsigned>(height), 1,
                        ASTCENC_TYPE_U8, &slice};
  constexpr astcenc_swizzle AsStored{ASTCENC_SWZ_R, ASTCENC_SWZ_G, ASTCENC_SWZ_B, ASTCENC_SWZ_A};
  if (astcenc_decompress_image(context.get(), data.data(), AstcSize(side, width, height), &picture,
                               &AsStored, 0) != ASTCENC_SUCCESS)
    return std::nullopt;
  return pixels;
}

}  // namespace core
