#pragma once
#include "engine/ui/controls/scroll_view.h"
#include "menus/contract/options_window.h"
#include "menus/settings/outside_page.h"
#include "menus/start/counter_button.h"
#include "ui/windows/windows.h"

namespace menus {

// Where everything beside the game is found: settings, help, what the game is made of. A row that
// leads out of the game is there only when it has a page to show.
class OptionsWindowController : public ui::AbstractWindowViewController,
                                public ui::IOpen<OptionsWindowModel> {
 public:
  std::string ScreenId() const override;
  void Open(OptionsWindowModel model) override;
  static OptionsWindowModel Example() { return {}; }

 private:
  void ShowLogic(ui::Action onComplete) override;
  void OnSubscribe() override;
  void BindRows();

  void OnFocusChanged(bool hasFocus);
  void ShowRows();
  void SetZendeskMessagesCount(int count);

  void OnSettingsButton();
  void OnAboutGameButton();
  bool HasRules() const;
  void OnHowToPlay();
  void OnRulesButton();
  void OnMathPuzzleButton();
  void OnCrossPromoButton();
  void OnPrivacyPreferences();
  void OnPrivacyRights();
  void OnDoneButton();

  void SetSupportFields() const;
  void ShowMiniGame();
  void OnMiniGameCallback(const std::string& message, const std::string& data);
  void ShowNoInternet();
  // The next window in the same place, with what it has to know of this one.
  template <class Window>
  void OpenNext();

  OptionsWindowModel _windowModel;
  OutsideDelay _leaving;

  engine::Ref<engine::Button> _settingsButton, _aboutGameButton, _howToPlayButton, _rulesButton,
      _mathPuzzleButton, _helpButton, _crossPromoButton, _privacyPreferencesButton,
      _privacyRightsButton, _doneButton;
  engine::Ref<CounterButton> _newMessageButton;
  engine::OptionalRef<engine::Button> _backgroundBackButton;
  engine::Ref<engine::ScrollView> _scrollRect;

 public:
  using Described = engine::Extends<
      AbstractWindowViewController, &OptionsWindowController::_settingsButton,
      &OptionsWindowController::_aboutGameButton, &OptionsWindowController::_howToPlayButton,
      &OptionsWindowController::_rulesButton, &OptionsWindowController::_mathPuzzleButton,
      &OptionsWindowController::_helpButton, &OptionsWindowController::_crossPromoButton,
      &OptionsWindowController::_privacyPreferencesButton,
      &OptionsWindowController::_privacyRightsButton, &OptionsWindowController::_doneButton,
      &OptionsWindowController::_newMessageButton, &OptionsWindowController::_backgroundBackButton,
      &OptionsWindowController::_scrollRect>;
};
inline const bool OptionsWindowControllerKnown = engine::Know<OptionsWindowController>();

// Opens them over the present scene: in place of its window on a phone, beside it on a tablet.
class OptionsWindow : public IOptionsWindow {
 public:
  void Open(const OptionsWindowModel& model) override;
};

}  // namespace menus
