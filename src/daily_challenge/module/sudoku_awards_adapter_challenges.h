/*
 * Declares the adapter through which the awards see the months of the daily challenges; it holds
 * references and no progress of its own.
 */
#pragma once
#include "awards/contract/awards_adapters.h"
#include "daily_challenge/content/daily_challenge_resource_manager.h"
#include "daily_challenge/module/sudoku_dc_app_state_sender.h"
#include "puzzle/save/db_provider.h"

namespace daily_challenge {

// Every month has a cup among the awards.
class SudokuAwardsAdapterChallenges : public engine::Trackable,
                                      public awards::IAwardsAdapterChallenges {
 public:
  SudokuAwardsAdapterChallenges(const DailyChallengeDataController& progress,
                                DailyChallengeResourceManager& content,
                                SudokuDcAppStateSender& sender, puzzle::DbProvider& db);

  std::vector<MonthProgress> Migrate() override;
  void ReadyToListen() override;
  std::string GetCupAssetIdForMonth(const engine::DateTime& month) const override;
  bool UseProgressBarForCups() const override;
  int GetStarsProgressBarValue(int days, int daysInMonth) const override;
  bool OpenCalendar(int year, int month) override;

 private:
  // Both ways to tell progress, the replay and the sender's event, end here.
  void Tell(const engine::DateTime& month, int completedDays);

  const DailyChallengeDataController& _progress;
  // Const, although the constructor takes it as mutable: that is needed once, to subscribe to its
  // updates.
  const DailyChallengeResourceManager& _content;
  // Asked in Migrate alone, which returns no months while the database is not initialised.
  puzzle::DbProvider& _db;
};

}  // namespace daily_challenge
