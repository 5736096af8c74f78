#pragma once
#include <memory>

#include "core/packages/asset_bundle.h"
#include "ui/localization/localization_text_files.h"

namespace liveops {

// The texts of an event, out of its package: a table for each language, written as the game's own
// are. docs/content.md tells of it.
struct LiveOpsLocalizationSettings {
  ui::LocalizationTextFiles Languages;
  std::vector<std::string> GetLanguages() const;  // their codes

  // Null when it has none. Fonts that it brings along are there from now on.
  static std::shared_ptr<const LiveOpsLocalizationSettings> Load(core::AssetBundle& package);
};

}  // namespace liveops
