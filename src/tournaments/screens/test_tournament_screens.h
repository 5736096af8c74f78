#pragma once
// For tests: a tournament with the windows, pictures and texts that it really has.
#include "core/container/project_context.h"
#include "engine/testing/node_report.h"
#include "tournaments/league/test_tournaments.h"
#include "tournaments/league/tournaments_wrapper.h"
#include "tournaments/lists/test_look.h"
#include "tournaments/lists/tournament_timer.h"
#include "tournaments/screens/popups/tutorial_slide_configurator.h"
#include "tournaments/screens/tournaments_windows.h"
#include "ui/controls/even_lines.h"
#include "ui/controls/fade_animation.h"
#include "ui/controls/rise_animation.h"
#include "ui/controls/stitch_rays.h"
#include "ui/controls/stitches.h"
#include "ui/kit/loader_rotation_animation.h"
#include "ui/windows/back_button.h"
#include "ui/windows/device_orientations_manager.h"
#include "ui/windows/device_specific_component.h"

namespace tournaments {

class TournamentScreensTest : public TournamentsTest {
 protected:
  struct Project : core::ProjectContext {
    static inline TournamentScreensTest* Test = nullptr;
    void InitContainer() override {
      Bind<TournamentsController>(Test->module.get());
      Bind<TournamentsWrapper>(Test->wrapper.get());
      Bind<ui::DeviceOrientationsManager>(std::make_unique<ui::DeviceOrientationsManager>());
    }
  };
  // Without windows of its own the fixture writes down what would open.
  explicit TournamentScreensTest(bool hasWindows = true) {
    if (hasWindows) screens = &realScreens;
    manager->Owner().Add<ui::BackButtonHandler>();
    engine::WriteWhole(Online("files/look"), PackLook());
    Open();
    wrapper = std::make_unique<TournamentsWrapper>(*module);
    Project::Test = this;
    core::ProjectContext::Make = [] { engine::Node::MakeRoot().Add<Project>(); };
  }
  ~TournamentScreensTest() override {
    manager->Unload();  // its windows know the rest, and so does what else is on the screen
    for (engine::Node* part : std::vector(manager->Owner().Children())) part->Destroy();
    core::ProjectContext::Make = {};
  }

  void Wait(double seconds) { Frames(static_cast<int>(seconds * 60)); }
  std::string Top() const { return manager->GetTop()->ScreenId(); }
  engine::Node& Screen() const { return *manager->GetTop()->GetView(); }
  // What can be read in the window on top.
  std::string Texts() const { return engine::TextsIn(Screen()); }
  void Press(const std::string& button) {
    Screen().Find(button)->Get<engine::Button>()->Click();
    Wait(1);
  }
  void ReadTutorial() {
    EXPECT_EQ(Top(), "tournaments_tutorial_popup");
    for (int page = 0; page < 3; ++page) Press("_activeButton");
  }
  // The service is asked, and says this.
  void Ask(const std::string& reply) {
    module->Backend.TrySendRequestToServer(RequestReason::click);
    Answer(reply);
  }

  TournamentsWindows realScreens;
  std::unique_ptr<TournamentsWrapper> wrapper;
};

}  // namespace tournaments
