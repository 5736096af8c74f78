#pragma once
#include <functional>
#include <memory>
#include <string>

#include "core/container/failures.h"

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

// What there is to say with a step.
struct RewardedAdditionalData {
  int Count = 0;                                     // so much was earned
  bool IsFreeAfter = false;                          // without a video, since there was none
  std::shared_ptr<const core::IFallbackData> Error;  // why it failed
};

// Offers the player something for a video.
class IRewardedManager {
 public:
  using Callback = std::function<void(RewardedState state, const RewardedAdditionalData& data)>;

  virtual ~IRewardedManager() = default;
  // Takes the place of the present offer, of which nothing more is heard.
  virtual void GetReward(const std::string& key, const Callback& callback) = 0;
  // Takes the present offer away, without another word.
  virtual void Abort() = 0;
};

}  // namespace services
