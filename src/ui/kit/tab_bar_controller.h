#pragma once
#include <map>

#include "engine/scene/template.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/text.h"
#include "ui/contract/global_signals.h"

namespace ui {

// What a tab shows.
struct TabBarTab {
  engine::Sprite Icon;
  std::string TextKey;
  using Described = engine::Fields<&TabBarTab::Icon, &TabBarTab::TextKey>;
};

// A tab: icon and name, which have a colour for while it is the chosen one.
class TabBarButton : public engine::Button {
 public:
  TabBarButtonType Type = TabBarButtonType::Empty;

  void Dress(const TabBarTab& tab);
  void SetState(bool isOn, float seconds);

 private:
  engine::Ref<engine::Image> _icon;
  engine::Ref<engine::Text> _text;
  engine::Ref<engine::Graphic> _mark;

 public:
  using Described =
      engine::Extends<Button, &TabBarButton::_icon, &TabBarButton::_text, &TabBarButton::_mark>;
};
inline const bool TabBarButtonKnown = engine::Know<TabBarButton>();

// The bar at the lower edge that leads to the main screens. Each of them says which tab it is:
//
//   <use template="kit/tab_bar" id="_tabBar"/>
//
//   _tabBar->SetButtons(tabs.GetTabs(), ui::TabBarButtonType::Main);
//   _tabBar->Clicked.Add(WhileSubscribed(), [this](ui::TabBarButtonType tab) { GoTo(tab); });
class TabBarController : public engine::Component {
 public:
  engine::Event<TabBarButtonType> Clicked;  // also on the chosen tab
  engine::Event<> SoundRequested;           // before that, when it is another one

  // As many tabs as before are taken for the same ones.
  void SetButtons(const std::vector<TabBarButtonType>& buttons, TabBarButtonType activeButton);

 private:
  void CreateButtons(const std::vector<TabBarButtonType>& buttons);
  void OnButtonClick(TabBarButtonType type);
  void Choose(TabBarButtonType type, float seconds);

  engine::TemplateRef _buttonTemplate;
  std::map<TabBarButtonType, TabBarTab> tabs;  // others get no button
  engine::Ref<engine::Node> _buttonsParent;

  std::vector<TabBarButton*> _buttons;
  TabBarButtonType _actualButton = TabBarButtonType::Empty;

 public:
  using Described = engine::Fields<&TabBarController::_buttonTemplate, &TabBarController::tabs,
                                   &TabBarController::_buttonsParent>;
};
inline const bool TabBarControllerKnown = engine::Know<TabBarController>();

}  // namespace ui
