#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "core/packages/qpk_format.h"
#include "engine/base/date_time.h"
#include "engine/base/type_info.h"
#include "liveops/contract/live_ops_reward_item.h"

namespace liveops {

enum class LiveOpsEventType { map, postcard };

struct PackId {
  LiveOpsResourceType Type = LiveOpsResourceType::ResourcePack;
  int Id = 0;

  std::string ToString() const;  // "LevelsPack/17"
  friend auto operator<=>(const PackId&, const PackId&) = default;
};

// What the service says of events. Names of members are those of its answer.
struct LiveOpsConfigEntry {
  int id = 0;  // 0 is none
  std::string updated_at;

  using Described = engine::Fields<&LiveOpsConfigEntry::id, &LiveOpsConfigEntry::updated_at>;
};

// A package.
struct LiveOpsConfigResource : LiveOpsConfigEntry {
  std::string url;
  int size = 0;  // bytes

  using Described = engine::Extends<LiveOpsConfigEntry, &LiveOpsConfigResource::url,
                                    &LiveOpsConfigResource::size>;
};

struct LiveOpsCustomAwardItemMeta {
  int level_condition = 0;
  int id = 0;
  std::string name;  // of its picture in the package

  using Described =
      engine::Fields<&LiveOpsCustomAwardItemMeta::level_condition, &LiveOpsCustomAwardItemMeta::id,
                     &LiveOpsCustomAwardItemMeta::name>;
};

// The package with the pictures of an event's awards.
struct LiveOpsCustomAwardMeta : LiveOpsConfigResource {
  core::QpkTextureType in_pack_type = core::QpkTextureType::ETC;
  std::optional<std::vector<LiveOpsCustomAwardItemMeta>> awards;

  using Described = engine::Extends<LiveOpsConfigResource, &LiveOpsCustomAwardMeta::in_pack_type,
                                    &LiveOpsCustomAwardMeta::awards>;
};

// The names are those of an answer; a higher number goes before a lower one.
enum class LiveOpsConditionType {
  None = 0,
  max_days_after_install = 1,
  max_sessions_after_install = 2,
  start_date = 20,
  days_since_install = 30,
  sessions_since_install = 40,
  levels_need = 50,
  after_completing_tutorial = 60,
};

struct LiveOpsCondition {
  LiveOpsConditionType ConditionType = LiveOpsConditionType::None;
  std::string Value;
  bool IsReal = false;  // it asks for something
};

// What an event asks for, and in its progress what has been reached of it.
struct LiveopsEventConditionsMeta {
  std::string start_date;
  int days_since_install = 0, max_days_after_install = 0;
  int sessions_since_install = 0, max_sessions_after_install = 0;
  int levels_need = 0;
  bool after_completing_tutorial = false;

  std::optional<engine::DateTime> GetStartDate() const;

  using Described = engine::Fields<&LiveopsEventConditionsMeta::start_date,
                                   &LiveopsEventConditionsMeta::days_since_install,
                                   &LiveopsEventConditionsMeta::max_days_after_install,
                                   &LiveopsEventConditionsMeta::sessions_since_install,
                                   &LiveopsEventConditionsMeta::max_sessions_after_install,
                                   &LiveopsEventConditionsMeta::levels_need,
                                   &LiveopsEventConditionsMeta::after_completing_tutorial>;
};

struct LiveOpsEventConfig : LiveOpsConfigEntry {
  std::string local_prefix;  // of the keys of its texts
  std::string analytics_id;
  bool start_event = false;  // for new players, before all others
  int duration = 0;          // seconds
  int duration_min = 0;      // so much less of it for who came in the last two weeks
  bool is_preview = false;   // levels show their boards
  bool is_universal = false;
  std::map<std::string, std::string> conditions;
  LiveOpsEventType seasonal_type = LiveOpsEventType::map;
  std::optional<LiveOpsCustomAwardMeta> custom_awards;
  std::optional<LiveOpsConfigResource> level_pack, resource_pack, localization, banner_pack;

  // Empty when the event can be played, or else the name of what is wrong.
  std::string Problem() const;
  bool IsValidStartDate() const;
  std::optional<engine::DateTime> GetStartDate() const;
  std::vector<LiveOpsCondition> GetConditions() const;
  LiveopsEventConditionsMeta GetConditionsMeta() const;
  std::vector<PackId> GetPackIds() const;
  std::optional<PackId> GetPackId(LiveOpsResourceType type) const;
  const LiveOpsCustomAwardItemMeta* GetAward(int index) const;  // null where there is none

  // Takes the packages of a newer version. The event itself stays as it began.
  void Update(const LiveOpsEventConfig& newer);

  using Described =
      engine::Extends<LiveOpsConfigEntry, &LiveOpsEventConfig::local_prefix,
                      &LiveOpsEventConfig::analytics_id, &LiveOpsEventConfig::start_event,
                      &LiveOpsEventConfig::duration, &LiveOpsEventConfig::duration_min,
                      &LiveOpsEventConfig::is_preview, &LiveOpsEventConfig::is_universal,
                      &LiveOpsEventConfig::conditions, &LiveOpsEventConfig::seasonal_type,
                      &LiveOpsEventConfig::custom_awards, &LiveOpsEventConfig::level_pack,
                      &LiveOpsEventConfig::resource_pack, &LiveOpsEventConfig::localization,
                      &LiveOpsEventConfig::banner_pack>;
};

struct LiveOpsConfig {
  static constexpr std::size_t MostEvents = 100;  // nobody lives to see more

  std::vector<LiveOpsEventConfig> content;

  const LiveOpsEventConfig* Find(int eventId) const;  // null where there is none
  // Whether both have the same events in the same versions, in whatever order.
  static bool Equals(const LiveOpsConfig& a, const LiveOpsConfig& b);

  using Described = engine::Fields<&LiveOpsConfig::content>;
};

}  // namespace liveops
