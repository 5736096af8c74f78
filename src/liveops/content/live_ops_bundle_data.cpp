/*
 * Reads what an event looks like from its package. Load takes the record as it is written, checks
 * that the templates of both screens are found, completes the awards and themes, and hands on only
 * the part that the game uses. If any of these steps fails, nothing is returned.
 */
#include "liveops/content/live_ops_bundle_data.h"

#include <algorithm>

#include "core/util/screen_utils.h"
#include "core/util/text_extensions.h"

namespace liveops {
namespace {

struct Screens {
  ui::DeviceTemplates phone, tablet;
  using Described = engine::Fields<&Screens::phone, &Screens::tablet>;
};

// The record as it stands in the package.
struct BundleDataFile : LiveOpsBundleData {
  // Qualified, because the member has the name of its type.
  liveops::Screens Screens;
  std::map<std::string, std::string> Themes;  // what the settings of each are called
  // Awards as they were written before QualityAward.
  std::vector<RewardFrameAsset> FrameAssets;
  std::vector<engine::Sprite> CustomAwards;

  using Described = engine::Extends<LiveOpsBundleData,
                                    engine::Named<&BundleDataFile::Screens, "UiScreenSettings">,
                                    engine::Named<&BundleDataFile::Themes, "ThemeSettings">,
                                    &BundleDataFile::FrameAssets, &BundleDataFile::CustomAwards>;
};

// The highest frame belongs to the last picture, and so on down.
std::vector<QualityAward> GetFromObsolete(const BundleDataFile& file) {
  std::vector<RewardFrameAsset> frames = file.FrameAssets;
  // Stable, so frames of the same style keep the order in which they were written.
  std::ranges::stable_sort(frames, std::greater(), &RewardFrameAsset::FrameStyle);
  // With fewer pictures than frames the lowest frames go; otherwise the walk below would run past
  // the first picture. Styles 1, 3, 2 and pictures a, b, c give 3 with c, 2 with b and 1 with a.
  frames.resize(std::min(frames.size(), file.CustomAwards.size()));
  std::vector<QualityAward> awards;
  auto picture = file.CustomAwards.rbegin();
  for (const auto& [style, frame] : frames) awards.push_back({style, *picture++, frame});
  return awards;
}

}  // namespace

std::shared_ptr<const LiveOpsBundleData> LiveOpsBundleData::Load(core::AssetBundle& package,
                                                                 const ui::BundleAssets& assets) {
  auto file = package.LoadRecord<BundleDataFile>("LiveOpsBundleData");
  if (!file || !assets.FindAll(file->Screens.phone) || !assets.FindAll(file->Screens.tablet))
    return nullptr;
  // The older fields count only where Awards is empty.
  if (file->Awards.empty()) file->Awards = GetFromObsolete(*file);
  for (const auto& [theme, name] : file->Themes) {
    auto settings = package.LoadRecord<ui::themes::ThemeStringKeysSetting>("ThemeSettings", name);
    if (!settings) return nullptr;
    file->ThemeSettings[theme] = std::move(*settings);
  }
  // This empties the templates in the file, so it has to come after FindAll has looked at them.
  file->UiScreenSettings = std::make_shared<ui::UiSceneSettings>(std::move(file->Screens.phone),
                                                                 std::move(file->Screens.tablet));
  // Only the base part is moved; Themes, FrameAssets and CustomAwards end with the file.
  return std::make_shared<const LiveOpsBundleData>(std::move(*file));
}

const ui::themes::ThemeStringKeysSetting* LiveOpsBundleData::GetThemeSettings(
    std::string_view themeName) const {
  // The keys keep the case they were written in, so the map is walked and each key lowered. Of two
  // that differ only in case, the first in the map's order is taken.
  const std::string wanted = core::ToLower(themeName);
  const auto found = std::ranges::find_if(
      ThemeSettings, [&](const auto& theme) { return core::ToLower(theme.first) == wanted; });
  return found == ThemeSettings.end() ? nullptr : &found->second;
}

std::string LiveOpsBannerData::GetBannerPath(core::AssetBundle& package) {
  const auto banner = package.LoadRecord<LiveOpsBannerData>("LiveOpsBannerData");
  if (!banner) return "";
  const bool hasOwn = core::ScreenUtils::IsTablet() && !banner->Tablet.empty();
  return hasOwn ? banner->Tablet : banner->Phone;
}

}  // namespace liveops
