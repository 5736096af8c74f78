#pragma once
#include <string>

namespace stats {

// From where the statistics are opened.
enum class OpenStatsSource { start_screen, win_screen, dc, whats_new_popup };

// The player's detailed statistics, which take the place of the game's own page. This class itself
// has none.
class IStatsWrapper {
 public:
  virtual ~IStatsWrapper() = default;
  virtual bool IsStatsModuleEnabled() const { return false; }
  virtual bool IsSilent() const { return false; }  // they are collected, and not shown
  virtual bool IsTrendEnabled() const { return false; }
  virtual void OpenStatsScreen(OpenStatsSource) {}
  // What was special about the last win, with tags; empty when there is nothing to say. Whoever
  // asks for it shows it.
  virtual std::string TellTrend() const { return {}; }
};

}  // namespace stats
