/*
 * Declares the window that plays one level and the settings it is opened with. OnInit connects the
 * parts, Open takes a level, and OnSubscribe and OnUnsubscribe bound the time in which input is
 * taken and play is counted. The settings are kept after Open: they hold the level that is saved
 * after changes and decide what counts.
 */
#pragma once
#include "math_puzzle/board/grid_math_puzzle.h"
#include "math_puzzle/progress/math_puzzle_progress.h"
#include "math_puzzle/window/after_interstitial.h"
#include "math_puzzle/window/math_puzzle_tutorial.h"
#include "menus/contract/theme_selector_popup.h"
#include "puzzle/progress/game_constants.h"
#include "ui/windows/windows.h"

namespace math_puzzle {

// LevelData must yield a field, or Open throws. The window keeps its own copy and writes the state
// of the board into it.
struct MathPuzzleWindowSettings {
  MpLevelData LevelData;
  bool ForceTutorialShow = false;  // the player looks at the rules: nothing is kept or counted
  // With 1 the tutorial begins at its second step; 3 is past the last, so it ends as soon as it is
  // played.
  int TutorialPageIndex = 0;       // so many steps of the tutorial are left out
};

// The screen on which a level of the math puzzle is played.
class MathPuzzleWindowViewController : public ui::AbstractWindowViewController,
                                       public ui::IOpen<MathPuzzleWindowSettings> {
 public:
  std::string ScreenId() const override { return puzzle::WindowsId::MathPuzzleWindow; }
  void Open(MathPuzzleWindowSettings settings) override;
  static MathPuzzleWindowSettings Example() { return {.LevelData = {.Code = "hFfjAgsLBTIF"}}; }

  void OnFocus(bool isFocused) override;

 private:
  void OnInit() override;
  void AfterShow() override;
  void OnSubscribe() override;
  void OnUnsubscribe() override;

  void Start(bool isFresh);
  void OnTutorialFinish();
  void ShowNavBar(bool isShown);

  void OnLevelChanged();
  void OnLevelFinished();
  void OpenWinScreen();

  void OnBack();
  void OnCloseButton();
  void GoToMenu() const;
  void OnThemeButtonClick();
  void OnOptionsButtonClick();

  void AdaptBanner();
  void ShowBanner();
  void SaveLevelPlayingDuration();

  // Means something only after Open has stored the settings; until then the default makes it true.
  bool IsCounted() const { return !_settings.ForceTutorialShow; }
  int FieldSize() const { return _grid->Board().Size(); }

  MathPuzzleWindowSettings _settings;
  // Not owned. OnInit sets it, and Open relies on it without a check.
  MathPuzzleProgress* _progress = nullptr;
  AfterInterstitial _afterInterstitial;
  double _openTime = 0;  // since then the player's time has not been counted

  engine::Ref<engine::Node> _content;
  engine::Ref<engine::Text> _title;
  engine::Ref<GridMathPuzzle> _grid;
  engine::Ref<MathPuzzleTutorial> _tutorial;
  engine::Ref<engine::Button> _backButton, _themeSelectorButton, _settingButton;
  engine::Ref<menus::IThemeSelectorPopup> _themeSelectorPopup;

 public:
  using Described = engine::Extends<
      AbstractWindowViewController, &MathPuzzleWindowViewController::_content,
      &MathPuzzleWindowViewController::_title, &MathPuzzleWindowViewController::_grid,
      &MathPuzzleWindowViewController::_tutorial, &MathPuzzleWindowViewController::_backButton,
      &MathPuzzleWindowViewController::_themeSelectorButton,
      &MathPuzzleWindowViewController::_settingButton,
      &MathPuzzleWindowViewController::_themeSelectorPopup>;
};
inline const bool MathPuzzleWindowViewControllerKnown =
    engine::Know<MathPuzzleWindowViewController>();

}  // namespace math_puzzle
