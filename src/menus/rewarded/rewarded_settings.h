#pragma once
#include <string>
#include <vector>

#include "engine/scene/template.h"

namespace menus {

// Something that the player can have for a video.
struct RewardedItem {
  std::string Key;        // what it is asked for by
  std::string Placement;  // what the adverts know it by
  // After so many tries without a video it is given all the same; -1: never. Where no pop-up asks
  // first, 1 gives it at once, and everything else leads to the pop-up. Without adverts it is 1.
  int FreeAfter = -1;
  int CountRewards = 1;

  // The pop-up that asks first. Its picture may show how much there is to be had.
  bool ShowPopup = false;
  bool WithCounter = false;
  engine::TemplateRef Picture;
  std::string TitleKey, DescriptionLocalizationKey, ButtonOkKey, ButtonCancelKey;

  // A RewardedSpecialButton: another way to it than a video.
  engine::TemplateRef SpecialButton;
  int SpecialCountReward = 0, SpecialPrice = 0;

  using Described =
      engine::Fields<&RewardedItem::Key, &RewardedItem::Placement, &RewardedItem::FreeAfter,
                     &RewardedItem::CountRewards, &RewardedItem::ShowPopup,
                     &RewardedItem::WithCounter, &RewardedItem::Picture, &RewardedItem::TitleKey,
                     &RewardedItem::DescriptionLocalizationKey, &RewardedItem::ButtonOkKey,
                     &RewardedItem::ButtonCancelKey, &RewardedItem::SpecialButton,
                     &RewardedItem::SpecialCountReward, &RewardedItem::SpecialPrice>;
};

struct RewardedManagerSettings {
  int WaitSeconds = 7;  // how long a try waits for a video
  std::vector<RewardedItem> RewardedItems;

  static RewardedManagerSettings Load() {
    return engine::LoadSettings<RewardedManagerSettings>("settings/rewarded.json").value();
  }
  using Described = engine::Fields<&RewardedManagerSettings::WaitSeconds,
                                   &RewardedManagerSettings::RewardedItems>;
};

}  // namespace menus
