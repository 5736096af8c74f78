#pragma once
#include "app/contract/i_application_focus_observer.h"
#include "app/contract/i_application_pause_listener.h"
#include "engine/scene/template.h"
#include "game_screen/interstitial/game_inter_config.h"
#include "puzzle/progress/game_profile_manager.h"
#include "services/ads/i_ads_sudoku_manager.h"
#include "services/session/lumo_app_controller.h"

namespace game_screen {

// What leads to an advert and back, in settings/game_inter.json. The first one is used.
struct GameInterAnimConfig {
  std::vector<engine::TemplateRef> AnimationOptions;
  using Described = engine::Fields<&GameInterAnimConfig::AnimationOptions>;
};

// Lets an advert interrupt a level where the player has just got something done, and not too often.
class GameInterController : public IGameInterController {
 public:
  GameInterController(services::ILumoAppController& app, services::IConfigController& config,
                      services::IAdsSudokuManager& ads, app::IApplicationPauseListener& pause,
                      app::IApplicationFocusObserver& focus, const puzzle::GameProfileManager& wins,
                      GameInterAnimConfig animations);

  void ResetInterDelay() override;
  bool IsInterstitialReady(GameInterTriggerType trigger, puzzle::LevelDifficulty difficulty,
                           int countEmptyCells) override;
  void ShowInter(std::function<void()> onComplete) override;
  IGameInterAnimation* GetInterAnimation(engine::Node& parent) override;

  // Seconds; 0 and less: the delay is over.
  float GetTimeLeftForNextInter(float delay) const;

 private:
  double TimeSinceReset() const;
  void Freeze(puzzle::TimerFreezeFactors factor, bool isFrozen);
  void OnSessionStateChanged(services::LumoSessionState state);
  void OnAdStateChanged(services::AdState state);
  void OnInterStateChanged(services::AdState state);

  GameInterConfigProvider _config;
  services::IAdsSudokuManager& _ads;
  const puzzle::GameProfileManager& _wins;
  GameInterAnimConfig _animations;

  // The time since the last reset is counted while nothing freezes it: until `_countedFrom` it is
  // `_counted` seconds.
  double _counted = 0;
  double _countedFrom;
  puzzle::TimerFreezeFactors _freezeFactors = puzzle::TimerFreezeFactors::None;
  std::function<void()> _onComplete;  // of the advert that is shown
};

}  // namespace game_screen
