#pragma once
#include "engine/ui/canvas_group.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "ui/controls/lumo_toggle.h"

namespace menus {

// A row of the settings: what is switched, what that does where there is room to say so, and the
// switch.
class SettingsViewItem : public engine::Component {
 public:
  ui::LumoToggle& Toggle() const { return *_switch; }
  void SetTitleText(const std::string& key) { _label->SetKey(key); }
  void SetDescriptionText(const std::string& key) {
    if (_description) _description->SetKey(key);
  }

  // What the switch was when the player came to it.
  bool LumoToggleInitialValue = false;

 private:
  engine::Ref<ui::LumoToggle> _switch;
  engine::Ref<engine::Text> _label;
  engine::OptionalRef<engine::Text> _description;

 public:
  using Described = engine::Fields<&SettingsViewItem::_switch, &SettingsViewItem::_label,
                                   &SettingsViewItem::_description>;
};
inline const bool SettingsViewItemKnown = engine::Know<SettingsViewItem>();

// A bubble that says more of a row. A touch takes it away.
class PopoverView : public engine::Component {
 public:
  void OnCreate() override {
    _button->Clicked.Add(this, [this] { Show(false); });
  }
  void Show(bool isShown) {
    if (Owner().IsActiveSelf() == isShown) return;
    Owner().SetActive(isShown);
    if (!isShown) return;
    _group->SetAlpha(0);
    engine::FadeTo(*_group, 1, 0.2f).Unscaled();
  }

 private:
  engine::Ref<engine::Button> _button;
  engine::Ref<engine::CanvasGroup> _group;

 public:
  using Described = engine::Fields<&PopoverView::_button, &PopoverView::_group>;
};
inline const bool PopoverViewKnown = engine::Know<PopoverView>();

}  // namespace menus
