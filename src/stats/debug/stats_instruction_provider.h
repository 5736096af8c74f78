#pragma once
#include "stats/debug/screen_caster.h"
#include "stats/record/stats_manager.h"
#include "ui/windows/i_windows_manager.h"

namespace stats {

// The list of all sentences about a win, where there is one.
class StatsInstructionProvider : public IInstructionProvider {
 public:
  StatsInstructionProvider(const StatsManager& manager, ui::IWindowsManager& windows)
      : _manager(manager), _windows(windows) {}
  std::vector<IterationDescription> GetInstructions() const override;

 private:
  const StatsManager& _manager;
  ui::IWindowsManager& _windows;
};

}  // namespace stats
