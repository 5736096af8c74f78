#include "making.h"

#include <stdexcept>

#include "core/packages/asset_bundle.h"
#include "core/storage/hash_utils.h"
#include "engine/draw/pictures/sprite_file.h"
#include "engine/draw/renderer.h"

namespace online_content {
namespace {

namespace fs = std::filesystem;

void Write(const fs::path& file, const engine::Bytes& content) {
  if (!engine::WriteWhole(file, content)) throw std::runtime_error("can't write " + file.string());
}
void Write(const fs::path& file, const std::string& text) {
  Write(file, engine::Bytes(text.begin(), text.end()));
}

// What the content service says of a resource, and the resource itself.
void WriteResource(const std::string& id, const engine::Bytes& content, const fs::path& to) {
  constexpr int SecondsUnused = 30 * 86'400;
  const std::string hash = core::HashUtils::GetHashUtf8Encoding(
      {reinterpret_cast<const char*>(content.data()), content.size()},
      core::HashAlgorithmType::SHA256);
  const fs::path answer = to / "tolm/api/v1/content" / id;
  Write(to / "tolm/files" / id, content);
  Write(answer, R"({"url": ")" + id + R"(", "sha256": ")" + hash + "\"}\n");
  Write(answer.string() + ".headers",
        "Content-Type: application/json\nx-lumo-etag: " + hash.substr(0, 16) +
            "\nx-lumo-expiration-time: " + std::to_string(SecondsUnused) + "\n");
}

engine::Bytes ToPng(const engine::Bitmap& picture, const fs::path& to) {
  engine::Image8 image{picture.Width, picture.Height, {}};
  for (const engine::Pixel& pixel : picture.Pixels) {
    const engine::Pixel plain = pixel.ToPlain();
    image.Rgba.insert(image.Rgba.end(), {plain.R, plain.G, plain.B, plain.A});
  }
  const fs::path file = to / "picture.png";
  const auto png =
      engine::WritePng(image, file) ? engine::ReadBytes(file) : std::optional<engine::Bytes>();
  fs::remove(file);
  if (!png) throw std::runtime_error("can't write a picture");
  return *png;
}

void MakeCup(const fs::path& drawing, const fs::path& to) {
  std::string error = "can't be read";
  const auto file =
      engine::SpriteFile::Open(engine::ReadBytes(drawing).value_or(engine::Bytes()), &error);
  if (!file) throw std::runtime_error(drawing.string() + " " + error);
  for (const auto& [suffix, scale] : {std::pair("", 3), {"_large", 8}}) {
    const auto picture = file->Decode(int(file->Size().X) * scale, int(file->Size().Y) * scale);
    if (!picture) throw std::runtime_error(drawing.string() + " is damaged");
    core::AssetBundleWriter bundle;
    if (!bundle.Add({"cup", "Sprite"}, ToPng(*picture, to)))
      throw std::runtime_error(drawing.string() + " is too large");
    WriteResource("cups/" + drawing.stem().string() + suffix, bundle.ToBytes(), to);
  }
}

}  // namespace

void MakeAll(const fs::path& from, const fs::path& to) {
  fs::create_directories(to);
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(from)) {
    if (!entry.is_regular_file()) continue;
    const fs::path path = entry.path().lexically_relative(from);
    if (*path.begin() == "cups")
      MakeCup(entry.path(), to);
    else
      Write(to / path, engine::ReadBytes(entry.path()).value_or(engine::Bytes()));
  }
}

}  // namespace online_content
