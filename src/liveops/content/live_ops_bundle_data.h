#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/color.h"
#include "engine/draw/pictures/sprite.h"
#include "ui/themes/library/themes_catalog.h"
#include "ui/windows/bundle_assets.h"
#include "ui/windows/ui_scene_settings.h"

namespace liveops {

// The picture of an award, and its frame.
struct QualityAward {
  int Quality = 0;  // from 1
  engine::Sprite Sprite, Frame;

  using Described =
      engine::Fields<&QualityAward::Quality, &QualityAward::Sprite, &QualityAward::Frame>;
};

struct RewardFrameAsset {
  int FrameStyle = 0;  // the quality that it is for
  engine::Sprite FrameSprite;

  using Described = engine::Fields<&RewardFrameAsset::FrameStyle, &RewardFrameAsset::FrameSprite>;
};

// How templates and pictures of events are called.
inline const ui::BundleAssets::Module EventAssets{"event/", "liveops"};

// What an event looks like, out of its package. docs/content.md tells how one is written.
struct LiveOpsBundleData {
  std::shared_ptr<ui::UiSceneSettingsBase> UiScreenSettings;  // the templates of its windows
  engine::Sprite EventIcon, EventIconWithBack;
  engine::Color EventTopColor, EventBottomColor;
  bool UseCustomBack = false;
  std::vector<QualityAward> Awards;
  std::map<std::string, engine::Color> CustomColors;
  std::map<std::string, engine::Sprite> CustomSprites;
  std::map<std::string, ui::themes::ThemeStringKeysSetting> ThemeSettings;  // by the themes' names

  // Null, and a line in the log, when it is damaged. The pictures of `assets` are there already.
  static std::shared_ptr<const LiveOpsBundleData> Load(core::AssetBundle& package,
                                                       const ui::BundleAssets& assets);
  // What it wants of a theme, whose name may stand in any case; null when it leaves it as it is.
  const ui::themes::ThemeStringKeysSetting* GetThemeSettings(std::string_view themeName) const;

  using Described =
      engine::Fields<&LiveOpsBundleData::EventIcon, &LiveOpsBundleData::EventIconWithBack,
                     &LiveOpsBundleData::EventTopColor, &LiveOpsBundleData::EventBottomColor,
                     &LiveOpsBundleData::UseCustomBack, &LiveOpsBundleData::Awards,
                     &LiveOpsBundleData::CustomColors, &LiveOpsBundleData::CustomSprites>;
};

// A package that has nothing but a banner.
struct LiveOpsBannerData {
  std::string Phone, Tablet;  // the banner's template

  // The one for this device; empty when the package tells of none.
  static std::string GetBannerPath(core::AssetBundle& package);

  using Described = engine::Fields<&LiveOpsBannerData::Phone, &LiveOpsBannerData::Tablet>;
};

}  // namespace liveops
