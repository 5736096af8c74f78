#pragma once
#include <functional>
#include <string>

#include "core/web/web_transfer.h"
#include "engine/scene/component.h"

namespace daily_challenge {

struct DownloadCallbacks {
  std::function<void(float)> OnProgress{};  // 0 to 1, in each frame until it is done
  std::function<void(core::WebAnswer)> OnDownloadComplete{};
  std::function<void(const std::string& error)> OnError{};
};

// Fetches whatever has an address.
class ILoader {
 public:
  virtual ~ILoader() = default;
  virtual void Download(std::string url, int timeOut, DownloadCallbacks callbacks) = 0;
};

// What still runs ends with the host, unanswered.
class EngineWebRequestProvider : public ILoader {
 public:
  explicit EngineWebRequestProvider(engine::Component& host) : _host(host) {}
  void Download(std::string url, int timeOut, DownloadCallbacks callbacks) override;

 private:
  engine::Component& _host;
};

}  // namespace daily_challenge
