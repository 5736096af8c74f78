/*
 * Turns the earlier edition's seasons into this game's record of events. ToEvents reduces the
 * awards to the best one of each season, settles the first season, by EndFirst if it is still the
 * present one, and then lists the other seasons with awards as finished. A current event is set
 * only for a player who is in the first season and has finished none. EndFirst may change Awards,
 * so they are final only after ToEvents.
 */
#include "migration/ios/live_ops_migration_ios.h"

#include <algorithm>

#include "engine/device/system.h"
#include "liveops/content/live_ops_time_manager.h"

namespace migration {

using liveops::LiveOpsEventState;
using Time = liveops::LiveOpsTimeManager;

namespace {

constexpr int FirstSeason = 1, FirstEventId = 3005;  // there and here
constexpr int LastLevel = 16, BestAward = 1;

// How it is going.
constexpr int Announced = 2, Running = 3, Completed = 4, Over = 5;

}  // namespace

liveops::LiveOpsMigration OldSeasons::ToEvents(const engine::DateTime& installed) {
  using enum LiveOpsEventState;
  std::map<int, int> best;  // awards
  for (const SeasonalAwardDTO& award : Awards) {
    // emplace leaves a type that is already there, and the smaller one is kept: 3 and 1 give 1.
    int& type = best.emplace(award.season_id, award.type).first->second;
    type = std::min(type, award.type);
  }
  const auto stateOf = [&](int season) {
    const auto award = best.find(season);
    if (award == best.end()) return Missed;
    return award->second == BestAward ? Won : Lost;
  };

  liveops::LiveOpsMigration events;
  liveops::LiveOpsCommonProgress& common = events.Common;
  common =
      liveops::LiveOpsCommonProgress::Begin(engine::system_info::AppVersion(), "1.0", installed);
  const auto finish = [&](int season, LiveOpsEventState state) {
    common.FinishedEvents.push_back({.Id = season, .State = state});
    if (season == FirstSeason) common.StartEventState = state;
  };

  // Without the setting -1 matches no season, and only the awards count.
  const int present = Settings.TryGetInt("season_id").value_or(-1);
  if (present > FirstSeason) finish(FirstSeason, stateOf(FirstSeason));
  if (present == FirstSeason)
    if (const auto end = EndFirst(stateOf(FirstSeason))) finish(FirstSeason, *end);
  // The present season is not over, and the first may be listed already.
  for (const auto& [season, type] : best)
    if (season != present && !common.IsEventFinished(season)) finish(season, stateOf(season));

  common.IsOldUser = !common.FinishedEvents.empty();
  // With awards of season 4 alone the first season was never settled above; it becomes Missed.
  if (common.IsOldUser && common.StartEventState == Idle)
    common.StartEventState = stateOf(FirstSeason);
  if (common.IsOldUser || present != FirstSeason) return events;
  common.CurrentEventId = FirstEventId;
  if (Settings.TryGetInt("state") == Announced)
    events.Event = {.EventId = std::to_string(FirstEventId),
                    .StartTimeLong = Time::ToLiveOpsLong(Time::Now())};
  return events;
}

// Nothing when it is still there.
std::optional<LiveOpsEventState> OldSeasons::EndFirst(LiveOpsEventState byAwards) {
  constexpr auto Won = LiveOpsEventState::Won;
  const int state = Settings.TryGetInt("state").value_or(0);
  if (state == Completed) return Won;
  if (state == Over) return byAwards;
  const auto isOfIt = [](const SeasonalAwardDTO& award) { return award.season_id == FirstSeason; };
  // Neither ended nor at the last level, the season starts afresh here, so its awards go.
  if (state != Running || Settings.TryGetInt("level_id") != LastLevel) {
    std::erase_if(Awards, isOfIt);
    return std::nullopt;
  }
  // Reaching the last level counts as a win even if the best award was not given yet; it is added
  // here.
  if (byAwards != Won) {
    const auto other = std::ranges::find_if(Awards, isOfIt);
    Awards.push_back({.season_id = FirstSeason,
                      .theme = other == Awards.end() ? "" : other->theme,
                      .type = BestAward,
                      .tl = Time::Now().UnixSeconds()});
  }
  return Won;
}

}  // namespace migration
