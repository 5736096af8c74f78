#pragma once
#include <optional>

#include "engine/base/files.h"
#include "stats/record/stats_data.h"

namespace stats {

// The file of the statistics. It begins with a list of its own classes and their fields, so that a
// later edition may add some at the end of a class, and an earlier one still reads it.
struct StatsSerializer {
  static engine::Bytes Serialize(const StatsData& data);
  // Nothing when the file was not finished; a damaged one is an exception.
  static std::optional<StatsData> Deserialize(const engine::Bytes& bytes);
};

}  // namespace stats
