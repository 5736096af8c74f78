#pragma once
#include <algorithm>

#include "board/status_bar/in_game_bar_view.h"
#include "core/container/project_context.h"
#include "game_screen/contract/game_window.h"

namespace game_screen {

// Fills a window over a paused level, and takes only what is meant for the pause button below: that
// shows by now that it goes on.
//
//   <node id="_playButton" fill=""><GoOnButton/></node>
class GoOnButton : public engine::Button {
 public:
  bool IsHit(engine::Vec2 point) const override {
    auto* game = core::ProjectContext::GetInstance<IGameWindow>();
    if (!game) return false;
    const engine::Vec2 place = Owner().ToWorld() * point;
    // There is a bar for each way a tablet is held.
    const auto bars = game->RectTransform().GetAllInChildren<board::InGameBarView>();
    return std::ranges::any_of(bars, [place](const board::InGameBarView* bar) {
      return bar->IsActive() && bar->PauseButton().Owner().ContainsWorldPoint(place);
    });
  }

  using Described = engine::Extends<Button>;
};
inline const bool GoOnButtonKnown = engine::Know<GoOnButton>();

}  // namespace game_screen
