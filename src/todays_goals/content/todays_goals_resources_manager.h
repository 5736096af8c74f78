#pragma once
#include <functional>
#include <map>

#include "core/content/retries.h"
#include "todays_goals/content/todays_goals_backend_api.h"
#include "todays_goals/content/todays_goals_cache_manager.h"

namespace todays_goals {

// Keeps what is downloaded for the goals up to date: the pack with the goals, and those of secret
// levels. What comes during a day waits for the first start on another one. A step that fails is
// tried again, three times at most. Its requests end with its node.
class TodaysGoalsResourcesManager : public engine::Component {
 public:
  // The resources of the pack with the goals, and that of a pack of levels.
  enum class BalancePackageFiles { Balance, Sequence, Settings };
  enum class LevelPackageQpkFiles { Content };

  // What it works with; all of it outlives it.
  struct Services {
    const TodaysGoalsSettings& Settings;
    const services::ILumoAppController& App;
    const services::LumoAbController& Ab;
    core::IDataProvider& Data;
    const core::IJsonProvider& Json;
  };
  // What the service said last, with its tags. "Api" stands before what is yet to come into force.
  struct ResourceManagerData {
    std::string CdnHash;
    std::optional<std::vector<std::string>> Cdn;
    std::string BalanceHash, PackagesHash;
    std::optional<TodaysGoalsBackendBalanceModel> Balance;
    std::optional<TodaysGoalsBackendContentModel> Packages;
    std::string ApiBalanceHash, ApiPackagesHash;
    std::optional<TodaysGoalsBackendBalanceModel> ApiBalance;
    std::optional<TodaysGoalsBackendContentModel> ApiPackages;

    using Described =
        engine::Fields<&ResourceManagerData::CdnHash, &ResourceManagerData::Cdn,
                       &ResourceManagerData::BalanceHash, &ResourceManagerData::PackagesHash,
                       &ResourceManagerData::Balance, &ResourceManagerData::Packages,
                       &ResourceManagerData::ApiBalanceHash, &ResourceManagerData::ApiPackagesHash,
                       &ResourceManagerData::ApiBalance, &ResourceManagerData::ApiPackages>;
  };

  engine::Event<> BalanceLoaded;   // the goals are as new as can be
  engine::Event<> PackagesLoaded;  // so are the levels
  engine::Event<> ApplyUpdates;    // a new day has brought what came before
  engine::Event<const TodaysGoalsBackendContentModel&> PackagesMaxSequenceChanged;

  // On a new day the content that waits comes into force first. The function tells which pack of
  // levels is being played.
  void Initialize(const Services& services, bool isNewDay, std::function<int()> getActualPack);

  // The packs of levels that there are, in their order.
  const TodaysGoalsBackendContentModel& Packages() const;
  bool IsPackageExist(PackId pack) const { return _cache && _cache->IsPackageExist(pack); }
  std::string GetBalancePackageFile(BalancePackageFiles file) const {
    return _cache->GetResourceString({}, engine::EnumName(file));
  }
  std::string GetLevelPackageFile(int sequence, LevelPackageQpkFiles file) const {
    return _cache->GetResourceString(sequence, engine::EnumName(file));
  }
  void DeleteContentPackage(int sequence) { _cache->DeletePackage(sequence); }
  // Asks for the list of packs anew, from this one on, and downloads what it lacks.
  void UpdatedPackagesContentList(int sequence);

 private:
  enum class ContentUpdateStep { Cdn, BalanceRequest, BalancePackage, PackagesRequest, Packages };

  engine::Routine UpdateCdn();
  engine::Routine UpdateBalance();
  engine::Routine UpdatePackages(int sequence);
  bool Take(const TodaysGoalsBackendContentModel& list, const std::string& hash);
  void DownloadWhatIsKnown();
  engine::Routine DownloadBalancePackage();
  engine::Routine DownloadPackages();
  engine::RoutineFor<bool> Download(PackId pack, TodaysGoalsCacheManager::PackVersion version);
  engine::RoutineFor<bool> MayTryAgain(ContentUpdateStep step);
  void Store() { _services->Data.SetValue(Key, _data); }

  static constexpr const char* Key = "TodaysGoalsResourceManager.Data";
  std::optional<Services> _services;
  std::optional<TodaysGoalsBackendApi> _api;
  std::optional<TodaysGoalsCacheManager> _cache;
  std::function<int()> _getActualPack;
  ResourceManagerData _data;

  std::map<ContentUpdateStep, core::Retries> _retries;
  // What is known since this start.
  bool _isCdnKnown = false, _isBalanceKnown = false, _arePackagesKnown = false;
  engine::RoutineHandle _packagesRequest, _packagesDownload;

 public:
  using Described = engine::Fields<>;
};

}  // namespace todays_goals
