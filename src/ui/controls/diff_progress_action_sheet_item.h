#pragma once
#include "engine/ui/graphics/text.h"
#include "puzzle/contract/puzzle_types.h"

namespace ui {

// Tells how far the player is at a difficulty, in its row of the difficulty sheet.
class DiffProgressActionSheetItem : public engine::Component {
 public:
  // As the player's progress says; nothing is seen while there is none.
  void Initialize(puzzle::LevelDifficulty difficulty);

  void SetLevel(int level, bool isActiveItem);  // the active one is that played last
  void SetProgress(int progress, int maxProgress);

 private:
  engine::Ref<engine::Text> _levelTextDefault, _levelTextActive;
  engine::Ref<engine::Node> _levelBackground;
  engine::Ref<engine::Node> _progress;
  engine::Ref<engine::Text> _progressText;
  engine::Ref<engine::Node> _progressIcon;
  engine::Ref<engine::Node> _progressbar;

 public:
  using Described = engine::Fields<
      &DiffProgressActionSheetItem::_levelTextDefault,
      &DiffProgressActionSheetItem::_levelTextActive,
      &DiffProgressActionSheetItem::_levelBackground, &DiffProgressActionSheetItem::_progress,
      &DiffProgressActionSheetItem::_progressText, &DiffProgressActionSheetItem::_progressIcon,
      &DiffProgressActionSheetItem::_progressbar>;
};
inline const bool DiffProgressActionSheetItemKnown = engine::Know<DiffProgressActionSheetItem>();

}  // namespace ui
