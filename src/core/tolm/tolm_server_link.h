#pragma once
#include "core/web/server_settings.h"

namespace core {

// The content service, and how long its answers may hang. Times are seconds.
struct TOLMServerLink : BaseServerLink {
  float RequestStartedTimeOutSeconds = 5;          // until the first byte
  float RequestDoesntProgressTimeOutSeconds = 10;  // between two

  using Described = engine::Extends<BaseServerLink, &TOLMServerLink::RequestStartedTimeOutSeconds,
                                    &TOLMServerLink::RequestDoesntProgressTimeOutSeconds>;
};
inline const bool TOLMServerLinkKnown = engine::Know<TOLMServerLink>();

}  // namespace core
