#pragma once
#include <functional>
#include <memory>
#include <set>

#include "core/container/failures.h"
#include "core/packages/qpk_package_parser.h"
#include "core/storage/data_provider.h"
#include "core/storage/json_provider.h"
#include "core/web/web_request_provider.h"
#include "engine/scene/component.h"
#include "engine/scene/template.h"
#include "liveops/content/live_ops_bundle_data.h"
#include "liveops/content/live_ops_config.h"
#include "liveops/content/live_ops_settings.h"
#include "services/ab/lumo_ab_controller.h"
#include "services/device/storage_info.h"

namespace liveops {

class LiveOpsLocalizationSettings;

// A download of all that an event needs.
struct EventToDownload {
  int Id = 0;  // of the event
  std::string AnalyticsId;
  int PackagesCount = 0;  // that it began with
  bool IsUpdate = false;  // all of them are there in older versions
  engine::DateTime StartDownloadTime;
};

// Brings what events consist of: the list of events, and their packages, one after the other.
class LiveOpsResourceManager : public engine::Component {
 public:
  // What it works with; all of it outlives it.
  struct Services {
    const LiveOpsSettings& Settings;
    core::IDataProvider& Data;
    const core::IJsonProvider& Json;
    core::IWebRequestProvider& Web;
    const services::IStorageInfoProvider& Storage;
    services::LumoAbController& Ab;
  };
  using Failure = std::shared_ptr<const core::IFallbackData>;

  void Initialize(const Services& services);

  // Each with what is being downloaded. After a failure, Retry says how to go on.
  engine::Event<const EventToDownload&, const Failure&> DownloadError;
  engine::Event<const EventToDownload&> ReadyToShow;  // the banner is here
  engine::Event<const EventToDownload&> DownloadComplete;

  // The list of events: as the service tells it, or the one that is here already.
  using ConfigResult = std::function<void(const LiveOpsConfig& config, bool fromCache)>;
  void RequestConfig(int currentEventId, const std::string& bannerType, ConfigResult onComplete,
                     core::FallbackDelegate onError);
  const LiveOpsConfig& GetCachedConfig() const;
  void ClearSavedConfig();

  void DownloadDependencies(
      const std::vector<LiveOpsEventConfig>& events);  // the present one first
  void DownloadDependencies(const LiveOpsEventConfig& event, bool isCurrent);
  void StartDownloadOnNewSession();
  void ClearDownloadQueue();
  void Retry(bool isFixableReason);
  void RemoveUnusedPackages(const LiveOpsEventConfig* currentEvent, const LiveOpsConfig& config,
                            const std::set<int>& finishedEvents);
  void ApplyUpdates(const std::vector<PackId>& packages);

  // The version of a package that is here; empty when there is none.
  std::string GetResourceVersion(const PackId& package) const;
  std::optional<std::filesystem::path> GetResourceFile(const PackId& package) const;
  std::shared_ptr<const LiveOpsBundleData> LoadBundleData(int packId) const;
  std::shared_ptr<const LiveOpsLocalizationSettings> LoadLocalization(int packId) const;
  // The template of a banner, out of a package that has nothing else. Null when it doesn't load.
  std::shared_ptr<const engine::Template> LoadBanner(int packId) const;

  // Resources of a package of levels or awards.
  std::string LoadQpkString(const std::string& name, const PackId& package) const;  // "": none
  std::optional<engine::Bytes> LoadQpkBytes(const std::string& name, const PackId& package) const;
  engine::Sprite LoadQpkSprite(const std::string& name, const PackId& package,
                               core::QpkTextureType type);
  engine::Sprite LoadLevelPreviewQpkSprite(const std::string& levelId, int packId);
  void UnloadResources();

  std::uint64_t GetAvailableSpace() const;  // bytes
  static inline bool IsNoDiskSpace = false;

 public:
  using Described = engine::Fields<>;
};

}  // namespace liveops
