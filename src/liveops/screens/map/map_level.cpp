/*
 * Shows one level in one of three states and animates the steps between them. SetState puts all
 * parts at rest at once. Open and SewOn call it first and then set back the looks from which their
 * tweens start, so State() already gives the new state while the old one is still seen.
 */
#include "liveops/screens/map/map_level.h"

#include "ui/localization/localized.h"

namespace liveops {

using engine::Ease;
using engine::Sequence;
using engine::Tween;
using enum MapLevelStateType;

void MapLevel::Setup(int number, const engine::Sprite& medal) {
  _number->SetText(ui::Localized(number));
  _medal->SetSprite(medal);
  SetState(Locked);
}

void MapLevel::SetState(MapLevelStateType state, float progress) {
  // A breath still running would go on changing the scale that is reset below.
  _breath.Kill();
  _state = state;
  _progressBar->Owner().SetActive(progress > 0);
  _progressBar->SetProgress(progress);
  _current->Owner().SetScale(1);
  _current->SetAlpha(1);
  ShowParts();
  if (state == Current) Breathe();
}

void MapLevel::ShowParts() {
  _locked->SetActive(_state == Locked);
  _current->Owner().SetActive(_state == Current);
  _done->SetActive(_state == Done);
  _button->SetInteractable(_state == Current);
  _badge->SetActive(_medal->GetSprite() && (_state == Locked || _state == Current));
  _badge->SetScale(1);
  _badge->SetY(Radius() + badgeGap);
}

float MapLevel::Radius() const {
  return (_state == Current ? _current->Owner() : _state == Done ? *_done : *_locked).Size().X / 2;
}

Tween MapLevel::Open() {
  const float start = Radius(), badge = start + badgeGap;
  SetState(Current);
  // SetState has just begun a breath, which would pull at the same scale as the tween below.
  _breath.Kill();
  const float end = Radius();
  _badge->SetY(badge);
  _current->Owner().SetScale(start / end);
  _current->SetAlpha(0);
  return Sequence(this)
      .Append(ScaleTo(_current->Owner(), 1, StepSeconds))
      .Join(FadeTo(*_current, 1, StepSeconds / 2))
      .Join(MoveYTo(*_badge, end + badgeGap, StepSeconds))
      .Call([this] { Breathe(); });
}

Tween MapLevel::SewOn() {
  constexpr float Rise = 24;
  // Read before SetState(Done), which hides the badge and changes what Radius() measures.
  const bool hasMedal = _badge->IsActiveSelf();
  const float badge = _badge->Position().Y, start = Radius();
  SetState(Done);
  _current->Owner().SetActive(true);
  Sequence sewing(this);
  sewing.Append(ScaleTo(_current->Owner(), Radius() / start, StepSeconds))
      .Join(FadeTo(*_current, 0, StepSeconds));
  if (hasMedal) {
    _badge->SetActive(true);
    _badge->SetY(badge);
    sewing.Insert(0, MoveYTo(*_badge, badge + Rise, StepSeconds).Ease(Ease::InOutQuad))
        .Insert(StepSeconds, ScaleTo(*_badge, 0, StepSeconds).Ease(Ease::InOutQuad));
  }
  // Hides the faded part and the shrunken badge, and resets their scales.
  return sewing.Call([this] { SetState(Done); });
}

void MapLevel::Breathe() {
  constexpr int Breaths = 5;
  // Scrolling calls this often; a breath under way is not begun anew.
  if (_state != Current || _breath.IsActive()) return;
  _current->Owner().SetScale(1);
  // Each breath is two loops, out and back, so 5 breaths make 10 loops and end at scale 1.
  _breath = ScaleTo(_current->Owner(), _animationScaleValue, _animationScaleDuration)
                .Ease(Ease::InOutSine)
                .Loops(2 * Breaths, Tween::Loop::YoYo)
                .Unscaled();
}

}  // namespace liveops
