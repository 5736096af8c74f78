/*
 * Joins two sides: events call it to move between screens, and the game calls it to open the event
 * screen or ask what the event looks like. Opening goes through the controller, with a placement
 * that says where the player came from.
 */
#pragma once
#include "liveops/contract/i_live_ops_screen.h"
#include "liveops/events/live_ops_controller.h"

namespace liveops {

// The events' place among the game's screens: from where they are opened, and where they lead.
class SudokuLiveOpsUiAdapter : public engine::Trackable,
                               public ILiveOpsUiAdapter,
                               public ILiveOpsScreen {
 public:
  // Both are held by reference and must outlive the adapter.
  SudokuLiveOpsUiAdapter(LiveOpsController& events, ui::IWindowsManager& eventWindows)
      : _events(events), _eventWindows(eventWindows) {}

  // What events ask.
  void OpenStartScreen() override;
  void CloseStartScreen() override;
  void OpenLoadingScreen() override;
  void ReadyToShowEvent() override;
  void OpenAlertPopup(LiveOpsAlertPopupType type) override;

  // What the game asks.
  bool IsActive() const override { return _eventWindows.GetTop(); }
  bool HasLevelsToPlay() const override { return _events.GetCountOfLevelsToPlay() > 0; }
  void OpenFromGame() override {
    _events.OpenLiveOpsEventScreen(LiveOpsScreenPlacement::GameScreen);
  }
  void OpenFromWinScreen() override {
    _events.OpenLiveOpsEventScreen(LiveOpsScreenPlacement::WinScreen);
  }
  bool OpenFromStatistics() override;
  std::optional<EventColors> MainColors() const override;
  std::string LocalPrefix() const override;
  // Null is allowed and means there is no start screen. The pointer isn't owned, so it has to be
  // reset before those windows are destroyed.
  void SetStartScreenWindows(ui::IWindowsManager* windows) override {
    _startScreenWindows = windows;
  }

 private:
  LiveOpsController& _events;
  ui::IWindowsManager& _eventWindows;
  ui::IWindowsManager* _startScreenWindows = nullptr;
  // True from OpenLoadingScreen until that screen's action runs; ReadyToShowEvent does nothing
  // while it is false.
  bool _isLoadingScreenOpened = false;
};

}  // namespace liveops
