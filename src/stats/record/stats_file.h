#pragma once
#include <filesystem>
#include <optional>

#include "stats/record/stats_data.h"

namespace stats {

// Keeps the statistics in the folder "Stats" of the player's data. A damaged file is moved to the
// backups, where nobody deletes it. Failures are reported, and the game goes on.
//
// Behind the statistics the file says up to which record of the game's history they count, and has
// a checksum. Whoever doesn't know of that reads what stands before.
class StatsSerializationFileStatsDataProvider {
 public:
  StatsSerializationFileStatsDataProvider();

  struct Value {
    StatsData Data;
    std::optional<std::int64_t> Place;  // in the history; early files don't tell
  };
  std::optional<Value> GetValue() const;
  void SetValue(const Value& value) const;
  bool IsThere() const;
  // False when the file is still there.
  bool MoveToBackup() const;
  void DeleteAll() const;

 private:
  std::filesystem::path _folder, _file;
};

}  // namespace stats
