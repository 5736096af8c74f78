#pragma once
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/graphics/text.h"
#include "menus/contract/options_window.h"
#include "menus/settings/outside_page.h"
#include "ui/windows/windows.h"

namespace menus {

// What the game is called, which edition it is, who made it, and whose work it stands on.
class AboutWindowController : public ui::AbstractWindowViewController,
                              public ui::IOpen<OptionsWindowModel> {
 public:
  std::string ScreenId() const override;
  void Open(OptionsWindowModel model) override;
  static OptionsWindowModel Example() { return {}; }

 private:
  void ShowLogic(ui::Action onComplete) override;
  void OnSubscribe() override;
  void UpdateRows();
  void OnPrivacySettingsButton();
  void OnDoneButton();
  void OnBackButton();

  // A row, and the page that it leads to.
  struct Link {
    std::string page;
    engine::Ref<engine::Button> row;
    using Described = engine::Fields<&Link::page, &Link::row>;
  };

  OptionsWindowModel _model;
  OutsideDelay _leaving;
  std::vector<Link> links;
  engine::Ref<engine::Button> _privacySettingsButton, _licensesButton;
  engine::Ref<engine::Node> _licensesTitle;  // in place of that button while it leads nowhere
  std::vector<engine::Ref<engine::Node>> _linkCards;
  engine::Ref<engine::Text> _versionValueText;
  engine::Ref<engine::ScrollView> _scrollRect;
  engine::Ref<engine::Button> _backButton, _doneButton;
  engine::OptionalRef<engine::Button> _backgroundBackButton;

 public:
  using Described = engine::Extends<
      AbstractWindowViewController, &AboutWindowController::links,
      &AboutWindowController::_privacySettingsButton, &AboutWindowController::_licensesButton,
      &AboutWindowController::_licensesTitle, &AboutWindowController::_linkCards,
      &AboutWindowController::_versionValueText, &AboutWindowController::_scrollRect,
      &AboutWindowController::_backButton, &AboutWindowController::_doneButton,
      &AboutWindowController::_backgroundBackButton>;
};
inline const bool AboutWindowControllerKnown = engine::Know<AboutWindowController>();

}  // namespace menus
