#pragma once
#include "engine/ui/controls/toggle.h"
#include "engine/ui/graphics/box.h"
#include "engine/ui/graphics/text.h"
#include "ui/themes/i_theme_manager.h"

namespace ui {

// A theme to choose: a small board in its own colours, whatever the present theme is. A tap changes
// the whole game at once. Its mark is seen on the present theme.
//
//   <ToggleGroup/> <use template="controls/theme_card"><ToggleView theme="Sepia"/></use>
class ToggleView : public engine::Toggle {
 public:
  ThemeState Theme() const { return theme; }
  void OnCreate() override;

 protected:
  void Show(float seconds) override;

 private:
  void Dress(const IPalette& palette);
  void OnThemeChanged(const IPalette&);

  ThemeState theme = ThemeState::White;
  engine::Ref<engine::Box> _ground;
  std::vector<engine::Ref<engine::Graphic>> _cages;
  std::vector<int> cageSets;  // their colour sets, for themes that tell cages apart
  engine::Ref<engine::Graphic> _selectedCell;
  std::vector<engine::Ref<engine::Graphic>> _lines;
  std::vector<engine::Ref<engine::Box>> _seams;
  std::vector<engine::Ref<engine::Text>> _given, _entered;
  engine::OptionalRef<engine::Box> _border;
  engine::OptionalRef<engine::Graphic> _tray;
  std::vector<engine::Ref<engine::Graphic>> _keys;
  engine::Ref<engine::Text> _name;

 public:
  using Described =
      engine::Extends<Toggle, &ToggleView::theme, &ToggleView::_ground, &ToggleView::_cages,
                      &ToggleView::cageSets, &ToggleView::_selectedCell, &ToggleView::_lines,
                      &ToggleView::_seams, &ToggleView::_given, &ToggleView::_entered,
                      &ToggleView::_border, &ToggleView::_tray, &ToggleView::_keys,
                      &ToggleView::_name>;
};
inline const bool ToggleViewKnown = engine::Know<ToggleView>();

}  // namespace ui
