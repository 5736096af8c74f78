#pragma once
#include <functional>

#include "core/content/retries.h"
#include "core/web/server_settings.h"
#include "core/web/web_request_provider.h"
#include "services/session/lumo_app_controller.h"
#include "stats/collector/stats_cache.h"

namespace stats {

// What the collector is told of; the names are sent.
enum class EventName {
  g_start_stats,
  g_finish_stats,
  g_award_earned_stats,
  g_cup_earned_stats,
  g_tournament_pos,
  g_tournament_participated,
  g_reset_stats
};

// Tells a server of every game, as long as there is one: without an address nothing is even kept.
// What it could not be told waits in the cache, for years if need be. Stands on a node of its own.
class StatsCollector : public engine::Component {
 public:
  struct Services {
    const core::BaseServerLink* Link;  // null or without an address: there is none
    core::IWebRequestProvider& Web;
    const services::ILumoAppController& App;
    StatsCache& Cache;
    std::function<void()> SaveCache;
  };
  void Initialize(const Services& services) {
    _services.emplace(services);
    if (services.Link) _retries = core::Retries(services.Link->RequestDelays);
  }

  void SendEvent(EventName name, engine::Json::Object payload, const engine::DateTime& timestamp);
  void SendEvents();
  // The player has come, or goes: without him nothing is sent.
  void SessionChangedBackend(bool isRunning);

  // Why a request failed, as its answer tells.
  static std::string ParseErrorResponse(const std::optional<engine::Bytes>& answer);

 private:
  bool HasServer() const;
  void OnAnswer(const core::WebRequestResponse& response);
  void OnFailure(const core::WebRequestResponse& response);
  engine::Routine Retry(int seconds);

  std::optional<Services> _services;
  std::shared_ptr<core::WebRequest> _request;
  bool _isSending = false;
  std::size_t _sentCount = 0;  // of the queue's first ones, by the running request
  core::Retries _retries{{}};
  engine::RoutineHandle _retry;

 public:
  using Described = engine::Fields<>;
};

}  // namespace stats
