/*
 * Checks the events that the service sends, gives their conditions types, lists their packages and
 * takes in newer versions. Conditions come as pairs of texts: GetConditions finds the type of
 * each, and GetConditionsMeta gathers them in one record of numbers, flags and a date. Start dates
 * of both are read by ReadStartDate, so they follow the same rule. Whether something has changed
 * is told by updated_at alone, not by comparing the rest.
 */
#include "liveops/content/live_ops_config.h"

#include <algorithm>

#include "core/util/text_extensions.h"
#include "engine/base/log.h"
#include "liveops/content/live_ops_utils.h"

namespace liveops {
namespace {

using engine::DateTime;

constexpr const char* StartDate = "start_date";

// A date is meant for wherever the player is, also where it ends in "Z".
std::optional<DateTime> ReadStartDate(const std::string& text) {
  // An empty text is simply no date; only one that cannot be parsed is logged.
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
  // A number that does not fit an int counts as 0 instead of being cut: 4294967297 would become 1.
  const std::int64_t number = core::ParseInteger(text).value_or(0);
  return std::in_range<int>(number) ? static_cast<int>(number) : 0;
}

// A missing resource and one without a version look the same to the callers.
std::string VersionOf(const std::optional<LiveOpsConfigResource>& resource) {
  return resource ? resource->updated_at : "";
}

}  // namespace

// The name of the enum's value is part of the text, so renaming a value changes the text of its
// packages.
std::string PackId::ToString() const {
  return std::string(engine::EnumName(Type)) + "/" + std::to_string(Id);
}

std::optional<DateTime> LiveopsEventConditionsMeta::GetStartDate() const {
  return ReadStartDate(start_date);
}

// An event ---------------------------------------------------------------------------------------

std::string LiveOpsEventConfig::Problem() const {
  // A missing version passes; only one that is there and malformed is wrong.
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
  // All checks have been made by now, and the first failed one in the order above gives its name.
  // With id 0 and duration 0 the answer is "id". An empty answer means that nothing is wrong.
  const auto wrong = std::ranges::find(checks, false, [](const auto& one) { return one.IsRight; });
  return wrong == std::end(checks) ? "" : wrong->Name;
}

bool LiveOpsEventConfig::IsValidStartDate() const {
  // No date at all is valid, but a key with an empty or unreadable value is not.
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
    // Texts are compared, not numbers: "0", "False" and an empty value are not real, while "00"
    // is.
    const bool isReal = type && *type != LiveOpsConditionType::None && !value.empty() &&
                        value != "0" && core::ToLower(value) != "false";
    // An unknown name still adds a default condition, so the result has as many entries as the
    // event has conditions.
    all.push_back(type ? LiveOpsCondition{*type, value, isReal} : LiveOpsCondition());
  }
  return all;
}

LiveopsEventConditionsMeta LiveOpsEventConfig::GetConditionsMeta() const {
  using Meta = LiveopsEventConditionsMeta;
  using enum LiveOpsConditionType;
  // On the left stand values of the enum, on the right the fields of Meta with the same names. A
  // new condition with a number needs a line here to reach the record.
  static const std::map<LiveOpsConditionType, int Meta::*> numbers{
      {max_days_after_install, &Meta::max_days_after_install},
      {max_sessions_after_install, &Meta::max_sessions_after_install},
      {days_since_install, &Meta::days_since_install},
      {sessions_since_install, &Meta::sessions_since_install},
      {levels_need, &Meta::levels_need}};
  Meta meta;
  // isReal is not asked here: "0" is stored as the number 0, and so is a text that is no number.
  for (const auto& [type, value, isReal] : GetConditions()) {
    if (const auto number = numbers.find(type); number != numbers.end())
      meta.*number->second = ReadNumber(value);
    if (type == start_date) meta.start_date = value;
    if (type == after_completing_tutorial) meta.after_completing_tutorial = IsTrue(value);
  }
  return meta;
}

// At most one of each type, so GetPackId can take the first that fits.
std::vector<PackId> LiveOpsEventConfig::GetPackIds() const {
  std::vector<PackId> all;
  if (banner_pack) all.push_back({LiveOpsResourceType::Banner, banner_pack->id});
  if (resource_pack) all.push_back({LiveOpsResourceType::ResourcePack, resource_pack->id});
  if (level_pack) all.push_back({LiveOpsResourceType::LevelsPack, level_pack->id});
  if (custom_awards) all.push_back({LiveOpsResourceType::CustomReward, custom_awards->id});
  if (localization) all.push_back({LiveOpsResourceType::Localization, localization->id});
  return all;
}

std::optional<PackId> LiveOpsEventConfig::GetPackId(LiveOpsResourceType type) const {
  const std::vector<PackId> all = GetPackIds();
  const auto found = std::ranges::find(all, type, &PackId::Type);
  // Copied out, since the list ends with this call.
  return found == all.end() ? std::nullopt : std::optional(*found);
}

const LiveOpsCustomAwardItemMeta* LiveOpsEventConfig::GetAward(int index) const {
  // A negative index needs its own check, because cmp_less would rightly find -1 less than any
  // size.
  if (!custom_awards || !custom_awards->awards || index < 0) return nullptr;
  const auto& awards = *custom_awards->awards;
  // Points into the event's own list, so it holds only until that list is changed. With two
  // awards, index 2 gives null.
  return std::cmp_less(index, awards.size()) ? &awards[index] : nullptr;
}

void LiveOpsEventConfig::Update(const LiveOpsEventConfig& newer) {
  // Any other stamp counts as newer; which of the two is later is not compared.
  if (newer.updated_at == updated_at) return;
  updated_at = newer.updated_at;
  // Only these four packages are taken over, each if its version differs; the other fields stay. A
  // package with a version here that is gone from the newer event is dropped here too.
  for (const auto pack : {&LiveOpsEventConfig::banner_pack, &LiveOpsEventConfig::resource_pack,
                          &LiveOpsEventConfig::level_pack, &LiveOpsEventConfig::localization})
    if (VersionOf(this->*pack) != VersionOf(newer.*pack)) this->*pack = newer.*pack;
}

// All of them ------------------------------------------------------------------------------------

const LiveOpsEventConfig* LiveOpsConfig::Find(int eventId) const {
  // The pointer leads into content and must not be kept when that changes.
  const auto found = std::ranges::find(content, eventId, &LiveOpsEventConfig::id);
  return found == content.end() ? nullptr : &*found;
}

bool LiveOpsConfig::Equals(const LiveOpsConfig& a, const LiveOpsConfig& b) {
  // The order does not matter: events 1, 2 equal 2, 1 if their stamps agree. The sizes are
  // compared because all_of looks only from a to b and would miss an event that b has besides.
  return a.content.size() == b.content.size() &&
         std::ranges::all_of(a.content, [&](const LiveOpsEventConfig& event) {
           const LiveOpsEventConfig* other = b.Find(event.id);
           return other && other->updated_at == event.updated_at;
         });
}

}  // namespace liveops
