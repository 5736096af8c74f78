#include "liveops/content/live_ops_bundle_data.h"

#include <algorithm>

#include "core/util/screen_utils.h"
#include "core/util/text_extensions.h"
#include "engine/base/json.h"
#include "engine/base/log.h"

namespace liveops {
namespace {

struct Screens {
  ui::DeviceTemplates phone, tablet;
  using Described = engine::Fields<&Screens::phone, &Screens::tablet>;
};

// The record as it stands in the package.
struct BundleDataFile : LiveOpsBundleData {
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

template <class T>
std::optional<T> ReadAsset(core::AssetBundle& package, std::string_view type,
                           std::string_view name = {}) {
  std::string error = "is missing";
  const auto text = package.Load(type, name);
  auto record = text ? engine::FromJson<T>(engine::ToText(*text), &error) : std::nullopt;
  if (!record)
    engine::LogError("[liveops] " + std::string(type) + " " + std::string(name) + ": " + error);
  return record;
}

// The highest frame belongs to the last picture, and so on down.
std::vector<QualityAward> GetFromObsolete(const BundleDataFile& file) {
  std::vector<RewardFrameAsset> frames = file.FrameAssets;
  std::ranges::stable_sort(frames, std::greater(), &RewardFrameAsset::FrameStyle);
  frames.resize(std::min(frames.size(), file.CustomAwards.size()));
  std::vector<QualityAward> awards;
  auto picture = file.CustomAwards.rbegin();
  for (const auto& [style, frame] : frames) awards.push_back({style, *picture++, frame});
  return awards;
}

// Puts the package's templates in the place of their names. False when one is not there, or would
// not open.
bool FindTemplates(ui::DeviceTemplates& device, const EventAssets& assets) {
  for (auto* list : {&device.Windows, &device.ViewControllers, &device.UiTemplates})
    for (ui::ViewData& view : *list) {
      const auto found = assets.Find(view.TemplateName());
      const auto classes = found ? found->RootComponents() : std::vector<std::string>();
      if (std::ranges::find(classes, view.TypeStr) == classes.end()) {
        engine::LogError("[liveops] There is no template " + view.ToText());
        return false;
      }
      if (!found->CanBeMade()) return false;
      view = ui::ViewData(view.TypeStr, found, view.Orientation);
    }
  return true;
}

}  // namespace

std::shared_ptr<const LiveOpsBundleData> LiveOpsBundleData::Load(core::AssetBundle& package,
                                                                 const EventAssets& assets) {
  auto file = ReadAsset<BundleDataFile>(package, "LiveOpsBundleData");
  if (!file || !FindTemplates(file->Screens.phone, assets) ||
      !FindTemplates(file->Screens.tablet, assets))
    return nullptr;
  if (file->Awards.empty()) file->Awards = GetFromObsolete(*file);
  for (const auto& [theme, name] : file->Themes) {
    auto settings = ReadAsset<ui::themes::ThemeStringKeysSetting>(package, "ThemeSettings", name);
    if (!settings) return nullptr;
    file->ThemeSettings[theme] = std::move(*settings);
  }
  file->UiScreenSettings = std::make_shared<ui::UiSceneSettings>(std::move(file->Screens.phone),
                                                                 std::move(file->Screens.tablet));
  return std::make_shared<const LiveOpsBundleData>(std::move(*file));
}

const ui::themes::ThemeStringKeysSetting* LiveOpsBundleData::GetThemeSettings(
    std::string_view themeName) const {
  const std::string wanted = core::ToLower(themeName);
  const auto found = std::ranges::find_if(
      ThemeSettings, [&](const auto& theme) { return core::ToLower(theme.first) == wanted; });
  return found == ThemeSettings.end() ? nullptr : &found->second;
}

std::string LiveOpsBannerData::GetBannerPath(core::AssetBundle& package) {
  const auto banner = ReadAsset<LiveOpsBannerData>(package, "LiveOpsBannerData");
  if (!banner) return "";
  const bool hasOwn = core::ScreenUtils::IsTablet() && !banner->Tablet.empty();
  return hasOwn ? banner->Tablet : banner->Phone;
}

}  // namespace liveops
