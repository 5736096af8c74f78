/*
 * Fills in the level, the count and the bar of one difficulty's row. Initialize asks the progress
 * controller and passes its numbers to SetLevel and SetProgress, which write them into translated
 * texts.
 */
#include "ui/controls/diff_progress_action_sheet_item.h"

#include "core/container/project_context.h"
#include "core/util/text_format.h"
#include "puzzle/progress/diff_progress_controller.h"
#include "ui/localization/localization_extension.h"

namespace ui {
namespace {

std::string Say(std::string_view key, auto... values) {
  const auto& languages = core::Service<LocalizationController>();
  return core::FormatWith(languages.NumberFormatter.Separators(),
                          LocalizationExtension::GetLocalization(languages, key), values...);
}

}  // namespace

void DiffProgressActionSheetItem::Initialize(puzzle::LevelDifficulty difficulty) {
  const auto* controller = core::ProjectContext::GetInstance<puzzle::DiffProgressController>();
  // Hides the whole item when there is no controller or it is inactive. The return below also
  // makes sure that the controller is not null from there on.
  Owner().SetActive(controller && controller->IsActive());
  if (!Owner().IsActiveSelf()) return;
  const auto [level, progress, goal] = controller->GetLevelAndProgress(difficulty);
  const bool isActive = controller->NeedShowProgressForDifficulty(difficulty);
  SetLevel(level, isActive);
  SetProgress(progress, goal);
  _progress->SetActive(isActive);
  _progressIcon->SetActive(controller->NeedShowProgressIcon());
}

void DiffProgressActionSheetItem::SetLevel(int level, bool isActiveItem) {
  // Only one of the two level texts is seen, and only that one gets the new text.
  _levelTextDefault->Owner().SetActive(!isActiveItem);
  _levelBackground->SetActive(isActiveItem);
  (isActiveItem ? _levelTextActive : _levelTextDefault)->SetText(Say("actionsheet_level", level));
}

void DiffProgressActionSheetItem::SetProgress(int progress, int maxProgress) {
  _progressText->SetText(Say("actionsheet_progress", progress, maxProgress));
  // A goal of zero is counted as 1, so nothing is divided by zero.
  const float part = static_cast<float>(progress) / static_cast<float>(std::max(maxProgress, 1));
  // The bar's right edge is the part done: 3 of 4 ends at 0.75 of the width, and 5 of 4 stops at
  // 1.
  _progressbar->SetAnchors({0, 0}, {std::min(part, 1.0f), 1});
}

}  // namespace ui
