#include "engine/draw/pictures/sprite.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/base/fields.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/device/folders.h"
#include "engine/draw/pictures/sprite_picture.h"
#include "engine/scene/settings.h"

namespace engine {
namespace {

struct PictureSettings {
  Edges borders;
  std::optional<float> pixelsPerUnit;
  using Described = Fields<&PictureSettings::borders, &PictureSettings::pixelsPerUnit>;
};

using PicturesByName = std::map<std::string, std::weak_ptr<Sprite::Picture>, std::less<>>;
PicturesByName& KnownPictures() {
  static PicturesByName pictures;
  return pictures;
}

std::map<std::string, Sprite, std::less<>>& ProvidedSprites() {
  static std::map<std::string, Sprite, std::less<>> sprites;
  return sprites;
}

// Names may come from a download: they must not lead out of the assets.
bool IsInside(std::string_view name) {
  return !name.starts_with('/') && name.find("..") == name.npos;
}

}  // namespace

// Sprite ------------------------------------------------------------------------------------------

Sprite Sprite::Named(std::string_view name) {
  Sprite sprite;
  if (name.empty()) return sprite;
  if (const auto provided = ProvidedSprites().find(name); provided != ProvidedSprites().end())
    return provided->second;
  PicturesByName& known = KnownPictures();
  if (const auto found = known.find(name); found != known.end())
    sprite._picture = found->second.lock();
  if (sprite._picture) return sprite;
  std::erase_if(known, [](const auto& entry) { return entry.second.expired(); });
  sprite._picture = std::make_shared<Picture>(std::string(name));
  known[std::string(name)] = sprite._picture;
  return sprite;
}

std::string Sprite::ToText() const { return _picture ? _picture->Name : std::string(); }

void Sprite::Provide(std::string_view name, const Sprite& sprite) {
  if (!sprite) {
    if (const auto old = ProvidedSprites().find(name); old != ProvidedSprites().end())
      ProvidedSprites().erase(old);
    return;
  }
  sprite._picture->Name = name;
  ProvidedSprites()[std::string(name)] = sprite;
}

Sprite Sprite::FromPixels(int width, int height, std::vector<std::uint8_t> rgba,
                          float pixelsPerUnit) {
  Sprite sprite;
  const bool isSound = width > 0 && height > 0 && width <= PictureFile::LargestSide &&
                       height <= PictureFile::LargestSide && pixelsPerUnit > 0 &&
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
  sprite._picture = std::make_shared<Picture>();
  sprite._picture->PixelsPerUnit = pixelsPerUnit;
  sprite._picture->Take(std::move(bitmap));
  return sprite;
}

Sprite Sprite::FromFileContent(const std::vector<std::uint8_t>& content, float pixelsPerUnit) {
  Sprite sprite;
  std::string error;
  std::optional<PictureFile> file = PictureFile::Open(content, &error);
  if (!file || !(pixelsPerUnit > 0)) {
    LogError("a picture " + (file ? "without pixels for a unit" : error));
    return sprite;
  }
  sprite._picture = std::make_shared<Picture>();
  sprite._picture->PixelsPerUnit = pixelsPerUnit;
  sprite._picture->Take(std::move(file));
  return sprite;
}

Vec2 Sprite::NativeSize() const {
  if (!_picture) return {};
  _picture->Load();
  return _picture->NativeSize();
}

Edges Sprite::Borders() const {
  if (!_picture) return {};
  _picture->Load();
  return _picture->Borders;
}

void Sprite::SetBorders(const Edges& borders) {
  if (!_picture) return;
  _picture->Load();  // or the file's would replace them later
  _picture->Borders = borders;
}

// Its content -------------------------------------------------------------------------------------

Sprite::Picture::Picture(std::string name) : Name(std::move(name)) {
  static std::uint64_t lastId = 0;
  Id = ++lastId;
}

void Sprite::Picture::Load() {
  if (std::exchange(_isLoaded, true)) return;
  std::string error = "is missing";
  if (IsInside(Name)) {
    for (const char* ending : {".svg", ".png", ".jpg"}) {
      auto content = ReadBytes(Folders::Get().Assets / (Name + ending));
      if (!content) continue;
      const std::string settings = Name + ".json";
      std::error_code failure;
      if (std::filesystem::exists(Folders::Get().Assets / settings, failure))
        if (const auto read = LoadSettings<PictureSettings>(settings)) {
          Borders = read->borders;
          PixelsPerUnit = read->pixelsPerUnit.value_or(PixelsPerUnit);
        }
      Take(PictureFile::Open(std::move(*content), &error));
      break;
    }
  }
  if (IsEmpty()) LogError("picture '" + Name + "' " + error);
}

void Sprite::Picture::Take(std::optional<PictureFile> file) {
  _isLoaded = true;
  _file = std::move(file);
  if (!_file) return;
  _size = {int(std::ceil(_file->Size().X)), int(std::ceil(_file->Size().Y))};
  _nativeSize = _file->IsDrawing() ? _file->Size() : _file->Size() / PixelsPerUnit;
}

void Sprite::Picture::Take(Bitmap pixels) {
  _isLoaded = true;
  _pixels = std::move(pixels);
  _size = {_pixels.Width, _pixels.Height};
  _nativeSize = Vec2{float(_size.Width), float(_size.Height)} / PixelsPerUnit;
}

Sprite::Picture::Size Sprite::Picture::SizeFor(float width, float height) const {
  if (_file && _file->IsDrawing()) {
    constexpr float Largest = 2048;
    return {int(std::clamp(std::round(width), 1.0f, Largest)),
            int(std::clamp(std::round(height), 1.0f, Largest))};
  }
  // Halves of its own size, as long as they are not too small: between two of them the screen's own
  // smoothing is good enough.
  Size size = _size;
  const auto halve = [](int& side, float wanted) {
    while (side > 1 && float((side + 1) / 2) >= wanted) side = (side + 1) / 2;
  };
  halve(size.Width, width);
  halve(size.Height, height);
  return size;
}

Bitmap Sprite::Picture::Make(Size size) {
  std::optional<Bitmap> bitmap = _file ? _file->Decode(size.Width, size.Height) : _pixels;
  if (!bitmap) {
    LogError("picture '" + Name + "' is damaged");
    _nativeSize = {};
    return {};
  }
  if (_file && _file->IsDrawing()) return std::move(*bitmap);
  while (bitmap->Width > size.Width || bitmap->Height > size.Height)
    bitmap = bitmap->Halved(bitmap->Width > size.Width, bitmap->Height > size.Height);
  return std::move(*bitmap);
}

}  // namespace engine
