#include "menus/start/loading_view.h"

#include <cmath>

template bool ui::IsNamedWindow<menus::SplashWindowController>;
template bool ui::IsNamedWindow<menus::LoadingWindowController>;

namespace menus {

void SplashWindowView::ShowLogic(ui::Action onComplete) {
  AbstractWindowView::ShowLogic(std::move(onComplete));
  if (_enableAnimation) StartAnimation();
}

void SplashWindowView::StartAnimation() {
  constexpr float Duration = 0.6f;
  // The quilt is too faint for more steps to be seen, and without a graphics card each costs as
  // much as a tenth of the whole start.
  constexpr float Steps = 16;
  const auto showQuilt = [this](float alpha) {
    _quilt->SetAlpha(std::round(alpha * Steps) / Steps);
  };
  engine::Sequence(this)
      .Append(FadeTo(*_canvasGroup, 1, Duration).Ease(engine::Ease::OutCubic))
      .Join(
          engine::Tween::Value(this, 0.0f, 1.0f, Duration, showQuilt).Ease(engine::Ease::OutCubic))
      .Join(ScaleTo(*_iconParent, 1, Duration).Ease(engine::Ease::OutCubic))
      .Then([this] {
        if (OnAnimationComplete) OnAnimationComplete();
      });
}

}  // namespace menus
