// The library that makes drawings finishes a dash only where a gap follows it. What is left of one
// at the end of a line is drawn from memory that nobody wrote, as soon as it bends: blots, or a bar
// right across the picture, and others the next time. So dashed lines end in a gap, or straight.
#include <SDL.h>
#include <gtest/gtest.h>
#include <malloc.h>

#include <cstring>

#include "engine/base/files.h"
#include "engine/draw/pictures/sprite_file.h"
#include "source_folder.h"

namespace {

using namespace engine;

int unwritten = 0;  // the bytes of memory that is new

void* Resize(void* old, std::size_t size) {
  const std::size_t before = old ? malloc_usable_size(old) : 0;
  void* memory = std::realloc(old, size);
  if (memory && size > before)
    std::memset(static_cast<char*>(memory) + before, unwritten, size - before);
  return memory;
}

class DashesTest : public testing::Test {
 protected:
  DashesTest() {
    SDL_GetMemoryFunctions(&_malloc, &_calloc, &_realloc, &_free);
    SDL_SetMemoryFunctions([](std::size_t size) { return Resize(nullptr, size); }, std::calloc,
                           Resize, std::free);
  }
  ~DashesTest() override { SDL_SetMemoryFunctions(_malloc, _calloc, _realloc, _free); }

 private:
  SDL_malloc_func _malloc;
  SDL_calloc_func _calloc;
  SDL_realloc_func _realloc;
  SDL_free_func _free;
};

// Without the other shapes, which would write that memory.
std::string DashesOf(std::string_view drawing) {
  std::string dashes;
  for (std::size_t start = drawing.find('<'), next; start != drawing.npos; start = next) {
    next = drawing.find('<', start + 1);
    const std::string_view tag = drawing.substr(start, next - start);
    if (tag.find("/>") == tag.npos || tag.find("stroke-dasharray") != tag.npos) dashes += tag;
  }
  return dashes;
}

// The widths in which a drawing looks another way when memory does.
std::string UnsteadyWidths(const std::string& drawing) {
  std::string widths, error;
  const auto file =
      SpriteFile::Open({drawing.begin(), drawing.end()}, &error, SpriteFile::Source::Game);
  if (!file) return error;
  for (const float side : {110, 160, 300, 700}) {
    const Vec2 size = file->Size() * (side / std::max(file->Size().X, file->Size().Y));
    const auto draw = [&](int bytes) {
      unwritten = bytes;
      return file->Decode(int(size.X), int(size.Y) + 1)->Pixels;  // rounded, it's a bit stretched
    };
    if (draw(0) != draw(0x41)) widths += std::to_string(int(size.X)) + " ";
  }
  return widths;
}

TEST_F(DashesTest, NoneEndsInABend) {
  constexpr const char* Bent =
      R"(<svg width="9" height="9"><path stroke="#fff" stroke-dasharray="99" )"
      R"(d="M1 1q7 0 7 7"/></svg>)";
  if (UnsteadyWidths(Bent).empty()) GTEST_SKIP() << "this library finishes every dash";

  for (const std::string folder : {"/assets", "/content"})
    for (const auto& entry :
         std::filesystem::recursive_directory_iterator(CAGEGRID_ROOT + folder)) {
      if (entry.path().extension() != ".svg") continue;
      const std::string drawing = *ReadText(entry.path());
      if (drawing.find("stroke-dasharray") == drawing.npos) continue;
      EXPECT_EQ(UnsteadyWidths(DashesOf(drawing)), "") << entry.path();
    }
}

}  // namespace
