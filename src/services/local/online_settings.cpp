/*
 * Builds the settings out of two JSON files, the one among the assets first and the one in the
 * persistent folder after it, so that the later one wins where both name a key. Objects are merged
 * member by member, and a file that is absent or damaged leaves everything as it was before.
 */
#include "services/local/online_settings.h"

#include <algorithm>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/device/folders.h"

namespace services {
namespace {

using engine::Json;

// A known name keeps its place and gets the new value whole: objects inside it are not merged. An
// unknown one goes to the end.
void Put(Json::Object& members, const std::string& name, const Json& value) {
  const auto found = std::ranges::find(members, name, &Json::Object::value_type::first);
  if (found == members.end())
    members.emplace_back(name, value);
  else
    found->second = value;
}

// A member that is no text is passed over, so what an earlier file said under that name stays.
void Take(std::map<std::string, std::string>& texts, const Json* section) {
  if (const auto* members = section ? section->As<Json::Object>() : nullptr)
    for (const auto& [name, value] : *members)
      if (const auto* text = value.As<std::string>()) texts[name] = *text;
}

void Read(const std::filesystem::path& file, OnlineSettings& settings) {
  const auto text = engine::ReadText(file);
  if (!text) return;
  std::string error;
  const auto json = Json::ParseWithComments(*text, &error);
  // Nothing has been written to the settings yet, so a damaged file changes none of them.
  if (!json) return engine::LogError(file.filename().string() + ": " + error);
  const Json* remote = json->Find("remote");
  if (const auto* members = remote ? remote->As<Json::Object>() : nullptr)
    for (const auto& [name, value] : *members)
      Put(std::get<Json::Object>(settings.Remote.Value), name, value);
  Take(settings.Groups, json->Find("groups"));
  Take(settings.Addresses, json->Find("addresses"));
  Take(settings.Switches, json->Find("switches"));
  if (const Json* messages = json->Find("messages"))
    engine::FromJson(*messages, &settings.Messages, engine::TypeOf<std::vector<std::string>>());
}

}  // namespace

OnlineSettings OnlineSettings::Load() {
  OnlineSettings settings;
  // Read takes the object out of this with std::get, which throws if the value holds anything
  // else, so it must be an object before the first file is read.
  settings.Remote = Json(Json::Object());
  const engine::Folders& folders = engine::Folders::Get();
  Read(folders.Assets / "settings/online.json", settings);
  Read(folders.Persistent / "online.json", settings);
  return settings;
}

}  // namespace services
