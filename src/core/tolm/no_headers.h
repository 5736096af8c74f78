#pragma once
// For tests: requests that say nothing of the player.
#include "core/tolm/requests_headers_provider.h"

namespace core {

struct NoHeaders : IRequestsHeadersProvider {
  std::string KAID() const override { return ""; }
  std::string KUID() const override { return ""; }
  int RAM() const override { return 0; }
  std::string Platform() const override { return ""; }
  std::string AppVersion() const override { return ""; }
  std::string ScreenResolution() const override { return ""; }
  std::string Locale() const override { return ""; }
};

}  // namespace core
