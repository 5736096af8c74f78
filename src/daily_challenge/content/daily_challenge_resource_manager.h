#pragma once
#include <memory>
#include <set>

#include "core/content/retries.h"
#include "daily_challenge/content/daily_challenge_backend_api.h"
#include "daily_challenge/content/daily_challenge_qpk_resource_manager.h"
#include "daily_challenge/content/i_daily_challenge_cups_provider.h"
#include "daily_challenge/content/package_fallback_data.h"
#include "daily_challenge/progress/daily_challenge_data_controller.h"
#include "daily_challenge/progress/daily_challenge_popups.h"
#include "daily_challenge/progress/i_daily_challenge_app_state_sender.h"

namespace daily_challenge {

// Keeps what is downloaded for the daily challenges up to date: which months there are, their packs
// of levels, and the pictures of their cups. What fails is tried again, ever more rarely; until it
// succeeds, what was there before stays in use. Stands on the module's own node, and its requests
// end with that.
class DailyChallengeResourceManager : public engine::Component {
 public:
  // What it works with; all of it outlives it.
  struct Services {
    const DailyChallengeSettings& Settings;
    const services::ILumoAppController& App;
    const services::LumoAbController& Ab;
    DailyChallengeDataController& Progress;
    DailyChallengeCacheManager& Cache;
    IDailyChallengeAppStateSender& AppStateSender;
    core::IDataProvider& DataProvider;
    const core::IJsonProvider& Json;
    IDailyChallengeCupsProvider& Cups;
  };
  // The catalogue, and where packs are, as they were told last. The hashes are the service's tags.
  struct ResourceManagerData {
    std::string ConfigHash;
    std::vector<DailyChallengeContent> Content;
    std::string CdnHash;
    std::string ContentHash;
    std::vector<std::string> Cdn;

    using Described = engine::Fields<&ResourceManagerData::ConfigHash,
                                     &ResourceManagerData::Content, &ResourceManagerData::CdnHash,
                                     &ResourceManagerData::ContentHash, &ResourceManagerData::Cdn>;
  };
  using Failure = std::shared_ptr<const core::IFallbackData>;

  // Months are told by their keys.
  engine::Event<const std::string&, float> OnQpkDownloadProgressChanged;  // 0 to 1, every frame
  engine::Event<const std::string&> OnQpkDownloaded;  // the month had no pack before
  engine::Event<> OnContentUpdated;                   // the catalogue is as new as can be
  engine::Event<const DailyChallengeLumoPopupData&, const Failure&> OnDownloadError;

  // Begins the first download in the next frame.
  void Initialize(const Services& services);
  // Brings everything up to date now, unless that is being done.
  void DownloadContent();

  bool ContentExists(const std::string& monthKey) const { return FindContent(monthKey) != nullptr; }
  // What the catalogue says of a day's month; null when it does not have it.
  const DailyChallengeContent* GetContentByDate(const engine::DateTime& date) const {
    return FindContent(DailyChallengeUtils::ToDateStringBackend(date));
  }
  // A resource out of the pack of a day's month.
  std::optional<engine::Bytes> GetResourceBytes(const engine::DateTime& date,
                                                const std::string& assetName) const;
  std::string GetResourceString(const engine::DateTime& date, const std::string& assetName) const;

  void CacheHResCupForMonth(const std::string& monthKey);
  void TryCacheCupsForCurrentMonth();
  // A failure says whether there is such a cup at all.
  void LoadQpkCupSprite(const engine::DateTime& date,
                        std::function<void(const engine::Sprite&, engine::DateTime)> onSuccess,
                        std::function<void(bool isKnown)> onFailed, bool isHighRes);

  engine::RoutineFor<std::optional<ServerTime>> GetServerTime() const {
    return _api->RequestServerTime();
  }
  bool IsReachable() const;  // the service
  // Whether the player's clock shows another month than the service's.
  bool CheckForServerTimeError() const;
  // Why there may be nothing to play, as far as one can tell.
  DailyChallengeLumoPopupData DefineErrorPopupData() const;
  const DailyChallengeLumoPopupData& LastErrorPopupData() const { return _lastErrorPopupData; }

 private:
  void UpgradeCupIds();
  void Store() const;
  const DailyChallengeContent* FindContent(const std::string& monthKey) const;
  const std::string& CupId(const DailyChallengeContent& content, bool isHighRes) const;

  engine::Routine UpdateServerTime();
  engine::Routine Download();
  engine::RoutineFor<Failure> UpdateCdn();
  engine::RoutineFor<Failure> UpdateContent(std::string from, std::string to);
  void SortContent();
  engine::Routine DownloadPacks();
  engine::RoutineFor<Failure> DownloadPack(const DailyChallengeContent& month, std::string cdn);
  bool Keep(const DailyChallengeContent& month, const engine::Bytes& pack);

  // The last delay again and again.
  static core::Retries UsualRetries() {
    return core::Retries({30, 60, 120, 300}, core::Retries::Then::GoOn);
  }
  void Fail(Failure failure);
  void ScheduleRetry();
  void Report(const Failure& failure);
  void ForgetReportedMonths() { _reportedMonths.clear(); }

  std::optional<Services> _services;
  std::optional<DailyChallengeBackendApi> _api;
  std::optional<DailyChallengeQpkResourceManager> _packs;
  ResourceManagerData _data;

  engine::RoutineHandle _download, _retry, _serverTimeUpdate;
  core::Retries _retries = UsualRetries();
  std::optional<ServerTime> _serverTime;
  DailyChallengeLumoPopupData _lastErrorPopupData;
  std::set<std::string> _reportedMonths;  // an event has told that their packs failed

 public:
  using Described = engine::Fields<>;
};

}  // namespace daily_challenge
