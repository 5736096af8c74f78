#pragma once
#include <functional>

#include "board/status_bar/in_game_bar_model.h"
#include "board/status_bar/in_game_bar_view.h"

namespace board {

// Keeps what the status bar shows, and shows it in the present layout of the screen.
class InGameBarController : public engine::Trackable {
 public:
  InGameBarModel& Model() { return _model; }

  void SetView(InGameBarView* view);

  // What the pause button does, and the back key with it.
  void Subscribe(std::function<void()> onPause) { _pause = std::move(onPause); }
  void Unsubscribe() { _pause = {}; }
  void OnEsc() {
    if (_view) OnPauseButtonClick();
  }

 private:
  void OnPauseButtonClick();

  InGameBarModel _model;
  engine::Ref<InGameBarView> _view;
  std::function<void()> _pause;
};

}  // namespace board
