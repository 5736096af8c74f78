#pragma once
#include <optional>
#include <string>

#include "engine/base/files.h"
#include "engine/base/math.h"
#include "engine/draw/canvas/bitmap.h"

namespace engine {

// The content of a PNG, JPEG or SVG file. It may come from anywhere, so it is measured before it is
// decoded, and decoded only when it is needed.
class SpriteFile {
 public:
  // A stranger's picture may take two seconds, and is damaged when it takes longer.
  enum class Source { Stranger, Game };

  // Nothing, and what is wrong, for anything else and for what is larger than 4096 a side.
  static std::optional<SpriteFile> Open(Bytes content, std::string* error,
                                        Source source = Source::Stranger);
  static constexpr int LargestSide = 4096;

  // A drawing has no pixels of its own: it is made for any size.
  bool IsDrawing() const { return _kind == Kind::Drawing; }
  Vec2 Size() const { return _size; }

  // Nothing when it is damaged. The size matters to drawings only.
  std::optional<Bitmap> Decode(int width = 0, int height = 0) const;

 private:
  enum class Kind { Png, Jpeg, Drawing };
  SpriteFile(Kind kind, Vec2 size, Bytes content)
      : _kind(kind), _size(size), _content(std::move(content)) {}

  std::optional<Bitmap> Make(int width, int height) const;

  Kind _kind;
  Source _source = Source::Stranger;
  Vec2 _size;
  Bytes _content;
};

}  // namespace engine
