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
  void Initialize(const Services& services, TodaysGoalsCacheManager& cache, bool isNewDay,
                  std::function<int()> getActualPack);

  // The packs of levels that there are, in their order.
  const TodaysGoalsBackendContentModel& Packages() const;
  const TodaysGoalsBackendContent* FindPackage(int sequence) const;  // null when it is not listed
  // Asks for the list of packs anew, from this one on, and downloads what it lacks.
  void UpdatedPackagesContentList(int sequence);
  // The same where the player is suddenly somewhere else: the list comes into force at once.
  void DownloadAndApplyPackagesAfterSync(int sequence);

  // The files themselves.
  TodaysGoalsCacheManager& Cache() const { return *_cache; }
  std::string GetBalancePackageFile(BalancePackageFiles file) const {
    return _cache->GetResourceString(_cache->GetFilePath(std::nullopt), engine::EnumName(file));
  }
  std::string GetLevelPackageFile(int sequence, LevelPackageQpkFiles file) const {
    return _cache->GetResourceString(_cache->GetFilePath(sequence), engine::EnumName(file));
  }

 private:
  enum class ContentUpdateStep { Cdn, BalanceRequest, BalancePackage, PackagesRequest, Packages };

  engine::Routine UpdateCdn();
  engine::Routine UpdateBalance();
  engine::Routine UpdatePackages(int sequence);
  bool Take(const TodaysGoalsBackendContentModel& list, const std::string& hash);
  engine::Routine DownloadBalancePackage();
  engine::Routine DownloadPackages();
  engine::RoutineFor<bool> Download(PackId pack, TodaysGoalsCacheManager::PackVersion version);
  engine::RoutineFor<bool> MayTryAgain(ContentUpdateStep step);
  void Store() { _services->Data.SetValue(Key, _data); }

  static constexpr const char* Key = "TodaysGoalsResourceManager.Data";
  std::optional<Services> _services;
  std::optional<TodaysGoalsBackendApi> _api;
  TodaysGoalsCacheManager* _cache = nullptr;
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
