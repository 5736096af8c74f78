#include "daily_challenge/module/won_days.h"

#include "puzzle/save/db_provider.h"

namespace daily_challenge {

using engine::DateTime;

// A day stands there as its midnight. Where that is none, the player has travelled, and nobody can
// say which day it was. Wins without their start are those of a player whose data was removed.
std::vector<DateTime> WonDays(puzzle::DbProvider& db) {
  constexpr std::int64_t HalfDay = 43'200;
  if (!db.Initialized()) return {};
  return db.Ask([](puzzle::DbConnection& connection) {
    std::vector<DateTime> days;
    auto rows = connection.Select(
        "SELECT DISTINCT date_unix FROM dc_completed_levels JOIN started_levels USING(id)");
    while (rows.Next()) {
      const std::int64_t midnight = rows.Integer(0);
      const DateTime day = DateTime::FromUnix(midnight + HalfDay).ToLocal().Date();
      if (day.UnixSeconds() == midnight) days.push_back(day);
    }
    return days;
  });
}

}  // namespace daily_challenge
