/*
 * Lays out the start screen anew whenever something that shapes it changes: the saved level, the
 * way the device is held, the size, or the day's goals coming and going. Each of these ends in
 * Arrange, which works out the layout from the present state and so may run any number of times.
 * Which level and which tabs are shown is decided by the caller.
 */
#include "menus/start/main_menu_window_view.h"

#include "core/util/screen_utils.h"
#include "puzzle/save/level_progress.h"

namespace menus {

using core::ScreenUtils;
using engine::Paint;

void MainMenuWindowView::Init() {
  BaseWindowView::Init();
  // The banner may be absent; then the goals count as never shown and the name keeps its place.
  if (_todaysGoalsBanner) {
    _todaysGoalsBanner->OnShow.Add<&MainMenuWindowView::OnGoalsShown>(this);
    _todaysGoalsBanner->OnHide.Add<&MainMenuWindowView::OnGoalsHidden>(this);
  }
  Arrange();
}

// The saved level --------------------------------------------------------------------------------

void MainMenuWindowView::ShowSavedLevel(const puzzle::LevelProgress* level) {
  // Must come before the Arrange below, which reads this button's active state to tell whether a
  // level is saved.
  _continueButton->Owner().SetActive(level);
  if (level && _savedBoard) _savedBoard->Show(*level);

  // The more likely button is the strong one.
  const auto color = [](const char* name) { return Paint::Named(name); };
  _startButton->SetColors(
      level ? engine::ColorBlock{.normal = color("Settings_WhiteButton"),
                                 .highlighted = color("surfaceLit"),
                                 .pressed = color("Buttons_SettingsButton_PressedColor")}
            : engine::ColorBlock{.normal = color("Settings_ControlColor"),
                                 .pressed = color("Buttons_DefaultButton_PressedColor")},
      true);
  _startButtonText->SetPaint(color(level ? "Settings_ControlColor" : "onButton"));
  Arrange();
}

void MainMenuWindowView::SetContinueButtonText(const std::string& time,
                                               const std::string& difficulty) {
  _continueButtonText->SetKey("main_menu_saved_level", difficulty, time);
}

void MainMenuWindowView::TabsShow(const std::vector<ui::TabBarButtonType>& tabs) {
  _tabBarController->SetButtons(tabs, ui::TabBarButtonType::Main);
  _tabBarController->Owner().SetActive(tabs.size() > 1);
}

// The shape of the screen ------------------------------------------------------------------------

void MainMenuWindowView::OnOrientationChanged(ui::LumoScreenOrientation orientation) {
  BaseWindowView::OnOrientationChanged(orientation);
  Arrange();
}

void MainMenuWindowView::Arrange() {
  const bool isUpright = ScreenUtils::IsTablet() && !ScreenUtils::IsLandscape();
  for (const auto& node : _landscapeObjs) node->SetActive(!isUpright);
  for (const auto& node : _portraitObjs) node->SetActive(isUpright);
  // Beside each other where there is room, and a saved level.
  const bool isRow = isUpright && _continueButton->Owner().IsActiveSelf();
  engine::Node& parent = isRow ? *_buttonsRow : *_buttonsColumn;
  // The two buttons move together, so the parent of one tells for both, and nothing moves while
  // the shape stays the same.
  if (_startButton->Owner().Parent() != &parent)
    for (engine::Node* button : {&_continueButton->Owner(), &_startButton->Owner()})
      button->SetParent(&parent);
  _buttonsColumn->SetActive(!isRow);
  if (_buttonsRow) _buttonsRow->SetActive(isRow);
  _newGameSign->SetActive(isRow);

  const bool hasRoom = isUpright || Owner().Size().Y > _minHeight;
  // With _minHeight at 700, a view that is not upright and 600 high shows the name until the goals
  // come, then hides it; at 701 the name stays.
  const bool isNameSeen = hasRoom || !_areGoalsShown;
  _logo->SetActive(isNameSeen);
  if (_quiltAboveGoals) _quiltAboveGoals->SetActive(!isNameSeen);
}

void MainMenuWindowView::OnGoalsShown() {
  _areGoalsShown = true;
  Arrange();
}

void MainMenuWindowView::OnGoalsHidden() {
  _areGoalsShown = false;
  Arrange();
}

}  // namespace menus
