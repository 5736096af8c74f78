/*
 * Finds a reward by its key, makes a request of it and holds that until the next one or an abort.
 */
#include "menus/rewarded/rewarded_manager.h"

#include <algorithm>

#include "engine/base/log.h"

namespace menus {

RewardedManager::RewardedManager(services::IAdsSudokuManager& ads, RewardedManagerSettings settings,
                                 RewardedRequest::Popup openPopup)
    : _ads(ads), _settings(std::move(settings)), _openPopup(std::move(openPopup)) {}

void RewardedManager::GetReward(const std::string& key, const Callback& callback) {
  Abort();
  const auto item = std::ranges::find(_settings.RewardedItems, key, &RewardedItem::Key);
  // The earlier request has been ended by now, even if the key is unknown. The callback then gets
  // the error at once.
  if (item == _settings.RewardedItems.end()) {
    const auto error = std::make_shared<core::MessageFallbackData>(
        "[Rewarded] reward key \"" + key + "\" not exist in settings");
    engine::LogError(error->Message);
    return callback(services::RewardedState::Error, {.Error = error});
  }
  _request =
      std::make_shared<RewardedRequest>(_ads, *item, _settings.WaitSeconds, _openPopup, callback);
  // Connected before Begin, so that a sound asked for in there isn't lost.
  _request->SoundRequested.Add(
      this, [this](SoundPlacement placement) { SoundRequested.Raise(placement); });
  _request->Begin();
}

void RewardedManager::Abort() {
  // The field is emptied first, so a call that comes back here during the abort finds nothing; the
  // local pointer keeps the request alive meanwhile.
  if (const auto request = std::exchange(_request, nullptr)) request->Abort();
}

}  // namespace menus
