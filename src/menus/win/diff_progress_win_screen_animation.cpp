/*
 * Lands the earned stars one after the other and then lets the rays come out around them. Show
 * fades its own node in and the hidden one out, switches the input off and starts a sequence for
 * each star; the last one gives the input back. OnDestroy does so too, in case the screen goes
 * before that.
 */
#include "menus/win/diff_progress_win_screen_animation.h"

#include "engine/scene/node.h"
#include "engine/ui/input/input.h"
#include "ui/sound/playback_controller.h"

namespace menus {

using engine::Sequence;
using engine::Tween;

namespace {

// The waits are First + Next * star: 0.25, 0.675 and 1.1 seconds for the first three.
constexpr float First = 0.25f, Next = 0.425f;  // seconds until a star comes

}  // namespace

Tween DiffProgressWinScreenAnimation::Show(int starsCount, engine::Node& hidden) {
  // A second call changes nothing and answers an empty Tween, so it may be called each time the
  // screen is shown.
  if (std::exchange(_wasShown, true)) return {};
  Owner().SetActive(true);
  FadeTo(*Owner().Get<engine::CanvasGroup>(), 1, First);
  FadeTo(*hidden.Get<engine::CanvasGroup>(), 0, First).Then([&hidden] { hidden.SetActive(false); });
  _rays->SetPart(0);
  // Stars beyond the nodes in _star are cut off. With none, the hidden node still makes way, but
  // the input stays on.
  const int count = std::clamp(starsCount, 0, int(_star.size()));
  if (count == 0) return {};
  _holdsInput = true;
  engine::Input::Get().IsEnabled = false;
  Sequence last;
  // The sequences run side by side and differ in their waits. The last star waits longest, so its
  // sequence alone has to be followed.
  for (int star = 0; star < count; ++star) last = Land(star);
  return last.Call([this] { GiveInputBack(); }).Append(ComeOut());
}

Sequence DiffProgressWinScreenAnimation::Land(int star) {
  constexpr float Seconds = 0.25f, Largest = 1.5f;
  engine::CanvasGroup& light = *_star[star];
  light.Owner().SetActive(true);
  light.SetAlpha(0);
  light.Owner().SetScale(Largest);
  return Sequence(&light)
      .Wait(First + Next * float(star))
      .Call([star] {
        ui::PlaybackController::Get().PlaySound(engine::EnumName(ui::SoundType::DiffProgressStar) +
                                                "_" + std::to_string(star + 1));
      })
      .Append(FadeTo(light, 1, Seconds))
      .Append(ScaleTo(light.Owner(), 1, Seconds));
}

Tween DiffProgressWinScreenAnimation::ComeOut() {
  constexpr float Seconds = 0.6f;
  return Tween::Value(this, 0, 1, Seconds, [this](float part) { _rays->SetPart(part); })
      .Ease(engine::Ease::OutCubic);
}

void DiffProgressWinScreenAnimation::GiveInputBack() {
  // Acts only while this animation holds the input. After the last star OnDestroy therefore does
  // not switch on what somebody else has switched off since.
  if (std::exchange(_holdsInput, false)) engine::Input::Get().IsEnabled = true;
}

void DiffProgressWinScreenAnimation::OnDestroy() { GiveInputBack(); }

}  // namespace menus
