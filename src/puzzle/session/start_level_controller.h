#pragma once
#include <functional>

#include "puzzle/save/i_save_manager.h"
#include "puzzle/session/cross_scene_data.h"
#include "services/ads/i_ads_sudoku_manager.h"

namespace engine {
class Node;
}

namespace puzzle {

// The road from a button to a level: what is to be played goes into the CrossSceneData, the screen
// is covered, an advert may come, and the game scene is loaded. One for the whole run.
class StartLevelController : public engine::Trackable {
 public:
  using Action = std::function<void()>;

  StartLevelController(services::IAdsSudokuManager& adsManager, ISaveManager& saveManager,
                       CrossSceneData& crossSceneData,
                       services::IAdWarningController& adWarningController);

  // The rules of ordinary levels.
  static puzzle::GameMode GameMode();

  engine::Event<> PreparingFailed;  // there was no level; the start screen comes instead

  // The saved level, and that of a day. Nothing when there is none.
  std::optional<LevelProgress> TryGetSavedProgress(puzzle::GameMode mode = GameMode()) const;
  std::optional<LevelProgress> TryGetDcSavedProgress(const engine::DateTime& date) const;

  // Lets the player choose a new level; the sheet comes out of the button, if there is one.
  void StartLevelFromSelector(engine::Node* button = nullptr, bool isTabletAnimation = false);
  // Goes on with the saved level. False, and nothing happens, when there is none.
  bool TryContinueLevel(std::string fromScreenId = {}, Action beforeOpen = {});
  // The same at the start of the program, and without adverts.
  void LoadSavedGame(LevelProgress progress, std::shared_ptr<const ILevelMetaInfo> levelMetaInfo,
                     const std::string& startId, const std::string& from, bool isPause);

  // Starts what the CrossSceneData holds. `beforeOpen` may still fill it; `onClosed` runs after the
  // advert.
  void StartLevelWithAds(const std::string& placement, Action beforeOpen = {},
                         Action onClosed = {});

 private:
  void PrepareCrossSceneData(LevelProgress progress,
                             std::shared_ptr<const ILevelMetaInfo> levelMetaInfo,
                             const std::string& startId, const std::string& from);
  void StartWithInterstitial(const std::string& placement, const Action& beforeOpen);
  void OnAdStateChanged(services::AdState state);
  void OnLoadMenu();

  services::IAdsSudokuManager& _adsManager;
  ISaveManager& _saveManager;
  CrossSceneData& _crossSceneData;
  services::IAdWarningController& _adWarningController;

  bool _isTransitionToMenu = false;  // the game is leaving for the menu: nothing may start
  Action _closeCallback;
};

}  // namespace puzzle
