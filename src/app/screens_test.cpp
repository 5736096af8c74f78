// Makes every template and opens every window there is, so that a misspelt name never waits for a
// player. New ones are found by themselves.
#include <gtest/gtest.h>

#include "app/test_game.h"
#include "engine/base/log.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/layout/size_fitter.h"
#include "ui/gallery/window_commands.h"
#include "ui/gallery/window_stage.h"

namespace app {
namespace {

class ScreensTest : public testing::TestWithParam<const char*>, protected TestGame {
 protected:
  ScreensTest() {
    ui::gallery::AddWindowCommands();
    SetGroups(R"("ab_onbrd_new":"")", R"("statistics_enabled":1)");
    Start(GetParam(), {"--level", "killer:easy:1"});
    // Listening begins after the start, so what was logged during it is not blamed on the first
    // command.
    _listener = engine::AddLogListener([this](engine::LogLevel level, std::string_view text) {
      // The test game has no sounds.
      if (level >= engine::LogLevel::Warning && !text.starts_with("Sound '"))
        _log.append(text).append("\n");
    });
  }
  // The listener writes into a member of this object and must not be called once that is gone.
  ~ScreensTest() override { engine::RemoveLogListener(_listener); }

  // What went wrong, or nothing.
  std::string Try(const std::string& command) {
    const std::string answer = Play(command);
    // An empty result means that the command answered "ok" and nothing was logged. Taking the log
    // empties it, so a warning is reported once. What is logged between two calls shows up in the
    // later one.
    return (answer == "ok" ? "" : answer + "\n") + std::exchange(_log, {});
  }

 private:
  std::string _log;
  int _listener = 0;
};
INSTANTIATE_TEST_SUITE_P(Devices, ScreensTest, EveryDevice, DeviceName);

TEST_P(ScreensTest, EveryTemplateCanBeMade) {
  const std::filesystem::path assets = engine::Folders::Get().Assets;
  int count = 0;
  for (const auto& file : std::filesystem::recursive_directory_iterator(assets)) {
    const auto name = file.path().lexically_relative(assets).replace_extension();
    // What stands in no folder is the project itself, and is there already.
    if (file.path().extension() != ".xml" || !name.has_parent_path()) continue;
    EXPECT_EQ(Try("open " + name.string()), "") << name;
    ++count;
  }
  // An empty folder would otherwise pass without a single template made.
  EXPECT_GT(count, 0);
}

TEST_P(ScreensTest, EveryWindowCanBeOpened) {
  EXPECT_EQ(Try("open gallery/window"), "");
  const auto names = App().World().FindAny<ui::gallery::StageWindowsManager>()->AllWindows();
  EXPECT_FALSE(names.empty());
  for (const std::string& name : names) EXPECT_EQ(Try("window " + name), "") << name;
}

TEST_P(ScreensTest, EveryListFollowsTheWheel) {
  EXPECT_EQ(Try("open gallery/window"), "");
  int count = 0;
  for (const auto& name : App().World().FindAny<ui::gallery::StageWindowsManager>()->AllWindows()) {
    Try("window " + name);
    Play("wait 1");
    for (auto* list :
         App().World().Scenes().back()->Root().GetAllInChildren<engine::ScrollView>()) {
      const engine::Rect place = list->Viewport().WorldBounds();
      // A list whose left edge lies outside the screen can't be reached by the pointer and is
      // skipped.
      const bool isSeen = place.X >= 0 && place.X < App().World().ScreenSize().X;
      if (!list->IsActive() || !isSeen || list->Scrolls(engine::Axis::Horizontal)) continue;
      // However little is in it now.
      if (auto* fitter = list->Content().Get<engine::SizeFitter>()) fitter->SetEnabled(false);
      // A height of 3000 gives the list something to scroll. The fitter had to be switched off for
      // it, or it could set the size back.
      list->Content().SetSizeDelta({list->Content().SizeDelta().X, 3000});
      list->SetDirections(false, true);
      // A vertical position of 1 is the beginning of the list, and turning the wheel down must
      // make it smaller.
      list->SetNormalizedPosition({0, 1});
      for (const engine::Vec2 corner : {place.Min(), place.Center(), place.Max()}) {
        const float before = list->NormalizedPosition().Y;
        // The corners are drawn a tenth of the way to the centre, so the pointer is well inside.
        // In a list of 200 by 400 at the origin, the lowest corner becomes (10, 20).
        engine::Input::Get().Wheel(engine::Lerp(corner, place.Center(), 0.1f), {0, -1});
        Play("wait 0.3");
        EXPECT_LT(list->NormalizedPosition().Y, before) << name << " " << PathOf(list->Owner());
      }
      ++count;
    }
  }
  // Many lists are skipped above for good reasons; this makes sure that enough remain to be tried.
  EXPECT_GT(count, 10);
}

}  // namespace
}  // namespace app
