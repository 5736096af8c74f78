/*
 * The menu that the gallery starts with, holding its buttons and the last difficulty chosen. The
 * choice lives here, since the sheet that asks for it is gone after each answer.
 */
#pragma once
#include "engine/ui/graphics/text.h"
#include "ui/windows/windows.h"

namespace ui::gallery {

// The first window of the gallery: the others open from here.
class WindowsMenu : public AbstractWindowViewController {
  std::string ScreenId() const override { return "gallery"; }
  void OnSubscribe() override;
  void ChooseDifficulty();

  engine::Ref<engine::Button> _listButton, _sheetButton, _alertButton, _turningButton;
  engine::Ref<engine::Text> _difficulty;
  // Counted from 0, so 1 is the second row. The text comes from the template until something is
  // chosen, so the two have to agree there.
  int _chosen = 1;

 public:
  using Described = engine::Extends<AbstractWindowViewController, &WindowsMenu::_listButton,
                                    &WindowsMenu::_sheetButton, &WindowsMenu::_alertButton,
                                    &WindowsMenu::_turningButton, &WindowsMenu::_difficulty>;
};
inline const bool WindowsMenuKnown = engine::Know<WindowsMenu>();

}  // namespace ui::gallery
