#pragma once
#include <optional>

#include "menus/start/main_menu_window_view.h"
#include "menus/start/main_screen_popups_resolver.h"
#include "puzzle/progress/game_constants.h"
#include "ui/windows/abstract_window_controller.h"

namespace menus {

struct MainMenuWindowSettings {
  std::string From;  // the id of the screen that the player comes from
};

// The start screen: from here the player goes on with a saved level, begins a new one, and finds
// everything else.
class MainMenuWindowController : public ui::AbstractWindowController<MainMenuWindowView>,
                                 public ui::IOpen<MainMenuWindowSettings> {
 public:
  std::string ScreenId() const override { return puzzle::WindowsId::MainMenuWindow; }
  void Open(MainMenuWindowSettings settings) override;
  static MainMenuWindowSettings Example() { return {}; }

 protected:
  void OnInit() override;
  void OnLanguageChanged(const std::string&) override { ShowContinueText(); }
  void OnShow(bool playAnimation, ui::Action onComplete) override;
  void OnSubscribe() override;
  void OnUnsubscribe() override;
  void OnHide(bool playAnimation, ui::Action onComplete) override;
  void OnUnload() override;

 private:
  void StartGame();
  void ContinueGame();
  void Awards();
  void Settings();
  void OnTabBarClick(ui::TabBarButtonType tab);

  void ShowSavedLevel();
  void ShowContinueText();
  void OnUnwatchedCountChanged();
  void OnPopupClosed();
  void AfterHiding();
  void HideAppOnEscape();
  static void SendScreen(const std::string& from);
  // The widget of the day's goals, when the player has them.
  ui::AbstractWidgetController* TodaysGoals() const;

  std::unique_ptr<MainScreenPopupsResolver> _mainScreenPopupsResolver;
  MainMenuWindowSettings _settings;
  std::string _continueTime;
  std::optional<puzzle::LevelDifficulty> _continueDifficulty;
  bool _openCalendarRequested = false;
};

}  // namespace menus
