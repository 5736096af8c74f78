#pragma once
// For tests: a tournament with the windows, pictures and texts that it really has.
#include "core/container/project_context.h"
#include "engine/base/json.h"
#include "engine/testing/node_report.h"
#include "source_folder.h"
#include "tournaments/league/test_tournaments.h"
#include "tournaments/league/tournaments_wrapper.h"
#include "tournaments/screens/popups/finish_pop_ups.h"
#include "tournaments/screens/popups/slided_pop_ups.h"
#include "tournaments/screens/popups/tutorial_slide_configurator.h"
#include "tournaments/screens/tournament_countdown.h"
#include "tournaments/screens/tournaments_windows.h"
#include "ui/controls/even_lines.h"
#include "ui/controls/fade_animation.h"
#include "ui/controls/rise_animation.h"
#include "ui/controls/stitch_rays.h"
#include "ui/controls/stitches.h"
#include "ui/kit/loader_rotation_animation.h"
#include "ui/windows/back_button.h"

namespace tournaments {

class TournamentScreensTest : public TournamentsTest {
 protected:
  struct Project : core::ProjectContext {
    static inline TournamentScreensTest* Test = nullptr;
    void InitContainer() override {
      Bind<TournamentsController>(Test->module.get());
      Bind<TournamentsWrapper>(Test->wrapper.get());
      Bind<TournamentsSettings>(&Test->settings);
      Bind<ui::LocalizationController>(&Test->texts.Controller);
    }
  };
  // Without windows of its own the fixture writes down what would open.
  explicit TournamentScreensTest(bool hasWindows = true) {
    if (hasWindows) screens = &realScreens;
    manager->Owner().Add<ui::BackButtonHandler>();
    PublishRealBundle();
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

  void PublishRealBundle() {
    core::AssetBundleWriter bundle;
    const std::filesystem::path content = CAGEGRID_ROOT "/content/online/tournaments";
    const std::map<std::string, std::string> types{
        {".svg", "Sprite"}, {".xml", "Template"}, {".json", "TournamentsBundleData"}};
    for (const char* folder : {"screens", "trophies"})
      for (const auto& file : std::filesystem::directory_iterator(content / folder)) {
        const std::string& type = types.at(file.path().extension());
        const std::string name = file.path().extension() == ".json" ? "" : file.path().stem();
        EXPECT_TRUE(bundle.Add({name, type}, engine::ReadBytes(file.path()).value()));
      }
    std::string english;
    const auto all = engine::FromJson<std::map<std::string, std::map<std::string, std::string>>>(
        engine::ReadText(content / "texts.json").value());
    for (const auto& [key, text] : all.value())
      english += (english.empty() ? "" : ",") + engine::ToJson(std::map<std::string, std::string>{
                                                    {"Key", key}, {"Value", text.at("en")}});
    EXPECT_TRUE(
        bundle.Add({"en", "Texts"}, engine::ToBytes("{\"LocalizationList\":[" + english + "]}")));
    engine::WriteWhole(Online("files/look"), bundle.ToBytes());
  }

  void Wait(double seconds) { Frames(static_cast<int>(seconds * 60)); }
  std::string Top() const { return manager->GetTop()->ScreenId(); }
  // What can be read in the window on top.
  std::string Texts() const { return engine::TextsIn(*manager->GetTop()->GetView()); }
  void Press(const std::string& button) {
    manager->GetTop()->GetView()->Find(button)->Get<engine::Button>()->Clicked.Raise();
    Wait(1);
  }

  TournamentsWindows realScreens;
  std::unique_ptr<TournamentsWrapper> wrapper;
};

}  // namespace tournaments
