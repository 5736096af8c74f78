#pragma once
#include "puzzle/progress/unlock_difficulty_controller.h"
#include "ui/controls/base_action_sheet_view.h"
#include "ui/controls/lumo_button_with_image.h"

namespace menus {

// What is seen of the difficulty sheet: a row for each difficulty, and below them the present
// level. On tablets it can stand beside the button that asked for it.
class SelectLevelWindowView : public ui::BaseActionSheetView {
 public:
  struct DifficultyRow {
    puzzle::LevelDifficulty difficulty = puzzle::LevelDifficulty::Undefined;
    engine::Ref<ui::LumoButtonWithImage> row;
    using Described = engine::Fields<&DifficultyRow::difficulty, &DifficultyRow::row>;
  };
  std::vector<DifficultyRow> _buttons;
  engine::Ref<ui::LumoButtonWithImage> _buttonMathPuzzle, _restartButton;
  engine::Ref<engine::Button> _outside, _closeButton, _bottomCancel;

  void SetAnimationType(bool isTabletAnimation);
  void SetActiveRestartButton(bool isActive);
  // Shows the rows of these difficulties only.
  void SetActiveDifficulties(const std::vector<puzzle::LevelDifficulty>& difficulties);
  // Closes those that are still locked, and says what opens them.
  void SetButtonsStates(const puzzle::IUnlockDifficulty& difficulties);
  // Tells how far the player is at each, where they have levels.
  void SetButtonsDifficulty();
  void UpdateIcons(bool isTest);
  // Up and Down go from row to row, beginning with the present difficulty. Return taps the row.
  void OnKey(const engine::KeyPress& key);

  void OnSizeChanged() override { FollowTarget(); }

 protected:
  void MoveToTarget() override;

 private:
  engine::Ref<engine::Node> _separator;                               // above the present level
  engine::Ref<engine::Node> _phoneAnimationObj, _tabletAnimationObj;  // the grounds
  engine::Ref<engine::Node> _arrow;

 public:
  using Described =
      engine::Extends<BaseActionSheetView, &SelectLevelWindowView::_buttons,
                      &SelectLevelWindowView::_buttonMathPuzzle,
                      &SelectLevelWindowView::_restartButton, &SelectLevelWindowView::_outside,
                      &SelectLevelWindowView::_closeButton, &SelectLevelWindowView::_bottomCancel,
                      &SelectLevelWindowView::_separator,
                      &SelectLevelWindowView::_phoneAnimationObj,
                      &SelectLevelWindowView::_tabletAnimationObj, &SelectLevelWindowView::_arrow>;
};
inline const bool SelectLevelWindowViewKnown = engine::Know<SelectLevelWindowView>();

}  // namespace menus
