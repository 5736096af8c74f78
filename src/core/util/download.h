#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/device/http_client.h"
#include "engine/scene/component.h"

namespace core {

// What a download tells; each may be empty. The progress comes every frame, the first time at once.
struct DownloadCallbacks {
  std::function<void(float progress)> OnProgress;
  std::function<void(const std::string& error)> OnError;
  std::function<void(engine::HttpRequest& request)> OnComplete;
};

// Fetches an address with GET; ends with its host. A time-out in seconds, 0 or below for none.
void Download(engine::Component& host, std::string url, int timeout, DownloadCallbacks callbacks);
engine::Routine Request(std::string url, int timeout, DownloadCallbacks callbacks);

}  // namespace core
