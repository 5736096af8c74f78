#pragma once
#include "menus/rewarded/rewarded_request.h"

namespace menus {

// Offers the player something for a video, one thing at a time.
class RewardedManager : public engine::Trackable, public services::IRewardedManager {
 public:
  RewardedManager(services::IAdsSudokuManager& ads, RewardedManagerSettings settings,
                  RewardedRequest::Popup openPopup);

  engine::Event<SoundPlacement> SoundRequested;

  void GetReward(const std::string& key, const Callback& callback) override;
  void Abort() override;

 private:
  services::IAdsSudokuManager& _ads;
  RewardedManagerSettings _settings;
  RewardedRequest::Popup _openPopup;
  std::shared_ptr<RewardedRequest> _request;
};

}  // namespace menus
