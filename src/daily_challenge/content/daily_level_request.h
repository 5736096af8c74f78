#pragma once
#include <memory>

#include "core/container/failures.h"
#include "daily_challenge/contract/dc_level_info.h"
#include "daily_challenge/progress/daily_challenge_popups.h"
#include "engine/base/event.h"

namespace ui {
class IWindowsManager;
}

namespace daily_challenge {

// Asks the game for the level of a day. Where its month has no pack yet, that is downloaded first.
class DailyLevelRequest : public engine::Trackable {
 public:
  explicit DailyLevelRequest(PlayClickSource source) : _source(source) {}

  engine::Event<bool> Waiting;  // for a download, or no longer

  // The windows are those that an error is shown by.
  void Start(const engine::DateTime& day, ui::IWindowsManager& windows);
  void Cancel();

 private:
  using Failure = std::shared_ptr<const core::IFallbackData>;

  void WaitForPack();
  void OnPackDownloaded(const std::string& month);
  void OnDownloadError(const DailyChallengeLumoPopupData& popup, const Failure& failure);
  void OnContentUpdated();
  void Fail(DailyChallengeLumoPopupData popup, Failure failure);

  const PlayClickSource _source;
  engine::DateTime _day;
  std::string _month;  // its key
  ui::IWindowsManager* _windows = nullptr;
  std::unique_ptr<engine::Trackable> _waiting;  // listens to the download as long as it is there
};

}  // namespace daily_challenge
