#pragma once
#include <atomic>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>

#include "core/storage/json_provider.h"
#include "engine/base/date_time.h"
#include "engine/base/files.h"
#include "engine/base/worker.h"
#include "engine/scene/component.h"

namespace core {

// What is known of a downloaded resource.
struct CachedResourceMeta {
  std::optional<std::string> ETag;
  int ExpirationSeconds = 0;      // after the last access; 0: for ever
  std::string LastAccessTimeUtc;  // "01/31/2024 13:05:09"

  using Described =
      engine::Fields<&CachedResourceMeta::ETag, &CachedResourceMeta::ExpirationSeconds,
                     &CachedResourceMeta::LastAccessTimeUtc>;
};

// Keeps what was downloaded: a file for each resource, and beside it one that says what is known of
// it. A crash at any moment leaves a resource whole, or none, and never one that claims to be newer
// than it is. What fails is logged, and counts as not being there.
class CacheController {
 public:
  // Waiting is done on the host's routines. Begins to delete what nobody has used in its time.
  CacheController(engine::Component& host, const IJsonProvider& json);

  std::optional<std::string> GetCoordsContent() const;
  void CacheCoord(const std::string& content);
  void ClearCoordsContent();

  void CacheResource(const std::string& resourceId, engine::Bytes content, CachedResourceMeta meta);
  std::optional<CachedResourceMeta> GetCachedResourceMeta(const std::string& resourceId);
  // One of them is called; later, unless it is not there at all.
  void ProvideResourceAsBytesArray(const std::string& resourceId, int timeoutSeconds,
                                   std::function<void(const engine::Bytes&)> onSuccess,
                                   std::function<void()> onFailed);
  std::optional<std::string> ProvideResourcePath(const std::string& resourceId) const;
  bool IsResourceCached(const std::string& resourceId) const {
    return ProvideResourcePath(resourceId).has_value();
  }
  bool IsCachingResource(const std::string& resourceId) const;
  void ClearCachedResource(const std::string& resourceId);
  void UpdateResourceExpirationSeconds(const std::string& resourceId, int seconds);

  // Ids are names of files below the cache's own folder, and may have folders.
  static bool IsValid(const std::string& resourceId);  // logs why not
  static std::string WriteTime(const engine::DateTime& time);

 private:
  struct Writing {
    std::atomic<bool> IsWanted = true;
    std::atomic<bool> IsDone = false;
  };
  struct Reading;

  std::filesystem::path PathOf(const std::string& resourceId) const { return _folder / resourceId; }
  std::optional<CachedResourceMeta> ReadMeta(const std::filesystem::path& file);
  bool WriteMeta(const std::filesystem::path& file, const CachedResourceMeta& meta);
  void UpdateLastAccessTime(const std::string& resourceId);
  void ClearUnusedFiles();

  engine::Component& _host;
  const IJsonProvider& _json;
  const std::filesystem::path _folder;
  std::map<std::string, std::shared_ptr<Writing>> _writing;
  std::mutex _disk;  // whoever changes a resource holds it
  engine::Worker _worker;
};

}  // namespace core
