#include "engine/draw/pictures/sprite_content.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/fields.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/worker.h"
#include "engine/device/folders.h"
#include "engine/draw/canvas/atlas.h"
#include "engine/scene/settings.h"

namespace engine {
namespace {

struct SpriteSettings {
  Edges borders;
  std::optional<float> pixelsPerUnit;
  using Described = Fields<&SpriteSettings::borders, &SpriteSettings::pixelsPerUnit>;
};

// Names may come from a download: they must not lead out of the assets.
bool IsInside(std::string_view name) {
  return !name.starts_with('/') && name.find("..") == name.npos;
}

}  // namespace

SpriteContent::SpriteContent(std::string name) : Name(std::move(name)) {
  static std::uint64_t lastId = 0;
  Id = ++lastId;
}

void SpriteContent::Load() {
  if (std::exchange(_isLoaded, true)) return;
  std::string error = "is missing";
  if (IsInside(Name)) {
    for (const char* ending : {".svg", ".png", ".jpg"}) {
      auto content = ReadBytes(Folders::Get().Assets / (Name + ending));
      if (!content) continue;
      const std::string settings = Name + ".json";
      std::error_code failure;
      if (std::filesystem::exists(Folders::Get().Assets / settings, failure))
        if (const auto read = LoadSettings<SpriteSettings>(settings)) {
          Borders = read->borders;
          PixelsPerUnit = read->pixelsPerUnit.value_or(PixelsPerUnit);
        }
      Take(SpriteFile::Open(std::move(*content), &error, SpriteFile::Source::Game));
      break;
    }
  }
  if (IsEmpty()) LogError("picture '" + Name + "' " + error);
}

void SpriteContent::Take(std::optional<SpriteFile> file) {
  _isLoaded = true;
  _file = std::move(file);
  if (!_file) return;
  _size = {int(std::ceil(_file->Size().X)), int(std::ceil(_file->Size().Y))};
  _nativeSize = _file->IsDrawing() ? _file->Size() : _file->Size() / PixelsPerUnit;
}

void SpriteContent::Take(Bitmap pixels) {
  _isLoaded = true;
  _pixels = std::move(pixels);
  _size = {_pixels.Width, _pixels.Height};
  _nativeSize = Vec2{float(_size.Width), float(_size.Height)} / PixelsPerUnit;
}

SpriteContent::Size SpriteContent::SizeFor(float width, float height) const {
  if (_file && _file->IsDrawing()) {
    constexpr float Largest = Atlas::LargestPage - 2;  // its border has room there, too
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

// Runs on any thread: nothing here changes once it is loaded.
std::optional<Bitmap> SpriteContent::Decode(Size size) const {
  std::optional<Bitmap> bitmap = _file ? _file->Decode(size.Width, size.Height) : _pixels;
  if (!bitmap || (_file && _file->IsDrawing())) return bitmap;
  while (bitmap->Width > size.Width || bitmap->Height > size.Height)
    bitmap = bitmap->Halved(bitmap->Width > size.Width, bitmap->Height > size.Height);
  return bitmap;
}

Bitmap SpriteContent::Checked(std::optional<Bitmap> bitmap) {
  if (bitmap) return std::move(*bitmap);
  LogError("picture '" + Name + "' is damaged");
  _nativeSize = {};
  return {};
}

Bitmap SpriteContent::Make(Size size) { return Checked(Decode(size)); }

std::optional<Bitmap> SpriteContent::MakeMeanwhile(Size size) {
  constexpr int Quick = 256 * 256;  // pixels
  const Size source = _file && _file->IsDrawing() ? size : _size;
  if (source.Width * source.Height <= Quick) return Make(size);

  // One after the other: it may be seen in two sizes at once.
  if (_making && !_making->IsDone) return std::nullopt;
  if (_making && _making->Wanted == size) return Checked(std::exchange(_making, nullptr)->Result);
  static Worker worker;
  _making = std::make_shared<Making>(size);
  worker.Do([content = weak_from_this(), making = _making] {
    const auto self = content.lock();  // nobody may want it any more
    if (self) making->Result = self->Decode(making->Wanted);
    making->IsDone = true;
  });
  return std::nullopt;
}

}  // namespace engine
