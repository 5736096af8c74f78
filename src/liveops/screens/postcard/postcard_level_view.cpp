/*
 * Shows one level as a patch on the postcard, with its colours, progress and selection, and lets
 * it fly off. Initialize takes over the level and leaves the view unselected; Select then changes
 * colours and scale together. Scale depends on whether the progress bar is switched on, so the bar
 * is set before Select is called.
 */
#include "liveops/screens/postcard/postcard_level_view.h"

#include <algorithm>

namespace liveops {

using engine::Ease;
using engine::Tween;

void PostcardLevelView::Initialize(const LiveOpsLevel& level, LiveOpsStageViewBase& parent,
                                   std::function<void(PostcardLevelView&)> onLevelClick) {
  Level = level;
  // Only the address is kept, so the parent has to outlive its use here.
  Parent = &parent;
  _button->Clicked.Add(this,
                       [this, onLevelClick = std::move(onLevelClick)] { onLevelClick(*this); });
  _button->SetInteractable(level.State == LiveOpsLevelState::Unlocked ||
                           level.State == LiveOpsLevelState::Played);
  _progressBar->SetProgress(level.Progress);
  _progressBackground->SetProgress(1);
  const bool isBegun = level.Progress > 0 && level.State != LiveOpsLevelState::Complete;
  _progressBar->Owner().SetActive(isBegun);
  _progressBackground->Owner().SetActive(isBegun);
  Owner().SetActive(level.State != LiveOpsLevelState::Complete);
  Select(false);
}

float PostcardLevelView::RestingScale() const {
  return _progressBar->Owner().IsActiveSelf() ? _viewSettings.IconInProgressScale
                                              : _viewSettings.IconUnlockedScale;
}

void PostcardLevelView::Select(bool isSelected) {
  constexpr int Breaths = 5;  // so that the eye finds it
  // The old breathing would otherwise overwrite the scale set below.
  _selection.Kill();
  SetViewSettings(isSelected ? _viewSettings.SelectedItemDifficult : Level.Difficulty);
  // A resting scale of 0.8 and a selected one of 1.25 give 1.
  const float scale = RestingScale() * (isSelected ? _viewSettings.IconSelectedScale : 1);
  _icon->Owner().SetScale(scale);
  if (!isSelected) return;
  // Each breath is two loops, there and back. The even number brings the icon back to the scale it
  // started from.
  _selection = ScaleTo(_icon->Owner(), scale * _viewSettings.SelectedAnimationScale,
                       _viewSettings.SelectedAnimationDuration)
                   .Ease(Ease::InOutCubic)
                   .Loops(2 * Breaths, Tween::Loop::YoYo)
                   .Unscaled();
}

void PostcardLevelView::SetViewSettings(int difficulty) {
  const auto& all = _viewSettings.Difficulties;
  const auto found =
      std::ranges::find(all, difficulty, &PostcardLevelViewDifficultySetting::Difficulty);
  // A difficulty that is not listed gets the default look instead of failing.
  const auto look = found == all.end() ? PostcardLevelViewDifficultySetting() : *found;
  _backgroundImage->SetPaint(look.BackgroundColor);
  _seam->SetEdge(seamWidth, look.SeamColor);
  _icon->SetPaint(look.MainColor);
  _progressBar->SetPaint(look.MainColor);
  _progressBackground->SetPaint(look.ProgressBackgroundColor);
}

Tween PostcardLevelView::LiftOff() {
  constexpr float Rise = 12, Seconds = 0.35f;
  // Initialize switches a completed patch off, so it has to be switched on again to be seen
  // leaving.
  Owner().SetActive(true);
  Owner().MoveLast();
  // Rise and fade share the same 0.35 seconds, and the node is switched off only after both.
  return engine::Sequence(this)
      .Append(MoveYTo(Owner(), Owner().Position().Y + Rise, Seconds).Ease(Ease::OutCubic))
      .Join(FadeTo(*_canvasGroup, 0, Seconds).Ease(Ease::OutCubic))
      .Call([this] { Owner().SetActive(false); });
}

void PostcardLevelView::OnSizeChanged() {
  constexpr float Drawn = 80;
  // The content is laid out for a width of 80, so a patch 120 wide scales it by 1.5. The height is
  // not asked.
  _levelAllObject->SetScale(Owner().Size().X / Drawn);
}

}  // namespace liveops
