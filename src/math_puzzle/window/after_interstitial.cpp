/*
 * Holds one action back until the interstitial shown for it reports closed or noads, and runs it
 * at once when none is shown.
 */
#include "math_puzzle/window/after_interstitial.h"

#include "core/container/project_context.h"
#include "services/ads/i_ads_sudoku_manager.h"

namespace math_puzzle {

using core::Service;
using services::AdState;

void AfterInterstitial::Run(const std::string& placement, std::function<void()> action) {
  _action = std::move(action);
  auto& ads = Service<services::IAdsSudokuManager>();
  if (ads.ShowInterstitial(placement))
    ads.InterstitialStateChanged.Add<&AfterInterstitial::OnState>(this);
  else
    OnState(AdState::closed);
}

void AfterInterstitial::OnState(AdState state) {
  if (state != AdState::closed && state != AdState::noads) return;
  Service<services::IAdsSudokuManager>()
      .InterstitialStateChanged.Remove<&AfterInterstitial::OnState>(this);
  // The member is emptied before the call, so the action may itself call Run and store a new one.
  if (const auto action = std::exchange(_action, {})) action();
}

}  // namespace math_puzzle
