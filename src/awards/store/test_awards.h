#pragma once
// For tests: the awards of a player, with months and events that the test makes up.
#include <gtest/gtest.h>

#include "awards/store/awards_manager.h"
#include "core/storage/prefs_data_provider.h"
#include "engine/base/clock.h"

namespace awards {

struct TestMonths : IAwardsAdapterChallenges {
  std::vector<MonthProgress> Months, Legacy;
  std::map<int, std::string> Pictures;  // by months

  std::vector<MonthProgress> Migrate() override { return Legacy; }
  void ReadyToListen() override {
    for (const MonthProgress& month : Months) OnProgressChanged.Raise(month);
  }
  std::string GetCupAssetIdForMonth(const engine::DateTime& month) const override {
    const auto found = Pictures.find(month.Month());
    return found == Pictures.end() ? "" : found->second;
  }
  bool OpenCalendar(int, int) override { return false; }
};

struct TestEvents : IAwardsAdapterEvents {
  std::vector<AwardEvent> Legacy;
  std::vector<LocalAward> Local;
  std::vector<AwardEvent> Migrate() override { return Legacy; }
  std::vector<LocalAward> MigrateLocalAwards() override { return Local; }

  static AwardEvent Medal(const std::string& id, std::int64_t time = 20260501120000) {
    AwardEvent medal;
    medal.id = id;
    medal.award_type = AwardType::Event;
    medal.state = AwardState::Accepted;
    medal.EventType = AwardEventType::LiveOps;
    medal.received_timestamp = time;
    return medal;
  }
};

// It is noon on the 19th of May 2026.
class TestAwards {
 protected:
  TestAwards() { engine::Clock::Get().Hold(engine::DateTime::FromParts(2026, 5, 19, 12)); }
  ~TestAwards() { engine::Clock::Get().Release(); }

  // The game begins; what it had before is still there.
  void Begin() {
    manager.reset();
    manager.emplace(AwardsManager::Setup{provider, months, events, {}}, settings);
  }

  core::JsonProvider json;
  engine::Preferences preferences;
  core::PrefsDataProvider provider{&json, preferences};
  TestMonths months;
  TestEvents events;
  AwardsManagerSettings settings;
  std::optional<AwardsManager> manager;
};

}  // namespace awards
