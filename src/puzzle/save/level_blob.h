#pragma once
#include <memory>

#include "engine/base/files.h"
#include "puzzle/model/level_data.h"

namespace puzzle {

// Levels as they stand in the database: whole objects in the binary object format, of whatever
// mode.
engine::Bytes SerializeToBytes(const LevelData& data);
engine::Bytes SerializeToBytes(const LevelConfig& level);

// The reverse, also for what early versions wrote. Anything else is an exception; never null.
std::unique_ptr<LevelData> DeserializeLevelData(const engine::Bytes& blob);
std::unique_ptr<LevelConfig> DeserializeLevelConfig(const engine::Bytes& blob);

}  // namespace puzzle
