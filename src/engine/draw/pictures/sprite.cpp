/*
 * Hands out sprites, which are shared handles to one SpriteContent, made from names, plain pixels,
 * file bytes or drawings. Named looks among the provided sprites first, then among the contents
 * still in use, and otherwise makes a content that knows only its name and is read by the first
 * Load. The other makers fill theirs through Take, after which Load does nothing. Both maps are
 * plain statics without a lock, so calls that use them must not overlap on different threads.
 */
#include "engine/draw/pictures/sprite.h"

#include <map>

#include "engine/base/log.h"
#include "engine/draw/pictures/sprite_content.h"

namespace engine {
namespace {

using ContentByName = std::map<std::string, std::weak_ptr<SpriteContent>, std::less<>>;
// Weak, so a content dies with its last sprite; the expired entry stays until a later miss in
// Named sweeps it out.
ContentByName& KnownContent() {
  static ContentByName content;
  return content;
}

// Holds whole sprites: a provided picture lives until its name is withdrawn or given to another.
std::map<std::string, Sprite, std::less<>>& ProvidedSprites() {
  static std::map<std::string, Sprite, std::less<>> sprites;
  return sprites;
}

}  // namespace

// Sprite ------------------------------------------------------------------------------------------

Sprite Sprite::Named(std::string_view name) {
  Sprite sprite;
  if (name.empty()) return sprite;
  if (const auto provided = ProvidedSprites().find(name); provided != ProvidedSprites().end())
    return provided->second;
  ContentByName& known = KnownContent();
  if (const auto found = known.find(name); found != known.end())
    sprite._content = found->second.lock();
  if (sprite._content) return sprite;
  // Only a miss makes the map grow, so only a miss has to clean it.
  std::erase_if(known, [](const auto& entry) { return entry.second.expired(); });
  sprite._content = std::make_shared<SpriteContent>(std::string(name));
  known[std::string(name)] = sprite._content;
  return sprite;
}

std::string Sprite::ToText() const { return _content ? _content->Name : std::string(); }

void Sprite::Provide(std::string_view name, const Sprite& sprite) {
  if (!sprite) {
    if (const auto old = ProvidedSprites().find(name); old != ProvidedSprites().end())
      ProvidedSprites().erase(old);
    return;
  }
  // Copies share the content, so all of them now answer to this name; provided twice, it tells the
  // last one.
  sprite._content->Name = name;
  ProvidedSprites()[std::string(name)] = sprite;
}

Sprite Sprite::FromPixels(int width, int height, std::vector<std::uint8_t> rgba,
                          float pixelsPerUnit) {
  Sprite sprite;
  const bool isSound = width > 0 && height > 0 && width <= SpriteFile::LargestSide &&
                       height <= SpriteFile::LargestSide && pixelsPerUnit > 0 &&
                       rgba.size() == std::size_t(width) * std::size_t(height) * 4;
  if (!isSound) {
    LogError("a picture of " + std::to_string(width) + " by " + std::to_string(height) +
             " pixels can't be made of " + std::to_string(rgba.size()) + " bytes");
    return sprite;
  }
  Bitmap bitmap(width, height);
  for (std::size_t i = 0; i < bitmap.Pixels.size(); ++i)
    bitmap.Pixels[i] =
        Pixel::FromPlain(rgba[i * 4], rgba[i * 4 + 1], rgba[i * 4 + 2], rgba[i * 4 + 3]);
  sprite._content = std::make_shared<SpriteContent>();
  // Goes before Take, which divides by it: 100 pixels at 2 for a unit are 50 units wide.
  sprite._content->PixelsPerUnit = pixelsPerUnit;
  sprite._content->Take(std::move(bitmap));
  return sprite;
}

Sprite Sprite::FromFileContent(const std::vector<std::uint8_t>& content, float pixelsPerUnit) {
  Sprite sprite;
  std::string error;
  std::optional<SpriteFile> file = SpriteFile::Open(content, &error);
  // Negated, so that NaN is refused as well.
  if (!file || !(pixelsPerUnit > 0)) {
    LogError("a picture " + (file ? "without pixels for a unit" : error));
    return sprite;
  }
  sprite._content = std::make_shared<SpriteContent>();
  sprite._content->PixelsPerUnit = pixelsPerUnit;
  sprite._content->Take(std::move(file));
  return sprite;
}

Sprite Sprite::FromDrawing(std::string_view drawing) {
  std::string error;
  Sprite sprite;
  sprite._content = std::make_shared<SpriteContent>();
  // As the game's own it is decoded in this process. What doesn't open leaves a size of zero,
  // though the sprite still counts as one.
  sprite._content->Take(
      SpriteFile::Open({drawing.begin(), drawing.end()}, &error, SpriteFile::Source::Game));
  return sprite;
}

Vec2 Sprite::NativeSize() const {
  if (!_content) return {};
  _content->Load();
  return _content->NativeSize();
}

Edges Sprite::Borders() const {
  if (!_content) return {};
  _content->Load();
  return _content->Borders;
}

void Sprite::SetBorders(const Edges& borders) {
  if (!_content) return;
  _content->Load();  // or the file's would replace them later
  _content->Borders = borders;
}

}  // namespace engine
