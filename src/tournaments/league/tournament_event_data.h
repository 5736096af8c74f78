#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/storage/data_provider.h"

namespace tournaments {

struct SimpleKeyValue {
  std::string Key, Value;
  using Described = engine::Fields<&SimpleKeyValue::Key, &SimpleKeyValue::Value>;
};

// What is kept of a tournament, beside what the service says. Lists have an entry for each
// leaderboard.
struct TournamentsEventProgress {
  static constexpr int NotSeen = -1;

  std::vector<int> SeenPlayerRanks, SeenPlayerScores;  // when the player last looked
  bool VisitedTournamentScreen = false;
  bool VisitedLeaderboards = false;
  int InitialGamesToCalibrate = 0;
  int PendingScore = 0;  // of games that the leaderboards do not have yet
  bool CalibrationEventSend = false, NewTournamentEventSend = false, FinishEventSend = false;
  std::vector<SimpleKeyValue> CustomValues;

  using Described = engine::Fields<
      &TournamentsEventProgress::SeenPlayerRanks, &TournamentsEventProgress::SeenPlayerScores,
      &TournamentsEventProgress::VisitedTournamentScreen,
      &TournamentsEventProgress::VisitedLeaderboards,
      &TournamentsEventProgress::InitialGamesToCalibrate, &TournamentsEventProgress::PendingScore,
      &TournamentsEventProgress::CalibrationEventSend,
      &TournamentsEventProgress::NewTournamentEventSend, &TournamentsEventProgress::FinishEventSend,
      &TournamentsEventProgress::CustomValues>;
};

// The records of all tournaments, by their ids.
class TournamentsProgressCollection {
 public:
  explicit TournamentsProgressCollection(core::IDataProvider& data) : _data(data) {}

  std::optional<TournamentsEventProgress> GetProgress(const std::string& id) const;
  void SetProgress(const std::string& id, const TournamentsEventProgress& progress);
  bool DeleteProgress(const std::string& id);  // false when there is none

 private:
  struct TournamentsDataIds {
    std::vector<std::string> ids;  // the keys in use
    using Described = engine::Fields<&TournamentsDataIds::ids>;
  };
  static constexpr const char* IdsKey = "TournamentsProgressIdsKey";
  static std::string GetKey(const std::string& id) {
    return "TournamentsEventProgressTournamentsProgress_" + id;
  }
  core::IDataProvider& _data;
};

// The record of one tournament. What changes is written at once.
class TournamentEventData {
 public:
  TournamentEventData(std::string id, core::IDataProvider& data);

  const TournamentsEventProgress& Progress() const { return _progress; }
  template <class T>
  void Set(T TournamentsEventProgress::*member, T value) {
    if (_progress.*member == value) return;
    _progress.*member = std::move(value);
    Save();
  }
  void Delete() { _all.DeleteProgress(_id); }

  bool VisitedTournamentScreen() const { return _progress.VisitedTournamentScreen; }
  void SetVisitedTournamentScreen() {
    Set(&TournamentsEventProgress::VisitedTournamentScreen, true);
  }
  // There is a place for each of so many leaderboards from then on.
  bool VisitedLeaderboards() const { return _progress.VisitedLeaderboards; }
  void SetVisitedLeaderboards(int count);
  void SetSeen(int leaderboard, int rank, int score);

  // These stay as long as the record.
  bool AchievementsApplied() const { return Find("RewardsApplied"); }
  void SetAchievementsApplied() { SetCustomValue("RewardsApplied", ""); }
  bool IsBannerShown() const { return Find("BannerShowed"); }
  void SetBannerShown() { SetCustomValue("BannerShowed", ""); }
  bool IsParticipant() const { return Find("IsParticipant"); }
  void SetParticipant() { SetCustomValue("IsParticipant", ""); }
  // The player is to be told when he has a place.
  bool NeedShowCalibration() const;
  void SetNeedShowCalibration(bool isNeeded) {
    SetCustomValue("NeedShowCalibration", isNeeded ? _id : "");
  }

 private:
  const SimpleKeyValue* Find(std::string_view key) const;
  void SetCustomValue(std::string_view key, const std::string& value);
  void Save() { _all.SetProgress(_id, _progress); }

  const std::string _id;
  TournamentsProgressCollection _all;
  TournamentsEventProgress _progress;
};

}  // namespace tournaments
