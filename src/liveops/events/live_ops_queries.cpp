/*
 * Answers questions about the present event, its levels, its package of levels and its look, and
 * by id about other events too. Most queries start from CurrentEvent() and give a neutral answer
 * when there is none: null, -1, 0 or something empty. From there, levels come from the event's
 * implementation, colours and awards from its bundle data, and files from Resources(). Questions
 * by event id go to Config() and Progress() instead, where custom values can also be written.
 */
#include "liveops/events/live_ops_queries.h"

#include <algorithm>
#include <stdexcept>

#include "core/packages/hash_value.h"
#include "core/util/screen_utils.h"
#include "liveops/events/live_ops_stage_based_event.h"

namespace liveops {

const LiveOpsEventConfig* LiveOpsQueries::CurrentEventConfig() const {
  const LiveOpsEvent* event = CurrentEvent();
  return event ? &event->Config() : nullptr;
}
const LiveOpsBundleData* LiveOpsQueries::CurrentEventBundleData() const {
  const LiveOpsEvent* event = CurrentEvent();
  return event ? event->BundleData.get() : nullptr;
}
int LiveOpsQueries::CurrentEventId() const {
  const LiveOpsEvent* event = CurrentEvent();
  return event ? event->Id() : -1;
}
std::string LiveOpsQueries::CurrentEventAnalyticsId() const {
  const LiveOpsEvent* event = CurrentEvent();
  return event ? event->AnalyticsId() : "";
}
bool LiveOpsQueries::IsUniversalEvent() const {
  const LiveOpsEvent* event = CurrentEvent();
  return event && event->IsUniversal();
}
// Without an event this gives 0, unlike the ids and counts, which give -1.
int LiveOpsQueries::CurrentSegment() const {
  const LiveOpsEvent* event = CurrentEvent();
  return event ? event->SegmentId() : 0;
}

// Its levels --------------------------------------------------------------------------------------

std::vector<LiveOpsLevel> LiveOpsQueries::GetAllLevels() const {
  const LiveOpsEvent* event = CurrentEvent();
  return event ? event->Implementation().GetAllLevels() : std::vector<LiveOpsLevel>();
}

// Only a started event has levels to play. So -1 means that no event is going on, while 0 means
// that one is and that nothing in it is left to complete.
int LiveOpsQueries::GetCountOfLevelsToPlay() const {
  const LiveOpsEvent* event = CurrentEvent();
  const bool goesOn = event && event->State() == LiveOpsEventState::Started;
  return goesOn ? event->Implementation().IncompleteLevels() : -1;
}

const LiveOpsLevel* LiveOpsQueries::GetLevel(const std::string& levelId) const {
  const LiveOpsEvent* event = CurrentEvent();
  return event ? event->Implementation().GetLevel(levelId) : nullptr;
}
const LiveOpsLevel* LiveOpsQueries::GetLevel(int levelNumber) const {
  const LiveOpsEvent* event = CurrentEvent();
  if (!event) return nullptr;
  const std::vector<LiveOpsLevel>& levels = event->Implementation().GetAllLevels();
  const auto found = std::ranges::find(levels, levelNumber, &LiveOpsLevel::LevelNum);
  return found == levels.end() ? nullptr : &*found;
}
int LiveOpsQueries::GetLevelNumber(const std::string& levelId) const {
  const LiveOpsLevel* level = GetLevel(levelId);
  return level ? level->LevelNum : -1;
}

// Here too -1 and 0 differ: no event at all, or an event without levels.
int LiveOpsQueries::GetTotalLevelsCount() const {
  return CurrentEvent() ? static_cast<int>(GetAllLevels().size()) : -1;
}
int LiveOpsQueries::GetLevelsCount(LiveOpsLevelState state) const {
  return CurrentEvent() ? static_cast<int>(GetLevels(state).size()) : -1;
}

// Filters its own copy of the list, so the levels of the event stay untouched.
std::vector<LiveOpsLevel> LiveOpsQueries::GetLevels(LiveOpsLevelState state) const {
  std::vector<LiveOpsLevel> levels = GetAllLevels();
  std::erase_if(levels, [&](const LiveOpsLevel& level) { return level.State != state; });
  return levels;
}

// Finds the level first to learn its stage, then asks for all levels of that stage, the given one
// among them. An unknown id or an event that is not initialized yet gives an empty list.
std::vector<LiveOpsLevel> LiveOpsQueries::GetStageLevels(const std::string& levelId) const {
  const LiveOpsEvent* event = CurrentEvent();
  const LiveOpsLevel* level = event && event->IsInitialized() ? GetLevel(levelId) : nullptr;
  return level ? event->Implementation().GetLevels(level->Stage) : std::vector<LiveOpsLevel>();
}

// Its package of levels ---------------------------------------------------------------------------

PackId LiveOpsQueries::LevelsPack() const {
  const LiveOpsEventConfig* event = CurrentEventConfig();
  // An id of -1 stands for no package, be it that there is no event or that its config names no
  // package of levels.
  return {LiveOpsResourceType::LevelsPack, event && event->level_pack ? event->level_pack->id : -1};
}

// An empty name gives an empty string without a look into the package; GetLevelBytes gives nullopt
// in the same case.
std::string LiveOpsQueries::GetLevelString(const std::string& name) const {
  return CurrentEvent() && !name.empty() ? Resources()->LoadQpkString(name, LevelsPack()) : "";
}
std::optional<engine::Bytes> LiveOpsQueries::GetLevelBytes(const std::string& name) const {
  if (!CurrentEvent() || name.empty()) return std::nullopt;
  return Resources()->LoadQpkBytes(name, LevelsPack());
}

std::optional<core::QPKPackageParser> LiveOpsQueries::GetCurrentLevelPackParser() const {
  const auto file = CurrentEvent() ? Resources()->GetResourceFile(LevelsPack()) : std::nullopt;
  // The parser is built inside the optional and dropped again when there is no file or Initialize
  // fails, so a caller gets one that is ready or nothing. The file is tested first because the
  // second condition dereferences it.
  std::optional<core::QPKPackageParser> parser(std::in_place);
  if (!file || !parser->Initialize(*file)) parser.reset();
  return parser;
}

engine::Sprite LiveOpsQueries::GetSpriteFromLevelsPack(const std::string& name) const {
  return CurrentEvent() ? GetSprite(name, LevelsPack(), core::QpkTextureType::Standard)
                        : engine::Sprite();
}

// What it looks like ------------------------------------------------------------------------------

bool LiveOpsQueries::IsTablet() { return core::ScreenUtils::IsTablet(); }

std::pair<engine::Color, engine::Color> LiveOpsQueries::GetMainColors() const {
  const LiveOpsBundleData* look = CurrentEventBundleData();
  // Both colours have all channels at zero, alpha included, so nothing is tinted before the bundle
  // data is there.
  if (!look) return {{0, 0, 0, 0}, {0, 0, 0, 0}};
  return {look->EventTopColor, look->EventBottomColor};
}

engine::Sprite LiveOpsQueries::GetIcon(bool withBack) const {
  const LiveOpsBundleData* look = CurrentEventBundleData();
  if (!look) return {};
  return withBack ? look->EventIconWithBack : look->EventIcon;
}

std::vector<QualityAward> LiveOpsQueries::GetCustomAwards() const {
  const LiveOpsEvent* event = CurrentEvent();
  // IsInitialized is asked first because BundleData is followed here without a null check of its
  // own.
  return event && event->IsInitialized() ? event->BundleData->Awards : std::vector<QualityAward>();
}

// The first award of that quality wins; an empty sprite means that there is none.
engine::Sprite LiveOpsQueries::GetCustomAward(int quality) const {
  for (const QualityAward& award : GetCustomAwards())
    if (award.Quality == quality) return award.Sprite;
  return {};
}
// Searches the same awards as GetCustomAward, but needs only the bundle data and not an
// initialized event.
engine::Sprite LiveOpsQueries::GetFrame(int style) const {
  if (const LiveOpsBundleData* look = CurrentEventBundleData())
    for (const QualityAward& award : look->Awards)
      if (award.Quality == style) return award.Frame;
  return {};
}

// Any event ---------------------------------------------------------------------------------------

bool LiveOpsQueries::IsInternetConnection() const {
  return Resources() && Resources()->IsInternetConnection();
}

engine::Sprite LiveOpsQueries::GetSprite(const std::string& name, const PackId& package,
                                         core::QpkTextureType type) const {
  return Resources() ? Resources()->LoadQpkSprite(name, package, type) : engine::Sprite();
}

// The present event has its awards at hand; those of others lie in their packages.
engine::Sprite LiveOpsQueries::GetSprite(const LiveOpsRewardItem& reward) const {
  // Data is JSON text; if it does not parse as a graphic reward, the sprite is empty.
  const auto look = engine::FromJson<LiveOpsGraphicReward>(reward.Data);
  if (!look) return {};
  // For this type RewardValue is a quality: a value of 2 picks the award whose Quality is 2. Any
  // other type is looked up by name in the awards package with the given PackId.
  if (look->ResourceType == LiveOpsResourceType::CustomReward)
    return GetCustomAward(static_cast<int>(look->RewardValue));
  return GetSprite(look->Name, {LiveOpsResourceType::CustomReward, look->PackId}, look->InPackType);
}

std::optional<std::filesystem::path> LiveOpsQueries::GetPackFileByEventId(
    int eventId, LiveOpsResourceType type) const {
  // Banners are refused before the event is looked up, so this throws even for an unknown event
  // id.
  if (type == LiveOpsResourceType::Banner) throw std::out_of_range("resourceType");
  const LiveOpsEventConfig* event = Config().Find(eventId);
  if (!event) return std::nullopt;
  const std::vector<PackId> packages = event->GetPackIds();
  // Takes the first package of that type that the event lists. Nullopt can mean an unknown event,
  // no such package, or no file for it.
  const auto found = std::ranges::find(packages, type, &PackId::Type);
  return found == packages.end() ? std::nullopt : GetPackByPackId(*found);
}

std::optional<std::filesystem::path> LiveOpsQueries::GetPackByPackId(const PackId& package) const {
  return Resources() ? Resources()->GetResourceFile(package) : std::nullopt;
}

std::optional<QpkLiveOpsPack> LiveOpsQueries::GetCustomAwardsPack(int eventId) const {
  const LiveOpsEventConfig* event = Config().Find(eventId);
  // Both optionals are checked here because the code after this dereferences them.
  if (!event || !event->custom_awards || !event->custom_awards->awards) return std::nullopt;
  QpkLiveOpsPack pack;
  // A missing file does not stop the pack from being returned: the id, date and paths come from
  // the config alone.
  pack.QpkFilePath = GetPackFileByEventId(eventId, LiveOpsResourceType::CustomReward).value_or("");
  pack.UpdatedAt = event->updated_at;
  pack.PackId = event->custom_awards->id;
  // Maps the id of each award to the hash of its name, by which it is found inside the package.
  for (const LiveOpsCustomAwardItemMeta& award : *event->custom_awards->awards)
    pack.InPackPaths[award.id] = core::HashValue::Hash(award.name);
  return pack;
}

std::optional<LiveOpsProgressKeyValue> LiveOpsQueries::GetCustomValue(
    int eventId, const std::string& key) const {
  const LiveOpsEvent* event = CurrentEvent();
  std::optional<LiveOpsEventProgress> progress;
  // The present event answers from its own progress, even when it lacks the key; the store is
  // asked only about other events.
  if (event && event->Id() == eventId)
    progress = event->Progress();
  else if (Progress())
    progress = Progress()->GetProgress<LiveOpsEventProgress>(eventId);
  // The pointer may lead into the local progress, which ends with this call, so the value is
  // returned as a copy.
  const LiveOpsProgressKeyValue* value = progress ? progress->GetCustomValue(key) : nullptr;
  return value ? std::optional(*value) : std::nullopt;
}

bool LiveOpsQueries::SetCustomValue(int eventId, const std::string& key,
                                    std::optional<std::string> value) {
  LiveOpsEvent* event = CurrentEvent();
  // The present event changes its own progress. Writing to the store behind its back would leave
  // the two copies at odds.
  if (event && event->Id() == eventId) return event->SetCustomValue(key, std::move(value));
  if (!Progress()) return false;
  // An event without stored progress starts with a fresh record that carries its id as text, such
  // as "17" for 17.
  auto progress = Progress()->GetProgress<LiveOpsEventProgress>(eventId).value_or(
      LiveOpsEventProgress{.EventId = std::to_string(eventId)});
  const bool isChanged = progress.SetCustomValue(key, std::move(value));
  // The change was made to a copy, so it must be written back; an unchanged record is not stored
  // again.
  if (isChanged) Progress()->SetProgress(eventId, progress);
  return isChanged;
}

}  // namespace liveops
