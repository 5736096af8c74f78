#pragma once
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/event.h"
#include "liveops/contract/live_ops_reward_item.h"
#include "liveops/events/live_ops_levels.h"

namespace liveops {

class ILiveOpsProgressCollection;
class LiveOpsEvent;
struct LiveOpsCustomAwardItemMeta;

// The levels of an event, one stage after the other, and what comes with them.
class LiveOpsStageBasedEvent {
 public:
  static std::unique_ptr<LiveOpsStageBasedEvent> Make(LiveOpsEvent& event);
  virtual ~LiveOpsStageBasedEvent() = default;

  engine::Event<const LiveOpsLevel&> ProgressChanged;

  // Takes the levels out of their package. Nothing, or else the name of what is wrong.
  std::optional<std::string> Initialize();
  // Takes them as they were when the player left them.
  void LoadProgress();

  // True when the event's own record has changed, and is yet to be written.
  bool SetLevelProgress(const std::string& levelId, float progress);
  bool CheckWinCondition() const { return IncompleteLevels() == 0; }
  static int CompletePercent() { return 0; }  // only whole stages count
  // After its end a level that has begun may still be played.
  bool IsLastChance() const;

  // What comes with the completed level of that count; without one, that of the present moment.
  using Rewards = std::vector<LiveOpsRewardItem>;
  std::optional<Rewards> GetAvailableReward() const;
  std::optional<Rewards> GetAvailableReward(int completeLevels) const;

  // All of these are empty before the levels are there.
  const std::vector<LiveOpsLevel>& GetAllLevels() const { return _levels.Levels; }
  const std::vector<LiveOpsSequenceReward>& GetRewards() const { return _levels.Rewards; }
  const LiveOpsLevel* GetLevel(const std::string& levelId) const;  // null where there is none
  std::vector<LiveOpsLevel> GetLevels(int stage) const;
  int StagesCount() const;
  // Of all stages up to that one.
  int GetLevelsSum(int includeStages) const;
  int IncompleteLevels() const;  // -1 before

  // The ids of the levels that were solved since the last question, or since the game was started.
  std::vector<std::string> TakeSolved() { return std::exchange(_solved, {}); }

  bool OnMerge(const ILiveOpsProgressCollection& other);

  // Another stage than one of these is no stage.
  static constexpr int LargestStage = 999;

 protected:
  explicit LiveOpsStageBasedEvent(LiveOpsEvent& event) : _event(event) {}

  const LiveOpsEvent& Event() const { return _event; }
  ILiveOpsProgressCollection& Collection() const;
  virtual std::optional<LiveOpsStageBasedProgress> GetSavedProgress(
      const ILiveOpsProgressCollection& collection) const = 0;
  virtual void SaveEventProgress(const LiveOpsStageBasedProgress& progress) = 0;
  virtual LiveOpsLevelState FirstState(int levelNum) const = 0;
  virtual void OnLevelComplete(LiveOpsLevel* /*next*/) {}  // null behind the last one
  virtual LiveOpsRewardItem GetAwardItem(LiveOpsGraphicReward look,
                                         const LiveOpsCustomAwardItemMeta* award,
                                         int completeLevels) const = 0;
  LiveOpsRewardItem ToItem(int id, LiveOpsRewardType type, const LiveOpsGraphicReward& look) const;

  LiveOpsStageBasedProgress _levels;

 private:
  std::optional<std::string> GetSequenceData(LiveOpsSequence& sequence);
  void TakeLevels(LiveOpsSequence sequence, const std::string& version);
  void CompleteLevel(LiveOpsLevel& level);
  LiveOpsRewardItem GetAwardItem(const LiveOpsSequenceReward& reward, int completeLevels) const;
  void Save() { SaveEventProgress(_levels); }

  LiveOpsEvent& _event;
  bool _isLoaded = false;
  std::vector<std::string> _solved;
};

}  // namespace liveops
