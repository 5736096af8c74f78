#pragma once
#include <functional>
#include <string>

namespace services {

// What is told of an offer, in the order in which it can come. Each ends with one of the last two,
// unless it is taken away.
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

// Offers the player something for a video.
class IRewardedManager {
 public:
  using Callback = std::function<void(RewardedState state, int count)>;

  virtual ~IRewardedManager() = default;
  // Takes the place of the present offer, of which nothing more is heard.
  virtual void GetReward(const std::string& key, const Callback& callback) = 0;
  // Takes the present offer away, without another word.
  virtual void Abort() = 0;
};

}  // namespace services
