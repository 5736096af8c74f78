#include <SDL_image.h>

#include "engine/draw/pictures/sprite_file.h"
#include "source_folder.h"

using namespace engine;

// It begins with the game's own drawings, and a PNG and a JPEG picture. The folder of inputs is
// named last.
extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments) {
  const std::filesystem::path inputs = (*arguments)[*count - 1];
  for (const auto& entry : std::filesystem::recursive_directory_iterator(CAGEGRID_ROOT "/assets"))
    if (entry.path().extension() == ".svg")
      WriteWhole(inputs / entry.path().filename(), *ReadBytes(entry.path()));
  SDL_Surface* picture = SDL_CreateRGBSurfaceWithFormat(0, 20, 10, 32, SDL_PIXELFORMAT_RGBA32);
  IMG_SavePNG(picture, (inputs / "png").c_str());
  IMG_SaveJPG(picture, (inputs / "jpeg").c_str(), 80);
  SDL_FreeSurface(picture);
  return 0;
}

// Opens any bytes as a picture, and decodes it where that does not take long.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  std::string error;
  const auto file = SpriteFile::Open({data, data + size}, &error);
  if (!file && error.empty()) __builtin_trap();
  if (!file) return 0;
  const Vec2 room = file->IsDrawing() ? Vec2{40, 30} : file->Size();
  if (room.X * room.Y > 256 * 256) return 0;
  const auto bitmap = file->Decode(int(room.X), int(room.Y));
  if (bitmap && (bitmap->Width != int(room.X) || bitmap->Height != int(room.Y))) __builtin_trap();
  return 0;
}
