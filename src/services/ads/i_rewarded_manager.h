#pragma once
#include <functional>
#include <string>

namespace services {

// What is told of an offer, in the order in which it can come. Each ends with one of the last two.
enum class RewardedState {
  SceneLoaded,
  PopupShown,
  ShownAd,
  CompletedAd,  // the player has earned it
  ClosedAd,
  ClosedPopup,
  SceneUnloaded,
  FinallyDone,
  Error
};

// Offers the player something for a video. This class itself has nothing to offer.
class IRewardedManager {
 public:
  using Callback = std::function<void(RewardedState state, int count)>;

  virtual ~IRewardedManager() = default;
  // False: there is no offer, and nothing will be called.
  virtual bool GetReward(const std::string& /*key*/, const Callback&) { return false; }
  // Takes the present offer away, without another word.
  virtual void Abort() {}
};

}  // namespace services
