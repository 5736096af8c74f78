#pragma once
#include "engine/ui/graphics/box.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/controls/toggle.h"
#include "ui/themes/i_theme_manager.h"

namespace ui::gallery {

// A theme to choose, in its own colours. The stitched frame is around the present one.
//
//   <ToggleGroup/> <use template="gallery/windows/theme_card"><ThemeCard theme="Sepia"/></use>
class ThemeCard : public engine::Toggle {
 public:
  void OnCreate() override;

 protected:
  void Show(float seconds) override;

 private:
  void Dress(const IPalette& palette);

  ThemeState theme = ThemeState::White;
  engine::Ref<engine::Box> _ground;
  engine::Ref<engine::Graphic> _selectedCell, _otherCell, _longCage;
  std::vector<engine::Ref<engine::Box>> _seams;
  std::vector<engine::Ref<engine::Text>> _given, _entered;
  engine::Ref<engine::Text> _name;

 public:
  using Described =
      engine::Extends<Toggle, &ThemeCard::theme, &ThemeCard::_ground, &ThemeCard::_selectedCell,
                      &ThemeCard::_otherCell, &ThemeCard::_longCage, &ThemeCard::_seams,
                      &ThemeCard::_given, &ThemeCard::_entered, &ThemeCard::_name>;
};
inline const bool ThemeCardKnown = engine::Know<ThemeCard>();

}  // namespace ui::gallery
