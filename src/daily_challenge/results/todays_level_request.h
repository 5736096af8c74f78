#pragma once
#include <memory>
#include <optional>

#include "core/container/failures.h"
#include "daily_challenge/progress/daily_challenge_popups.h"
#include "engine/base/event.h"

namespace daily_challenge {

// Asks the game for today's level. Where its month has no pack yet, that is downloaded first,
// behind the game's loading screen.
class TodaysLevelRequest : public engine::Trackable {
 public:
  void Start();
  void Cancel();

 private:
  using Failure = std::shared_ptr<const core::IFallbackData>;

  void WaitForPack();
  void OnPackDownloaded(const std::string& month);
  void OnDownloadError(const DailyChallengeLumoPopupData& popup, const Failure& failure);
  void OnContentUpdated();
  void Fail(const DailyChallengeLumoPopupData& popup, const Failure& failure);

  std::string _month;                         // its key
  std::optional<engine::Trackable> _waiting;  // listens to the download as long as it is there
};

}  // namespace daily_challenge
