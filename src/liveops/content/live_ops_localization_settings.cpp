/*
 * Reads an event's language tables out of its package and lists their codes.
 */
#include "liveops/content/live_ops_localization_settings.h"

namespace liveops {

std::shared_ptr<const LiveOpsLocalizationSettings> LiveOpsLocalizationSettings::Load(
    core::AssetBundle& package) {
  auto languages = ui::LocalizationTextFiles::FromBundle(package);
  // Null instead of an empty set; RegisterSettings ignores it.
  if (languages.FilesList.empty()) return nullptr;
  return std::make_shared<const LiveOpsLocalizationSettings>(std::move(languages));
}

std::vector<std::string> LiveOpsLocalizationSettings::GetLanguages() const {
  std::vector<std::string> codes;
  // The codes come in the order of the files.
  for (const ui::LocalizationTextFile& file : Languages.FilesList) codes.push_back(file.Code());
  return codes;
}

}  // namespace liveops
