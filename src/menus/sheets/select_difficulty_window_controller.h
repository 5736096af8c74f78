#pragma once
#include "core/container/project_context.h"
#include "menus/contract/select_difficulty_window.h"
#include "menus/sheets/select_level_window_view.h"
#include "puzzle/progress/game_constants.h"
#include "ui/windows/abstract_window_controller.h"

namespace menus {

// The sheet on which a new level is chosen. The level is dealt and reported only when the screen is
// covered: until then nothing has happened to the present one.
class SelectDifficultyWindowController : public ui::AbstractWindowController<SelectLevelWindowView>,
                                         public ui::IOpen<SelectDifficultyWindowSettings> {
 public:
  std::string ScreenId() const override { return puzzle::WindowsId::SelectDifficultyWindow; }
  void Open(SelectDifficultyWindowSettings settings) override;
  static SelectDifficultyWindowSettings Example() {
    return {.IsProgressExist = true, .RestartEnabled = true, .IsTabletAnimation = true};
  }

 private:
  void OnSubscribe() override;
  void OnDifficulty(puzzle::LevelDifficulty difficulty);
  void OnRestart();
  void OnOpenMathPuzzle();
  void OnCancel();

  void ShowDifficulties();
  void ShowPresentLevel();
  void ShowMathPuzzle();

  void Start(std::function<void()> beforeOpen);
  void PrepareCrossSceneData(puzzle::LevelDifficulty difficulty);
  std::string GetFrom() const;
  void Report(const char* action, void (*onWinScreen)()) const;
  void ReportDifficulty(puzzle::LevelDifficulty difficulty) const;

  SelectDifficultyWindowSettings _settings;
};

// Opens it over the windows of the present scene.
class SelectDifficultyWindow : public ISelectDifficultyWindow {
 public:
  void Open(const SelectDifficultyWindowSettings& settings) override {
    core::Service<ui::IWindowsManager>().Open<SelectDifficultyWindowController>(settings, true);
  }
};

}  // namespace menus
