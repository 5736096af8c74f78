#pragma once
#include <functional>
#include <string>

#include "engine/base/ref.h"
#include "services/ads/lumo_ads_provider.h"

namespace math_puzzle {

// Lets something happen once an advert has gone, or at once where there is none.
class AfterInterstitial : public engine::Trackable {
 public:
  void Run(const std::string& placement, std::function<void()> action);

 private:
  void OnState(services::AdState state);

  std::function<void()> _action;
};

}  // namespace math_puzzle
