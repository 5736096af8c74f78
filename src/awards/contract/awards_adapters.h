#pragma once
#include <optional>
#include <vector>

#include "awards/contract/award.h"
#include "engine/base/event.h"

// What the awards hear of the game, and ask of it.
namespace awards {

// The days' levels and their months. A date stands for its month.
class IAwardsAdapterChallenges {
 public:
  virtual ~IAwardsAdapterChallenges() = default;

  struct MonthProgress {
    int Year = 0, Month = 0, CompletedDays = 0;
  };
  engine::Event<const MonthProgress&> OnProgressChanged;
  engine::Event<> OnContentUpdated;  // cups may have other pictures

  virtual std::vector<MonthProgress> Migrate() { return {}; }  // cups of an earlier edition
  // Now it is heard: the progress of all months follows.
  virtual void ReadyToListen() = 0;
  // Empty while there is none.
  virtual std::string GetCupAssetIdForMonth(const engine::DateTime& month) const = 0;
  // Whether months have stars on their way to the cup; and how many of three.
  virtual bool UseProgressBarForCups() const { return false; }
  virtual int GetStarsProgressBarValue(int /*days*/, int /*daysInMonth*/) const { return 0; }
  // False: there is no calendar.
  virtual bool OpenCalendar(int year, int month) = 0;
};

// The events and what they give.
class IAwardsAdapterEvents {
 public:
  virtual ~IAwardsAdapterEvents() = default;

  engine::Event<const AwardEvent&> OnEventAwardChanged;
  engine::Event<const std::vector<AwardEvent>&> OnEventAwardsChanged;

  virtual std::vector<AwardEvent> Migrate() { return {}; }  // medals of an earlier edition
  // Awards whose pictures came with the game once, and where they are now.
  struct LocalAward {
    std::string Id;
    AwardEventType Type = AwardEventType::None;
    std::string ResourceId;
  };
  virtual std::vector<LocalAward> MigrateLocalAwards() { return {}; }
};

}  // namespace awards
