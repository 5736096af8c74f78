#pragma once
#include "core/content/retries.h"
#include "core/tolm/cache_controller.h"
#include "core/tolm/tolm_server_link.h"
#include "core/web/web_request_provider.h"
#include "engine/base/event.h"

namespace core {

// Knows the hosts that resources are downloaded from: those of the last time until the service has
// named them anew. It asks until it is answered.
class CoordController : public engine::Trackable {
 public:
  CoordController(engine::Component& host, IWebRequestProvider& web, const TOLMServerLink& link,
                  CacheController& cache, const IJsonProvider& json);

  const std::vector<std::string>& CDNs() const { return _cdns; }
  bool HasCDNs() const { return !_cdns.empty(); }
  engine::Event<> OnCDNsUpdated;

  void RequestCoordUntilGot();  // now, unless it is being asked
  // The same, and the waiting begins anew with its shortest span.
  void ResetRequestCoordCooldown();
  void RefreshCDNs();

 private:
  void OnAnswered(const WebRequestResponse& response);
  bool Take(const WebRequestResponse& response);
  void WaitAndAskAgain();

  engine::Component& _host;
  IWebRequestProvider& _web;
  const TOLMServerLink& _link;
  CacheController& _cache;
  const IJsonProvider& _json;

  std::vector<std::string> _cdns;
  bool _isAsking = false;
  Retries _retries;
  engine::RoutineHandle _cooldown;
};

}  // namespace core
