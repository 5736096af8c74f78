#pragma once
#include <string_view>

#include "core/packages/qpk_package_parser.h"
#include "core/util/texture_decoder.h"
#include "engine/draw/pictures/sprite.h"

namespace awards {

// A picture out of a package, by the name or the hash of the resource. On any thread; nothing when
// there is none.
template <class Name>
std::optional<core::Pixels> ReadPvrPicture(const std::filesystem::path& package, Name resource) {
  core::QPKPackageParser parser;
  auto bytes = parser.Initialize(package) ? parser.ResourceBytes(resource) : std::nullopt;
  return bytes ? core::LoadIntoTexture(core::PVRImage(std::move(*bytes))) : std::nullopt;
}

inline engine::Sprite ToSprite(const std::optional<core::Pixels>& pixels) {
  constexpr float PixelsPerUnit = 3;
  if (!pixels) return {};
  return engine::Sprite::FromPixels(pixels->Width, pixels->Height, pixels->Rgba, PixelsPerUnit);
}

}  // namespace awards
