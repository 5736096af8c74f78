#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/json.h"

namespace stats {

// What the win screen may say of a game. The names are stored and sent.
enum class StatsTrend {
  none,
  time_record,
  points_record,
  win_games,
  day_streak,
  winrate_all,
  users_beat,
  win_streak,
  winrate_week,
  one_day_wins,
  average_time,
  average_point,
  zero_mistake_streak,
  zero_mistake_game,
  streak_game,
  win_game,
  winrate_all_total,
  winrate_week_total,
  users_beat_mistakes
};

// Something that the collector has not been told yet.
struct PostEvent {
  std::string event_name;
  std::uint32_t timestamp = 0;  // by the player's clock, counted as if that were UTC
  engine::Json event_payload;

  using Described =
      engine::Fields<&PostEvent::event_name, &PostEvent::timestamp, &PostEvent::event_payload>;
};

// Flags: whether a kind of game is offered in the statistics. None: not decided yet.
enum class StatsOptionState { None = 0, Checked = 2, Enabled = 4, On = 6 };

// What is kept beside the statistics themselves.
struct StatsCache {
  static constexpr const char* Key = "stats_cache";

  StatsTrend LastTrend = StatsTrend::none;    // the next win has something else to say
  std::vector<PostEvent> SendingEventsQueue;  // the oldest first
  bool IsTutorialShown = false;
  int TutorialAmount = 0;  // how often it was opened
  StatsOptionState ModeLiveOpsState = StatsOptionState::None;
  StatsOptionState ModeTournamentsState = StatsOptionState::None;
  bool TournamentsHaveBeenShown = false;
  std::string LastLaunchVersion;
  int ResetMarker = 0;  // the last one that made all statistics begin anew

  using Described = engine::Fields<&StatsCache::LastTrend, &StatsCache::SendingEventsQueue,
                                   &StatsCache::IsTutorialShown, &StatsCache::TutorialAmount,
                                   &StatsCache::ModeLiveOpsState, &StatsCache::ModeTournamentsState,
                                   &StatsCache::TournamentsHaveBeenShown,
                                   &StatsCache::LastLaunchVersion, &StatsCache::ResetMarker>;
};

}  // namespace stats
