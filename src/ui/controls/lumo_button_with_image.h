#pragma once
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/text.h"
#include "ui/controls/diff_progress_action_sheet_item.h"
#include "ui/themes/graphic_theme_color.h"

namespace ui {

enum class DifficultyState { locked, unlocked };

// A row of the difficulty sheet.
//
//   <use template="controls/difficulty_row" id="_hardRow" _name.key="main_menu_newgame_hard"
//        _difficultyIcon.sprite="controls/difficulty/3"/>
//
//   _hardRow->SetState(ui::DifficultyState::locked, "Solve 3 more Medium games");
class LumoButtonWithImage : public engine::Button {
 public:
  const std::string& Name() const { return _name->Owner().Get<engine::Text>()->GetText(); }
  bool IsChosen() const { return _frame->IsActiveSelf(); }
  void SetChosen(bool isChosen) { _frame->SetActive(isChosen); }
  engine::Text& Best() const { return *_best; }  // what stands at its end: the best time

  // The text says what the player has to do for a locked one.
  void SetState(DifficultyState state, std::string_view descriptionText);
  // Shows how far the player is at it, unless it is locked.
  void SetDifficulty(puzzle::LevelDifficulty difficulty);
  // Shows the usual icon, or that of a test, where the row has one for each.
  void UpdateIcon(bool isTest);

 private:
  engine::Ref<engine::Node> _frame;
  engine::Ref<engine::Image> _difficultyIcon;  // the squares that are filled
  engine::Ref<GraphicThemeColor> _name;
  engine::Ref<engine::Text> _descriptionText;
  engine::Ref<engine::Text> _best;
  engine::Ref<engine::Node> _lockIcon;
  engine::Ref<DiffProgressActionSheetItem> _diffProgressItem;
  engine::Sprite _defaultIcon, _specialIcon;
  bool _isLocked = false;

 public:
  using Described =
      engine::Extends<Button, &LumoButtonWithImage::_frame, &LumoButtonWithImage::_difficultyIcon,
                      &LumoButtonWithImage::_name, &LumoButtonWithImage::_descriptionText,
                      &LumoButtonWithImage::_best, &LumoButtonWithImage::_lockIcon,
                      &LumoButtonWithImage::_diffProgressItem, &LumoButtonWithImage::_defaultIcon,
                      &LumoButtonWithImage::_specialIcon>;
};
inline const bool LumoButtonWithImageKnown = engine::Know<LumoButtonWithImage>();

}  // namespace ui
