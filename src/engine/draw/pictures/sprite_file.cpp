/*
 * Finds out what kind of picture some bytes are and what size they claim, and decodes them on
 * demand. Open tries PNG, JPEG and SVG in turn and refuses a size that is missing or too large
 * before anything is decoded. Decode runs Make directly for the game's own pictures and through
 * DecodeApart for others. Make accepts only a result of exactly the expected size, so the size
 * readers have to look at the same tag or segment as the library.
 */
#include "engine/draw/pictures/sprite_file.h"

#include <SDL_image.h>

#include <algorithm>
#include <memory>
#include <string_view>

#include "engine/draw/pictures/decode_apart.h"

namespace engine {
namespace {

std::string_view TextOf(const Bytes& content) {
  return {reinterpret_cast<const char*>(content.data()), content.size()};
}

// The caller makes sure that the bytes are there. The cap keeps a large number from turning
// negative: FF FF FF FF becomes 2147483647, which Open then refuses as too large.
int BigEndian(const Bytes& content, std::size_t at, int bytes) {
  std::uint32_t number = 0;
  for (int i = 0; i < bytes; ++i) number = number << 8 | content[at + std::size_t(i)];
  return int(std::min(number, 0x7FFFFFFFu));
}

// Sizes ----------------------------------------------------------------------------------------

std::optional<Vec2> PngSize(const Bytes& content) {
  // 24 bytes are the signature (8), the length and name of the first chunk (4 each), width and
  // height (4 each), so both reads below stay inside.
  if (!TextOf(content).starts_with("\x89PNG\r\n\x1A\n") || content.size() < 24 ||
      TextOf(content).substr(12, 4) != "IHDR")
    return std::nullopt;
  return Vec2{float(BigEndian(content, 16, 4)), float(BigEndian(content, 20, 4))};
}

// The file is a chain of segments; one of a certain kind tells the size. Markers without a length
// have no place before it.
std::optional<Vec2> JpegSize(const Bytes& content) {
  // Behind the two bytes that begin each JPEG. The condition below covers reads up to at + 8, the
  // last byte of a frame's width.
  std::size_t at = 2;
  while (at + 9 < content.size() && content[at] == 0xFF) {
    const int marker = content[at + 1];
    const bool isFrame =
        marker >= 0xC0 && marker <= 0xCF && marker != 0xC4 && marker != 0xC8 && marker != 0xCC;
    // The height is stored before the width.
    if (isFrame)
      return Vec2{float(BigEndian(content, at + 7, 2)), float(BigEndian(content, at + 5, 2))};
    if (marker < 0xC0 || (marker >= 0xD0 && marker <= 0xD9)) return std::nullopt;
    // A repeated FF is only filling. A length counts its own two bytes but not the marker: 16
    // leads 18 bytes on. Even a length of 0 moves ahead, so the loop ends.
    at += marker == 0xFF ? 1 : 2 + std::size_t(BigEndian(content, at + 2, 2));
  }
  return std::nullopt;
}

// The value of an attribute in a start tag; empty when it has none.
std::string_view AttributeIn(std::string_view tag, std::string_view name) {
  for (std::size_t at = tag.find(name); at != tag.npos; at = tag.find(name, at + 1)) {
    const std::string_view rest = tag.substr(at + name.size());
    // Without this, "width" would be found in "stroke-width".
    const bool isWhole = at > 0 && std::isspace(static_cast<unsigned char>(tag[at - 1]));
    if (!isWhole || rest.size() < 2 || rest[0] != '=') continue;
    // The value ends at the same quote that began it, so the other kind may stand inside.
    const std::size_t end = rest.find(rest[1], 2);
    return end == rest.npos ? std::string_view() : rest.substr(2, end - 2);
  }
  return {};
}

// "24" and "24px"; 0 for anything else, such as a percentage.
float LengthOf(std::string_view text) {
  if (text.ends_with("px")) text.remove_suffix(2);
  float length = 0;
  return ParseNumbers(text, &length, 1) == 1 ? length : 0;
}

// The start tag of the whole drawing, without its brackets; empty when there is none. Tags are told
// apart as the library does: whatever stands between the brackets is one.
std::string_view DrawingTag(std::string_view text) {
  for (std::size_t start = text.find('<'); start != text.npos; start = text.find('<', start)) {
    const std::size_t end = text.find('>', start);
    if (end == text.npos) return {};
    // In "<!-- <svg> -->" the first tag is "!-- <svg", so the one in the comment is passed over.
    const std::string_view tag = text.substr(start + 1, end - start - 1);
    // The character after "svg" is at most the closing bracket, so it can be read; it keeps "svgs"
    // out.
    if (tag.starts_with("svg") && !std::isalnum(static_cast<unsigned char>(text[start + 4])))
      return tag.ends_with('/') ? tag.substr(0, tag.size() - 1) : tag;
    start = end;
  }
  return {};
}

std::optional<Vec2> DrawingSize(std::string_view text) {
  const std::string_view tag = DrawingTag(text);
  if (tag.empty()) return std::nullopt;
  float view[4]{};
  ParseNumbers(AttributeIn(tag, "viewBox"), view, 4);
  const float width = LengthOf(AttributeIn(tag, "width"));
  const float height = LengthOf(AttributeIn(tag, "height"));
  // With viewBox "0 0 24 12" and no usable width, the width is 24. With neither it stays 0, and
  // Open says that there is no size.
  return Vec2{width > 0 ? width : view[2], height > 0 ? height : view[3]};
}

// The same drawing with just so many pixels. The library would keep its proportions; what a tag
// says last counts.
std::string DrawingFor(std::string_view text, Vec2 size, int width, int height) {
  const std::string_view tag = DrawingTag(text);
  // Works because the tag is a view into this same text. A closing slash is not part of it, so the
  // additions land before the slash.
  const std::size_t end = std::size_t(tag.data() - text.data()) + tag.size();
  std::string sized(text.substr(0, end));
  // The old size must be kept as the viewBox, or the shapes would not grow with the new width and
  // height.
  if (AttributeIn(tag, "viewBox").empty()) sized += " viewBox=\"0 0 " + size.ToText() + '"';
  sized += " width=\"" + std::to_string(width) + "\" height=\"" + std::to_string(height) +
           "\" preserveAspectRatio=\"none\"";
  return sized.append(text.substr(end));
}

// Pixels ---------------------------------------------------------------------------------------

struct FreeSurface {
  void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

Bitmap ToBitmap(const SDL_Surface& surface) {
  Bitmap bitmap(surface.w, surface.h);
  for (int y = 0; y < surface.h; ++y) {
    // Rows may be padded, so each starts by the pitch and not by four times the width.
    const auto* from = static_cast<const std::uint8_t*>(surface.pixels) + y * surface.pitch;
    for (int x = 0; x < surface.w; ++x, from += 4)
      bitmap.At(x, y) = Pixel::FromPlain(from[0], from[1], from[2], from[3]);
  }
  return bitmap;
}

}  // namespace

std::optional<SpriteFile> SpriteFile::Open(Bytes content, std::string* error, Source source) {
  std::optional<SpriteFile> file;
  if (const auto png = PngSize(content)) {
    file = SpriteFile(Kind::Png, *png, std::move(content));
  } else if (TextOf(content).starts_with("\xFF\xD8\xFF")) {
    // What begins like a JPEG but has no frame is not tried as a drawing.
    if (const auto jpeg = JpegSize(content))
      file = SpriteFile(Kind::Jpeg, *jpeg, std::move(content));
  } else if (const auto drawing = DrawingSize(TextOf(content))) {
    file = SpriteFile(Kind::Drawing, *drawing, std::move(content));
  }
  // Each way to an empty result sets the error. The size test is negated to catch NaN; exactly
  // 4096 is still allowed.
  if (!file) {
    *error = "is no PNG, JPEG or SVG picture";
  } else if (!(file->_size.X >= 1 && file->_size.Y >= 1)) {
    *error = "has no size";
    file.reset();
  } else if (std::max(file->_size.X, file->_size.Y) > LargestSide) {
    *error = "is larger than 4096 pixels";
    file.reset();
  } else {
    file->_source = source;
  }
  return file;
}

std::optional<Bitmap> SpriteFile::Decode(int width, int height) const {
  // Bitmaps are decoded whole, whatever was asked for; the shared memory and the check in Make
  // need their true size.
  if (!IsDrawing()) {
    width = int(_size.X);
    height = int(_size.Y);
  }
  const auto make = [&] { return Make(width, height); };
  return _source == Source::Game ? make() : DecodeApart(width, height, make);
}

std::optional<Bitmap> SpriteFile::Make(int width, int height) const {
  std::string_view content = TextOf(_content);
  std::string drawing;
  // The view points into the local string, which has to outlive the stream: that reads the bytes
  // in place.
  if (IsDrawing()) content = drawing = DrawingFor(content, _size, width, height);
  SDL_RWops* stream = SDL_RWFromConstMem(content.data(), int(content.size()));
  const Surface decoded(_kind == Kind::Png    ? IMG_LoadPNG_RW(stream)
                        : _kind == Kind::Jpeg ? IMG_LoadJPG_RW(stream)
                                              : IMG_LoadSizedSVG_RW(stream, width, height));
  // The loaders leave the stream open, so it is closed here whether they succeeded or not.
  SDL_RWclose(stream);
  // DecodeApart has shared memory for just this many pixels; a larger result would be copied past
  // its end.
  if (!decoded || decoded->w != width || decoded->h != height) return std::nullopt;
  // Gives the bytes in the order R, G, B, A that ToBitmap reads, whatever the decoder delivered.
  const Surface plain(SDL_ConvertSurfaceFormat(decoded.get(), SDL_PIXELFORMAT_RGBA32, 0));
  if (!plain) return std::nullopt;
  return ToBitmap(*plain);
}

}  // namespace engine
