#pragma once
#include <functional>

#include "menus/banners/banner_controller.h"
#include "menus/start/counter_button.h"
#include "menus/start/saved_board.h"
#include "ui/controls/base_window_view.h"
#include "ui/kit/abstract_widget_controller.h"
#include "ui/kit/tab_bar_controller.h"

namespace menus {

// What is seen of the start screen.
class MainMenuWindowView : public ui::BaseWindowView {
 public:
  engine::Button& StartButton() const { return *_startButton; }
  engine::Button& ContinueButton() const { return *_continueButton; }
  engine::Button& AwardsButton() const { return *_awardsButton; }
  engine::Button& SettingsButton() const { return *_settingsButton; }
  ui::TabBarController& TabBar() const { return *_tabBarController; }
  menus::BannerController& BannerController() const { return *_bannerController; }
  ui::AbstractWidgetController* TodaysGoalsBanner() const { return _todaysGoalsBanner.Get(); }

  // Only a bar that leads somewhere is seen.
  void TabsShow(const std::vector<ui::TabBarButtonType>& tabs);

  // The saved level, which the player can go on with; null when there is none.
  void ShowSavedLevel(const puzzle::LevelProgress* level);
  void SetContinueButtonText(const std::string& time, const std::string& difficulty);
  void SetUnwatchedAwardsCount(int count) { _awardsButton->SetCount(count); }
  void SetZendeskUnreadMessageCount(int count) { _settingsButton->SetCount(count, 9); }

  void Init() override;
  void OnOrientationChanged(ui::LumoScreenOrientation orientation) override;
  void OnSizeChanged() override { Arrange(); }

 private:
  void Arrange();
  void OnGoalsShown();
  void OnGoalsHidden();

  engine::Ref<engine::Button> _startButton, _continueButton;
  engine::Ref<CounterButton> _awardsButton, _settingsButton;
  engine::Ref<engine::Text> _startButtonText, _continueButtonText;
  engine::OptionalRef<SavedBoard> _savedBoard;
  engine::Ref<ui::TabBarController> _tabBarController;
  engine::Ref<menus::BannerController> _bannerController;
  engine::OptionalRef<ui::AbstractWidgetController> _todaysGoalsBanner;

  // On a tablet: what belongs to one way of holding it, and where the two large buttons stand then.
  std::vector<engine::Ref<engine::Node>> _landscapeObjs, _portraitObjs;
  engine::Ref<engine::Node> _buttonsColumn;
  engine::OptionalRef<engine::Node> _buttonsRow;
  engine::Ref<engine::Node> _newGameSign;  // fills the button that is as high as the other

  // The day's goals take the place of the game's name where the screen is not higher than this.
  engine::Ref<engine::Node> _logo;
  engine::OptionalRef<engine::Node> _quiltAboveGoals;  // on a phone; otherwise it ends at the name
  float _minHeight = 0;
  bool _areGoalsShown = false;

 public:
  using Described = engine::Extends<
      BaseWindowView, &MainMenuWindowView::_startButton, &MainMenuWindowView::_continueButton,
      &MainMenuWindowView::_awardsButton, &MainMenuWindowView::_settingsButton,
      &MainMenuWindowView::_startButtonText, &MainMenuWindowView::_continueButtonText,
      &MainMenuWindowView::_savedBoard, &MainMenuWindowView::_tabBarController,
      &MainMenuWindowView::_bannerController, &MainMenuWindowView::_todaysGoalsBanner,
      &MainMenuWindowView::_landscapeObjs, &MainMenuWindowView::_portraitObjs,
      &MainMenuWindowView::_buttonsColumn, &MainMenuWindowView::_buttonsRow,
      &MainMenuWindowView::_newGameSign, &MainMenuWindowView::_logo,
      &MainMenuWindowView::_quiltAboveGoals, &MainMenuWindowView::_minHeight>;
};
inline const bool MainMenuWindowViewKnown = engine::Know<MainMenuWindowView>();

}  // namespace menus
