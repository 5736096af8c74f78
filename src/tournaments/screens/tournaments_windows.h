#pragma once
#include "tournaments/league/tournaments_windows.h"

namespace tournaments {

// Opens those that come with the tournament's bundle.
class TournamentsWindows : public ITournamentsWindows {
 public:
  bool OpenLeaderboards(ui::IWindowsManager& windows, Settings settings, bool isModal) override;
  ILeaderboardsView* BackToLeaderboards(ui::IWindowsManager& windows) override;
};

}  // namespace tournaments
