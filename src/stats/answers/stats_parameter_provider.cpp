/*
 * Turns the figures of an ExportStatsItem into texts. Each kind of figure is one row of a constant
 * table, with a function that reads it and flags that choose its wording. GetProgress compares two
 * items, and both descriptions pick a sentence from its result, or one of all time where nothing
 * can be compared. StatsTexts writes times, percents and dates for this and for other callers.
 * Nothing here keeps state.
 */
#include "stats/answers/stats_parameter_provider.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "ui/localization/localized.h"

namespace stats {

using Item = ExportStatsItem;
using ui::Localized;

namespace {

using Value = std::optional<double>;

// Only where games were finished, or won.
Value AfterFinish(const Item& item, Value value) {
  // Without a finished game the figure is missing rather than 0, which HasPairData can tell apart.
  return item.HasFinishedGames() ? value : std::nullopt;
}
Value AfterWin(const Item& item, Value value) { return item.HasWonGames() ? value : std::nullopt; }

// Places 1 to 5 count: {2, 9, 5} gives 2. Results without a top place give 0, and no results at
// all give nothing.
Value TopPlaces(const Item& item) {
  if (item.TournamentsPositions.empty()) return std::nullopt;
  return std::ranges::count_if(item.TournamentsPositions, [](int place) { return place < 6; });
}

constexpr auto Int = ParameterValueType::Int;
constexpr auto Percent = ParameterValueType::Percent;
constexpr auto Time = ParameterValueType::Time;

// In the order of StatsItemType. The flags: a page of its own, stacked, more is better, absolute.
const std::array<StatsParameterProvider, 17> Providers{{
    {StatsItemType::GamesStarted, Int, "games_started", true, true, true, false,
     [](const Item& i) -> Value { return i.GamesStarted ? Value(i.GamesStarted) : std::nullopt; }},
    {StatsItemType::GamesWon, Int, "games_won", true, true, true, false,
     [](const Item& i) { return AfterFinish(i, i.GamesWon); }},
    {StatsItemType::WinRate, Percent, "win_rate", true, false, true, false,
     [](const Item& i) { return AfterFinish(i, i.WinRate); }},
    {StatsItemType::BestTime, Time, "best_time", true, false, false, false,
     [](const Item& i) { return AfterWin(i, i.BestTimeMs); }},
    {StatsItemType::AverageTime, Time, "avg_time", true, false, false, false,
     [](const Item& i) { return AfterWin(i, i.AverageTimeMs); }},
    {StatsItemType::BestScore, Int, "best_score", true, false, true, false,
     [](const Item& i) { return AfterWin(i, i.BestScore); }},
    {StatsItemType::AverageScore, Int, "avg_score", true, false, true, false,
     [](const Item& i) { return AfterWin(i, i.AverageScore); }},
    {StatsItemType::CurrentWinStreak, Int, "curr_win_streak", false, false, true, true,
     [](const Item& i) -> Value { return i.WinStreak; }},
    {StatsItemType::BestWinStreak, Int, "best_win_streak", false, false, true, true,
     [](const Item& i) -> Value { return i.BestWinStreak; }},
    {StatsItemType::DcCupsEarned, Int, "dc_cups", false, false, true, true,
     [](const Item& i) -> Value { return i.DcCupsEarned; }},
    {StatsItemType::EventsAwardsEarned, Int, "event_awards", false, false, true, true,
     [](const Item& i) -> Value { return i.EventAwardsEarned; }},
    {StatsItemType::ParticipatedEvents, Int, "event_participate", false, false, true, true,
     [](const Item& i) -> Value { return i.ParticipatedEvents; }},
    {StatsItemType::Rating, Percent, "rating", true, false, false, true,
     [](const Item& i) -> Value { return i.Rating; }},
    {StatsItemType::GamesWonNoMistake, Int, "games_won_no_mistake", true, true, true, false,
     [](const Item& i) { return AfterFinish(i, i.GamesWonNoMistake); }},
    {StatsItemType::BestWinStreakNoMistake, Int, "best_win_streak_no_mistake", false, false, true,
     true, [](const Item& i) -> Value { return i.BestWinStreakNoMistake; }},
    {StatsItemType::ParticipatedTournaments, Int, "tournament_participate", false, false, true,
     true, [](const Item& i) -> Value { return i.ParticipatedTournaments; }},
    {StatsItemType::TournamentsTop5, Int, "tournament_top_5", false, false, true, true, TopPlaces},
}};

// These have a word for none and for one.
bool IsCounted(StatsItemType type) {
  using enum StatsItemType;
  // These types also get no comparison, by their flag in the table, so their texts come from
  // GetAllTimeDescription.
  return type == DcCupsEarned || type == EventsAwardsEarned || type == ParticipatedEvents ||
         type == ParticipatedTournaments || type == TournamentsTop5;
}

}  // namespace

// The number of the type is the index, so a new type needs its row at the same position and a
// larger array. A number past the end makes at throw.
const StatsParameterProvider& StatsParameterProvider::Of(StatsItemType type) {
  return Providers.at(static_cast<std::size_t>(type));
}

// Values -----------------------------------------------------------------------------------------

std::string StatsParameterProvider::GetTextValue(double value) const {
  // Each type has its unit: a share of 0.6667 becomes 66.67 percent, 232,900 ms become 232 s, and
  // a plain number loses its fraction.
  if (ValueType == Percent) return StatsTexts::GetPercentLocalized(value * 100);
  if (ValueType == Time) return StatsTexts::GetTimeLocalized(static_cast<int>(value / 1000));
  return Localized(static_cast<int>(value));
}
std::string StatsParameterProvider::GetTextValue(const Item& item) const {
  return GetTextValue(GetValue(item));
}

std::string StatsParameterProvider::GetUnit(const Item& item) const {
  // The flag marks the figures that count games, and so "games" stands beside them alone. A
  // missing figure reads as 0 and takes the plural.
  if (!HasMultiSelectableGraph) return "";
  return Localized(GetValue(item) == 1 ? "stats_units_games_1" : "stats_units_games");
}

StatsProgress StatsParameterProvider::GetProgress(const Item& current, const Item& previous) const {
  // The default result has the type "all", by which the descriptions know that there was nothing
  // to compare.
  if (current.IsAllTime || IsAbsoluteValue) return {};
  // As they are written: nobody is better by less than a second.
  const auto written = [&](const Item& item) {
    // Cuts 90,900 ms to 90,000, in line with GetTextValue. Otherwise two times that look the same
    // could be called faster or slower.
    return ValueType == Time ? std::floor(GetValue(item) / 1000) * 1000 : GetValue(item);
  };
  const double now = written(current), before = written(previous);
  // Has to come before the division below: two zeros would give 0 / 0. Equal values have the ratio
  // 1.
  if (now == before) return {ProgressType::eq, "", 1, now == 1};
  const double difference = now == 0 ? before : before == 0 ? now : std::abs(now - before);
  // A 0 means that there was nothing, so it is handled apart from the direction: for times, where
  // less is better, it would otherwise pass for the fastest. With both known, 90 s after 120 s is
  // not more, which matches IsMoreBetter being false, so it is better.
  const bool isBetter = now == 0 ? false : before == 0 || (now > before) == IsMoreBetter;
  // The values differ, so the larger one is not 0: 90 s and 120 s give 0.75. A difference of one
  // has its own words for plain numbers alone, not for a second or a percent.
  return {isBetter ? ProgressType::up : ProgressType::down, GetTextValue(difference),
          static_cast<float>(std::min(now, before) / std::max(now, before)),
          ValueType == Int && difference == 1};
}

// Sentences --------------------------------------------------------------------------------------

std::string StatsParameterProvider::TextOf(const std::string& ending) const {
  // Key "games_won" with "_desc_up_1" gives "stats_metrics_games_won_desc_up_1". The endings are
  // put together in the methods below, so a new row needs texts for those that it can reach.
  return "stats_metrics_" + std::string(Key) + ending;
}
std::string StatsParameterProvider::GetTitle() const { return Localized(TextOf("_title")); }

std::string StatsParameterProvider::GetAllTimeDescription(const Item& item) const {
  const double value = GetValue(item);
  if (IsCounted(ItemType) && value == 0) return Localized(TextOf("_desc_zero"));
  // The figures that count games have a word for one but none for zero, so 0 games won takes the
  // common sentence with its number.
  const bool hasWordForOne = IsCounted(ItemType) || HasMultiSelectableGraph;
  if (hasWordForOne && value == 1) return Localized(TextOf("_desc_all_1"));
  return Localized(TextOf("_desc_all"), GetTextValue(value));
}

std::string StatsParameterProvider::GetDescription(const Item& current, const Item& previous,
                                                   int days) const {
  const StatsProgress progress = GetProgress(current, previous);
  // Tested first, since a negative number of days has no place in a sentence about a period.
  if (days < 0 || progress.Type == ProgressType::all) return GetAllTimeDescription(current);
  if (progress.Type == ProgressType::eq) return Localized(TextOf("_desc_eq"), days);
  const std::string ending = progress.Type == ProgressType::up ? "_desc_up" : "_desc_down";
  // The text for one says the number itself, so the days are its first value and not its second.
  if (progress.IsOne) return Localized(TextOf(ending + "_1"), days);
  return Localized(TextOf(ending), progress.Text, days);
}

std::string StatsParameterProvider::GetShortDescription(const Item& current, const Item& previous,
                                                        int days) const {
  const StatsProgress progress = GetProgress(current, previous);
  if (days < 0 || progress.Type == ProgressType::all) return GetAllTimeDescription(current);
  const bool isUp = progress.Type == ProgressType::up;
  // Times are asked first, then counts of games; a win rate or a score ends at "higher" or
  // "lower". For a time, "up" is the shorter one and therefore "faster".
  const char* way = ValueType == Time         ? (isUp ? "faster" : "slower")
                    : HasMultiSelectableGraph ? (isUp ? "more" : "fewer")
                                              : (isUp ? "higher" : "lower");
  return Localized(progress.Type == ProgressType::eq ? "stats_progress_same"
                                                     : "stats_progress_" + std::string(way),
                   days);
}

// Texts ------------------------------------------------------------------------------------------

std::string StatsTexts::GetTimeLocalized(int seconds) {
  const int minutes = seconds / 60;
  // The hour decides the mask: 232 s give 3 and 52, while 3,725 s give 1, 2 and 5.
  if (seconds < 3600) return Localized("stats_mask_time_min", minutes, seconds % 60);
  return Localized("stats_mask_time_hours", minutes / 60, minutes % 60, seconds % 60);
}

std::string StatsTexts::GetPercentString(double percent) {
  // Keeps two decimals: 66.6667 becomes 66.67.
  return Localized(std::round(percent * 100) / 100);
}
std::string StatsTexts::GetPercentLocalized(double percent) {
  return Localized("stats_mask_percents", GetPercentString(percent));
}

std::string StatsTexts::GetPeriodLocalized(const engine::DateTime& from,
                                           const engine::DateTime& to) {
  const auto month = [](const engine::DateTime& day) {
    return Localized("stats_month_3l_" + std::to_string(day.Month()));
  };
  if (from == to) return Localized("stats_mask_day", to.Day(), month(to));
  // The year is compared too, or December of one year to December of the next would look like days
  // of a single month.
  if (from.Year() == to.Year() && from.Month() == to.Month())
    return Localized("stats_mask_period_days", from.Day(), to.Day(), month(to));
  return Localized("stats_mask_period_day_month", from.Day(), month(from), to.Day(), month(to));
}
std::string StatsTexts::GetYearsLocalized(int from, int to) {
  // The years go in as texts, so that they are not written like amounts, with a sign between the
  // thousands.
  return Localized("stats_mask_period_years", std::to_string(from), std::to_string(to));
}
std::string StatsTexts::GetDayOfWeekLocalized(const engine::DateTime& day, int letters) {
  static constexpr const char* Names[] = {"sunday",   "monday", "tuesday", "wednesday",
                                          "thursday", "friday", "saturday"};
  // The index starts with Sunday at 0, so the order of the names must stay. Monday in three
  // letters asks for "stats_week_3l_monday".
  return Localized("stats_week_" + std::to_string(letters) + "l_" + Names[day.DayOfWeek()]);
}

}  // namespace stats
