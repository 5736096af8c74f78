#pragma once
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/date_time.h"
#include "puzzle/save/db_connection.h"

namespace migration {

// Reads the database of an earlier edition. It may be damaged, or made by a stranger: what can be
// read of a table is taken, and the question that failed is told.
class OldDatabase {
 public:
  // The question that failed since the last time; empty for none.
  std::string TakeProblem() { return std::exchange(_problem, {}); }

 protected:
  explicit OldDatabase(puzzle::DbConnection& db) : _db(db) {}
  ~OldDatabase() = default;
  // The table that the query asks must be a plain one.
  using Row = puzzle::DbRows;
  void ForEachRow(const std::string& table, const std::string& query,
                  const std::function<void(const Row&)>& action);

 private:
  puzzle::DbConnection& _db;
  std::string _problem;
};

// What stands in a column that can't be less than 0, and a text that is not too long.
int CountIn(const puzzle::DbRows& row, int column);
std::string TextIn(const puzzle::DbRows& row, int column, std::size_t longest = 64);

// When games were played, one after the other: seconds since 1970, as they stand there. Of an
// impossible time the one before it is made, or the first possible one. Where most are later than
// now, it is this clock that is wrong, and not the phone's.
void MakePossible(const std::vector<std::int64_t*>& times, const engine::DateTime& now);
template <class Game>
void MakeTimesPossible(std::vector<Game>& games, const engine::DateTime& now) {
  std::vector<std::int64_t*> times;
  for (Game& game : games) times.push_back(&game.playedAt);
  MakePossible(times, now);
}
// Such a time as the player's clock showed it.
engine::DateTime WallTime(std::int64_t seconds);

}  // namespace migration
