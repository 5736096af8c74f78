#include "menus/start/loading_view.h"

namespace menus {

void LoadingView::OnStart() {
  constexpr float Duration = 0.6f;
  engine::Sequence(this)
      .Append(FadeTo(*_canvasGroup, 1, Duration).Ease(engine::Ease::OutCubic))
      .Join(ScaleTo(*_iconParent, 1, Duration).Ease(engine::Ease::OutCubic))
      .Then([this] {
        if (_onAnimationComplete) _onAnimationComplete();
      });
}

}  // namespace menus
