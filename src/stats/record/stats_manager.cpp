/*
 * Takes the events of the game, checks them, reports them to the collector and counts them into
 * one StatsData that is written to the file after each change. Starting up goes from the cache to
 * the collector, then to a possible reset and the loading of the statistics. Replaying the history
 * uses the same methods between TakeGames and Keep: meanwhile _isAhead holds back all writing, and
 * _isPast silences reports and comparisons. So the file never claims games beyond the place stored
 * with it.
 */
#include "stats/record/stats_manager.h"

#include <algorithm>

#include "engine/base/log.h"
#include "stats/collector/stats_analytics.h"
#include "stats/record/stats_records.h"
#include "stats/record/stats_time.h"

namespace stats {

using engine::DateTime;
using engine::Json;

namespace {

constexpr const char* Version = "1.2.3";

Json Number(std::int64_t value) { return {Json::Any(value)}; }
Json Text(std::string value) { return {Json::Any(std::move(value))}; }
// A missing value is still sent, as null, so that the event keeps its fields.
template <class Value>
Json NumberOrNull(const std::optional<Value>& value) {
  return value ? Number(*value) : Json();
}

// Whether an event makes sense; if not, it is reported.
class Check {
 public:
  explicit Check(EventName event) : _event(event) {}
  // Only the first failure is reported; later ones in the chain merely leave the result false.
  Check& Requires(bool isSound, const char* name, const std::string& value) {
    if (_isSound && !isSound)
      StatsAnalytics::ValidationError(engine::EnumName(_event), name, value);
    _isSound &= isSound;
    return *this;
  }
  Check& Requires(bool isSound, const char* name, int value) {
    return Requires(isSound, name, std::to_string(value));
  }
  explicit operator bool() const { return _isSound; }

 private:
  EventName _event;
  bool _isSound = true;
};

// Serves starts and finishes alike, as both have a kind and an event id. Only games of the kind
// Events need the id.
template <class Game>
Check CheckGame(EventName event, const Game& game) {
  const int type = static_cast<int>(game.GameType);
  return Check(event)
      .Requires(type >= 0, "game_type", type)
      .Requires(game.GameType != StatsGameType::Events || !game.EventId.empty(), "event_id",
                game.EventId);
}

// Files may name a day that no calendar has.
bool HasFirstDay(const StatsData& data) {
  // The year is tested before a date is made of it. Month and day must then come back unchanged,
  // which a day outside the calendar doesn't manage.
  if (data.FirstYear < 1970 || data.FirstYear > 3000) return false;
  const DateTime day = DateTime::FromParts(data.FirstYear, data.FirstMonth, data.FirstDay);
  return day.Month() == data.FirstMonth && day.Day() == data.FirstDay;
}

// Early files don't tell it.
DateTime FirstDayOf(const std::vector<StatsMemoryItem>& days) {
  // The list needn't be sorted. An empty one gives today.
  const auto first = std::ranges::min_element(days, {}, &StatsMemoryItem::StartSummaryDate);
  return first == days.end() ? StatsTime::Today() : DateTime::FromUnix(first->StartSummaryDate);
}

// False when the list has it already.
template <class T>
bool AddOnce(std::vector<T>& list, T value) {
  if (std::ranges::count(list, value) > 0) return false;
  list.push_back(std::move(value));
  return true;
}

}  // namespace

// Coming up --------------------------------------------------------------------------------------

StatsManager::StatsManager(const InitializationData& data, StatsSettings settings)
    : _services(data), _settings(std::move(settings)) {
  // The order counts: the collector is handed the cache, so that must be loaded; a reset compares
  // the cached marker and sends an event, so it needs both; and it must move the old file away
  // before the statistics are read.
  LoadCache();
  data.Collector.Initialize(
      {data.Server, data.WebRequestProvider, data.AppController, _cache, [this] { SaveCache(); }});
  LoadData(Reset());
  data.AppController.SessionStateChanged.Add<&StatsManager::OnSessionStateChanged>(this);
  data.Collector.SendEvents();
}

int StatsManager::ResetMarker() const {
  return _services.ConfigController.GetConfigValue("statistics_reset", 0);
}

void StatsManager::LoadCache() {
  core::IDataProvider& stored = _services.DataProvider;
  // When only this was lost, the statistics have been through the last reset.
  if (!stored.ReadRecord(StatsCache::Key, _cache) && _file.IsThere())
    _cache.ResetMarker = ResetMarker();
  // Only an undecided state takes the default from the settings. Once stored, it is On or Checked,
  // so what is chosen later survives the next start.
  const auto decide = [](StatsOptionState& state, bool isAvailable) {
    if (state == StatsOptionState::None) state = StateOf(isAvailable);
  };
  decide(_cache.ModeLiveOpsState, _settings.IsLiveOpsAvailable);
  decide(_cache.ModeTournamentsState, _settings.IsTournamentsAvailable);
  _cache.LastLaunchVersion = Version;
  SaveCache();
}

// A higher marker of the configuration makes all statistics begin anew. Where the old ones can't be
// moved away, the next start tries again.
bool StatsManager::Reset() {
  const int marker = ResetMarker();
  // The file is moved only when the marker is higher. With 2 cached and 3 configured it is moved
  // and 3 is stored; the next start finds 3 >= 3 and leaves the statistics alone. If moving fails,
  // the cached marker stays at 2.
  if (_cache.ResetMarker >= marker || !_file.MoveToBackup()) return false;
  _cache.ResetMarker = marker;
  _cache.LastTrend = StatsTrend::none;
  // Emptied before the reset is reported, so that its own event isn't thrown away with the old
  // ones.
  _cache.SendingEventsQueue.clear();
  SaveCache();
  StatsAnalytics::Reset(marker);
  _services.Collector.SendEvent(EventName::g_reset_stats, {{"reset_marker", Number(marker)}},
                                StatsTime::Now());
  return true;
}

void StatsManager::LoadData(bool isReset) {
  auto stored = _file.GetValue();
  if (!stored) {
    _hasCounted = isReset;
    // After a reset the old games must not come back, so counting begins where the history ends.
    // Without a usable file it begins at 0, and the whole history can be counted again.
    return BeginData(isReset ? std::nullopt : std::optional(std::int64_t{0}));
  }
  _data = std::move(stored->Data);
  _place = stored->Place;
  if (!HasFirstDay(_data)) {
    // Year 0 stands for no first day, which lets ApplyFirstDay take any date.
    _data.FirstYear = 0;
    ApplyFirstDay(FirstDayOf(_data.Data));
  }
  // Version 0 is raised below and saved, so that these sums are added once and not at every start.
  if (_data.Version != 0) return;
  // The first edition had its totals only in the difficulties.
  for (const StatsMemoryItem& item : _data.DataOverallSharedDifficult) {
    _data.DataCollapsed.GamesStarted += item.GamesStarted;
    _data.DataCollapsed.GamesFinished += item.GamesFinished;
    _data.DataCollapsed.GamesWon += item.GamesWon;
  }
  _data.Version = StatsData::DataVersion;
  Save();
}

// From a place in the history; without one, from where it ends now.
void StatsManager::BeginData(std::optional<std::int64_t> place) {
  _data = {};
  _place = place;
  // Must come before Save, which writes nothing while the data are ahead.
  _isAhead = false;
  _data.Version = StatsData::DataVersion;
  ApplyFirstDay(StatsTime::Today());
  Save();
}

void StatsManager::Save() {
  if (!_isAhead) _file.SetValue({_data, _place});
}

void StatsManager::SaveCache() {
  // Held back like the statistics, so that the two don't drift apart on the disk during a replay.
  if (!_isAhead) _services.DataProvider.SetValue(StatsCache::Key, _cache);
}

// On return only _isPast is taken back. _isAhead stays set until Keep names the place that these
// games reach; the game methods called by tell still change the data in memory.
void StatsManager::TakeGames(bool isNow, const std::function<void()>& tell) {
  _isAhead = true;
  _isPast = !isNow;
  engine::Guard("counting games", tell);
  _isPast = false;
}

void StatsManager::Keep(std::int64_t place) {
  // Nothing was told and the place is the same, so there is nothing to write. Statistics without a
  // place always differ here and get one.
  if (!_isAhead && _place == place) return;
  // Cleared first, or both saves below would do nothing.
  _isAhead = false;
  _place = place;
  Save();
  SaveCache();
}

void StatsManager::Report(EventName event, Json::Object payload, const DateTime& time) {
  if (!_isPast) _services.Collector.SendEvent(event, std::move(payload), time);
}

void StatsManager::Forget() {
  _services.Collector.SessionChangedBackend(false);  // what it sends is no longer in the queue
  _file.DeleteAll();
  _cache.SendingEventsQueue.clear();
  _cache.LastTrend = StatsTrend::none;
  SaveCache();
  // Without a place, what the history already has isn't counted again.
  BeginData(std::nullopt);
}

// Awards and tournaments stay because only games and cups are told again; without their lists they
// would be lost. Until Keep is called the file still has the old statistics, so stopping halfway
// loses nothing.
void StatsManager::ForgetGames() {
  StatsData all = std::exchange(_data, {});
  _isAhead = true;
  _data.Version = all.Version;
  _data.EarnedEventAwards = std::move(all.EarnedEventAwards);
  _data.StackableAwardEvents = std::move(all.StackableAwardEvents);
  // Carried over as a number, since the list can't give it: three stackable awards of one event
  // are three records but count as one.
  _data.DataCollapsed.EventsAwardsEarned = all.DataCollapsed.EventsAwardsEarned;
  _data.ParticipatedTournaments = std::move(all.ParticipatedTournaments);
  _data.EarnedTournamentPositions = std::move(all.EarnedTournamentPositions);
  // The exchange has set the year to 0, so today is taken. Games told from earlier years move it
  // back.
  ApplyFirstDay(StatsTime::Today());
}

void StatsManager::OnSessionStateChanged(services::LumoSessionState state) {
  using enum services::LumoSessionState;
  _services.Collector.SessionChangedBackend(state == started || state == merged);
}

// The first day ----------------------------------------------------------------------------------

void StatsManager::ApplyFirstDay(const DateTime& day) {
  // Only the year is compared. With 10 June 2024 kept, a game of 31 December 2023 replaces it, and
  // one of 5 January 2024 doesn't.
  if (_data.FirstYear != 0 && day.Year() >= _data.FirstYear) return;
  _data.FirstYear = day.Year();
  _data.FirstMonth = day.Month();
  _data.FirstDay = day.Day();
}

DateTime StatsManager::FirstDay() const {
  return DateTime::FromParts(_data.FirstYear, _data.FirstMonth, _data.FirstDay);
}

bool StatsManager::IsMoreThanTwelveMonths() const {
  // Exactly twelve months are not enough: on 19 May 2026 a first day of 19 May 2025 gives false,
  // and 18 May 2025 gives true.
  return StatsTime::Today().AddMonths(-12) > FirstDay();
}

void StatsManager::IncreaseTutorialAmount() {
  _cache.IsTutorialShown = true;
  ++_cache.TutorialAmount;
  SaveCache();
}

// Games ------------------------------------------------------------------------------------------

bool StatsManager::GStatsGameStart(const ClientEventGameStart& game) {
  // An unsound game leaves before anything has changed, so false means that neither counts nor
  // file were touched.
  if (!CheckGame(EventName::g_start_stats, game)) return false;
  Report(EventName::g_start_stats,
         {{"game_type", Number(static_cast<int>(game.GameType))},
          {"level_id", Text(game.LevelID)},
          {"difficulty", Number(game.Difficulty)},
          {"event_id", game.EventId.empty() ? Json() : Text(game.EventId)}},
         game.Timestamp);
  ApplyFirstDay(game.Timestamp);
  StatsRecords::CountStart(_data, game);
  Save();
  return true;
}

bool StatsManager::GStatsGameFinish(const ClientEventGameFinish& game) {
  // A game of the kind DC needs its date as well, and the result must lie between Win and Complete
  // in the order of the enumeration.
  const bool isSound = static_cast<bool>(
      CheckGame(EventName::g_finish_stats, game)
          .Requires(game.GameType != StatsGameType::DC || game.DcDate, "dc_date_unix_sec", "")
          .Requires(game.Result >= ResultType::Win && game.Result <= ResultType::Complete, "result",
                    engine::EnumName(game.Result)));
  if (!isSound) return false;
  std::optional<std::uint32_t> day;
  if (game.DcDate) day = StatsTime::ToUnixTimestampDate(*game.DcDate);
  Report(EventName::g_finish_stats,
         {{"game_type", Number(static_cast<int>(game.GameType))},
          {"result", Number(static_cast<int>(game.Result))},
          {"level_id", Text(game.LevelID)},
          {"difficulty", Number(game.Difficulty)},
          {"score", NumberOrNull(game.Score)},
          {"game_time_ms", NumberOrNull(game.GameTimeMs)},
          {"dc_date_unix_sec", NumberOrNull(day)},
          {"event_id", Text(game.EventId)},
          {"mistakes", Number(game.Mistakes)}},
         game.Timestamp);
  ApplyFirstDay(game.Timestamp);
  // Listeners must run before CountFinish, or a new best score would be compared with itself.
  // Games of the past are counted without them.
  if (!_isPast) GameFinishes.Raise(game);
  StatsRecords::CountFinish(_data, game,
                            std::ranges::count(_settings.StreakSources, game.GameType) > 0);
  Save();
  // A listener may have set the last trend, which SetLastTrend leaves unsaved.
  SaveCache();
  return true;
}

// What is won ------------------------------------------------------------------------------------

bool StatsManager::GStatsCupEarned(const ClientEventChallengeCupEarned& cup) {
  // The list is touched only when the checks have passed, so an unsound cup is reported and never
  // stored. A cup that is there already is turned down without a report.
  if (!Check(EventName::g_cup_earned_stats)
           .Requires(cup.Month >= 1 && cup.Month <= 12, "month", cup.Month)
           .Requires(cup.Year >= 1970 && cup.Year <= 3000, "year", cup.Year) ||
      !AddOnce(_data.EarnedDcCups, {cup.Year, cup.Month}))
    return false;
  ApplyFirstDay(cup.Timestamp);
  Report(EventName::g_cup_earned_stats, {{"year", Number(cup.Year)}, {"month", Number(cup.Month)}},
         cup.Timestamp);
  ++_data.DataCollapsed.DcCupsWon;
  // The time of the change, not that of the cup, which may be long ago in a replay.
  _data.DataCollapsed.ActualizeDateUnixSeconds = StatsTime::UtcNow();
  Save();
  return true;
}

bool StatsManager::GStatsAwardEarned(const ClientEventEventAwardEarned& award) {
  // The id of the award alone decides, whatever its event or type. Looked up before the push
  // below, which would make every award known.
  const bool isKnown = std::ranges::count(_data.EarnedEventAwards, award.AwardId,
                                          &StatsDataEarnedEventAwards::AwardId) > 0;
  if (!Check(EventName::g_award_earned_stats)
           .Requires(!award.AwardId.empty(), "award_id", award.AwardId)
           .Requires(!award.EventId.empty(), "event_id", award.EventId)
           .Requires(award.EventType >= 0, "event_type", award.EventType)
           .Requires(award.AwardType >= -1, "award_type", award.AwardType) ||
      isKnown)
    return false;
  _data.EarnedEventAwards.push_back({award.EventId, award.AwardType, award.AwardId});
  ApplyFirstDay(award.Timestamp);
  Report(EventName::g_award_earned_stats,
         {{"award_id", Text(award.AwardId)},
          {"event_id", Text(award.EventId)},
          {"event_type", Number(award.EventType)},
          {"award_type", Number(award.AwardType)},
          {"is_stackable", Number(award.IsStackable)}},
         award.Timestamp);
  // AddOnce is reached only by stackable awards and is true for the first of an event. Later ones
  // are still recorded, reported and saved, but don't raise the total.
  if (!award.IsStackable || AddOnce(_data.StackableAwardEvents, award.EventId)) {
    ++_data.DataCollapsed.EventsAwardsEarned;
    _data.DataCollapsed.ActualizeDateUnixSeconds = StatsTime::UtcNow();
  }
  Save();
  return true;
}

bool StatsManager::GStatsTournamentPositionEarned(
    const ClientEventTournamentPositionEarned& result) {
  // One position is kept for each tournament: the first that is told stands, and a later one is
  // refused even if it differs.
  const bool isKnown = std::ranges::count(_data.EarnedTournamentPositions, result.TournamentId,
                                          &StatsDataEarnedTournamentPosition::TournamentId) > 0;
  if (!Check(EventName::g_tournament_pos)
           .Requires(!result.TournamentId.empty(), "tournament_id", result.TournamentId)
           .Requires(result.Position >= 0, "position", result.Position) ||
      isKnown)
    return false;
  _data.EarnedTournamentPositions.push_back({result.TournamentId, result.Position});
  ApplyFirstDay(result.Timestamp);
  Report(EventName::g_tournament_pos,
         {{"tournament_id", Text(result.TournamentId)}, {"position", Number(result.Position)}},
         result.Timestamp);
  Save();
  return true;
}

bool StatsManager::GStatsTournamentParticipated(
    const ClientEventTournamentParticipated& tournament) {
  // Participation has no total beside it; the list itself is the record, and AddOnce keeps each
  // tournament in it once.
  if (!Check(EventName::g_tournament_participated)
           .Requires(!tournament.TournamentId.empty(), "tournament_id", "") ||
      !AddOnce(_data.ParticipatedTournaments, tournament.TournamentId))
    return false;
  ApplyFirstDay(tournament.Timestamp);
  Save();
  Report(EventName::g_tournament_participated, {{"tournament_id", Text(tournament.TournamentId)}},
         tournament.Timestamp);
  return true;
}

}  // namespace stats
