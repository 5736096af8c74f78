/*
 * Reads rows of a database that may be damaged and makes usable values of them. ForEachRow hands
 * rows to a callback, CountIn and TextIn bound single columns, and MakePossible mends a whole list
 * of times.
 */
#include "migration/old_database.h"

#include <algorithm>
#include <limits>

#include "engine/base/log.h"
#include "migration/old_files.h"
#include "migration/save_rows.h"
#include "puzzle/progress/game_helpers.h"

namespace migration {

using puzzle::DbRows;

void OldDatabase::ForEachRow(const std::string& table, const std::string& query,
                             const std::function<void(const Row&)>& action) {
  try {
    if (!HasTable(_db, table)) throw puzzle::DbError(0, "no such table: " + table);
    DbRows rows = _db.Select(query.c_str());
    while (rows.Next()) action(rows);
  } catch (const puzzle::DbError& error) {
    // Rows handed over before the failure stay with the caller. Only an error that may pass is
    // thrown on, which ends the import without marking the file.
    if (error.MayPass()) throw;
    engine::LogCurrentException("reading the earlier edition's games");
    _problem = query;
  }
}

int CountIn(const DbRows& row, int column) {
  // -1 becomes 0, and 5'000'000'000 becomes 2'147'483'647.
  return static_cast<int>(
      std::clamp<std::int64_t>(row.Integer(column), 0, std::numeric_limits<int>::max()));
}

std::string TextIn(const DbRows& row, int column, std::size_t longest) {
  std::string text = row.Text(column);
  return text.size() <= longest ? text : "";
}

void MakePossible(const std::vector<std::int64_t*>& times, const engine::DateTime& now) {
  std::int64_t latest = now.UnixSeconds();
  const auto isLater = [&](const std::int64_t* time) { return *time > latest; };
  const auto isPossible = [&](const std::int64_t* time) {
    return *time >= FirstTime && *time <= latest;
  };
  // Of three times, two later ones are more than 3 / 2 = 1, so the limit moves and they stay.
  if (std::ranges::count_if(times, isLater) > std::ssize(times) / 2) latest = LastTime - 1;
  const auto first = std::ranges::find_if(times, isPossible);
  std::int64_t last = first == times.end() ? now.UnixSeconds() : **first;
  // With one possible time T, the list 0, T, 0 becomes T, T, T.
  for (std::int64_t* time : times) last = *time = isPossible(time) ? *time : last;
}

engine::DateTime WallTime(std::int64_t seconds) {
  return {puzzle::TimestampToDateTime(seconds, false).Ticks};
}

}  // namespace migration
