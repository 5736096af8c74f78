/*
 * Lets code that knows only ITournamentsWindows open the tournament's windows without including
 * their controllers.
 */
#pragma once
#include "tournaments/league/i_tournaments_windows.h"

namespace tournaments {

// Opens the windows that come with a bundle.
class TournamentsWindows : public ITournamentsWindows {
 public:
  // False when the window did not open; the same goes for the other openers.
  bool OpenCalibration(ui::IWindowsManager& windows, Settings settings) override;
  bool ShowTutorial(ui::IWindowsManager& windows, Settings settings) override;
  bool ShowCalibrationFinished(ui::IWindowsManager& windows, Settings settings) override;
  bool ShowNextTime(ui::IWindowsManager& windows, Settings settings) override;
  bool ShowAwards(ui::IWindowsManager& windows, Settings settings,
                  const std::vector<std::string>& medals) override;
  bool OpenLeaderboards(ui::IWindowsManager& windows, Settings settings, bool isModal) override;
  // Null when no leaderboard is open.
  ILeaderboardsView* BackToLeaderboards(ui::IWindowsManager& windows) override;
};

}  // namespace tournaments
