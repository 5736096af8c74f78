#pragma once
#include "liveops/contract/live_ops_level_info.h"
#include "liveops/events/live_ops_controller.h"
#include "liveops/game/live_ops_level_locker.h"
#include "liveops/game/live_ops_user_level_resolver.h"
#include "puzzle/progress/game_profile_manager.h"
#include "puzzle/save/i_save_manager.h"
#include "puzzle/session/start_level_controller.h"
#include "services/session/lumo_app_controller.h"

namespace liveops {

// Between the events and the game: answers their questions, finds the puzzle of a level and starts
// it.
class SudokuLiveOpsAppStateSender : public engine::Trackable, public ILiveOpsAppStateSender {
 public:
  // What it works with; all of it outlives it.
  struct Services {
    const LiveOpsController& Events;
    ILiveOpsUiAdapter& Ui;
    services::ILumoAppController& App;
    const puzzle::GameProfileManager& Profile;
    core::IDataProvider& Data;
    puzzle::ISaveManager& Saves;
    puzzle::LevelProviders& Levels;
    puzzle::CrossSceneData& CrossSceneData;
    puzzle::StartLevelController& Start;
  };
  explicit SudokuLiveOpsAppStateSender(const Services& services);

  bool IsTutorialComplete() const override;
  int SessionNumber() const override { return _services.App.SessionNumber(); }
  int LevelsComplete() const override { return _services.Profile.TotalFinishedLevelsForLo(); }
  engine::DateTime InstallDate() const override { return _services.App.InstallDate(); }
  void RequestLevelStart(const PlayRequestData& request) override;
  void RequestPlaySound(const std::string& clip) override;
  int GetContentSegment() override;
  // The game can play them all.
  std::optional<std::string> ValidateLevelPack() override { return std::nullopt; }
  std::string GetBannerType() const override { return "standard"; }

  // A level as the game knows it, so far played; null when the event has none of that id.
  static std::shared_ptr<LiveOpsLevelInfo> Describe(const LiveOpsEvent& event,
                                                    const std::string& levelId, float progress);

 private:
  using Info = std::shared_ptr<const LiveOpsLevelInfo>;
  std::unique_ptr<puzzle::LevelConfig> PuzzleOf(const LiveOpsLevelInfo& level, int difficulty);
  void Ask(puzzle::LevelProgress saved, const Info& level, engine::Node* button);
  void StartGame(std::shared_ptr<const puzzle::LevelConfig> config,
                 std::shared_ptr<puzzle::LevelData> data, const Info& level);

  Services _services;
  LiveOpsUserLevelResolver _userLevels;
  puzzle::SequentialLevelProvider _levels;
  LiveOpsLevelLocker _locker;
};

}  // namespace liveops
