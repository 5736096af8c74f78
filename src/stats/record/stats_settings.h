#pragma once
#include <map>

#include "stats/collector/stats_cache.h"
#include "stats/collector/stats_types.h"

namespace stats {

// A difficulty by which games can be chosen; the first one is all of them together.
struct StatsParameterDifficultFilter {
  int Key = -1;       // a puzzle::LevelDifficulty, or -1
  std::string Color;  // a name of the palette
  std::string LocalizationKey;

  using Described =
      engine::Fields<&StatsParameterDifficultFilter::Key, &StatsParameterDifficultFilter::Color,
                     &StatsParameterDifficultFilter::LocalizationKey>;
};

struct StatsParametersSection {
  StatsSection Section = StatsSection::games;
  std::vector<StatsItemType> Items;

  using Described =
      engine::Fields<&StatsParametersSection::Section, &StatsParametersSection::Items>;
};

// A page of the statistics: one kind of game, or all.
struct StatsOverallTabConfiguration {
  StatsOverallTabType TabType = StatsOverallTabType::All;
  StatsGameType ItemsGameType = StatsGameType::All;
  std::string TitleKey;
  std::vector<StatsParametersSection> Sections;

  using Described = engine::Fields<
      &StatsOverallTabConfiguration::TabType, &StatsOverallTabConfiguration::ItemsGameType,
      &StatsOverallTabConfiguration::TitleKey, &StatsOverallTabConfiguration::Sections>;
};

// How many percent of the players make as few mistakes in a level, for none, one and two of them.
struct RatingMistakes {
  float MinimalPercent = 0;                          // fewer are not worth a word
  std::map<std::string, std::vector<float>> Levels;  // by difficulty and id: "2/57"

  using Described = engine::Fields<&RatingMistakes::MinimalPercent, &RatingMistakes::Levels>;
};

// "settings/stats.json"
struct StatsSettings {
  std::vector<StatsParameterDifficultFilter> AvailableDifficulties;
  // Whether the player chooses among them. Otherwise all is told of the default one.
  bool IsDifficultiesAvailable = true;
  int DefaultDifficulty = -1;
  std::vector<StatsGameType> StreakSources;  // kinds of games that count for streaks of all games
  bool IsLiveOpsAvailable = true, IsTournamentsAvailable = true;
  std::vector<StatsOverallTabConfiguration> Tabs;
  // What a win may be told, the first that fits.
  std::vector<StatsTrend> ClassicTrends, EventsTrends, DcTrends;
  // So many percent of the players need no more than so many seconds, for each difficulty.
  // Estimates, as are those of trends.json.
  std::map<int, std::map<int, int>> UsersBeat;
  RatingMistakes UsersBeatMistakes;

  static StatsSettings Load();

  // The first where the default is not among them; null where there are none.
  const StatsParameterDifficultFilter* GetDefaultDifficulty() const;

  using Described =
      engine::Fields<&StatsSettings::AvailableDifficulties, &StatsSettings::IsDifficultiesAvailable,
                     &StatsSettings::DefaultDifficulty, &StatsSettings::StreakSources,
                     &StatsSettings::IsLiveOpsAvailable, &StatsSettings::IsTournamentsAvailable,
                     &StatsSettings::Tabs, &StatsSettings::ClassicTrends,
                     &StatsSettings::EventsTrends, &StatsSettings::DcTrends,
                     &StatsSettings::UsersBeat, &StatsSettings::UsersBeatMistakes>;
};

}  // namespace stats
