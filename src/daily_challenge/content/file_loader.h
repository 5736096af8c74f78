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

// A file that is wanted by an id, for whoever fetches several in order.
template <class Id>
struct DownloadTask {
  std::string Url;
  Id Uid{};
  int Priority = 0;
  bool NeedToSave = false;
  std::function<void(const Id&)> OnStartDownload{};
  std::function<void(const Id&, float)> OnProgress{};  // 0 to 1
  std::function<void(const Id&, core::WebAnswer)> OnDownload{};
  std::function<void(const Id&, const std::string& error)> OnError{};
  int TimeOut = 0;  // seconds
};

// Where such files are kept.
template <class Id>
class IFileSaver {
 public:
  virtual ~IFileSaver() = default;
  virtual bool Exists(const Id& uid) const = 0;
  virtual void Save(const Id& uid, const engine::Bytes& content) = 0;
  virtual void Delete(const Id& uid) = 0;
  virtual void DeleteDirectory(const Id& uid) = 0;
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
