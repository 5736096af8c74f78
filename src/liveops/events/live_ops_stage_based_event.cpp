/*
 * Keeps the levels of a map or postcard event. Make picks the kind, Initialize loads the saved
 * levels and then lays the sequence from the levels package over them, and SetLevelProgress moves
 * one level on. A completed level may end its stage and bring a reward, which is looked up by the
 * count of completed levels. All of this works on _levels, which each kind writes to its own
 * record type after a change; the stage that was reached lies in the event's own progress.
 */
#include "liveops/events/live_ops_stage_based_event.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "core/util/text_extensions.h"
#include "core/util/text_format.h"
#include "engine/base/log.h"
#include "liveops/content/live_ops_resource_manager.h"
#include "liveops/events/live_ops_analytics.h"
#include "liveops/events/live_ops_event.h"

namespace liveops {
namespace {

constexpr float Epsilon = 1e-6f;  // progress that differs by less is the same

// Serves both as the resource name in the levels package and as the problem Initialize returns for
// a sequence that fails the check.
constexpr const char* WrongSequence = "LiveOpsSequence";

// The limits keep later sums in range: StagesCount adds 1 to a stage, GetAwardItem adds 1 to a
// reward's value. A sequence without levels or without rewards is refused as well.
bool IsValidSequence(const LiveOpsSequence& sequence) {
  constexpr std::size_t Most = 1000;  // all of them are on one screen
  constexpr int LargestValue = 1'000'000;
  return !sequence.Levels.empty() && !sequence.Rewards.empty() && sequence.Levels.size() <= Most &&
         sequence.Rewards.size() <= Most &&
         std::ranges::all_of(sequence.Levels,
                             [](const LiveOpsSequenceLevel& level) {
                               return level.S >= 0 &&
                                      level.S <= LiveOpsStageBasedEvent::LargestStage;
                             }) &&
         std::ranges::all_of(sequence.Rewards, [](const LiveOpsSequenceReward& reward) {
           // Widened before std::abs, since the smallest 32-bit int has no positive counterpart. A
           // value of -1000000 passes, -1000001 does not.
           return std::abs(static_cast<std::int64_t>(reward.value)) <= LargestValue;
         });
}

std::optional<LiveOpsRewardType> RewardTypeOf(const std::string& text) {
  for (const auto type : engine::EnumValues<LiveOpsRewardType>())
    if (core::ToLower(text) == core::ToLower(engine::EnumName(type))) return type;
  return core::ParseToEnum<LiveOpsRewardType>(text);
}

// A way over a map: one level opens the next.
class MapGameEvent : public LiveOpsStageBasedEvent {
 public:
  explicit MapGameEvent(LiveOpsEvent& event) : LiveOpsStageBasedEvent(event) {}

 protected:
  std::optional<LiveOpsStageBasedProgress> GetSavedProgress(
      const ILiveOpsProgressCollection& collection) const override {
    return collection.GetProgress<MapProgress>(Event().Id());
  }
  void SaveEventProgress(const LiveOpsStageBasedProgress& progress) override {
    Collection().SetProgress(Event().Id(), MapProgress{progress});
  }
  LiveOpsLevelState FirstState(int levelNum) const override {
    return levelNum == 1 ? LiveOpsLevelState::Unlocked : LiveOpsLevelState::Locked;
  }
  // The next level may be complete already, for instance after a merge, and must not be opened
  // again, or it could be solved and rewarded twice.
  void OnLevelComplete(LiveOpsLevel* next) override {
    if (next && next->State != LiveOpsLevelState::Complete)
      next->State = LiveOpsLevelState::Unlocked;
  }
  // A medal takes the place of those before it.
  LiveOpsRewardItem GetAwardItem(LiveOpsGraphicReward look, const LiveOpsCustomAwardItemMeta* award,
                                 int completeLevels) const override {
    if (!award)
      engine::LogError(core::Format("[liveops] No award in config. Event: {0} Award: {1} ",
                                    Event().Id(), look.Name));
    // Collects the awards of lower counts so that the new medal can hide them: with awards at 2
    // and 3 completed levels, the one at 3 hides the one at 2.
    for (const LiveOpsSequenceReward& earlier : _levels.Rewards)
      if (earlier.type == "award" && earlier.level < completeLevels)
        if (const auto* other = Event().Config().GetAward(earlier.value))
          look.IdsToHide.push_back(other->id);
    return ToItem(award ? award->id : -1, LiveOpsRewardType::Medal, look);
  }
};

// Postcards under the levels: those of a stage may be played in any order.
class PostcardsGameEvent : public LiveOpsStageBasedEvent {
 public:
  explicit PostcardsGameEvent(LiveOpsEvent& event) : LiveOpsStageBasedEvent(event) {}

 protected:
  std::optional<LiveOpsStageBasedProgress> GetSavedProgress(
      const ILiveOpsProgressCollection& collection) const override {
    return collection.GetProgress<LiveOpsPostcardLevelsProgress>(Event().Id());
  }
  void SaveEventProgress(const LiveOpsStageBasedProgress& progress) override {
    Collection().SetProgress(Event().Id(), LiveOpsPostcardLevelsProgress{progress});
  }
  LiveOpsLevelState FirstState(int) const override { return LiveOpsLevelState::Unlocked; }
  LiveOpsRewardItem GetAwardItem(LiveOpsGraphicReward look, const LiveOpsCustomAwardItemMeta* award,
                                 int) const override {
    // RewardValue is the reward's value plus 1, so an award with value 0 gets frame style 1.
    look.FrameStyle = static_cast<int>(look.RewardValue);
    return ToItem(award ? award->id : -1, LiveOpsRewardType::Postcard, look);
  }
};

}  // namespace

std::unique_ptr<LiveOpsStageBasedEvent> LiveOpsStageBasedEvent::Make(LiveOpsEvent& event) {
  if (event.EventType() == LiveOpsEventType::map) return std::make_unique<MapGameEvent>(event);
  if (event.EventType() == LiveOpsEventType::postcard)
    return std::make_unique<PostcardsGameEvent>(event);
  throw std::out_of_range("type");
}

ILiveOpsProgressCollection& LiveOpsStageBasedEvent::Collection() const {
  return _event._data.ProgressCollection;
}

// The levels --------------------------------------------------------------------------------------

void LiveOpsStageBasedEvent::LoadProgress() {
  // Only the first call loads. A later Initialize thus cannot put an old record over progress made
  // since.
  if (std::exchange(_isLoaded, true)) return;
  if (auto saved = GetSavedProgress(Collection())) _levels = std::move(*saved);
}

// The saved levels have to be there first, because TakeLevels carries their states over. The early
// returns leave _levels as loaded, so a broken package costs no progress.
std::optional<std::string> LiveOpsStageBasedEvent::Initialize() {
  LoadProgress();
  LiveOpsSequence sequence;
  if (auto problem = GetSequenceData(sequence)) return problem;
  if (!IsValidSequence(sequence)) return WrongSequence;
  const std::string version = _event._data.ResourceManager.GetResourceVersion(
      _event.PackageOf(LiveOpsResourceType::LevelsPack));
  if (_levels.Levels.empty() || _levels.Version != version)
    TakeLevels(std::move(sequence), version);
  return std::nullopt;
}

// The sequence for players like this one; for all, where there is none.
std::optional<std::string> LiveOpsStageBasedEvent::GetSequenceData(LiveOpsSequence& sequence) {
  const auto read = [this](int segment) {
    // Segment 2 reads LiveOpsSequence_2; 0 and below read the plain LiveOpsSequence.
    const std::string name = WrongSequence + (segment < 1 ? "" : "_" + std::to_string(segment));
    return _event._data.ResourceManager.LoadQpkString(
        name, _event.PackageOf(LiveOpsResourceType::LevelsPack));
  };
  const int segment = _event.SegmentId();
  std::string text = read(segment);
  // Without a text for segment 2 the common one is read, and the event moves to segment 0 only
  // when that exists. If neither does, the problem reads no_segment_2_and_0.
  if (text.empty() && segment != 0) {
    text = read(0);
    if (!text.empty()) _event.SetSegment(0);
  }
  if (text.empty()) return core::Format("no_segment_{0}_and_{1}", segment, 0);
  const auto parsed = engine::FromJson<LiveOpsSequence>(text);
  if (!parsed) return "LiveOpsSequence_parsing";
  sequence = *parsed;
  return std::nullopt;
}

// What was played stays, whatever has come in between.
void LiveOpsStageBasedEvent::TakeLevels(LiveOpsSequence sequence, const std::string& version) {
  const std::vector<LiveOpsLevel> before = std::exchange(_levels.Levels, {});
  for (const LiveOpsSequenceLevel& entry : sequence.Levels) {
    LiveOpsLevel level;
    // Numbers follow the place in the new sequence, from 1 on, so a level can change its number
    // and still keep what was played, as it is found by its id.
    level.LevelNum = static_cast<int>(_levels.Levels.size()) + 1;
    const auto old = std::ranges::find(before, entry.Id, &LiveOpsLevel::LevelId);
    if (old != before.end()) {
      level.State = old->State;
      level.Progress = old->Progress;
      level.ProgressData = old->ProgressData;
    } else if (before.empty()) {
      level.State = FirstState(level.LevelNum);
    }
    level.Stage = entry.S;
    level.Difficulty = entry.D;
    level.LevelId = entry.Id;
    _levels.Levels.push_back(std::move(level));
  }
  _levels.Rewards = std::move(sequence.Rewards);
  _levels.Version = version;
  Save();
}

// Points into _levels, so the pointer is good only until the list is next rebuilt.
const LiveOpsLevel* LiveOpsStageBasedEvent::GetLevel(const std::string& levelId) const {
  const auto found = std::ranges::find(_levels.Levels, levelId, &LiveOpsLevel::LevelId);
  return found == _levels.Levels.end() ? nullptr : &*found;
}

std::vector<LiveOpsLevel> LiveOpsStageBasedEvent::GetLevels(int stage) const {
  std::vector<LiveOpsLevel> levels;
  std::ranges::copy_if(_levels.Levels, std::back_inserter(levels),
                       [stage](const LiveOpsLevel& level) { return level.Stage == stage; });
  return levels;
}

// Goes by the highest stage number, as stages begin at 0: levels in stages 0, 0 and 1 give 2. A
// gap in the numbers counts as a stage too.
int LiveOpsStageBasedEvent::StagesCount() const {
  int count = 0;
  for (const LiveOpsLevel& level : _levels.Levels) count = std::max(count, level.Stage + 1);
  return count;
}

int LiveOpsStageBasedEvent::GetLevelsSum(int includeStages) const {
  return static_cast<int>(std::ranges::count_if(
      _levels.Levels,
      [includeStages](const LiveOpsLevel& level) { return level.Stage <= includeStages; }));
}

int LiveOpsStageBasedEvent::IncompleteLevels() const {
  // Without levels a 0 would pass for a win in CheckWinCondition; -1 does not.
  if (_levels.Levels.empty()) return -1;
  return static_cast<int>(_levels.Levels.size()) - CountSolved(_levels.Levels);
}

// Playing ----------------------------------------------------------------------------------------

bool LiveOpsStageBasedEvent::SetLevelProgress(const std::string& levelId, float progress) {
  const auto level = std::ranges::find(_levels.Levels, levelId, &LiveOpsLevel::LevelId);
  if (level == _levels.Levels.end()) {
    engine::LogWarning("[liveops] No level progress for levelId: " + levelId);
    return false;
  }
  progress = std::clamp(progress, 0.0f, 1.0f);
  // What is complete has given its reward.
  if (std::abs(progress - level->Progress) < Epsilon || level->State == LiveOpsLevelState::Complete)
    return false;
  level->Progress = progress;
  // Allows for rounding: 0.9999995 is already complete.
  const bool isComplete = progress >= 1 - Epsilon;
  if (isComplete)
    CompleteLevel(*level);
  else
    level->State = LiveOpsLevelState::Played;
  Save();
  // CompleteLevel has changed the event's own record. When ApplyReward returns false, the caller
  // is told with true that this record is still to be written.
  const bool isUnsaved = isComplete && !_event.ApplyReward();
  ProgressChanged.Raise(*level);
  return isUnsaved;
}

// The level has to be an element of _levels.Levels, since the next one is found by its address.
void LiveOpsStageBasedEvent::CompleteLevel(LiveOpsLevel& level) {
  // Set first, so that the search for levels left in the stage does not find this one.
  level.State = LiveOpsLevelState::Complete;
  _solved.push_back(level.LevelId);
  LiveOpsEventProgress& progress = _event._progress;
  if (!progress.IsCustomValue(LiveOpsEventProgress::HasDoneLevels))
    progress.SetCustomValue(LiveOpsEventProgress::HasDoneLevels);
  OnLevelComplete(&level == &_levels.Levels.back() ? nullptr : &level + 1);
  const auto isLeft = [&](const LiveOpsLevel& other) {
    return other.Stage == level.Stage && other.State != LiveOpsLevelState::Complete;
  };
  if (std::ranges::any_of(_levels.Levels, isLeft)) return;
  // Reported before the stage moves on, so the report carries the EventStage that is ending. With
  // two levels in stage 0, solving the second gets here and sets EventStage to 1.
  LiveOpsAnalytics::LiveOpsStageFinish(_event.Config(), progress.EventStage, progress.Segment);
  progress.EventStage = level.Stage + 1;
}

bool LiveOpsStageBasedEvent::IsLastChance() const {
  return !_event.IsCustomValue(LiveOpsEventProgress::LastLevel);
}

// Rewards ----------------------------------------------------------------------------------------

std::optional<LiveOpsStageBasedEvent::Rewards> LiveOpsStageBasedEvent::GetAvailableReward() const {
  // Turns the count of levels left into the count of those done: 3 levels with 1 left ask for the
  // reward at 2.
  return GetAvailableReward(static_cast<int>(_levels.Levels.size()) - IncompleteLevels());
}

// An entry's level is compared with the number of completed levels, and several entries may match.
// No match gives nullopt; matches whose types are all unknown give an empty list.
std::optional<LiveOpsStageBasedEvent::Rewards> LiveOpsStageBasedEvent::GetAvailableReward(
    int completeLevels) const {
  std::optional<Rewards> items;
  for (const LiveOpsSequenceReward& reward : _levels.Rewards) {
    if (reward.level != completeLevels) continue;
    if (!items) items.emplace();
    if (reward.type == "award") {
      items->push_back(GetAwardItem(reward, completeLevels));
    } else if (const auto type = RewardTypeOf(reward.type)) {
      items->push_back({.Type = *type, .Data = std::to_string(reward.value)});
    } else {
      engine::LogError(core::Format("[liveops] Wrong reward type. Event: {0} reward: {1} ",
                                    _event.Id(), reward.type));
    }
  }
  return items;
}

// Builds what both kinds share and hands it to the virtual overload for the rest. The award may be
// null there; the name is then the number from the reward.
LiveOpsRewardItem LiveOpsStageBasedEvent::GetAwardItem(const LiveOpsSequenceReward& reward,
                                                       int completeLevels) const {
  const LiveOpsEventConfig& config = _event.Config();
  const LiveOpsCustomAwardItemMeta* award = config.GetAward(reward.value);
  LiveOpsGraphicReward look;
  look.RewardValue = static_cast<RewardValue>(reward.value + 1);
  look.LocalPrefix = config.local_prefix;
  look.Name = award ? award->name : std::to_string(reward.value);
  look.ResourceType = LiveOpsResourceType::CustomReward;
  if (config.custom_awards) {
    look.PackId = config.custom_awards->id;
    look.InPackType = config.custom_awards->in_pack_type;
  }
  return GetAwardItem(std::move(look), award, completeLevels);
}

LiveOpsRewardItem LiveOpsStageBasedEvent::ToItem(int id, LiveOpsRewardType type,
                                                 const LiveOpsGraphicReward& look) const {
  return {id, type, _event._data.JsonProvider.ToJson(look)};
}

// Other copies -----------------------------------------------------------------------------------

bool LiveOpsStageBasedEvent::OnMerge(const ILiveOpsProgressCollection& other) {
  const auto levels = GetSavedProgress(other);
  if (!levels || !_levels.Merge(*levels)) return false;
  const auto next = std::ranges::find_if(_levels.Levels, [](const LiveOpsLevel& level) {
    return level.State != LiveOpsLevelState::Complete;
  });
  // The event goes on at the stage of the first level in order that is not complete. Only the
  // number in memory changes here, as Save writes the levels alone.
  if (next != _levels.Levels.end()) _event._progress.EventStage = next->Stage;
  Save();
  return true;
}

}  // namespace liveops
