/*
 * Binds two services into the container: the answer to whether fast mode is on, and the controller
 * that decides on and shows the adverts between moves. The first asks the AB test controller anew
 * at each call and keeps no copy.
 */
#include "game_screen/install.h"

#include "board/contract/fast_mode.h"
#include "core/container/project_context.h"
#include "engine/scene/settings.h"
#include "game_screen/interstitial/game_inter_controller.h"
#include "services/ab/app_specific_ab_test_controller.h"

namespace game_screen {

using core::Service;

namespace {

class FastModeSwitch : public board::FastModeHelper {
  bool IsFastModeEnabled() const override {
    return Service<services::AppSpecificAbTestController>().IsNumberFirstInput2Enabled();
  }
};

}  // namespace

void Install(core::ProjectContext& game) {
  game.Bind<board::FastModeHelper>(std::make_unique<FastModeSwitch>());
  // The controller is built here and now, so its dependencies are fetched while Install runs. If
  // the settings give no value, a default GameInterAnimConfig takes their place.
  game.Bind<IGameInterController>(std::make_unique<GameInterController>(
      Service<services::ILumoAppController>(), Service<services::IConfigController>(),
      Service<services::IAdsSudokuManager>(), Service<app::IApplicationPauseListener>(),
      Service<app::IApplicationFocusObserver>(), Service<puzzle::GameProfileManager>(),
      engine::LoadSettings<GameInterAnimConfig>("settings/game_inter.json")
          .value_or(GameInterAnimConfig())));
}

}  // namespace game_screen
