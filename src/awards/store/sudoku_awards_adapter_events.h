#pragma once
#include "awards/contract/awards_adapters.h"
#include "core/storage/json_provider.h"
#include "liveops/contract/live_ops_reward_item.h"
#include "puzzle/save/db_provider.h"

namespace awards {

// Turns what events and tournaments give into awards.
class SudokuAwardsAdapterEvents : public IAwardsAdapterEvents {
 public:
  SudokuAwardsAdapterEvents(puzzle::DbProvider& db, const core::IJsonProvider& json)
      : _db(db), _json(json) {}

  // A medal or a postcard, which may take the place of lesser ones.
  void Handle(int eventId, const liveops::LiveOpsRewardItem& item);
  void HandleAward(const AwardEvent& award) { OnEventAwardChanged.Raise(award); }  // as it is
  std::vector<AwardEvent> Migrate() override;

 private:
  puzzle::DbProvider& _db;
  const core::IJsonProvider& _json;
};

}  // namespace awards
