/*
 * Compares the versions of the game and of the plug-ins with those stored at the last start, and
 * keeps the outcome for as long as the program runs. The first question triggers Load, which reads
 * the preferences, replaces both versions and writes them back if either changed. Requests after
 * an update are released separately, by SetModuleInitialized.
 */
#include "services/bridge/lumo_app_info.h"

#include <algorithm>
#include <optional>
#include <vector>

#include "engine/base/json.h"
#include "engine/device/preferences.h"
#include "engine/device/system.h"
#include "services/bridge/lumo_dispatcher_android.h"

namespace services {
namespace {

// How it is stored, as JSON under "InternalAppInfo".
struct AppInfoEntry {
  std::int32_t Key = 0;  // of the entry's name: "version" or "ModuleVersion"
  std::string Value;

  using Described = engine::Fields<&AppInfoEntry::Key, &AppInfoEntry::Value>;
};
struct InternalAppInfo {
  std::vector<AppInfoEntry> _entries;

  using Described = engine::Fields<&InternalAppInfo::_entries>;
};

constexpr const char* InfoKey = "InternalAppInfo";
// The numbers that stand for the entries' names.
constexpr std::int32_t VersionKey = 3617362, ModuleVersionKey = -1148631950;

// Stores a value and gives the one before; nothing when there was none.
std::optional<std::string> Exchange(InternalAppInfo& info, std::int32_t key, std::string value) {
  // Only the value of the first entry with this key changes; other entries, also those with
  // unknown keys, are kept and written back.
  const auto found = std::ranges::find(info._entries, key, &AppInfoEntry::Key);
  if (found != info._entries.end()) return std::exchange(found->Value, std::move(value));
  info._entries.push_back({key, std::move(value)});
  return std::nullopt;
}

}  // namespace

void LumoAppInfo::Load() {
  if (std::exchange(_isInitialized, true)) return;
  auto& preferences = engine::Preferences::Get();
  // Missing or unreadable text gives an empty list, and so a first start.
  auto info =
      engine::FromJson<InternalAppInfo>(preferences.GetText(InfoKey)).value_or(InternalAppInfo());

  const std::string version = engine::system_info::AppVersion();
  const auto previous = Exchange(info, VersionKey, version);
  _previousAppVersion = previous.value_or("");
  // An empty optional differs from any text, so a first start counts as a change too, while
  // _previousAppVersion is then empty.
  _isAppVersionChanged = previous != version;
  _isModuleVersionChanged = Exchange(info, ModuleVersionKey, ModuleVersion()) != ModuleVersion();
  if (_isAppVersionChanged || _isModuleVersionChanged)
    preferences.SetText(InfoKey, engine::ToJson(info));
}

// The comma runs Load before the field is read; without it the answer would be the initial false.
bool LumoAppInfo::IsAppVersionChanged() { return Load(), _isAppVersionChanged; }
bool LumoAppInfo::IsModuleVersionChanged() { return Load(), _isModuleVersionChanged; }
const std::string& LumoAppInfo::PreviousAppAppVersion() { return Load(), _previousAppVersion; }
const std::string& LumoAppInfo::ModuleVersion() { return LumoDispatcherAndroid::ModuleVersion(); }

void LumoAppInfo::SetModuleInitialized() {
  // Set before the event, so that a listener which asks AllowRequests again gets true.
  _isModuleInitialized = true;
  ModuleInitialized.Raise();
}

void LumoAppInfo::Clear() {
  // The other fields can stay, since Load overwrites them before they are next read.
  _isInitialized = _isModuleInitialized = false;
  ModuleInitialized.Clear();
}

}  // namespace services
