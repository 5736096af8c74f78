#pragma once
#include <string>
#include <vector>

#include "engine/base/type_info.h"

namespace liveops {

enum class LiveOpsRewardType { Hint = 0, Postcard = 100, Medal = 101 };

// What a player gets in an event.
struct LiveOpsRewardItem {
  int Id = -1;  // of the award
  LiveOpsRewardType Type = LiveOpsRewardType::Hint;
  std::string Data;  // how many hints; of an award a LiveOpsGraphicReward, as JSON
};

// What an award looks like.
struct LiveOpsGraphicReward {
  int FrameStyle = 0;          // an awards::AwardFrameType
  std::string LocalPrefix;     // names the event's texts
  std::vector<int> IdsToHide;  // the lesser awards whose place it takes

  using Described =
      engine::Fields<&LiveOpsGraphicReward::FrameStyle, &LiveOpsGraphicReward::LocalPrefix,
                     &LiveOpsGraphicReward::IdsToHide>;
};

}  // namespace liveops
