#pragma once
// For tests and benchmarks: the templates and pictures that an event's package has.
#include <filesystem>
#include <set>
#include <stdexcept>

#include "core/packages/asset_bundle.h"
#include "engine/base/files.h"
#include "source_folder.h"

namespace liveops {

inline void AddText(core::AssetBundleWriter& bundle, const std::string& name,
                    const std::string& type, const std::string& text) {
  if (!bundle.Add({name, type}, {text.begin(), text.end()})) throw std::runtime_error(name);
}

// Those of the valley, in colours of no theme.
inline core::AssetBundleWriter PackScreens(const std::string& kind) {
  const std::filesystem::path events = CAGEGRID_ROOT "/content/online/events";
  core::AssetBundleWriter bundle;
  std::set<std::string> names;  // the first of its name is taken
  for (const auto& folder :
       {events / "screens" / kind, events / "themes/valley", events / "screens"})
    for (const auto& file : std::filesystem::directory_iterator(folder)) {
      const std::string name = file.path().stem(), type = file.path().extension();
      if (!file.is_regular_file() || !names.insert(name + type).second) continue;
      std::string text = engine::ReadText(file.path()).value();
      if (type == ".svg") AddText(bundle, name, "Sprite", text);
      if (type != ".xml") continue;
      for (std::size_t at; (at = text.find('{')) != text.npos;) {
        const std::size_t length = text.find('}', at) - at + 1;
        text.replace(at, length, text.substr(at, length) == "{side}" ? "1" : "#336699");
      }
      AddText(bundle, name, "Template", text);
    }
  return bundle;
}

}  // namespace liveops
