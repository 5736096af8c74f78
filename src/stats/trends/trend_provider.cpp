/*
 * Runs what the trend rules have in common: events are filtered by the settings and handed to the
 * rule, and the sentence it makes is kept until the next game starts. Some rules fill _trend while
 * events arrive, others when they are asked; both end in Say, which picks the localized text and
 * fills it. Totals are cached across rules, so Forget has to be called once a game has ended,
 * before they are read again.
 */
#include "stats/trends/trend_provider.h"

#include "ui/localization/localization_extension.h"

namespace stats {

using engine::DateTime;
using puzzle::GameType;

TrendStatistics::Data TrendStatistics::Get(const TrendRawData& level) {
  const Kind kind{level.GameType, level.GameMode, level.Difficulty};
  const auto known = _ofAllTime.find(kind);
  if (known != _ofAllTime.end()) return known->second;
  // The entry is made before the type is looked at, so a type without statistics is remembered as
  // empty until Forget.
  Data& data = _ofAllTime[kind];
  if (level.GameType == GameType::Default)
    data = _provider.GetTotals(level.GameMode, level.Difficulty);
  if (level.GameType == GameType::DailyChallenge) data = _provider.GetDcTotals(level.GameMode);
  return data;
}

TrendStatistics::Data TrendStatistics::Get(const TrendRawData& level, Date from, Date to) {
  if (level.GameType == GameType::Default)
    return _provider.GetStatistics(level.GameMode, level.Difficulty, from, to);
  if (level.GameType == GameType::DailyChallenge)
    return _provider.GetDcStatistics(level.GameMode, from, to);
  return std::nullopt;
}

TrendProvider::TrendProvider(const Services& services, const Names& names)
    : _services(services), _names(names) {
  const auto& configs = services.Settings.TrendProviderConfigs;
  const auto config = configs.find(names.Type);
  if (config == configs.end())
    throw std::invalid_argument("[Trends] " + engine::EnumName(names.Type) +
                                "TrendProvider: Config must be not null!");
  // Points into the settings, so they must outlive this provider and keep the entry in place.
  _configs = &config->second;
}

void TrendProvider::OnEvent(const TrendRawData& event) {
  // Comes before the look at the settings, so an old sentence goes even if the new game is of a
  // type or mode that is not counted.
  if (event.DataType == TrendDataType::StartGame) return _trend.reset();
  const GameTypeConfig* config = ConfigOf(event.GameType);
  if (config && std::ranges::find(config->ExcludedGameModes, event.GameMode) ==
                    config->ExcludedGameModes.end())
    OnGameEvent(event);
}

std::optional<TrendDataModel> TrendProvider::TryGetCurrentTrend(const TrendRawData& level) {
  // Must come before OnAsked, since GetDataKey relies on the type having a config.
  if (!ConfigOf(level.GameType)) return std::nullopt;
  OnAsked(level);
  return _trend;
}

void TrendProvider::ClearData() {
  _services.Data.Delete(Key());
  for (const GameTypeConfig& config : *_configs)
    for (const auto mode : engine::EnumValues<puzzle::GameMode>())
      for (const auto difficulty : engine::EnumValues<puzzle::LevelDifficulty>()) {
        const TrendRawData level{TrendDataType::None, config.GameType, mode, difficulty, false};
        _services.Data.Delete(GetDataKey(level));
        for (const std::string& key : OtherKeys(level)) _services.Data.Delete(key);
      }
}

void TrendProvider::Say(const TrendRawData& level, TrendParameter parameter,
                        std::vector<engine::TextValue> values) {
  // Replayed games are counted by the rules but leave no sentence behind.
  if (level.Past) return;
  const auto& texts = _services.Localization;
  values.emplace_back(
      ui::LocalizationExtension::GetTrendLocalizedDifficulty(texts, level.Difficulty));

  // A sentence may have a form for daily challenges, which count all difficulties as one, and a
  // form for a single one.
  std::string key = _names.LocalizationKey;
  // The endings add up: a daily challenge with parameter 1 tries "_dc" and then "_dc_1", or plain
  // "_1" if there is no "_dc" text.
  const auto prefer = [&](const char* ending) {
    if (!texts.GetValueByKey(key + ending).empty()) key += ending;
  };
  if (level.GameType == GameType::DailyChallenge) prefer("_dc");
  if (parameter == TrendParameter(1)) prefer("_1");

  const std::string text = ui::LocalizationExtension::GetLocalization(texts, key);
  Say(texts.NumberFormatter.Fill(text, values), std::move(parameter));
}

const GameTypeConfig* TrendProvider::ConfigOf(GameType type) const {
  const auto config = std::ranges::find(*_configs, type, &GameTypeConfig::GameType);
  return config == _configs->end() ? nullptr : &*config;
}

std::string TrendProvider::GetDataKey(const TrendRawData& level) const {
  std::string key = _names.Key;
  // Not checked for null: callers must have made sure that the type is configured, as OnEvent and
  // TryGetCurrentTrend do.
  const GameTypeConfig* config = ConfigOf(level.GameType);
  if (config->UseGameModeSeparately) key += "_" + engine::EnumName(level.GameMode);
  if (config->UseDifficultySeparately) key += "_" + engine::EnumName(level.Difficulty);
  return key;
}

DateTime TrendProvider::DayOf(const TrendRawData& event) const {
  return {event.Past.value_or(_services.Dates.Now()).Date().Ticks};
}

DateTime TrendProvider::StoredDay(const std::string& key) const {
  // The day as it was written, "2026-12-22T...": an offset behind it must not turn it into another.
  const auto text = Stored<std::string>(key);
  // Skips a leading quote. For empty text the search gives npos, and substr would throw without
  // the min.
  const auto begin = std::min(text.find_first_not_of('"'), text.size());
  return DateTime::Parse(std::string_view(text).substr(begin, 10)).value_or(DateTime());
}

}  // namespace stats
