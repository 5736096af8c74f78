/*
 * Measures how long a window takes to open and to be laid out, once for a window that is marked as
 * one-off and once for one that is not. Both get the same screen, built from text and put in a
 * catalogue, so that the flag is what sets the two cases apart.
 */
#include <benchmark/benchmark.h>

#include "engine/ui/graphics/box.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/layout/line_group.h"
#include "engine/ui/graphics/text.h"
#include "ui/windows/windows.h"
#include "ui/windows/windows_manager.h"

namespace {

using namespace ui;

struct KeptWindow : AbstractWindowViewController {
  std::string ScreenId() const override { return "kept"; }
};
struct OneOffWindow : KeptWindow {
  // Set here, since the templates made below say nothing of it.
  OneOffWindow() { _isOneOff = true; }
};
const bool known =
    engine::RegisterComponent<KeptWindow>() && engine::RegisterComponent<OneOffWindow>();

// A settings screen: a title, and 32 rows with a text and a button each, some 160 nodes in all.
ViewData MakeScreen(const std::string& type) {
  std::string rows;
  for (int i = 0; i < 32; ++i)
    rows += R"(
      <node size="300 44">
        <Box color="#FFFFFF" radius="12"/>
        <node fill="0 0 60 0"><Text text="Highlight identical numbers" size="16"/></node>
        <node at="right" size="44 44"><Button/><node fill="8"><Box color="#208060"/></node></node>
      </node>)";
  std::string error;
  std::shared_ptr<const engine::Template> screen = engine::Template::Parse(
      "<node fill=''><" + type + "/><node fill=''><VerticalGroup spacing='8'/>" + rows +
          "</node></node>",
      type, &error);
  if (!screen) throw std::runtime_error(error);
  return ViewData(type, std::move(screen));
}

// Opens a window and lays it out, as in the frame in which the player sees it come.
template <class Window>
void OpenWindow(benchmark::State& state) {
  // Made before the manager, whose OnCreate adds handlers to the events of the world.
  engine::World world;
  auto& manager = engine::Node::MakeRoot().Add<WindowsManager>();
  manager.Initialize(
      {std::make_shared<UiSceneSettings>(
          DeviceTemplates{{}, {MakeScreen("KeptWindow"), MakeScreen("OneOffWindow")}, {}},
          DeviceTemplates{})},
      nullptr);
  for (auto _ : state) {
    // Each run starts with a new manager that has nothing cached, so its first pass makes the
    // window in both cases.
    manager.Open<Window>();
    world.Update();
    // Closing the window and ending the frame are not part of opening it, so the clock stands
    // still meanwhile.
    state.PauseTiming();
    manager.CloseAll();
    world.EndFrame();
    state.ResumeTiming();
  }
}
BENCHMARK(OpenWindow<OneOffWindow>)
    ->Name("open a window that is made anew")
    ->Unit(benchmark::kMillisecond);
BENCHMARK(OpenWindow<KeptWindow>)->Name("open a window once more")->Unit(benchmark::kMillisecond);

}  // namespace
