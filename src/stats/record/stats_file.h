#pragma once
#include <filesystem>
#include <optional>

#include "stats/record/stats_data.h"

namespace stats {

// Keeps the statistics in the folder "Stats" of the player's data. A file that can't be read is
// moved to the backups, where nobody deletes it. Failures are reported, and the game goes on.
class StatsSerializationFileStatsDataProvider {
 public:
  StatsSerializationFileStatsDataProvider();

  std::optional<StatsData> GetValue() const;
  void SetValue(const StatsData& data) const;
  // False when the file is still there.
  bool MoveToBackup() const;
  void DeleteAll() const;

 private:
  std::filesystem::path _folder, _file;
};

}  // namespace stats
