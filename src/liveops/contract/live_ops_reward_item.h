#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/packages/qpk_format.h"
#include "engine/base/json.h"

namespace liveops {

enum class LiveOpsRewardType { Hint = 0, Postcard = 100, Medal = 101 };
enum class RewardValue { None, Bronze, Silver, Gold };

// What a package holds. The names are those of the cache's folders.
enum class LiveOpsResourceType { ResourcePack, CustomReward, LevelsPack, Localization, Banner };

// What an award looks like.
struct LiveOpsGraphicReward {
  int FrameStyle = 0;  // an awards::AwardFrameType
  liveops::RewardValue RewardValue = liveops::RewardValue::None;
  std::string LocalPrefix;  // names the event's texts
  std::string Name;         // of its picture in the package
  int PackId = -1;
  LiveOpsResourceType ResourceType = LiveOpsResourceType::ResourcePack;
  core::QpkTextureType InPackType = core::QpkTextureType::Standard;
  std::vector<int> IdsToHide;  // the lesser awards whose place it takes

  using Described =
      engine::Fields<&LiveOpsGraphicReward::FrameStyle, &LiveOpsGraphicReward::RewardValue,
                     &LiveOpsGraphicReward::LocalPrefix, &LiveOpsGraphicReward::Name,
                     &LiveOpsGraphicReward::PackId, &LiveOpsGraphicReward::ResourceType,
                     &LiveOpsGraphicReward::InPackType, &LiveOpsGraphicReward::IdsToHide>;
};

// What a player gets in an event.
struct LiveOpsRewardItem {
  int Id = -1;  // of the award
  LiveOpsRewardType Type = LiveOpsRewardType::Hint;
  std::string Data;  // how many hints; of an award a LiveOpsGraphicReward, as JSON

  // Nothing when it is no award.
  std::optional<LiveOpsGraphicReward> GetGraphicData() const {
    return engine::FromJson<LiveOpsGraphicReward>(Data);
  }

  using Described =
      engine::Fields<&LiveOpsRewardItem::Id, &LiveOpsRewardItem::Type, &LiveOpsRewardItem::Data>;
};

}  // namespace liveops
