#pragma once
#include <functional>

#include "core/container/failures.h"
#include "core/content/retries.h"
#include "engine/scene/component.h"
#include "liveops/content/live_ops_config.h"

namespace liveops {

// Asks for the list of events: in each session, and again after a failure, until there have been
// enough.
class ConfigLoader {
 public:
  using OnLoaded = std::function<void(const LiveOpsConfig& config, bool fromCache)>;
  // Answers in one of two ways.
  std::function<void(OnLoaded onLoaded, core::FallbackDelegate onFailed)> Request;
  OnLoaded Loaded;
  core::FallbackDelegate Failed;  // hears of the first failure in a row

  // Its waits end with the host.
  explicit ConfigLoader(engine::Component& host) : _host(host) {}

  void LoadConfig();
  void OnSessionChanged();

 private:
  void OnFailed(const std::shared_ptr<const core::IFallbackData>& failure);
  void Reset();

  engine::Component& _host;
  core::Retries _retries{{30, 60, 120, 300}};
  engine::RoutineHandle _retry;
  bool _isInFlight = false, _hasFailed = false;
};

}  // namespace liveops
