/*
 * Drives parsing, instantiating, updating and cloning with the bytes of a fuzzer, where a text
 * that is refused simply ends the run.
 */
#include "engine/scene/clone.h"
#include "engine/scene/template_test_parts.h"
#include "engine/scene/world.h"

using namespace engine;

// Reads any text as a template, makes it and copies it.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  static const auto button = Template::Parse(example::ButtonText, "button", nullptr);
  World world;
  // Whatever name is used gives the button, so made-up names get further too.
  const auto screen = Template::Parse({reinterpret_cast<const char*>(data), size}, "screen",
                                      nullptr, [](const std::string&) { return button.get(); });
  if (!screen || !screen->Instantiate(nullptr)) return 0;
  world.Update();
  Clone(*world.Persistent().Roots()[0]);
  world.EndFrame();
  return 0;
}
