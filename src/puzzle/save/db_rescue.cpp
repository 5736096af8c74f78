#include "puzzle/save/db_rescue.h"

#include <algorithm>
#include <deque>
#include <numeric>

#include "engine/base/log.h"

namespace puzzle {
namespace {

// False: what was to be read is damaged.
template <class Action>
bool CanBeRead(Action action) {
  try {
    action();
    return true;
  } catch (const DbError& error) {
    if (error.Trouble() != DbTrouble::Damaged) throw;
    return false;
  }
}

// The largest number that a row of a table may have.
std::int64_t FindLast(DbConnection& db, const std::string& table, const std::string& key) {
  constexpr std::int64_t Many = 1'000'000;
  std::int64_t last = Many;
  CanBeRead([&] {
    last = db.Number(("SELECT max(" + key + ") FROM damaged." + table).c_str()).value_or(0);
  });
  return std::clamp<std::int64_t>(last, 0, 10 * Many);
}

// Copies a table as a whole. What can't be read is tried again in halves, and these in halves,
// until only the damaged rows are left out. Every row is looked up by its number: whoever walks
// from one to the next is led astray by the first wrong one. Large parts come first, so that the
// patience, which is for tables of which nothing can be read, is spent on small ones.
void CopyTable(DbConnection& db, const std::string& table) {
  std::string columns;
  {
    DbRows names = db.Select(
        "SELECT group_concat(name) FROM pragma_table_info(?1) WHERE name IN"
        " (SELECT name FROM pragma_table_info(?1, 'damaged'))"
        " AND EXISTS (SELECT 1 FROM pragma_table_list(?1) WHERE schema = 'damaged'"
        " AND type = 'table')",
        table);
    if (names.Next()) columns = names.Text(0);
  }
  // An early version had no such table, or what bears its name is none.
  if (columns.empty()) return;
  const std::string key = table == "saved_history" ? "board" : "rowid";
  const std::string copy =
      "WITH RECURSIVE numbers(number) AS"
      " (SELECT ?1 UNION ALL SELECT number + 1 FROM numbers WHERE number < ?2)"
      " INSERT OR IGNORE INTO main." +
      table + "(" + columns + ") SELECT " + columns + " FROM numbers CROSS JOIN damaged." + table +
      " AS old ON old." + key + " = number";
  struct Part {
    std::int64_t First, Last;
  };
  std::deque<Part> parts{{1, FindLast(db, table, key)}};
  for (int patience = 50'000; !parts.empty() && patience > 0; --patience) {
    const auto [first, last] = parts.front();
    parts.pop_front();
    if (first > last || CanBeRead([&] { db.Execute(copy.c_str(), first, last); }) || first == last)
      continue;
    const std::int64_t middle = std::midpoint(first, last);
    parts.push_back({first, middle});
    parts.push_back({middle + 1, last});
  }
}

}  // namespace

void CopyReadableRows(const std::filesystem::path& damaged, DbConnection& fresh) {
  if (!CanBeRead([&] { fresh.Execute("ATTACH ? AS damaged", damaged.string()); }))
    return engine::LogWarning("Nothing can be read in " + damaged.string());
  // No transaction around it all: the first damage would end it. So the disk must not be waited for
  // with every part, but at the end.
  fresh.RunScript("PRAGMA main.synchronous=OFF");
  std::vector<std::string> tables;
  {
    DbRows rows = fresh.Select(
        "SELECT name FROM main.sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%'");
    while (rows.Next()) tables.push_back(rows.Text(0));
  }
  for (const std::string& table : tables) CanBeRead([&] { CopyTable(fresh, table); });
  fresh.RunScript("PRAGMA main.synchronous=FULL");
  // Ids that were given once are never given again.
  CanBeRead([&] {
    if (!fresh.Number("SELECT 1 FROM damaged.sqlite_master WHERE name = 'sqlite_sequence'")) return;
    fresh.RunScript(
        "INSERT INTO main.sqlite_sequence SELECT * FROM damaged.sqlite_sequence;"
        "DELETE FROM main.sqlite_sequence WHERE rowid NOT IN"
        " (SELECT max(rowid) FROM main.sqlite_sequence GROUP BY name)");
  });
}

}  // namespace puzzle
