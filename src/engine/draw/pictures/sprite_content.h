#pragma once
#include <atomic>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "engine/draw/canvas/bitmap.h"
#include "engine/draw/pictures/sprite_file.h"

namespace engine {

// What the copies of a sprite share.
class SpriteContent : public std::enable_shared_from_this<SpriteContent> {
 public:
  struct Size {
    int Width, Height;
    bool operator==(const Size&) const = default;
  };

  std::uint64_t Id;  // what its pixels in the atlas are found by
  std::string Name;  // empty for those without one
  float PixelsPerUnit = 2;
  Edges Borders;
  Size LastSize{};  // in which it was drawn; stands in while another one is made

  explicit SpriteContent(std::string name = {});

  // Reads a named one from the assets, once.
  void Load();
  void Take(std::optional<SpriteFile> file);
  void Take(Bitmap pixels);

  // Canvas units; nothing while there is no picture.
  Vec2 NativeSize() const { return _nativeSize; }
  bool IsEmpty() const { return _nativeSize == Vec2{}; }

  // The best size to have it in when it will take this much room on the screen.
  Size SizeFor(float width, float height) const;
  // Its pixels in that size; none when it is damaged.
  Bitmap Make(Size size);
  // The same, but what takes long is made on another thread. Nothing while that is under way: ask
  // again in the next frame.
  std::optional<Bitmap> MakeMeanwhile(Size size);

 private:
  std::optional<Bitmap> Decode(Size size) const;
  Bitmap Checked(std::optional<Bitmap> bitmap);

  bool _isLoaded = false;
  std::optional<SpriteFile> _file;
  Bitmap _pixels;  // where there is no file
  Size _size{};    // in its own pixels
  Vec2 _nativeSize;

  struct Making {
    Size Wanted;
    std::optional<Bitmap> Result;
    std::atomic<bool> IsDone = false;
  };
  std::shared_ptr<Making> _making;
};

}  // namespace engine
