#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace services {

// Opens the links that begin with its key.
class IDeeplinkProcessor {
 public:
  virtual ~IDeeplinkProcessor() = default;
  virtual std::string Key() const = 0;
  virtual bool Handle(const std::string& deeplink) = 0;  // false: it can't be opened
};

// The links that the game was started with, or that brought it back:
// "orvanecagegrid://liveops?id=7".
class DeepLinkHelper {
 public:
  // Each module brings the processor of its own links. A link that begins with UniversalKey is
  // offered to all of them.
  static constexpr const char* UniversalKey = "orvanecagegrid://universal";
  static void Add(std::unique_ptr<IDeeplinkProcessor> processor) {
    _processors.push_back(std::move(processor));
  }
  // Support asks for the player's data with such a link.
  static constexpr const char* DumpKey = "orvanecagegrid://dump";
  static inline std::function<void(const std::string& deeplink)> ProcessDumpDeepLink;

  // Whether links are opened that come while the game runs: only the start screen lets them.
  static inline bool HandleLODeepLinks = false;

  // The link that came since the last question; empty where there is none. The last one that was
  // any stays in CachedDeepLink.
  static std::string GetDeepLink();
  static inline std::string CachedDeepLink;

  // Opens the cached link, or a new one.
  static void ProcessDeepLink();
  // The first processor that the link belongs to decides: true when it has opened it.
  static bool ProcessDeepLink(const std::string& deepLinkUrl);
  static void ProcessDeepLinkFromBackground();

  // As before the first processor.
  static void Clear();

 private:
  static inline std::vector<std::unique_ptr<IDeeplinkProcessor>> _processors;
};

}  // namespace services
