/*
 * Answers the game's questions about the statistics and opens them. The two flags are set by the
 * constructor and only read afterwards; the win screen's card hides its way to the statistics
 * where IsSilent() is true.
 */
#pragma once
#include "stats/game/i_stats_wrapper.h"
#include "stats/game/stats_app_state_sender.h"

namespace stats {

// The statistics' place in the game.
class SudokuStatsWrapper : public IStatsWrapper {
 public:
  SudokuStatsWrapper(bool isSilent, bool isTrendEnabled, StatsAppStateSender& sender)
      : _isSilent(isSilent), _isTrendEnabled(isTrendEnabled), _sender(sender) {}

  bool IsStatsModuleEnabled() const override { return true; }
  bool IsSilent() const override { return _isSilent; }
  bool IsTrendEnabled() const override { return _isTrendEnabled; }
  void OpenStatsScreen(OpenStatsSource source) override;
  std::string TellTrend() const override;

 private:
  bool _isSilent, _isTrendEnabled;
  // Not owned: the sender must live for as long as this wrapper uses it.
  StatsAppStateSender& _sender;
};

}  // namespace stats
