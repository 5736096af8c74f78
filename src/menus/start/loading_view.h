#pragma once
#include <functional>

#include "engine/scene/node.h"
#include "engine/ui/canvas_group.h"

namespace menus {

// The game's picture: seen while the game itself is made.
class LoadingView : public engine::Component {
 public:
  // The action runs when all of it is seen.
  void Open(std::function<void()> onComplete) { _onAnimationComplete = std::move(onComplete); }

  void OnStart() override;

 private:
  engine::Ref<engine::CanvasGroup> _canvasGroup, _quilt;
  engine::Ref<engine::Node> _iconParent;
  std::function<void()> _onAnimationComplete;

 public:
  using Described =
      engine::Fields<&LoadingView::_canvasGroup, &LoadingView::_quilt, &LoadingView::_iconParent>;
};
inline const bool LoadingViewKnown = engine::Know<LoadingView>();

}  // namespace menus
