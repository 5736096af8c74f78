#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/color.h"
#include "engine/draw/pictures/sprite.h"

namespace ui {
class UiSceneSettingsBase;
}

namespace liveops {

// The picture of an award, and its frame.
struct QualityAward {
  int Quality = 0;  // from 1
  engine::Sprite Sprite, Frame;
};

// What an event looks like, out of its package.
struct LiveOpsBundleData {
  std::shared_ptr<ui::UiSceneSettingsBase> UiScreenSettings;  // the templates of its windows
  engine::Sprite EventIcon, EventIconWithBack;
  engine::Color EventTopColor, EventBottomColor;
  bool UseCustomBack = false;
  std::vector<QualityAward> Awards;
  std::map<std::string, engine::Color> CustomColors;
  std::map<std::string, engine::Sprite> CustomSprites;
};

}  // namespace liveops
