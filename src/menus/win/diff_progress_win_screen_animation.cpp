#include "menus/win/diff_progress_win_screen_animation.h"

#include "engine/scene/node.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/input/input.h"
#include "ui/sound/playback_controller.h"

namespace menus {

void DiffProgressWinScreenAnimation::Show(int starsCount, engine::Node& hidden) {
  if (std::exchange(_wasShown, true)) return;
  hidden.SetActive(false);
  Owner().SetActive(true);
  const int count = std::clamp(starsCount, 0, int(_star.size()));
  if (count == 0) return;
  _holdsInput = true;
  engine::Input::Get().IsEnabled = false;
  for (int star = 0; star < count; ++star) Land(star, star == count - 1);
}

void DiffProgressWinScreenAnimation::Land(int star, bool isLast) {
  constexpr float First = 0.25f, Next = 0.425f, Seconds = 0.25f, Largest = 1.5f;
  engine::CanvasGroup& light = *_star[star]->Find("_light")->Get<engine::CanvasGroup>();
  light.Owner().SetActive(true);
  light.SetAlpha(0);
  light.Owner().SetScale(Largest);
  engine::Sequence(&light)
      .Wait(First + Next * float(star))
      .Call([star] {
        ui::PlaybackController::Get().PlaySound(engine::EnumName(ui::SoundType::DiffProgressStar) +
                                                "_" + std::to_string(star + 1));
      })
      .Append(FadeTo(light, 1, Seconds))
      .Append(ScaleTo(light.Owner(), 1, Seconds))
      .Call([this, isLast] {
        if (isLast) GiveInputBack();
      });
}

void DiffProgressWinScreenAnimation::GiveInputBack() {
  if (std::exchange(_holdsInput, false)) engine::Input::Get().IsEnabled = true;
}

void DiffProgressWinScreenAnimation::OnDestroy() { GiveInputBack(); }

}  // namespace menus
