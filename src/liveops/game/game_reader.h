#pragma once
#include <vector>

#include "liveops/events/live_ops_controller.h"
#include "puzzle/save/game_reader.h"

namespace liveops {

// Tells the present event of its levels out of the game's history, so that it counts what was won,
// and nothing else. What it has missed, because the game ended in that very moment, it hears as
// soon as it can be played, or when its time is over; until then its place in the history stays
// where it was.
class GameReader : public engine::Trackable, public puzzle::IGameReader {
 public:
  GameReader(LiveOpsController& events, core::IDataProvider& data);

  const char* Name() const override { return "events"; }
  bool HasCounted() const override { return _place.has_value(); }
  void Take(const std::vector<puzzle::GameRecord>& games, bool isNow) override;
  std::optional<std::int64_t> Place() const override { return _place; }
  void Keep(std::int64_t place) override;

 private:
  void TellCurrentEvent();
  void Tell(LiveOpsEvent& event);

  const LiveOpsController& _events;
  core::IDataProvider& _data;
  std::optional<std::int64_t> _place;
  std::vector<puzzle::GameRecord> _untold;
};

}  // namespace liveops
