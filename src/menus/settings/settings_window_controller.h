#pragma once
#include <map>

#include "engine/scene/template.h"
#include "engine/ui/controls/scroll_view.h"
#include "menus/contract/options_window.h"
#include "menus/settings/settings_view_item.h"
#include "puzzle/progress/global_settings.h"
#include "ui/windows/windows.h"

namespace menus {

// The player's switches, a row for each that the game's configuration lists. Every change is stored
// at once, and whatever it changes on the board behind is seen there. Some kinds of levels rule a
// switch themselves: it shows what they do, and can't be moved.
class SettingsWindowController : public ui::AbstractWindowViewController,
                                 public ui::IOpen<OptionsWindowModel> {
 public:
  std::string ScreenId() const override;
  void Open(OptionsWindowModel model) override;
  static OptionsWindowModel Example() { return {}; }

 private:
  using Type = puzzle::SettingsItemType;

  void OnInit() override;
  void ShowLogic(ui::Action onComplete) override;
  void OnSubscribe() override;
  void OnDoneButton();
  void OnBackButton();

  // Rows
  void CreateItems();
  static bool SettingsDisabled(Type type);
  bool IsSettingsItemActive(Type type) const;
  bool GetItemValue(Type type) const;
  bool GetToggleAutoCheckMistakesInteractable() const;

  // Changes
  void OnToggled(Type type, bool value);
  void ApplySettings(Type type, bool value);
  void ApplyAutoCheckSettings(bool value, bool isInteractable);
  void ApplyAutoCompleteSettings(bool value);
  void Set(Type type, bool value);

  std::map<Type, engine::Ref<SettingsViewItem>> _settingsViewItems;
  OptionsWindowModel _settingsWindowModel;

  engine::TemplateRef sectionTemplate, cardTemplate;
  engine::TemplateRef rowTemplate, describedRowTemplate;  // without a description, and with one
  engine::Ref<engine::Node> _cards;                       // takes the groups
  engine::OptionalRef<engine::Node> _themes;  // where no button of the game leads to them
  engine::Ref<PopoverView> _popover;
  engine::Ref<engine::ScrollView> _scrollRect;
  engine::Ref<engine::Button> _backButton;
  engine::OptionalRef<engine::Button> _doneButton, _backgroundBackButton;

 public:
  using Described = engine::Extends<
      AbstractWindowViewController, &SettingsWindowController::sectionTemplate,
      &SettingsWindowController::cardTemplate, &SettingsWindowController::rowTemplate,
      &SettingsWindowController::describedRowTemplate, &SettingsWindowController::_cards,
      &SettingsWindowController::_themes, &SettingsWindowController::_popover,
      &SettingsWindowController::_scrollRect, &SettingsWindowController::_backButton,
      &SettingsWindowController::_doneButton, &SettingsWindowController::_backgroundBackButton>;
};
inline const bool SettingsWindowControllerKnown = engine::Know<SettingsWindowController>();

}  // namespace menus
