// Whether everything on the game screen can be read, whatever the language.
#include "board/input/input_controller.h"
#include "board/input/landscape_input_view.h"
#include "board/input/portrait_input_view.h"
#include "board/status_bar/in_game_bar_controller.h"
#include "engine/device/device_profile.h"
#include "engine/scene/settings.h"
#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "engine/ui/test_screen.h"
#include "game_screen/game_window_layout_tablet_landscape.h"
#include "game_screen/game_window_view.h"
#include "ui/controls/stitches.h"
#include "ui/localization/localization_controller.h"
#include "ui/localization/localized_scene_object.h"

namespace game_screen {
namespace {

// Holds one window at a time, with the models for its bar and input. Show swaps the window for
// another device, and Check looks at the texts of the composition shown last.
class CaptionsTest : public engine::TestScreen {
 protected:
  CaptionsTest() {
    texts.Initialize({*ui::LocalizationLanguage::Parse("en")});
    localization.Initialize();
    board::InGameBarModel& values = bar.Model();
    // All four parts of the bar are switched on, so that their texts are there to be checked
    // together.
    for (auto* part : {&values.DifficultyEnabled, &values.ScoreEnabled, &values.MistakesEnabled,
                       &values.TimerEnabled})
      *part = true;
    values.MaxMistakes = 3;
    values.Score = 18888;
    values.PlayTime = 6000;
    input.Initialize(level);
    input.SetMaxNumber(9);
  }
  ~CaptionsTest() override {
    // The chosen profile is shared state that outlives the fixture, so a fixed one is put back for
    // whatever runs next.
    engine::DeviceProfile::Choose(*engine::DeviceProfile::Named("tablet"));
  }

  void Show(const char* device, const char* composition) {
    const engine::DeviceProfile profile = *engine::DeviceProfile::Named(device);
    engine::DeviceProfile::Choose(profile);
    world.SetScreen({float(profile.Width), float(profile.Height)}, profile.PixelsPerUnit);
    // The old window is destroyed last, once input and bar have been given the views of the new
    // one.
    engine::Node* old = window;
    // Both tablet screens come from one template; the composition's name tells which part of it is
    // checked.
    const char* file = profile.Name == "phone" ? "game_screen/phone" : "game_screen/tablet";
    window = engine::Template::Named(file)->Instantiate(nullptr);
    gui = window->Find(composition)->Get<LevelGuiGameView>();
    input.SetView(&gui->InputView());
    bar.SetView(&gui->InGameBarView());
    if (old) old->Destroy();
  }

  // Every text stands in its own place, with no other one there, and can be read.
  void Check() const {
    constexpr float SmallestToRead = 9;
    std::vector<engine::Text*> seen = gui->Owner().GetAllInChildren<engine::Text>();
    // Hidden texts may lie beneath visible ones and would count as collisions.
    std::erase_if(seen, [](const engine::Text* text) { return !text->IsActive(); });
    // With few or no texts the loop below would pass without having checked much.
    EXPECT_GT(seen.size(), 20u);
    for (const engine::Text* text : seen) {
      const engine::Rect place = text->Owner().WorldBounds();
      EXPECT_LE(text->TextSize().X, place.Width + 0.1f) << text->GetText();
      EXPECT_GE(text->FontSize(), SmallestToRead) << text->GetText();
      EXPECT_GE(place.X, 0) << text->GetText();
      EXPECT_LE(place.Right(), world.ScreenSize().X) << text->GetText();
      for (const engine::Text* other : seen) {
        // An overlap counts only if it is at least 0.1 both wide and high: a common strip of 30 by
        // 0.05 passes, one of 30 by 2 fails.
        const engine::Vec2 common = place.Common(other->Owner().WorldBounds()).Size();
        EXPECT_TRUE(other == text || std::min(common.X, common.Y) < 0.1f)
            << text->GetText() << " and " << other->GetText();
      }
    }
  }

  // Declared before the controller that is built from it, since members are initialised in this
  // order.
  ui::LocalizationTextFileProvider texts{
      *engine::LoadSettings<ui::LocalizationTextFiles>("settings/languages.json")};
  ui::LocalizationController localization{texts};
  puzzle::LevelData level;
  board::InputController input;
  board::InGameBarController bar;
  engine::Node* window = nullptr;
  LevelGuiGameView* gui = nullptr;
};

TEST_F(CaptionsTest, AllFitIntoTheirPlaces) {
  const std::pair<const char*, const char*> screens[] = {{"phone", "_portraitGameView"},
                                                         {"tablet", "_landscapeGameView"},
                                                         {"tablet-portrait", "_portraitGameView"}};
  for (const auto& [device, composition] : screens) {
    Show(device, composition);
    for (const ui::LocalizationTextFile& language : texts.Files().FilesList) {
      localization.SetLanguage(language.Code());
      // For Arabic the whole window is mirrored by a negative horizontal scale, and the pause
      // button's image must not end up mirrored with it.
      window->SetScale({language.IsArabic ? -1.0f : 1.0f, 1});
      EXPECT_FALSE(gui->Owner().Find("_pauseButtonImage")->IsMirrored())
          << "go on would look like back";
      for (const puzzle::LevelDifficulty difficulty : engine::EnumValues<puzzle::LevelDifficulty>())
        for (const bool isOn : {false, true}) {
          // Adds the combination to each failure, since the same checks run for every device,
          // language, difficulty and input state.
          SCOPED_TRACE(std::string(device) + ' ' + language.Code() + ' ' +
                       engine::EnumName(difficulty) + (isOn ? ", notes and fast input on" : ""));
          if (difficulty == puzzle::LevelDifficulty::Undefined) continue;
          bar.Model().Difficulty = difficulty;
          input.Model().EditsMode = isOn;
          // Off is an empty value here, not false.
          input.Model().FastMode = isOn ? std::optional(true) : std::nullopt;
          // A frame has to pass between changing the models and measuring, so that the world's
          // update can act on them.
          Frame();
          Check();
          const auto ground = [&](const char* tool) {
            return gui->Owner().Find(tool)->Find("_checkMark")->WorldBounds();
          };
          if (isOn) {
            // The grounds behind the two tools may not overlap sideways; this is checked only
            // while both are switched on.
            EXPECT_LT(ground("_fastToggle").Common(ground("_editsToggle")).Size().X, 0.1f);
          }
        }
    }
  }
}

}  // namespace
}  // namespace game_screen
