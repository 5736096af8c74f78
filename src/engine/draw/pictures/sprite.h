#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"

namespace engine {

class SpriteContent;

// A picture that can be drawn at any size. Copies share it; with the last one it is freed. In its
// other states a picture has other names: SpriteFile as it is stored, Bitmap when its pixels are
// there in some size, AtlasPlace where those lie to be drawn from. What is on the screen is called
// a picture too, but never a sprite.
//
// Named pictures lie in the assets: "icons/gear" is icons/gear.svg, .png or .jpg. Drawings (SVG)
// are rasterised again for every size they appear in, so they are always crisp.
class Sprite {
 public:
  Sprite() = default;  // no picture: draws nothing
  explicit Sprite(std::shared_ptr<SpriteContent> content) : _content(std::move(content)) {}

  // A named picture; read when it is first needed. A missing one is logged once and draws nothing.
  static Sprite Named(std::string_view name);
  static std::optional<Sprite> Parse(std::string_view text) { return Named(text); }
  std::string ToText() const;
  // From now on a name stands for this picture, as for those that a package brings along. An empty
  // sprite ends that.
  static void Provide(std::string_view name, const Sprite& sprite);

  // From plain colours, four bytes a pixel, rows from the top.
  static Sprite FromPixels(int width, int height, std::vector<std::uint8_t> rgba,
                           float pixelsPerUnit = 2);
  // From the content of a PNG, JPEG or SVG file; empty when it is none, or larger than 4096 a side.
  static Sprite FromFileContent(const std::vector<std::uint8_t>& content, float pixelsPerUnit = 2);
  // From an SVG drawing that the game itself has written, and so can trust.
  static Sprite FromDrawing(std::string_view drawing);

  explicit operator bool() const { return _content != nullptr; }
  bool operator==(const Sprite&) const = default;

  Vec2 NativeSize() const;  // canvas units
  // The margins that keep their size when the picture is drawn sliced, in canvas units; from a file
  // "gear.json" beside the picture ({"borders": "12 12 12 12"}), or set here.
  Edges Borders() const;
  void SetBorders(const Edges& borders);

  const std::shared_ptr<SpriteContent>& Content() const { return _content; }

 private:
  std::shared_ptr<SpriteContent> _content;
};

}  // namespace engine
