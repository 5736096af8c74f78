#pragma once
#include "core/web/server_settings.h"
#include "engine/device/http_client.h"

namespace core {

// The content service, and how long its answers may hang. Times are seconds.
struct TOLMServerLink : BaseServerLink {
  float RequestStartedTimeOutSeconds = 5;          // until the first byte
  float RequestDoesntProgressTimeOutSeconds = 10;  // between two

  // The game's own files are there without a network.
  bool IsReachable() const {
    return Link.starts_with("game://") || (!Link.empty() && engine::IsNetworkReachable());
  }

  using Described = engine::Extends<BaseServerLink, &TOLMServerLink::RequestStartedTimeOutSeconds,
                                    &TOLMServerLink::RequestDoesntProgressTimeOutSeconds>;
};
inline const bool TOLMServerLinkKnown = engine::Know<TOLMServerLink>();

}  // namespace core
