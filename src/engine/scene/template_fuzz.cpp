// Looks for templates that break the loader. Built by itself, with clang:
//
//   clang++ -std=c++20 -g -O1 -fsanitize=fuzzer,address,undefined -D__cpp_impl_coroutine=201902L
//     -Isrc -Ibuild/release/made src/engine/scene/template_fuzz.cpp
//     $(ls src/engine/{base,scene}/*.cpp | grep -v '_test\|_bench\|_fuzz')
//     src/engine/device/folders.cpp
//     $(pkg-config --cflags --libs pugixml icu-uc icu-i18n) -o /tmp/template_fuzz
//
// What it finds goes into template_test.cpp, as small as it gets.
#include "engine/scene/clone.h"
#include "engine/scene/template_test_parts.h"
#include "engine/scene/world.h"

using namespace engine;

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  static const auto button = Template::Parse(example::ButtonText, "button", nullptr);
  World world;
  const auto screen = Template::Parse({reinterpret_cast<const char*>(data), size}, "screen",
                                      nullptr, [](const std::string&) { return button.get(); });
  if (!screen || !screen->Instantiate(nullptr)) return 0;
  world.Update();
  Clone(*world.Persistent().Roots()[0]);
  world.EndFrame();
  return 0;
}
