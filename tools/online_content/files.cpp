/*
 * Reads and writes whole files for the content makers, and turns failures into exceptions that
 * carry the path, so callers check no results. On top of that it hashes content, lays out a
 * resource the way the content service answers for it, and paints drawings into plain RGBA. Hashes
 * are taken of the very bytes that are written, so an answer matches the file it names.
 */
#include "files.h"

#include <cmath>
#include <stdexcept>

#include "core/packages/qpk_package_parser.h"
#include "core/storage/hash_utils.h"
#include "engine/draw/pictures/sprite_file.h"

namespace online_content {

namespace fs = std::filesystem;

std::string Read(const fs::path& file) {
  auto text = engine::ReadText(file);
  if (!text) throw std::runtime_error("can't read " + file.string());
  return std::move(*text);
}

void Write(const fs::path& file, const engine::Bytes& content) {
  if (!engine::WriteWhole(file, content)) throw std::runtime_error("can't write " + file.string());
}
void Write(const fs::path& file, const std::string& text) { Write(file, engine::ToBytes(text)); }

std::string HashOf(const engine::Bytes& content) {
  return core::HashUtils::GetHashUtf8Encoding(
      {reinterpret_cast<const char*>(content.data()), content.size()},
      core::HashAlgorithmType::SHA256);
}

std::string HashOfPackage(const engine::Bytes& package) {
  core::QPKPackageParser parser;
  if (!parser.Initialize(package)) throw std::runtime_error("can't read a package again");
  // Makes one line of name hash and content hash for each resource, in the parser's order, and
  // hashes these lines. A changed, renamed or moved resource thus changes the result, but another
  // compression of the same content does not.
  std::string all;
  for (const core::QPKResourceHeader& resource : parser.Resources())
    all += std::to_string(resource.HashName) + " " +
           HashOf(parser.ResourceBytes(resource.HashName).value()) + "\n";
  return HashOf(engine::ToBytes(all));
}

// Leaves three files: the content, the JSON answer with its hash, and the headers to send with
// that answer. The id serves as a path and goes into the JSON unescaped, so it must hold no quotes
// or backslashes.
void WriteResource(const std::string& id, const engine::Bytes& content, const fs::path& to) {
  constexpr int SecondsUnused = 30 * 86'400;
  const std::string hash = HashOf(content);
  const fs::path answer = to / "tolm/api/v1/content" / id;
  Write(to / "tolm/files" / id, content);
  Write(answer, R"({"url": ")" + id + R"(", "sha256": ")" + hash + "\"}\n");
  Write(answer.string() + ".headers",
        "Content-Type: application/json\nx-lumo-etag: " + hash.substr(0, 16) +
            "\nx-lumo-expiration-time: " + std::to_string(SecondsUnused) + "\n");
}

core::Pixels Paint(const fs::path& drawing, float scale) {
  std::string error = "can't be read";
  const auto file = engine::SpriteFile::Open(engine::ReadBytes(drawing).value_or(engine::Bytes()),
                                             &error, engine::SpriteFile::Source::Game);
  if (!file) throw std::runtime_error(drawing.string() + " " + error);
  // Each side is rounded by itself: 33 by 20 at a scale of 1.5 becomes 50 by 30.
  const auto picture = file->Decode(int(std::lround(file->Size().X * scale)),
                                    int(std::lround(file->Size().Y * scale)));
  if (!picture) throw std::runtime_error(drawing.string() + " is damaged");
  core::Pixels image{picture->Width, picture->Height, {}};
  for (const engine::Pixel& pixel : picture->Pixels) {
    const engine::Pixel plain = pixel.ToPlain();
    image.Rgba.insert(image.Rgba.end(), {plain.R, plain.G, plain.B, plain.A});
  }
  return image;
}

}  // namespace online_content
