#pragma once
#include "tournaments/league/tournaments_windows.h"

namespace tournaments {

// Opens the windows that come with a bundle.
class TournamentsWindows : public ITournamentsWindows {
 public:
  bool OpenCalibration(ui::IWindowsManager& windows, Settings settings) override;
  bool ShowTutorial(ui::IWindowsManager& windows, Settings settings) override;
  bool ShowCalibrationFinished(ui::IWindowsManager& windows, Settings settings) override;
  bool ShowNextTime(ui::IWindowsManager& windows, Settings settings) override;
  bool ShowAwards(ui::IWindowsManager& windows, Settings settings,
                  const std::vector<std::string>& medals) override;
};

}  // namespace tournaments
