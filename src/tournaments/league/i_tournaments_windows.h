#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "tournaments/league/tournament_event.h"

namespace ui {
class IWindowsManager;
}

namespace tournaments {

// What a tournament's windows are opened with.
struct TournamentUISettings {
  engine::Ref<TournamentEvent> Tournament;
  std::string Placement;                 // the window that it was opened from, or "deeplink"
  bool SendRequest = false;              // the places are asked for anew
  std::function<void()> OnClose;         // of a pop-up: a frame after it has gone
  std::optional<int> SortingOrder = {};  // over all that has a lower one; otherwise as it comes
};

// The leaderboards while they are open.
class ILeaderboardsView {
 public:
  virtual ~ILeaderboardsView() = default;
  // The tournament is over: they show how, and then call back.
  virtual void ProceedTournamentFinished(std::function<void()> onShown) = 0;
};

// The windows of a tournament. Their templates come with its bundle, and the manager has them.
// False when nothing has opened.
class ITournamentsWindows {
 public:
  static constexpr const char* ScreenIds = "tournaments_";  // so all of them begin
  static constexpr const char* CalibrationScreenId = "tournaments_calibration";
  static constexpr const char* LeaderboardsScreenId = "tournaments_leaderboards";  // of both kinds

  virtual ~ITournamentsWindows() = default;
  using Settings = const TournamentUISettings&;

  // Screens.
  virtual bool OpenCalibration(ui::IWindowsManager&, Settings) = 0;
  virtual bool OpenLeaderboards(ui::IWindowsManager&, Settings, bool isModal) = 0;
  // Closes whatever lies over the leaderboards; null when they are not open.
  virtual ILeaderboardsView* BackToLeaderboards(ui::IWindowsManager&) = 0;

  // Pop-ups.
  virtual bool ShowTutorial(ui::IWindowsManager&, Settings) = 0;
  virtual bool ShowCalibrationFinished(ui::IWindowsManager&, Settings) = 0;
  virtual bool ShowNextTime(ui::IWindowsManager&, Settings) = 0;
  // The resources with the pictures of the trophies: one or more.
  virtual bool ShowAwards(ui::IWindowsManager&, Settings, const std::vector<std::string>& ids) = 0;
};

}  // namespace tournaments
