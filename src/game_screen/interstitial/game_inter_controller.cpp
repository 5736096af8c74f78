/*
 * Decides whether an advert may interrupt a level, shows it, and supplies the animation around it.
 * The delay is measured by a stopwatch that stands still while any freeze factor is set and
 * returns to zero when a session starts or an advert closes. ShowInter holds the caller's callback
 * until the advert is closed or turns out to be missing, and freezes the stopwatch meanwhile.
 */
#include "game_screen/interstitial/game_inter_controller.h"

#include "engine/base/clock.h"
#include "game_screen/interstitial/game_inter_animation.h"

namespace game_screen {

using puzzle::TimerFreezeFactors;
using services::AdState;
namespace AdsPlacements = services::AdsPlacements;

GameInterController::GameInterController(services::ILumoAppController& app,
                                         services::IConfigController& config,
                                         services::IAdsSudokuManager& ads,
                                         app::IApplicationPauseListener& pause,
                                         app::IApplicationFocusObserver& focus,
                                         const puzzle::GameProfileManager& wins,
                                         GameInterAnimConfig animations)
    : _config(config),
      _ads(ads),
      _wins(wins),
      _animations(std::move(animations)),
      _countedFrom(engine::Clock::Get().PlaySeconds()) {
  app.SessionStateChanged.Add<&GameInterController::OnSessionStateChanged>(this);
  ads.InterstitialStateChanged.Add<&GameInterController::OnAdStateChanged>(this);
  ads.RewardedStateChanged.Add<&GameInterController::OnAdStateChanged>(this);
  pause.ApplicationPause.Add(
      this, [this](bool isPaused) { Freeze(TimerFreezeFactors::ApplicationPaused, isPaused); });
  focus.FocusChanged.Add(this, [this](bool hasFocus) {
    Freeze(TimerFreezeFactors::ApplicationNotFocused, !hasFocus);
  });
  // The event tells only of changes, so the focus at the start has to be asked for.
  Freeze(TimerFreezeFactors::ApplicationNotFocused, !focus.HasFocus());
}

// The delay --------------------------------------------------------------------------------------

double GameInterController::TimeSinceReset() const {
  // While frozen, only the time banked in _counted is valid. With 100 s banked at a freeze at
  // second 500 and a thaw at 800, the answer stays 100 in between and is 100 + 850 - 800 = 150 at
  // second 850.
  if (_freezeFactors != TimerFreezeFactors::None) return _counted;
  return _counted + engine::Clock::Get().PlaySeconds() - _countedFrom;
}

float GameInterController::GetTimeLeftForNextInter(float delay) const {
  return static_cast<float>(delay - TimeSinceReset());
}

void GameInterController::ResetInterDelay() {
  // The freeze factors stay as they are: a reset during a freeze gives 0 until the last factor
  // goes.
  _counted = 0;
  _countedFrom = engine::Clock::Get().PlaySeconds();
}

void GameInterController::Freeze(TimerFreezeFactors factor, bool isFrozen) {
  // The time must be banked under the old factors. If they changed first, a thaw would count the
  // whole frozen stretch as well.
  _counted = TimeSinceReset();
  _countedFrom = engine::Clock::Get().PlaySeconds();
  // Factors are set and cleared one by one, so regaining focus does not start the count while an
  // advert is still showing.
  _freezeFactors = isFrozen ? With(_freezeFactors, factor) : Without(_freezeFactors, factor);
}

void GameInterController::OnSessionStateChanged(services::LumoSessionState state) {
  if (state == services::LumoSessionState::started) ResetInterDelay();
}

void GameInterController::OnAdStateChanged(AdState state) {
  // Only an advert that was closed starts the delay anew; after noads the old count goes on.
  // Rewarded adverts reset it too.
  if (state == AdState::closed) ResetInterDelay();
}

// The advert -------------------------------------------------------------------------------------

bool GameInterController::IsInterstitialReady(GameInterTriggerType trigger,
                                              puzzle::LevelDifficulty difficulty,
                                              int countEmptyCells) {
  const GameInterConfig& config = _config.Config();
  if (!_config.IsTriggerEnabled(trigger)) return false;
  if (_wins.Data().TotalFinishedLevels < config.win_threshold) return false;
  if (!_ads.IsInterstitialReady(AdsPlacements::GameInter)) {
    // Whoever looks after the adverts counts how often one was missing.
    _ads.ShowInterstitial(AdsPlacements::GameInterNotReady);
    return false;
  }
  const float delay = config.GetDelay(difficulty);
  // A negative delay means never. Otherwise the advert is due once nothing is left: with a delay
  // of 180 s and 170 s counted, 10 s remain and the answer is no.
  if (delay < 0 || GetTimeLeftForNextInter(delay) > 0) return false;
  const int limit = config.GetCellsLimit(difficulty);
  // The limit itself is enough: with a limit of 5, five empty cells pass and four do not.
  return limit >= 0 && countEmptyCells >= limit;
}

void GameInterController::ShowInter(std::function<void()> onComplete) {
  // The second caller is answered at once, so it does not wait for an advert that is not its own.
  if (_onComplete) return onComplete();  // there is one already
  if (!_ads.IsInterstitialReady(AdsPlacements::GameInter)) {
    _ads.ShowInterstitial(AdsPlacements::GameInterNotReady);
    return onComplete();
  }
  // The stored callback is also the mark that an advert is under way, which the check at the top
  // relies on.
  _onComplete = std::move(onComplete);
  Freeze(TimerFreezeFactors::AdsShown, true);
  // Listening begins before the advert is asked for, so a state reported during that call is not
  // missed.
  _ads.InterstitialStateChanged.Add<&GameInterController::OnInterStateChanged>(this);
  // A refusal takes the same path as noads, so the listener is removed, the clock released and the
  // caller answered.
  if (!_ads.ShowInterstitial(AdsPlacements::GameInter)) OnInterStateChanged(AdState::noads);
}

void GameInterController::OnInterStateChanged(AdState state) {
  // Other states are only steps on the way, and the wait goes on.
  if (state != AdState::closed && state != AdState::noads) return;
  _ads.InterstitialStateChanged.Remove<&GameInterController::OnInterStateChanged>(this);
  Freeze(TimerFreezeFactors::AdsShown, false);
  // The callback is taken out before it runs. It can therefore call ShowInter again without being
  // turned away as a second caller, and a repeated report finds nothing left to call.
  if (const auto onComplete = std::exchange(_onComplete, nullptr)) onComplete();
}

IGameInterAnimation* GameInterController::GetInterAnimation(engine::Node& parent) {
  // Only the first option is used. If the switch is off, the list is empty, the template is gone
  // or it yields no such animation, control falls through to the plain fade, so the result is
  // never null. The caller still has to call Setup before Play.
  if (services::ConfigValue("gsinter_new_animation_enable", 0) == 1 &&
      !_animations.AnimationOptions.empty())
    if (const engine::Template* option = _animations.AnimationOptions.front().Get())
      if (auto* animation = option->Instantiate<IGameInterAnimation>(&parent)) return animation;
  return &engine::Node::Make("gameInterAnimation", &parent).Add<GameInterAnimation>();
}

}  // namespace game_screen
