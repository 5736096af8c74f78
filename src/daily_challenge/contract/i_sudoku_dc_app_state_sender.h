#pragma once
#include "daily_challenge/contract/dc_level_info.h"

namespace daily_challenge {

// Where the game reports how the level of a day goes; progress is 0 to 1. This class itself tells
// nobody: there are no daily challenges.
class ISudokuDcAppStateSender {
 public:
  virtual ~ISudokuDcAppStateSender() = default;

  // The level that is gone on with, as it is named in reports.
  virtual void SetGameId(const std::string& /*gameId*/) {}
  virtual void OnLevelStarted(const engine::DateTime& /*date*/, float /*progress*/,
                              PlayClickSource) {}
  virtual void OnLevelProgressChanged(const engine::DateTime& /*date*/, float /*progress*/) {}
  virtual void OnLevelCompleted(const engine::DateTime& /*date*/, float /*progress*/) {}
  // Whether the month of a day lacks only this one.
  virtual bool WouldCompleteMonth(const engine::DateTime& /*date*/) const { return false; }
  virtual void OnLevelFailed(const engine::DateTime& /*date*/, float /*progress*/) {}
};

}  // namespace daily_challenge
