#include "liveops/content/live_ops_config.h"

#include <algorithm>
#include <limits>

#include "core/util/text_extensions.h"
#include "engine/base/log.h"
#include "liveops/content/live_ops_utils.h"

namespace liveops {
namespace {

using engine::DateTime;

constexpr const char* StartDate = "start_date";

// A date is meant for wherever the player is, also where it ends in "Z".
std::optional<DateTime> ReadStartDate(const std::string& text) {
  if (text.empty()) return std::nullopt;
  auto date = DateTime::Parse(text);
  if (date)
    date->Kind = engine::DateTimeKind::Local;
  else
    engine::LogError("[liveops] Can't parse start_date: " + text);
  return date;
}

bool IsTrue(const std::string& text) { return core::ToLower(text) == "true"; }

// 0 for what is no such number.
int ReadNumber(const std::string& text) {
  const std::int64_t number = core::ParseInteger(text).value_or(0);
  return std::in_range<int>(number) ? static_cast<int>(number) : 0;
}

std::string VersionOf(const std::optional<LiveOpsConfigResource>& resource) {
  return resource ? resource->updated_at : "";
}

}  // namespace

std::string PackId::ToString() const {
  return std::string(engine::EnumName(Type)) + "/" + std::to_string(Id);
}

std::optional<DateTime> LiveopsEventConditionsMeta::GetStartDate() const {
  return ReadStartDate(start_date);
}

// An event ---------------------------------------------------------------------------------------

std::string LiveOpsEventConfig::Problem() const {
  const auto hasVersion = [](const std::optional<LiveOpsConfigResource>& resource) {
    const std::string version = VersionOf(resource);
    return version.empty() || LiveOpsUtils::IsVersion(version);
  };
  const bool hasKind =
      seasonal_type == LiveOpsEventType::map || seasonal_type == LiveOpsEventType::postcard;
  const struct {
    bool IsRight;
    const char* Name;
  } checks[] = {
      {id != 0, "id"},
      {duration >= 1 && duration >= duration_min, "duration"},
      {hasKind, "seasonal_type"},
      {!analytics_id.empty(), "analytics_id"},
      {!local_prefix.empty(), "local_prefix"},
      {resource_pack.has_value(), "resource_pack"},
      {localization.has_value(), "localization"},
      {level_pack.has_value(), "level_pack"},
      {IsValidStartDate(), StartDate},
      {hasVersion(resource_pack) && hasVersion(localization) && hasVersion(level_pack) &&
           hasVersion(banner_pack),
       "updated_at"},
  };
  const auto wrong = std::ranges::find(checks, false, [](const auto& one) { return one.IsRight; });
  return wrong == std::end(checks) ? "" : wrong->Name;
}

bool LiveOpsEventConfig::IsValidStartDate() const {
  return !conditions.contains(StartDate) || GetStartDate();
}

std::optional<DateTime> LiveOpsEventConfig::GetStartDate() const {
  const auto found = conditions.find(StartDate);
  return found == conditions.end() ? std::nullopt : ReadStartDate(found->second);
}

std::vector<LiveOpsCondition> LiveOpsEventConfig::GetConditions() const {
  std::vector<LiveOpsCondition> all;
  for (const auto& [name, value] : conditions) {
    const auto type = engine::EnumFrom<LiveOpsConditionType>(name);
    if (!type) engine::LogError("Can't parse condition: " + name);
    const bool isReal = type && *type != LiveOpsConditionType::None && !value.empty() &&
                        value != "0" && core::ToLower(value) != "false";
    all.push_back(type ? LiveOpsCondition{*type, value, isReal} : LiveOpsCondition());
  }
  return all;
}

LiveopsEventConditionsMeta LiveOpsEventConfig::GetConditionsMeta() const {
  LiveopsEventConditionsMeta meta;
  for (const auto& [type, value, isReal] : GetConditions()) {
    using enum LiveOpsConditionType;
    switch (type) {
      case None:
        break;
      case max_days_after_install:
        meta.max_days_after_install = ReadNumber(value);
        break;
      case max_sessions_after_install:
        meta.max_sessions_after_install = ReadNumber(value);
        break;
      case start_date:
        meta.start_date = value;
        break;
      case days_since_install:
        meta.days_since_install = ReadNumber(value);
        break;
      case sessions_since_install:
        meta.sessions_since_install = ReadNumber(value);
        break;
      case levels_need:
        meta.levels_need = ReadNumber(value);
        break;
      case after_completing_tutorial:
        meta.after_completing_tutorial = IsTrue(value);
        break;
    }
  }
  return meta;
}

std::vector<PackId> LiveOpsEventConfig::GetPackIds() const {
  std::vector<PackId> all;
  if (banner_pack) all.push_back({LiveOpsResourceType::Banner, banner_pack->id});
  if (resource_pack) all.push_back({LiveOpsResourceType::ResourcePack, resource_pack->id});
  if (level_pack) all.push_back({LiveOpsResourceType::LevelsPack, level_pack->id});
  if (custom_awards) all.push_back({LiveOpsResourceType::CustomReward, custom_awards->id});
  if (localization) all.push_back({LiveOpsResourceType::Localization, localization->id});
  return all;
}

const LiveOpsCustomAwardItemMeta* LiveOpsEventConfig::GetAward(int index) const {
  if (!custom_awards || !custom_awards->awards || index < 0) return nullptr;
  const auto& awards = *custom_awards->awards;
  return std::cmp_less(index, awards.size()) ? &awards[index] : nullptr;
}

void LiveOpsEventConfig::Update(const LiveOpsEventConfig& newer) {
  if (newer.updated_at == updated_at) return;
  updated_at = newer.updated_at;
  for (const auto pack : {&LiveOpsEventConfig::banner_pack, &LiveOpsEventConfig::resource_pack,
                          &LiveOpsEventConfig::level_pack, &LiveOpsEventConfig::localization})
    if (VersionOf(this->*pack) != VersionOf(newer.*pack)) this->*pack = newer.*pack;
}

// All of them ------------------------------------------------------------------------------------

const LiveOpsEventConfig* LiveOpsConfig::Find(int eventId) const {
  const auto found = std::ranges::find(content, eventId, &LiveOpsEventConfig::id);
  return found == content.end() ? nullptr : &*found;
}

bool LiveOpsConfig::Equals(const LiveOpsConfig& a, const LiveOpsConfig& b) {
  return a.content.size() == b.content.size() &&
         std::ranges::all_of(a.content, [&](const LiveOpsEventConfig& event) {
           const LiveOpsEventConfig* other = b.Find(event.id);
           return other && other->updated_at == event.updated_at;
         });
}

}  // namespace liveops
