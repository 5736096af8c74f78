#pragma once
#include "core/container/failures.h"
#include "puzzle/contract/level_meta_info.h"

namespace todays_goals {

// A secret level, the reward of a day's goals.
struct SecretLevelInfo : puzzle::ILevelMetaInfo {
  engine::DateTime Date = core::ETime::Now().Date();

  puzzle::GameType GameType() const override { return puzzle::GameType::SecretLevel; }
};

}  // namespace todays_goals
