#pragma once
// For tests: hints on a classic board, with a view that remembers what it was asked for.
#include "app/contract/i_application_focus_observer.h"
#include "core/storage/prefs_data_provider.h"
#include "engine/scene/settings.h"
#include "game_screen/smart_hint/smart_hint_controller.h"
#include "puzzle/model/classic_like_board_model.h"
#include "puzzle/model/level_fixture.h"
#include "services/bridge/recorded_plugin.h"
#include "services/config/config_controller.h"

namespace game_screen {

// Writes each call into Said in order, with commas between. Showing the first of two pages gives
// "Step 0, 0/2": the direction, then the page and the count.
struct TestHintView : ISmartHintView {
  std::string Said;
  ExplanationStep Step;
  // What AnimateHide was given. While it is empty no hide has been asked for; calling it plays the
  // end of the motion.
  std::function<void()> OnHidden;
  // Set to false, it makes the controller decline an invitation, as if another bubble were there.
  bool HasRoom = true;

  void Configure(board::IBoardViewHighlightable*, int stepsCount, bool anim) override {
    Say("Configure " + std::to_string(stepsCount) + (anim ? " anim" : ""));
  }
  void ConfigureStep(const ExplanationStep& step, int dir) override {
    // A copy, so that a test can still read the words after the controller has dropped its steps.
    Step = step;
    Say("Step " + std::to_string(dir));
  }
  void ConfigureNav(int slide, int count) override {
    Say(std::to_string(slide) + "/" + std::to_string(count));
  }
  void Clear() override { Say("Clear"); }
  void AnimateHide(std::function<void()> onFinish) override {
    Say("Hide");
    OnHidden = std::move(onFinish);
  }
  bool CanShowTooltip() const override { return HasRoom; }
  void ShowBubble(bool) override { Say("Invite"); }
  void HideBubble() override { Say("HideBubble"); }

 private:
  void Say(const std::string& what) { Said += (Said.empty() ? "" : ", ") + what; }
};

// Remembers just the selection, which the controller takes away with each page and gives back when
// a hint closes on a board still in play. The other methods do nothing or return a fixed value.
struct TestBoardView : board::IBoardView {
  bool IsSelectionSeen = true;
  void SelectCurrentCell() override { IsSelectionSeen = true; }
  void ClearSelection(bool) override { IsSelectionSeen = false; }

  bool IsInteractive() const override { return true; }
  void SetInteractive(bool) override {}
  bool IsPaused() const override { return false; }
  void SetPaused(bool) override {}
  void MockPauseState(bool) override {}
  void SetNumberFirstInputNumber(std::optional<int>) override {}
  void Initialize(puzzle::IBoardModel&) override {}
  void UnInitialize() override {}
  float ChangeBoardSize(float) override { return 1; }
  void HighlightSameNumbers(int, int, int) override {}
  void HighlightRepeatErrorNumbers(int, int, int) override {}
  bool IsHasMistake(int, int, int) const override { return false; }
  bool FindRepeatNumbers(int, int, int) override { return false; }
  void ShowZoom(int, int, bool) override {}
  void HideZoom() override {}
  void AnimateBoardAlpha(float, float, float) override {}
  void AnimateFullBoard(puzzle::GridPoint) override {}
  engine::Node& GetCellTransform(int, int) override { return Owner(); }
};

class SmartHintFixture : public puzzle::LevelFixture {
 protected:
  SmartHintFixture() {
    core::ProjectContext::Make = [] { engine::Node::MakeRoot().Add<Project>(); };
    // Done here, before a derived fixture calls Init, because a controller without a view has no
    // hints available.
    controller.SetView(view);
  }

  // A classic level, as a text: letters are the digits that the player has to find.
  template <class Config = puzzle::ClassicLevelConfig>
  static Config Level(std::string_view text, puzzle::GameMode mode = puzzle::GameMode::Classic) {
    Config config;
    config.Mode = mode;
    config.Width = config.Height = config.MaxNumber = 9;
    config.NonetWidth = config.NonetHeight = 3;
    for (const char letter : text) {
      // In ASCII the digits come before the letters, so one comparison tells them apart.
      const bool isGiven = letter <= '9';
      // For a given '7' this is '7' - '0' = 7. For a letter the base is the character before 'a',
      // so 'a' gives 1 and 'i' gives 9.
      config.CellsData.push_back(letter - (isGiven ? '0' : 'a' - 1));
      // Reads the digit just pushed, so it has to follow the line above. A cell that the player
      // must find gets 0.
      config.CellsVisibilityData.push_back(isGiven ? config.CellsData.back() : 0);
    }
    return config;
  }

  struct Config : services::IConfigController {
    bool Read(std::string_view key, void* value, const engine::TypeInfo& type) const override {
      // Knows a single key. For others it returns false and leaves the value untouched.
      return key == "smart_hints" && type.SetInteger(value, AreHintsOn);
    }
  };
  struct Project : core::ProjectContext {
    void InitContainer() override {
      Bind<puzzle::GlobalSettings>(std::make_unique<puzzle::GlobalSettings>());
      Bind<services::IConfigController>(std::make_unique<Config>());
    }
  };
  struct Focus : app::IApplicationFocusObserver {
    bool HasFocus() const override { return true; }
  };
  // Static because the nested Config has no fixture to ask. It keeps its value from test to test,
  // so whoever turns it off must turn it on again.
  static inline bool AreHintsOn = true;

  services::RecordedPlugins plugins;
  engine::Preferences preferences;
  core::JsonProvider json;
  // Built from the two members above and passed to the controller below, so these must stay in
  // this order.
  core::PrefsDataProvider storage{&json, preferences};
  Focus focus;
  TestHintView& view = engine::Node::MakeRoot().Add<TestHintView>();
  TestBoardView& boardView = engine::Node::MakeRoot().Add<TestBoardView>();
  SmartHintController controller{
      engine::LoadSettings<SmartHintSolutionsProvider>("settings/smart_hints.json").value(),
      storage, focus};
};

}  // namespace game_screen
