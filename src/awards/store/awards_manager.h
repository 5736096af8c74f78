#pragma once
#include <functional>
#include <map>
#include <vector>

#include "awards/contract/awards_adapters.h"
#include "awards/store/awards_graphic_package.h"
#include "awards/store/i_awards_manager.h"
#include "core/storage/data_provider.h"
#include "engine/base/math.h"

namespace awards {

// A page of the awards' screen.
enum class AwardsTabType { None, Challenges, Events };

// "settings/awards.json"
struct AwardsManagerSettings {
  int Options = 3;  // which tabs there are: 1 the challenges, 2 the events
  int ConfigsTimeOut = 10, ContentsTimeOut = 600;  // seconds
  std::vector<int> RequestDelays{30, 60, 120, 300};
  int LiveOpsAwardsLimit = 6;       // awards whose pictures are asked for at a time
  bool ShowNewAwardsBadges = true;  // counts awards that were not looked at
  engine::Vec2 CustomOffset{0, -11};
  bool ShowProgressOnZero = true;  // cups also tell that none of their days is solved
  bool EnabledSwipes = false;      // pages are pulled sideways; the switch "awards_swipes"
  bool ShowsPanel = false;         // on tablets, over another window; the switch "awards_panel"

  using Described = engine::Fields<
      &AwardsManagerSettings::Options, &AwardsManagerSettings::ConfigsTimeOut,
      &AwardsManagerSettings::ContentsTimeOut, &AwardsManagerSettings::RequestDelays,
      &AwardsManagerSettings::LiveOpsAwardsLimit, &AwardsManagerSettings::ShowNewAwardsBadges,
      &AwardsManagerSettings::CustomOffset, &AwardsManagerSettings::ShowProgressOnZero>;
};

// All that is kept of the awards.
struct AwardsManagerData {
  std::string VersionStr;
  std::vector<AwardChallenge> MedalsChallenges;
  std::vector<AwardEvent> MedalsEvents;
  std::map<int, AwardsGraphicPackage> GraphicsPackages;  // by their ids
  int Options = 0;
  bool IsChallengesMigrated = false, IsEventsMigrated = false;
  int TotalUnwatched = 0;

  using Described =
      engine::Fields<&AwardsManagerData::VersionStr, &AwardsManagerData::MedalsChallenges,
                     &AwardsManagerData::MedalsEvents, &AwardsManagerData::GraphicsPackages,
                     &AwardsManagerData::Options, &AwardsManagerData::IsChallengesMigrated,
                     &AwardsManagerData::IsEventsMigrated, &AwardsManagerData::TotalUnwatched>;
};

// The player's cupboard: a cup for each month of the days' levels, and what events gave him. What
// he has won stays, whatever happens to its picture.
class AwardsManager : public IAwardsManager {
 public:
  // What it works with; all of it outlives it.
  struct Setup {
    core::IDataProvider& DataProvider;
    IAwardsAdapterChallenges& AdapterChallenges;
    IAwardsAdapterEvents& AdapterEvents;
    std::function<void()> OpenScreen;
  };
  AwardsManager(Setup setup, AwardsManagerSettings settings);

  static constexpr const char* Version = "1.6.4";  // of the record, and of what events tell

  engine::Event<const std::string&> AwardResourceIdUpdated;  // a cup may have another picture
  engine::Event<> EventAwardsChanged;                        // some may lack their pictures

  // Badges count what was won since its tab was last seen.
  std::vector<AwardsTabType> GetAllTabs() const;
  int GetUnwatchedCountByTab(AwardsTabType tab) const;
  int GetTotalUnwatched() const override;
  void SetTabWatched(AwardsTabType tab);

  // By years, the newest first. Cups of a year stand from December to January, events' awards from
  // the last one won to the first.
  template <class Award>
  using ByYears = std::map<int, std::vector<const Award*>, std::greater<>>;
  ByYears<AwardChallenge> GetChallengesAwardsDictionary() const;
  ByYears<AwardEvent> GetCollectedEventAwardsByYears() const;
  std::vector<const AwardEvent*> GetCollectedEventAwards() const;  // from the first one won

  // Those of events as they came, also the hidden ones.
  const std::vector<AwardEvent>& GetAllEventAwards() const { return _data.MedalsEvents; }
  // What the player's other devices have to know of them.
  std::vector<const AwardEvent*> GetEventAwardsForSync() const;
  const AwardEvent* IsEventAwardContains(const std::string& id) const;  // null: it does not

  void ClearEventAwardsByType(const std::vector<AwardEventType>& types);

  bool HasScreen() const override { return static_cast<bool>(_setup.OpenScreen); }
  void OpenScreen() override { _setup.OpenScreen(); }

  const AwardsManagerSettings& Settings() const { return _settings; }
  IAwardsAdapterChallenges& AdapterChallenges() const { return _setup.AdapterChallenges; }
  // For the pictures of events.
  AwardsManagerData& Data() { return _data; }
  void Save() const;

 private:
  void Load();
  void Upgrade();
  bool IsAwaited(bool& isMigrated, const char* stateKey);
  void Import();
  std::vector<AwardMeta*> GetAwards(AwardsTabType tab);
  void FindPicture(AwardChallenge& cup) const;

  void OnChallengeAwardProgressChanged(const IAwardsAdapterChallenges::MonthProgress& progress);
  void OnChallengeAwardsContentUpdated();
  void OnEventAwardChanged(const AwardEvent& award) { OnEventAwardsChanged({award}); }
  void OnEventAwardsChanged(const std::vector<AwardEvent>& awards);
  AwardEvent* FindEventAward(const std::string& id);
  void Merge(const AwardEvent& award);
  void CheckUnwatched(bool forceSave);

  Setup _setup;
  AwardsManagerSettings _settings;
  AwardsManagerData _data;
};

}  // namespace awards
