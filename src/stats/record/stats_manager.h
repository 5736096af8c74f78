#pragma once
#include "core/storage/data_provider.h"
#include "engine/base/flags.h"
#include "services/config/config_controller.h"
#include "stats/collector/stats_collector.h"
#include "stats/record/client_events.h"
#include "stats/record/stats_data.h"
#include "stats/record/stats_file.h"
#include "stats/record/stats_settings.h"

namespace stats {

// A sentence about a win, for those who look at all of them.
struct StatsTrendText {
  std::string Id, Plural, Text;
};

// The player's statistics: hears of every game, and keeps what there is to know of them. Everything
// is on the disk when a call returns.
class StatsManager : public engine::Trackable {
 public:
  // What it works with; all of it outlives it.
  struct InitializationData {
    services::ILumoAppController& AppController;
    core::IDataProvider& DataProvider;
    core::IWebRequestProvider& WebRequestProvider;
    services::IConfigController& ConfigController;
    const core::BaseServerLink* Server;  // of the collector; null: there is none
    StatsCollector& Collector;
  };
  StatsManager(const InitializationData& data, StatsSettings settings);

  // Tells what the history has. Whether the player has just played that, or it is only made up for:
  // then nobody compares it with others, or reports it. Until it is told to keep that, up to a
  // place in the history, nothing is written.
  void TakeGames(bool isNow, const std::function<void()>& tell);
  void Keep(std::int64_t place);
  std::optional<std::int64_t> HistoryPlace() const { return _place; }
  // False where there were no statistics, or damaged ones.
  bool HasCounted() const { return _hasCounted; }

  // A game has ended, and is not counted yet: what compares it with those before looks now.
  engine::Event<const ClientEventGameFinish&> GameFinishes;

  // False: it makes no sense, or was told before.
  bool GStatsGameStart(const ClientEventGameStart& game);
  bool GStatsGameFinish(const ClientEventGameFinish& game);
  bool GStatsCupEarned(const ClientEventChallengeCupEarned& cup);
  bool GStatsAwardEarned(const ClientEventEventAwardEarned& award);
  bool GStatsTournamentPositionEarned(const ClientEventTournamentPositionEarned& result);
  bool GStatsTournamentParticipated(const ClientEventTournamentParticipated& tournament);

  const StatsData& Data() const { return _data; }
  const StatsSettings& Settings() const { return _settings; }
  engine::DateTime FirstDay() const;
  // Then all time is told by years, otherwise by months.
  bool IsMoreThanTwelveMonths() const;

  bool IsTutorialShown() const { return _cache.IsTutorialShown; }
  int TutorialAmount() const { return _cache.TutorialAmount; }
  void IncreaseTutorialAmount();
  // Whether these kinds of games are offered.
  bool IsModeLiveOpsEnabled() const { return IsOn(_cache.ModeLiveOpsState); }
  bool IsModeTournamentsEnabled() const { return IsOn(_cache.ModeTournamentsState); }
  void SetModeLiveOps(bool isOn) { Set(_cache.ModeLiveOpsState, StateOf(isOn)); }
  void SetModeTournaments(bool isOn) { Set(_cache.ModeTournamentsState, StateOf(isOn)); }
  // Before that there is nothing to say of them.
  bool IsTournamentsHaveBeenShown() const { return _cache.TournamentsHaveBeenShown; }
  void SetTournamentsHaveBeenShown() { Set(_cache.TournamentsHaveBeenShown, true); }

  StatsTrend LastTrend() const { return _cache.LastTrend; }
  void SetLastTrend(StatsTrend trend) { _cache.LastTrend = trend; }  // stored with the game

  // Nothing but where somebody sets it, as developers do.
  std::vector<StatsTrendText> GetTrendsForScreenCast() const {
    return TrendsForScreenCast ? TrendsForScreenCast() : std::vector<StatsTrendText>();
  }
  std::function<std::vector<StatsTrendText>()> TrendsForScreenCast;

  // All of it begins anew.
  void Forget();
  // The same for games and cups, which are to be told once more; it is kept with them.
  void ForgetGames();

 private:
  static bool IsOn(StatsOptionState state) {
    return engine::HasFlag(state, StatsOptionState::Enabled);
  }
  static StatsOptionState StateOf(bool isOn) {
    return isOn ? StatsOptionState::On : StatsOptionState::Checked;
  }
  template <class T>
  void Set(T& cached, T value) {
    if (std::exchange(cached, value) != value) SaveCache();
  }
  int ResetMarker() const;
  void LoadCache();
  void SaveCache();
  bool Reset();
  void LoadData(bool isReset);
  void BeginData(std::optional<std::int64_t> place);
  void Save();
  void Report(EventName event, engine::Json::Object payload, const engine::DateTime& time);
  void OnSessionStateChanged(services::LumoSessionState state);
  // The first year in which there is a game counts, whatever the clock shows later.
  void ApplyFirstDay(const engine::DateTime& day);

  InitializationData _services;
  StatsSettings _settings;
  StatsSerializationFileStatsDataProvider _file;
  StatsCache _cache;
  StatsData _data;
  std::optional<std::int64_t> _place;
  bool _hasCounted = true;
  bool _isAhead = false;  // of what may be kept
  bool _isPast = false;   // what it is being told
};

}  // namespace stats
