/*
 * Declares what is reported of events, with the ids and words that reports use. A ReportId picks
 * out the event, a Level gathers what is told of one game, and the enums supply reasons,
 * placements and actions. The methods of LiveOpsAnalytics are static and it holds no data, so
 * callers need neither an object nor an order of calls. Methods that take a whole
 * LiveOpsEventConfig use more of it than the two ids.
 */
#pragma once
#include <map>
#include <string>

#include "liveops/content/live_ops_config.h"

namespace liveops {

// The members' names are what events say.
enum class PopupType {
  g_event_win,
  g_event_time_over,
  ge_screen,
  g_event_reward,
  g_event_no_connection,
  g_event_smth_wrong,
  g_event_full_storage,
};
enum class OpenPlacement {
  none,
  g_startscreen,
  g_event_banner_active,
  g_event_winscreen,
  ge_screen,
  g_event_gamescreen,
  g_event_losescreen,
  g_event_deeplink,
};
// LiveOpsPopupClose sends these by engine::EnumName, so renaming a member changes what is
// reported.
enum class CloseAction {
  play,
  claim,
  continue_,  // "continue"
  ok,
  go_to_the_postcard,
  back,
  time_end,
  contact_us,
};
enum class FinishReason { win, timeout };
// Counts up from 1, so disk_space is 2 and level_pack is 5. Validation errors send the number, so
// a member put in between would shift the meaning of those after it.
enum class FailReason { server = 1, disk_space, config_error, content, level_pack };

// By what reports tell events apart.
struct ReportId {
  std::string AnalyticsId;
  int Uid = -1;

  ReportId(std::string analyticsId, int uid) : AnalyticsId(std::move(analyticsId)), Uid(uid) {}
  // Not explicit, so that a config can be passed wherever an Id is expected. Only its two ids are
  // taken over.
  ReportId(const LiveOpsEventConfig& event) : ReportId(event.analytics_id, event.id) {}
};

// What is reported of events. A segment says which sequence of levels is played.
struct LiveOpsAnalytics {
  using Id = const ReportId&;

  static void LiveOpsStart(const LiveOpsEventConfig& event, int segment);
  static void LiveOpsFinish(const LiveOpsEventConfig& event, FinishReason reason, int stage,
                            int segment);
  // The stage is given counted from 0; the report says one more.
  static void LiveOpsStageFinish(Id event, int stage, int segment);
  static void LiveOpsSegmentChanged(const LiveOpsEventConfig& event, int segment);
  static void LiveOpsOnBoarding(Id event, const std::string& step, int segment);  // -1 is not told
  static void LiveOpsState(Id event, const std::string& state, int segment,
                           const std::string& message);

  // A game in one of its levels. The location is that on the event's screen, "3,2".
  struct Level {
    // Number and Difficulty stay -1 when the level is not known.
    int Number = -1;
    std::string LevelId;
    int Difficulty = -1;
    std::string Location;
    int Segment = 0;
  };
  static void LiveOpsLevelStart(Id event, const Level& level);
  static void LiveOpsLevelFinish(Id event, const Level& level, int seconds,
                                 const std::map<std::string, int>& boosters);
  static void LiveOpsLevelLose(Id event, const Level& level, int seconds);

  static void LiveOpsPopupOpen(Id event, PopupType type, OpenPlacement placement, int segment);
  static void LiveOpsPopupClose(Id event, PopupType type, CloseAction action, int segment);
  static void LiveOpsShowBanner(Id event, int segment, bool isReady, const std::string& bannerType);
  static void LiveOpsShowLoading(Id event);

  static void LiveOpsDownloadSuccess(Id event, int seconds, std::uint64_t availableSpace);
  static void LiveOpsPackageDownloadSuccess(Id event, int seconds, std::uint64_t availableSpace,
                                            const std::string& url, LiveOpsResourceType category,
                                            bool isUpdate);
  static void LiveOpsDownloadError(Id event, FailReason reason, const std::string& message,
                                   float seconds);
  static void LiveOpsValidationError(Id event, FailReason reason, const std::string& message);
};

}  // namespace liveops
