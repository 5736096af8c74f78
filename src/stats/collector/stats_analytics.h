#pragma once
#include <string>

#include "stats/collector/export_stats_item.h"

namespace stats {

// The members' names are sent.
enum class StatsAnalyticsFileMode { r, w };
enum class StatsAnalyticsWhatsNewAction { later, view, back };

// The events of the statistics module.
struct StatsAnalytics {
  // What a screen shows, and from where it was opened.
  struct Screen {
    StatsTimeFilter Period = StatsTimeFilter::Last7;
    StatsGameType GameType = StatsGameType::All;
    bool IsModal = false;  // over the win screen
  };
  static void OverallScreen(const Screen& screen, const ExportStatsItem& item, int rating);
  static void DetailedScreen(const Screen& screen, StatsItemType metric);

  static void TutorialShown(StatsTutorialPlacement placement, int page, int timesOpened);
  static void TutorialAction(StatsTutorialPlacement placement, int page, int timesOpened);
  static void TutorialFinish(StatsTutorialPlacement placement, int timesOpened);
  static void WhatsNewShown();
  static void WhatsNewAction(StatsAnalyticsWhatsNewAction action);
  static void TrendShown(const std::string& id, const std::string& rating,
                         const std::string& levelId, int difficulty);

  static void Reset(int marker);
  static void FileError(StatsAnalyticsFileMode mode, int code, const std::string& message);
  // An event that makes no sense: which, and what of it.
  static void ValidationError(const std::string& event, const std::string& name,
                              const std::string& value);
  static void SendError(long code, const std::string& message);
};

}  // namespace stats
