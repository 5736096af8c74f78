#pragma once
#include <functional>
#include <memory>
#include <set>

#include "engine/base/json.h"
#include "engine/scene/component.h"
#include "liveops/content/cache_manager.h"
#include "liveops/content/event_to_download.h"
#include "liveops/content/live_ops_backend_api.h"
#include "liveops/content/live_ops_bundle_data.h"
#include "services/ab/lumo_ab_controller.h"
#include "services/device/storage_info.h"

namespace liveops {

struct LiveOpsLocalizationSettings;

// Brings what events consist of: the list of events, and their packages, one after the other. What
// fails waits until somebody says Retry. Stands on a node of its own, and its requests end with
// that.
class LiveOpsResourceManager : public engine::Component {
 public:
  // What it works with; all of it outlives it.
  struct Services {
    LiveOpsSettings& Settings;
    core::IDataProvider& Data;
    const core::IJsonProvider& Json;
    core::IWebRequestProvider& Web;
    const services::IStorageInfoProvider& Storage;
    services::LumoAbController& Ab;
  };
  // What the service has told last. The hashes are its tags.
  struct ResourceManagerData {
    std::string ConfigHash;
    LiveOpsConfig Config;
    std::string CdnHash;
    std::vector<std::string> Cdn;  // the hosts of packages
    int CdnIndex = 0;              // the one in use

    using Described = engine::Fields<&ResourceManagerData::ConfigHash, &ResourceManagerData::Config,
                                     &ResourceManagerData::CdnHash, &ResourceManagerData::Cdn,
                                     &ResourceManagerData::CdnIndex>;
  };
  using Failure = std::shared_ptr<const core::IFallbackData>;

  void Initialize(const Services& services);
  void OnDestroy() override { UnloadResources(); }

  // Each with what is being downloaded. After a failure, Retry says how to go on.
  engine::Event<const EventToDownload&, const Failure&> DownloadError;
  engine::Event<const EventToDownload&> ReadyToShow;  // the banner is here
  engine::Event<const EventToDownload&> DownloadComplete;
  // One package has arrived, from this address.
  engine::Event<const EventToDownload&, const PackageData&, const std::string&> PackageDownloaded;

  // The list of events: as the service tells it, or the one that is here already.
  using ConfigResult = std::function<void(const LiveOpsConfig& config, bool fromCache)>;
  void RequestConfig(int currentEventId, const std::string& bannerType, ConfigResult onComplete,
                     core::FallbackDelegate onError);
  const LiveOpsConfig& GetCachedConfig() const { return _data.Config; }
  void ClearSavedConfig();

  // Of several events the present one comes first. Nothing arrives before the next frame, but what
  // is here already is told at once.
  void DownloadDependencies(const std::vector<LiveOpsEventConfig>& events);
  void DownloadDependencies(const LiveOpsEventConfig& event, bool isCurrent);
  // The same where something that was here is gone.
  void DownloadMissing(const LiveOpsEventConfig& event);
  void StartDownloadOnNewSession();
  void ClearDownloadQueue();
  // After a failure. One that the player can mend takes none of the tries.
  void Retry(bool isFixableReason);
  void RemoveUnusedPackages(const LiveOpsEventConfig* currentEvent, const LiveOpsConfig& config,
                            const std::set<int>& finishedEvents);
  void ApplyUpdates(const std::vector<PackId>& packages);
  // A package that the disk has damaged goes. Only once in a run: a disk may go on doing so.
  void RemoveDamaged(const PackId& package);

  // The version of a package that is here; empty when there is none.
  std::string GetResourceVersion(const PackId& package) const;
  std::optional<std::filesystem::path> GetResourceFile(const PackId& package) const;

  // What a package of the present event holds, read anew by each call. Null, and a line in the log,
  // when it does not load. Its pictures are known by their names until UnloadResources.
  std::shared_ptr<const LiveOpsBundleData> LoadBundleData(int packId);
  std::shared_ptr<const engine::Template> LoadBanner(int packId);
  std::shared_ptr<const LiveOpsLocalizationSettings> LoadLocalization(int packId) const;

  // Resources of a package of levels or awards.
  std::string LoadQpkString(const std::string& name, const PackId& package) const;  // "": none
  std::optional<engine::Bytes> LoadQpkBytes(const std::string& name, const PackId& package) const;
  // A record that is called as its type.
  template <class T>
  std::optional<T> LoadFromLevelPack(int packId) const {
    return engine::FromJson<T>(LoadQpkString(std::string(engine::TypeOf<T>().Name),
                                             {LiveOpsResourceType::LevelsPack, packId}));
  }
  engine::Sprite LoadQpkSprite(const std::string& name, const PackId& package,
                               core::QpkTextureType type);
  engine::Sprite LoadLevelPreviewQpkSprite(const std::string& levelId, int packId) {
    return LoadQpkSprite("Preview/" + levelId, {LiveOpsResourceType::LevelsPack, packId},
                         core::QpkTextureType::Standard);
  }
  // For the next event, or one picture of a package; false when it is none.
  void UnloadResources();
  bool UnloadResource(const engine::Sprite& sprite);

  LiveOpsSettings& Settings() const { return _services->Settings; }
  bool IsInternetConnection() const { return _api->IsInternetConnection(); }
  std::uint64_t GetAvailableSpace() const {  // bytes
    return _services->Storage.GetAvailableSpace();
  }
  bool IsSpaceAvailable(std::int64_t bytes) const {
    return std::cmp_less(bytes, GetAvailableSpace());
  }
  static inline bool IsNoDiskSpace = false;  // why the last download failed

 private:
  using Job = std::shared_ptr<EventToDownload>;

  void Store() const;
  engine::Routine AskForConfig(UrlBuilder query, ConfigResult onComplete,
                               core::FallbackDelegate onError);

  Job MakeJob(const LiveOpsEventConfig& event) const;
  void MarkReadyToShow(EventToDownload& job);
  void StartDownload();
  engine::Routine Download();
  engine::RoutineFor<Failure> DownloadNext(Job job);
  engine::RoutineFor<Failure> UpdateCdn();
  engine::RoutineFor<Failure> DownloadPackage(Job job, PackageData package);
  void OnPackageDownloaded(const PackageData& package);
  void OnEventDownloaded(const Job& job);
  std::string CdnUrl() const;
  void UseNextCdn();
  Failure NoDiskSpace(const PackageData& package) const;
  bool SaveResource(const PackageData& package, const engine::Bytes& content);

  std::optional<core::AssetBundle> OpenBundle(const PackId& package) const;
  std::shared_ptr<const ui::BundleAssets> LoadAssets(const PackId& package,
                                                     core::AssetBundle& bundle);

  std::optional<Services> _services;
  std::optional<LiveOpsBackendApi> _api;
  std::optional<CacheManager> _cache;
  ResourceManagerData _data;

  std::vector<Job> _eventsToLoad;
  Job _currentEvent;
  bool _isCdnUpdated = false;
  std::set<PackId> _damaged;  // that were removed
  engine::RoutineHandle _download, _retry;

  std::map<PackId, std::shared_ptr<const ui::BundleAssets>> _assets;
  std::map<std::string, engine::Sprite> _sprites;

 public:
  using Described = engine::Fields<>;
};

}  // namespace liveops
