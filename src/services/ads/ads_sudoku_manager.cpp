/*
 * Switches on the game's kinds of advert once the plug-in has started, spares new players the
 * interstitial after a pause, and counts level attempts in the stored data.
 */
#include "services/ads/ads_sudoku_manager.h"

#include "engine/base/clock.h"

namespace services {

constexpr double DaysWithoutPauseAdverts = 14;

void AdsSudokuManager::OnInitialized() {
  // Raises Initialized first, so its listeners run before the kinds are switched on here.
  AdsManager::OnInitialized();
  if (_hasAdverts)
    SetEnabled({.Banner = true, .Interstitial = true, .Rewarded = true, .CrossPromo = true});
}

bool AdsSudokuManager::ShowInterstitial(const std::string& placement) {
  const auto isNewPlayer = [this] {
    return engine::Clock::Get().Now().SecondsSince(_appController.InstallDate()) <
           DaysWithoutPauseAdverts * 24 * 3600;
  };
  // After 13 days this refuses, from exactly 14 on it no longer does. Other placements never ask
  // for the install date.
  if (placement == AdsPlacements::PauseLevel && isNewPlayer()) return false;
  return AdsManager::ShowInterstitial(placement);
}

void AdsSudokuManager::AddLevelAttempt() {
  constexpr const char* Key = "level_attempt";
  const int attempt = _dataProvider.GetValue<int>(Key) + 1;
  _dataProvider.SetValue(Key, attempt);
  SetLevelAttempt(attempt);
}

}  // namespace services
