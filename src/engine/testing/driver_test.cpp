/*
 * Sends command lines through a Driver to an app without a window and checks the answers, and what
 * they did to nodes, counters and the clock. The fixture builds a small scene from a template and
 * holds the clock at a fixed time. From then on time passes by the driver's frames, which is why
 * the tests can expect exact counts.
 */
#include "engine/testing/driver.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/base/clock.h"
#include "engine/device/folders.h"
#include "engine/device/test_folder.h"
#include "engine/scene/template.h"
#include "engine/sound/mixer.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/components.h"

namespace {

using namespace engine;

class DriverTest : public testing::Test {
 protected:
  DriverTest() {
    Mixer::Get().IsSilent = true;
    Clock::Get().Hold(DateTime::FromParts(2026, 12, 24, 18));
    AppOptions options;
    options.Device = "phone";
    options.Data = data.Path;
    options.HasWindow = false;
    app.emplace(options);
    // Has to be set before Load below, so that the scene is built from this template. One that
    // doesn't parse gives null and makes the builder return false.
    app->World().BuildScene = [](const std::string&, Node& root) {
      std::string error;
      const auto screen = Template::Parse(R"(
        <node fill="">
          <node id="first" size="200 50" position="0 100"><Button/><Box color="#FF0000"/>
            <node fill=""><Text text="One"/></node></node>
          <node id="panel" size="300 200" position="0 -100">
            <node size="100 50" id="button"><Button/><Box/>
              <node fill=""><Text text="Two&#10;lines"/></node></node>
            <node size="100 50" id="button" position="0 60"><Button/><Box/></node>
          </node>
          <node id="cover" size="100 50" position="0 100" active="false"><TouchArea/><Button/></node>
        </node>)", "test", &error);
      return screen && screen->Instantiate(&root);
    };
    app->World().Load("Test");
    driver.emplace(*app);
    driver->Wait(0.1);
  }
  ~DriverTest() override {
    // The driver refers to the app, so it goes first. The clock is shared by the whole process and
    // is released last, when the app is gone.
    driver.reset();
    app.reset();
    Clock::Get().Release();
  }
  std::string Run(const std::string& line) { return driver->Run(line); }

  TestFolder data;
  std::optional<App> app;
  std::optional<Driver> driver;
};

// "Button#3" counts components of that class: one on first, then those on the two nodes called
// button, so it is the same node as "button#2". That node has no Text, hence the empty answer. The
// cover is inactive and so is not found.
TEST_F(DriverTest, FindsNodesAsAPersonNamesThem) {
  EXPECT_EQ(Run("text first"), "One");
  EXPECT_EQ(Run("text panel/button"), "Two lines");
  EXPECT_EQ(Run("text button#2"), "");
  EXPECT_EQ(Run("text panel"), "Two lines");
  EXPECT_EQ(driver->Find("Button#3"), driver->Find("button#2"));
  EXPECT_EQ(Run("text cover"), "failed: no cover is shown");
}

TEST_F(DriverTest, TapsOnlyWhatAPlayerCouldTap) {
  int taps = 0;
  driver->Find("first")->Get<Button>()->Clicked.Add(&*app, [&] { ++taps; });
  EXPECT_EQ(Run("tap first"), "ok");
  EXPECT_EQ(taps, 1);
  // The driver finds only shown nodes, so the hidden cover is reached through the tree.
  driver->Find("first")->Parent()->Find("cover")->SetActive(true);
  EXPECT_EQ(Run("tap first").find("failed: first is covered by"), 0u);
  EXPECT_EQ(Run("tap 5 5"), "failed: nothing takes a touch there");
  EXPECT_EQ(taps, 1);
  EXPECT_EQ(Run("gone cover 0.1"), "failed: cover is still shown");
  EXPECT_EQ(Run("dance"), "failed: no such command: dance");
}

// On the tablet 1000 pixels make 1024 units, so 800 make 819.2. On the phone 500 pixels of height
// make 812 units, so 1000 of width make 1624.
TEST_F(DriverTest, ATabletTurnsWithItsWindowAndAPhoneStaysUpright) {
  const struct {
    const char* Device;
    const char* Command;
    const char* Answer;
    Vec2 Screen;  // units, of which the device's own size is always there
  } cases[] = {{"tablet", "resize 800 1000", "ok", {819.2f, 1024}},
               {"tablet", "turn", "ok", {1024, 819.2f}},
               {"tablet", "resize 1000 1000", "ok", {1024, 1024}},
               {"phone", "turn", "failed: a phone stays upright", {375, 812}},
               {"phone", "resize 1000 500", "ok", {1624, 812}},
               {"phone", "resize 0 500", "failed: no window is that large", {1624, 812}}};
  std::string device = "phone";
  for (const auto& [name, command, answer, screen] : cases) {
    // exchange stores the new name and returns the old, so a new app is made only when the device
    // changes. Other rows go on from the size the row before left, which is how the refused resize
    // is seen to change nothing.
    if (name != std::exchange(device, name)) {
      driver.reset();
      app.reset();
      app.emplace(AppOptions{.Device = name, .Data = data.Path, .HasWindow = false, .Rest = {}});
      driver.emplace(*app);
    }
    EXPECT_EQ(Run(command), answer);
    EXPECT_NEAR(app->World().ScreenSize().X, screen.X, 0.01f) << name << ": " << command;
    EXPECT_NEAR(app->World().ScreenSize().Y, screen.Y, 0.01f) << name << ": " << command;
    EXPECT_EQ(DeviceProfile::Current().IsLandscape(), device == "tablet" && screen.X > screen.Y);
  }
}

TEST_F(DriverTest, TimeMovesOnlyWhenItIsTold) {
  const double start = Clock::Get().PlaySeconds();
  const long frames = app->Counted().Frames;
  EXPECT_EQ(Run("wait 60"), "ok");
  EXPECT_NEAR(Clock::Get().PlaySeconds() - start, 60, 1e-6);
  EXPECT_EQ(app->Counted().Frames - frames, 3600);
  EXPECT_EQ(Run("clock 2030-01-01 09:30"), "ok");
  EXPECT_EQ(Clock::Get().UtcNow().Year(), 2030);
  // The clock command sets the wall clock alone; play time grows just by the one frame it waits,
  // about 0.017 s.
  EXPECT_NEAR(Clock::Get().PlaySeconds() - start, 60, 0.1);
}

TEST_F(DriverTest, NothingIsDrawnWhileNothingChanges) {
  // Lets changes left from loading settle before the count is taken.
  Run("wait 1");
  const long drawn = app->Counted().DrawnFrames;
  Run("wait 10");
  EXPECT_EQ(app->Counted().DrawnFrames, drawn);
}

TEST_F(DriverTest, TakesPicturesOfTheWholeScreen) {
  const auto file = data.Path / "shot.png";
  EXPECT_EQ(Run("shot " + file.string()), "ok");
  EXPECT_GT(std::filesystem::file_size(file), 500u);
  EXPECT_EQ(Run("shot /no/such/folder/x.png"), "failed: can't write /no/such/folder/x.png");
}

}  // namespace
