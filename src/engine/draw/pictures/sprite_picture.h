#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "engine/draw/canvas/bitmap.h"
#include "engine/draw/pictures/picture_file.h"
#include "engine/draw/pictures/sprite.h"

namespace engine {

// What the copies of a sprite share.
struct Sprite::Picture {
  std::uint64_t Id;  // what its copies in the atlas are found by
  std::string Name;  // empty for those without one
  float PixelsPerUnit = 2;
  Edges Borders;

  explicit Picture(std::string name = {});

  // Reads a named picture from the assets, once.
  void Load();
  void Take(std::optional<PictureFile> file);
  void Take(Bitmap pixels);

  // Canvas units; nothing while there is no picture.
  Vec2 NativeSize() const { return _nativeSize; }
  bool IsEmpty() const { return _nativeSize == Vec2{}; }

  struct Size {
    int Width, Height;
    bool operator==(const Size&) const = default;
  };
  // The best size to have it in when it will take this much room on the screen.
  Size SizeFor(float width, float height) const;
  Bitmap Make(Size size);

 private:
  bool _isLoaded = false;
  std::optional<PictureFile> _file;
  Bitmap _pixels;  // where there is no file
  Size _size{};    // in its own pixels
  Vec2 _nativeSize;
};

}  // namespace engine
