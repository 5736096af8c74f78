/*
 * Requests the list of events and, after a failure, waits for the next delay of _retries before it
 * asks again; a success or a new session starts the delays afresh.
 */
#include "liveops/events/config_loader.h"

#include "core/util/delayed_calls.h"

namespace liveops {

void ConfigLoader::LoadConfig() {
  _retry.Stop();
  _isInFlight = true;
  Request(
      [this](const LiveOpsConfig& config, bool fromCache) {
        _isInFlight = false;
        Reset();
        Loaded(config, fromCache);
      },
      [this](const auto& failure) { OnFailed(failure); });
}

void ConfigLoader::Reset() {
  _retries.Reset();
  _hasFailed = false;
}

void ConfigLoader::OnFailed(const std::shared_ptr<const core::IFallbackData>& failure) {
  _isInFlight = false;
  // The flag stays set until Reset, so Failed is called once per row.
  if (!std::exchange(_hasFailed, true)) Failed(failure);
  if (const auto delay = _retries.Next())
    _retry = core::InvokeAction(
        _host, [this] { LoadConfig(); }, static_cast<float>(*delay), true);
}

void ConfigLoader::OnSessionChanged() {
  Reset();
  if (!_isInFlight) LoadConfig();
}

}  // namespace liveops
