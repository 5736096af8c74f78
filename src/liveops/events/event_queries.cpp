/*
 * Answers questions by asking CurrentEvent() anew at each call and keeping nothing, so a change of
 * event shows in the next answer. Questions about levels go on to the event's Implementation(),
 * those about looks to its BundleData, and those about the package of levels to Resources() with
 * the id from LevelsPack(). The last group takes an event or package id and turns to the list of
 * all events or the stored progress, so it also serves events other than the present one.
 */
#include "liveops/events/event_queries.h"

#include <algorithm>
#include <stdexcept>

#include "core/packages/hash_value.h"
#include "core/util/screen_utils.h"
#include "liveops/events/live_ops_stage_based_event.h"

namespace liveops {

const LiveOpsEventConfig* EventQueries::CurrentEventConfig() const {
  const LiveOpsEvent* event = CurrentEvent();
  return event ? &event->Config() : nullptr;
}
const LiveOpsBundleData* EventQueries::CurrentEventBundleData() const {
  const LiveOpsEvent* event = CurrentEvent();
  // The event keeps the bundle and this only lends it. Null means no event or an event without a
  // bundle, so callers need to test the bundle alone.
  return event ? event->BundleData.get() : nullptr;
}
int EventQueries::CurrentEventId() const {
  const LiveOpsEvent* event = CurrentEvent();
  return event ? event->Id() : -1;
}
std::string EventQueries::CurrentEventAnalyticsId() const {
  const LiveOpsEvent* event = CurrentEvent();
  return event ? event->AnalyticsId() : "";
}
bool EventQueries::IsUniversalEvent() const {
  const LiveOpsEvent* event = CurrentEvent();
  return event && event->IsUniversal();
}
int EventQueries::CurrentSegment() const {
  const LiveOpsEvent* event = CurrentEvent();
  return event ? event->SegmentId() : 0;
}

// Its levels --------------------------------------------------------------------------------------

std::vector<LiveOpsLevel> EventQueries::GetAllLevels() const {
  const LiveOpsEvent* event = CurrentEvent();
  return event ? event->Implementation().GetAllLevels() : std::vector<LiveOpsLevel>();
}

int EventQueries::GetCountOfLevelsToPlay() const {
  const LiveOpsEvent* event = CurrentEvent();
  // An event that is present but not Started gives -1 as well, so a 0 can only come from one that
  // is running.
  const bool goesOn = event && event->State() == LiveOpsEventState::Started;
  return goesOn ? event->Implementation().IncompleteLevels() : -1;
}

const LiveOpsLevel* EventQueries::GetLevel(const std::string& levelId) const {
  const LiveOpsEvent* event = CurrentEvent();
  return event ? event->Implementation().GetLevel(levelId) : nullptr;
}
const LiveOpsLevel* EventQueries::GetLevel(int levelNumber) const {
  const LiveOpsEvent* event = CurrentEvent();
  if (!event) return nullptr;
  const std::vector<LiveOpsLevel>& levels = event->Implementation().GetAllLevels();
  const auto found = std::ranges::find(levels, levelNumber, &LiveOpsLevel::LevelNum);
  return found == levels.end() ? nullptr : &*found;
}
int EventQueries::GetLevelNumber(const std::string& levelId) const {
  const LiveOpsLevel* level = GetLevel(levelId);
  return level ? level->LevelNum : -1;
}

int EventQueries::GetTotalLevelsCount() const {
  // GetAllLevels is empty both without an event and for an event without levels; the test keeps
  // these apart as -1 and 0.
  return CurrentEvent() ? static_cast<int>(GetAllLevels().size()) : -1;
}
int EventQueries::GetLevelsCount(LiveOpsLevelState state) const {
  return CurrentEvent() ? static_cast<int>(GetLevels(state).size()) : -1;
}

std::vector<LiveOpsLevel> EventQueries::GetLevels(LiveOpsLevelState state) const {
  // This is a copy, so erasing from it leaves the event's own levels as they are.
  std::vector<LiveOpsLevel> levels = GetAllLevels();
  std::erase_if(levels, [&](const LiveOpsLevel& level) { return level.State != state; });
  return levels;
}

std::vector<LiveOpsLevel> EventQueries::GetStageLevels(const std::string& levelId) const {
  const LiveOpsEvent* event = CurrentEvent();
  // The level is looked up only once the event is known to be initialized. A level that is not
  // null therefore implies an event, which the next line relies on.
  const LiveOpsLevel* level = event && event->IsInitialized() ? GetLevel(levelId) : nullptr;
  return level ? event->Implementation().GetLevels(level->Stage) : std::vector<LiveOpsLevel>();
}

// Its package of levels ---------------------------------------------------------------------------

PackId EventQueries::LevelsPack() const {
  const LiveOpsEventConfig* event = CurrentEventConfig();
  return {LiveOpsResourceType::LevelsPack, event && event->level_pack ? event->level_pack->id : -1};
}

std::string EventQueries::GetLevelString(const std::string& name) const {
  // The event is tested first because Resources() is used unchecked: it must be there whenever an
  // event is.
  return CurrentEvent() && !name.empty() ? Resources()->LoadQpkString(name, LevelsPack()) : "";
}
std::optional<engine::Bytes> EventQueries::GetLevelBytes(const std::string& name) const {
  if (!CurrentEvent() || name.empty()) return std::nullopt;
  return Resources()->LoadQpkBytes(name, LevelsPack());
}

std::optional<core::QPKPackageParser> EventQueries::GetCurrentLevelPackParser() const {
  const auto file = CurrentEvent() ? Resources()->GetResourceFile(LevelsPack()) : std::nullopt;
  // Initialize needs an existing parser, so one is made in place and taken away again when there
  // is no file or Initialize fails. The file is tested first, as *file may only be read when it is
  // there.
  std::optional<core::QPKPackageParser> parser(std::in_place);
  if (!file || !parser->Initialize(*file)) parser.reset();
  return parser;
}

engine::Sprite EventQueries::GetSpriteFromLevelsPack(const std::string& name) const {
  return CurrentEvent() ? GetSprite(name, LevelsPack(), core::QpkTextureType::Standard)
                        : engine::Sprite();
}

// What it looks like ------------------------------------------------------------------------------

bool EventQueries::IsTablet() { return core::ScreenUtils::IsTablet(); }

std::pair<engine::Color, engine::Color> EventQueries::GetMainColors() const {
  const LiveOpsBundleData* look = CurrentEventBundleData();
  if (!look) return {{0, 0, 0, 0}, {0, 0, 0, 0}};
  return {look->EventTopColor, look->EventBottomColor};
}

engine::Sprite EventQueries::GetIcon(bool withBack) const {
  const LiveOpsBundleData* look = CurrentEventBundleData();
  if (!look) return {};
  return withBack ? look->EventIconWithBack : look->EventIcon;
}

std::vector<QualityAward> EventQueries::GetCustomAwards() const {
  const LiveOpsEvent* event = CurrentEvent();
  // IsInitialized() comes first because the bundle is dereferenced without a test of its own.
  return event && event->IsInitialized() ? event->BundleData->Awards : std::vector<QualityAward>();
}

std::optional<QualityAward> EventQueries::GetBestAward() const {
  const std::vector<QualityAward> awards = GetCustomAwards();
  // Among equals the first one wins: qualities 1, 3, 3 give the second award. An empty list gives
  // end(), which becomes nothing.
  const auto best = std::ranges::max_element(awards, {}, &QualityAward::Quality);
  return best == awards.end() ? std::nullopt : std::optional(*best);
}

engine::Sprite EventQueries::GetCustomAward(int quality) const {
  for (const QualityAward& award : GetCustomAwards())
    if (award.Quality == quality) return award.Sprite;
  return {};
}
std::vector<RewardFrameAsset> EventQueries::GetAllFrames() const {
  std::vector<RewardFrameAsset> frames;
  // An award's Quality is passed on as the FrameStyle by which GetFrame searches. Unlike
  // GetCustomAwards, this asks for a bundle but not for an initialized event.
  if (const LiveOpsBundleData* look = CurrentEventBundleData())
    for (const QualityAward& award : look->Awards) frames.push_back({award.Quality, award.Frame});
  return frames;
}
engine::Sprite EventQueries::GetFrame(int style) const {
  for (const RewardFrameAsset& frame : GetAllFrames())
    if (frame.FrameStyle == style) return frame.FrameSprite;
  return {};
}

// Any event ---------------------------------------------------------------------------------------

bool EventQueries::IsInternetConnection() const {
  return Resources() && Resources()->IsInternetConnection();
}

engine::Sprite EventQueries::GetSprite(const std::string& name, const PackId& package,
                                       core::QpkTextureType type) const {
  return Resources() ? Resources()->LoadQpkSprite(name, package, type) : engine::Sprite();
}

// The present event has its awards at hand; those of others lie in their packages.
engine::Sprite EventQueries::GetSprite(const LiveOpsRewardItem& reward) const {
  const auto look = reward.GetGraphicData();
  if (!look) return {};
  // The award's value doubles as its quality: Gold is 3, so the award with Quality 3 is shown.
  if (look->ResourceType == LiveOpsResourceType::CustomReward)
    return GetCustomAward(static_cast<int>(look->RewardValue));
  return GetSprite(look->Name, {LiveOpsResourceType::CustomReward, look->PackId}, look->InPackType);
}

std::optional<std::filesystem::path> EventQueries::GetPackFileByEventId(
    int eventId, LiveOpsResourceType type) const {
  // Thrown before the event is looked up, so a banner is refused even for an unknown id. An
  // unknown id or a missing package is no error and gives nothing.
  if (type == LiveOpsResourceType::Banner) throw std::out_of_range("resourceType");
  const LiveOpsEventConfig* event = Config().Find(eventId);
  if (!event) return std::nullopt;
  const auto package = event->GetPackId(type);
  return package ? GetPackByPackId(*package) : std::nullopt;
}

std::optional<std::filesystem::path> EventQueries::GetPackByPackId(const PackId& package) const {
  return Resources() ? Resources()->GetResourceFile(package) : std::nullopt;
}

std::optional<QpkLiveOpsPack> EventQueries::GetCustomAwardsPack(int eventId) const {
  const LiveOpsEventConfig* event = Config().Find(eventId);
  if (!event || !event->custom_awards || !event->custom_awards->awards) return std::nullopt;
  QpkLiveOpsPack pack;
  // The path is empty while there is no file, yet the rest is filled in all the same, so callers
  // must look at the path before they open it.
  pack.QpkFilePath = GetPackFileByEventId(eventId, LiveOpsResourceType::CustomReward).value_or("");
  pack.UpdatedAt = event->updated_at;
  pack.PackId = event->custom_awards->id;
  for (const LiveOpsCustomAwardItemMeta& award : *event->custom_awards->awards)
    pack.InPackPaths[award.id] = core::HashValue::Hash(award.name);
  return pack;
}

std::optional<LiveOpsProgressKeyValue> EventQueries::GetCustomValue(int eventId,
                                                                    const std::string& key) const {
  const LiveOpsEvent* event = CurrentEvent();
  std::optional<LiveOpsEventProgress> progress;
  if (event && event->Id() == eventId)
    progress = event->Progress();
  else if (Progress())
    progress = Progress()->GetProgress<LiveOpsEventProgress>(eventId);
  // The pointer leads into the local progress, so the value is copied out before that goes.
  const LiveOpsProgressKeyValue* value = progress ? progress->GetCustomValue(key) : nullptr;
  return value ? std::optional(*value) : std::nullopt;
}

bool EventQueries::SetCustomValue(int eventId, const std::string& key,
                                  std::optional<std::string> value) {
  LiveOpsEvent* event = CurrentEvent();
  // The present event makes the change itself; the collection is written here for other events
  // only.
  if (event && event->Id() == eventId) return event->SetCustomValue(key, std::move(value));
  if (!Progress()) return false;
  // An event without a record gets a new one with just its id, 12 as "12". It is stored only if
  // the value changed something.
  auto progress = Progress()->GetProgress<LiveOpsEventProgress>(eventId).value_or(
      LiveOpsEventProgress{.EventId = std::to_string(eventId)});
  const bool isChanged = progress.SetCustomValue(key, std::move(value));
  if (isChanged) Progress()->SetProgress(eventId, progress);
  return isChanged;
}

}  // namespace liveops
