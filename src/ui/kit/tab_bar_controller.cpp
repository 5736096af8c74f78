/*
 * Fills a bar with a button for each known tab type and keeps track of the chosen one. A tap goes
 * through OnButtonClick, which asks for a sound if the tab changes, recolours the buttons through
 * Choose and raises Clicked last, so its listeners find the bar already changed.
 */
#include "ui/kit/tab_bar_controller.h"

#include "ui/kit/ui_elements_theme.h"

namespace ui {

void TabBarButton::Dress(const TabBarTab& tab) {
  _icon->SetSprite(tab.Icon);
  _text->SetKey(tab.TextKey);
}

void TabBarButton::SetState(bool isOn, float seconds) {
  using enum UiElementsThemeColorKey;
  const auto color =
      engine::Paint::Named(engine::EnumName(isOn ? tab_bar_enable : tab_bar_disable));
  _icon->CrossFade(color, seconds);
  _text->CrossFade(color, seconds);
  _text->SetStyle(isOn ? "Caption2Bold" : "Caption2Default");
  _mark->CrossFade(engine::White.WithAlpha(isOn ? 1 : 0), seconds);
}

void TabBarController::SetButtons(const std::vector<TabBarButtonType>& buttons,
                                  TabBarButtonType activeButton) {
  // This compares with the buttons made, not with the types asked for. Three types of which one is
  // unknown give two buttons, so the same list builds them again next time.
  if (buttons.size() != _buttons.size()) CreateButtons(buttons);
  Choose(activeButton, 0);
}

void TabBarController::CreateButtons(const std::vector<TabBarButtonType>& buttons) {
  _buttonsParent->DestroyChildren();
  _buttons.clear();
  for (const TabBarButtonType type : buttons) {
    const auto tab = tabs.find(type);
    if (tab == tabs.end()) continue;
    auto* button = _buttonTemplate.Get()->Instantiate<TabBarButton>(_buttonsParent.Get());
    button->Type = type;
    button->Dress(tab->second);
    button->Clicked.Add(this, [this, type] { OnButtonClick(type); });
    _buttons.push_back(button);
  }
}

void TabBarController::OnButtonClick(TabBarButtonType type) {
  constexpr float FadeSeconds = 0.15f;
  // Has to come before Choose, which overwrites the type compared here.
  if (type != _actualButton) SoundRequested.Raise();
  Choose(type, FadeSeconds);
  Clicked.Raise(type);
}

void TabBarController::Choose(TabBarButtonType type, float seconds) {
  _actualButton = type;
  // A type that has no button leaves them all unlit.
  for (TabBarButton* button : _buttons) button->SetState(button->Type == type, seconds);
}

}  // namespace ui
