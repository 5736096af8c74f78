#pragma once
#include "core/storage/data_provider.h"
#include "puzzle/save/i_statistics_provider.h"
#include "stats/trends/date_provider.h"
#include "stats/trends/trends_settings.h"
#include "ui/localization/localization_controller.h"

namespace stats {

// The player's statistics of all levels that are counted alike. Several trends want to know the
// same of a win, which takes long when thousands were played, so it is read once.
class TrendStatistics {
 public:
  using Date = puzzle::IStatisticsProvider::Date;
  using Data = std::optional<puzzle::StatisticsData>;

  explicit TrendStatistics(puzzle::IStatisticsProvider& provider) : _provider(provider) {}
  void Forget() { _ofAllTime.clear(); }  // something was won or lost

  // Nothing for levels without statistics.
  Data Get(const TrendRawData& level);
  Data Get(const TrendRawData& level, Date from, Date to);

 private:
  using Kind = std::tuple<puzzle::GameType, puzzle::GameMode, puzzle::LevelDifficulty>;
  puzzle::IStatisticsProvider& _provider;
  std::map<Kind, Data> _ofAllTime;
};

// One kind of trend. It counts what happens in levels, and after a win it may have something to
// say: its rule overrides OnGameEvent or OnAsked, and calls Say there.
class TrendProvider {
 public:
  // What all rules work with.
  struct Services {
    core::IDataProvider& Data;
    TrendStatistics& Statistics;
    const ui::LocalizationController& Localization;
    const TrendsSettings& Settings;
    const DateProvider& Dates;
  };
  struct Names {
    TrendType Type;
    const char* AnalyticsId;
    const char* Key;              // under which its values are stored
    const char* LocalizationKey;  // of its sentence
  };
  // An error when there are no settings for this type.
  TrendProvider(const Services& services, const Names& names);
  virtual ~TrendProvider() = default;

  // Whether it may be shown after two wins in a row.
  virtual bool RepeatableTrend() const { return false; }

  void OnEvent(const TrendRawData& event);
  // The level stands in an event without a type.
  std::optional<TrendDataModel> TryGetCurrentTrend(const TrendRawData& level);
  void ClearData();

 protected:
  virtual void OnGameEvent(const TrendRawData&) {}
  virtual void OnAsked(const TrendRawData&) {}
  // Where it stores values of such levels, beside Key and GetDataKey.
  virtual std::vector<std::string> OtherKeys(const TrendRawData&) const { return {}; }

  // What there is to say until the next level begins. The values fill the sentence; the name of the
  // difficulty comes after them.
  void Say(const TrendRawData& level, TrendParameter parameter,
           std::vector<engine::TextValue> values);
  void Say(const TrendRawData& level, int count) { Say(level, count, {count}); }
  void Say(std::string description, TrendParameter parameter) {
    _trend = {_names.Type, _names.AnalyticsId, std::move(description), std::move(parameter)};
  }

  // What an event of this type tells, else null.
  template <class T>
  static const T* ValueOf(const TrendRawData& event, TrendDataType type) {
    return event.DataType == type ? std::get_if<T>(&event.Value) : nullptr;
  }
  // The key for values that are counted apart as the settings say.
  std::string GetDataKey(const TrendRawData& level) const;
  template <class T>
  T Stored(const std::string& key, T otherwise = T()) const {
    return _services.Data.GetValue<T>(key, otherwise);
  }
  template <class T>
  void Store(const std::string& key, const T& value) {
    _services.Data.SetValue(key, value);
  }
  // The day on which it happened. It is the same wherever the player travels, so it has no time
  // zone.
  engine::DateTime DayOf(const TrendRawData& event) const;
  engine::DateTime StoredDay(const std::string& key) const;

  TrendStatistics& Statistics() const { return _services.Statistics; }
  const TrendsSettings& Settings() const { return _services.Settings; }
  const ui::LocalizationController& Localization() const { return _services.Localization; }
  const char* Key() const { return _names.Key; }

 private:
  const GameTypeConfig* ConfigOf(puzzle::GameType type) const;

  Services _services;
  Names _names;
  const std::vector<GameTypeConfig>* _configs;
  std::optional<TrendDataModel> _trend;
};

}  // namespace stats
