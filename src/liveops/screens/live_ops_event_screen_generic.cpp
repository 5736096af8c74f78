/*
 * Joins the level picked on a screen with the preview bubble. A tap selects a view and gives its
 * level and nodes to the bubble, which goes over to a new level or toggles for the same one.
 * Unsubscribing hides the bubble, and the next subscription brings it back while a level is
 * selected and no reward is pending.
 */
#include "liveops/screens/live_ops_event_screen_generic.h"

namespace liveops {

void LiveOpsEventScreenGeneric::SetSelectedLevelView(LiveOpsLevelViewBase* view) {
  if (_selected.Get() == view) return;
  if (_selected) _selected->Select(false);
  _selected = view;
  auto* preview = Preview();
  if (view) {
    view->Select(true);
    if (preview) preview->SetData(view->Level, view->Parent->Owner(), view->Owner());
  } else if (preview) {
    preview->HideAnimation(false);
  }
}

void LiveOpsEventScreenGeneric::OnLevelClick(LiveOpsLevelViewBase& view) {
  // Asked before the selection changes, as afterwards it would hold for whatever was tapped.
  const bool isSame = _selected.Get() == &view;
  SetSelectedLevelView(&view);
  auto* preview = Preview();
  if (!preview) return;
  if (!isSame)
    preview->ChangeView(true);
  else if (preview->IsShown())
    preview->HideAnimation(true);
  else
    preview->ShowAnimation(true);
}

void LiveOpsEventScreenGeneric::HidePreview() {
  if (auto* preview = Preview()) preview->HideAnimation(true);
}

void LiveOpsEventScreenGeneric::ShowLogic(ui::Action onComplete) {
  // Set back so that the first subscription of this showing leaves the bubble alone.
  _wasVisible = false;
  LiveOpsEventScreen::ShowLogic(std::move(onComplete));
}

void LiveOpsEventScreenGeneric::OnShow() {
  if (Settings().Placement == OpenPlacement::none) return;
  SetSelectedLevelView(nullptr);
  ShowStages();
}

void LiveOpsEventScreenGeneric::HideLogic(ui::Action onComplete) {
  // A close that has not been reported yet counts as play; IsAwaitHide keeps it from being
  // reported twice.
  if (!IsAwaitHide()) ReportClose(CloseAction::play);
  LiveOpsEventScreen::HideLogic(std::move(onComplete));
}

void LiveOpsEventScreenGeneric::OnSubscribe() {
  LiveOpsEventScreen::OnSubscribe();
  for (const auto& button : _hidePreviewButtons)
    button->Clicked.Add(WhileSubscribed(), [this] { HidePreview(); });
  if (_wasVisible && _selected && !IsRewardPending())
    if (auto* preview = Preview()) preview->ShowAnimation(true);
}

void LiveOpsEventScreenGeneric::OnUnsubscribe() {
  _wasVisible = true;
  HidePreview();
}

}  // namespace liveops
