#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <string>

#include "puzzle/save/db_connection.h"

namespace puzzle {

// A file that belongs to a database is named after it: With(database, "-wal").
inline std::filesystem::path With(std::filesystem::path database, const char* ending) {
  return database += ending;
}

// The scripts that make the save database. Each sets the version it leads to.
struct SqliteMigrationToolSettings {
  std::string TableCreationScript;
  std::map<std::int64_t, std::string> Patches;  // by that version
  // These fill the tables that are made from others: first the totals, then the rest.
  std::string TotalsScript = {}, DerivedScript = {};

  // From the assets, folder "sql".
  static SqliteMigrationToolSettings Load();
};

// Makes the save database, and brings files of earlier versions up to date.
class SqliteMigrationTool {
 public:
  explicit SqliteMigrationTool(SqliteMigrationToolSettings settings)
      : _settings(std::move(settings)) {}

  // The whole file or none: it gets its name when all tables are in it, and what `fill` adds.
  // False, and a line in the log, when that fails.
  using Fill = std::function<void(DbConnection&)>;
  bool CreateDatabase(const std::filesystem::path& file, const Fill& fill = {}) const;

  // Whether somebody has put into a file what runs by itself: views, columns and checks that are
  // computed, or triggers, indices and defaults that the scripts don't have.
  bool HasStrangeParts(DbConnection& connection) const;

  // Gives a file of this version the tables that it lacks.
  void AddTables(DbConnection& connection) const;
  // Makes those anew that add up what others hold.
  void DeriveTables(DbConnection& connection) const;
  // Only the totals, as a part of the caller's own transaction.
  void DeriveTotals(DbConnection& connection) const {
    connection.RunScript(_settings.TotalsScript);
  }

  // Runs the patches that a file lacks, each as one transaction. A missing one is skipped.
  void UpdateIfNeed(DbConnection& connection) const;

  static std::int64_t GetDbVersion(DbConnection& connection);
  static void ApplyPatch(DbConnection& connection, const std::string& script);

 private:
  static constexpr std::int64_t Version = 6;
  SqliteMigrationToolSettings _settings;
};

}  // namespace puzzle
