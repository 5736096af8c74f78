#pragma once
#include <functional>
#include <utility>
#include <vector>

#include "core/storage/data_provider.h"
#include "daily_challenge/progress/daily_challenge_settings.h"
#include "engine/base/date_time.h"
#include "engine/base/event.h"
#include "engine/base/ordered_map.h"
#include "puzzle/save/game_reader.h"

namespace daily_challenge {

// What was played of a month.
struct DailyChallengeMonthData {
  std::string Key;
  bool IsAwardReceived = false;   // its cup has been shown to the player
  bool IsCompletedMonth = false;  // and remains so
  // Each day's progress: 0 not played, then the share of correct cells, 1 solved.
  std::vector<float> _days;
  int Count = 0;  // of the days, for others that read the record

  int CompletedDays() const;
  bool IsPlayed() const;

  using Described =
      engine::Fields<&DailyChallengeMonthData::Key, &DailyChallengeMonthData::IsAwardReceived,
                     &DailyChallengeMonthData::IsCompletedMonth, &DailyChallengeMonthData::_days,
                     &DailyChallengeMonthData::Count>;
};

// What is known of the player's own play. Times are DateTime's binary texts.
struct DailyChallengeCommonData {
  std::string InstallDateRaw;  // when this record was made
  std::string FirstMonthRaw;   // any time in the first month of the calendar
  bool IsTutorialShown = false;
  engine::OrderedMap<std::string, DailyChallengeMonthData> Months;  // by their keys

  using Described =
      engine::Fields<&DailyChallengeCommonData::InstallDateRaw,
                     &DailyChallengeCommonData::FirstMonthRaw,
                     &DailyChallengeCommonData::IsTutorialShown, &DailyChallengeCommonData::Months>;
};

// Keeps the record of the daily challenges. A solved day stays solved whatever becomes of the
// clock.
class DailyChallengeDataController : public puzzle::IGameReader {
 public:
  DailyChallengeDataController(const DailyChallengeSettings& settings,
                               core::IDataProvider& provider);

  // These come in this order. The first one comes once for a month, with the day that was its last.
  engine::Event<const engine::DateTime&> CompletedMonth;
  engine::Event<const engine::DateTime&, float> LevelComplete;  // with every change of a day
  engine::Event<const engine::DateTime&> ProgressChanged;       // the same
  engine::Event<const engine::DateTime&> UpdateAwardState;      // a month's cup was shown

  const char* Name() const override { return "calendar"; }
  bool HasCounted() const override { return _hasCounted; }
  void Take(const std::vector<puzzle::GameRecord>& games, bool isNow) override;
  // Which level a day had, where that is known. Places a day apart have the same midnight, so a win
  // may have been stored for another day than the one it was for.
  std::function<bool(const puzzle::GameRecord& game)> IsLevelOfDay;

  // The first month that the calendar offers.
  engine::DateTime FirstMonthData() const;
  bool IsTutorialShown() const { return _data.IsTutorialShown; }
  void SetTutorialShown();

  // Joins the record of an earlier edition, before the game is told of its days: those that were
  // begun here keep what they have, and months that are full only now have had their cup.
  void SetCommonDailyChallengeDataAfterMigration(const DailyChallengeCommonData& data);

  // The record of a day's month; made when there is none.
  DailyChallengeMonthData GetProgressForMonth(const engine::DateTime& monthDate);
  float GetProgressForDay(const engine::DateTime& day);

  // Whether this day is all that its month lacks.
  bool WouldCompleteMonth(const engine::DateTime& day) const;

  // These make no record: without one there is nothing to change, or to count.
  void UpdateProgressForDay(const engine::DateTime& date, float progress);
  void UpdateAwardStateForMonth(const engine::DateTime& date, bool isReceived);
  int GetCompletedDaysForMonth(const engine::DateTime& month);

  int GetAvailableDays() const;  // that have come and are yet to be solved
  int GetCompletedCupsCount() const;
  // Months by their first days, in the order in which they were first seen.
  std::vector<engine::DateTime> GetCompletedMonthsDates() const;
  std::vector<std::pair<engine::DateTime, int>> GetAllMonthProgress() const;  // with solved days

  // How many of its three stars a month has: for so many solved days, and for all.
  static constexpr int Star1Progress = 5, Star2Progress = 15;
  static int GetStarsProgressBarValue(int days, int daysInMonth);
  static bool IsStarEarnedBy(int days, int daysInMonth);  // by the last one of them

 private:
  void BeginCalendar();
  bool IsOfCalendar(const std::string& key, const DailyChallengeMonthData& month) const;
  void SetFirstMonth(const engine::DateTime& date);
  DailyChallengeMonthData* FindMonth(const engine::DateTime& date);
  void Restore(const puzzle::GameRecord& game);
  void Join(const engine::DateTime& date, const DailyChallengeMonthData& other);
  bool SetDay(DailyChallengeMonthData& month, const engine::DateTime& date, float progress);
  void SaveData();

  const DailyChallengeSettings& _settings;
  core::IDataProvider& _provider;
  DailyChallengeCommonData _data;
  bool _hasCounted = false;
};

}  // namespace daily_challenge
