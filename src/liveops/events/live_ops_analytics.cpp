/*
 * Builds and sends each report as one chain: a Report helper begins it with the name, the event's
 * two ids and the module version, the method adds its own parameters, and Send ends it. Level
 * reports begin with the second helper, which adds number, id and difficulty. Where a parameter
 * may be left out, the report is held in a variable first, so that it can be added under a
 * condition. Nothing is kept here between calls, so the methods need no order among themselves.
 */
#include "liveops/events/live_ops_analytics.h"

#include <stdexcept>

#include "liveops/content/live_ops_settings.h"
#include "liveops/events/live_ops_constants.h"
#include "services/analytics/orvane_analytics.h"

namespace liveops {
namespace {

using services::OrvaneAnalytics;

// Returns the report unsent, so a caller can add to it; without a final Send in the caller nothing
// goes out.
OrvaneAnalytics Report(const char* name, const ReportId& event) {
  return OrvaneAnalytics::Create(name)
      .AddParam("id", event.AnalyticsId)
      .AddParam("uid", event.Uid)
      .AddParam("module_ver", LiveOpsSettings::Version);
}

// Leaves out place and segment, which the callers add themselves, as a lost level is reported
// without its place.
OrvaneAnalytics Report(const char* name, const ReportId& event,
                       const LiveOpsAnalytics::Level& level) {
  return Report(name, event)
      .AddParam("level_num", level.Number)
      .AddParam("level_id", level.LevelId)
      .AddParam("difficulty_level", level.Difficulty);
}

// These words are what reports carry as category, so they are independent of the enum's own member
// names: CustomReward is told as "awards".
std::string CategoryOf(LiveOpsResourceType type) {
  switch (type) {
    case LiveOpsResourceType::ResourcePack:
      return "resources";
    case LiveOpsResourceType::CustomReward:
      return "awards";
    case LiveOpsResourceType::LevelsPack:
      return "levels";
    case LiveOpsResourceType::Localization:
      return "localization";
    case LiveOpsResourceType::Banner:
      return "banner";
  }
  // A type without a case above ends here. The caller runs this while it is still adding
  // parameters, so the exception leaves before Send and that report is not sent.
  throw std::out_of_range("resourceType");
}

}  // namespace

// An event ---------------------------------------------------------------------------------------

void LiveOpsAnalytics::LiveOpsStart(const LiveOpsEventConfig& event, int segment) {
  // The config becomes a ReportId on the way, through that type's converting constructor; the
  // seasonal type has to be added apart, as a ReportId does not hold it.
  Report("liveops_start", event)
      .AddParam("type", event.seasonal_type)
      .AddParam("segment_id", segment)
      .Send();
}

void LiveOpsAnalytics::LiveOpsFinish(const LiveOpsEventConfig& event, FinishReason reason,
                                     int stage, int segment) {
  // The stage goes out just as it is given, while LiveOpsStageFinish adds one to its own.
  Report("liveops_finish", event)
      .AddParam("type", event.seasonal_type)
      .AddParam("reason", reason)
      .AddParam("stage", stage)
      .AddParam("segment_id", segment)
      .Send();
}

void LiveOpsAnalytics::LiveOpsStageFinish(Id event, int stage, int segment) {
  // Adds one to the stage, so that a caller's stage 0 is reported as 1.
  Report("liveops_stage_finish", event)
      .AddParam("stage", stage + 1)
      .AddParam("segment_id", segment)
      .Send();
}

void LiveOpsAnalytics::LiveOpsSegmentChanged(const LiveOpsEventConfig& event, int segment) {
  // An event without a level pack is reported with an empty url, and the pack is not touched.
  Report("liveops_segment_changed", event)
      .AddParam("url", event.level_pack ? event.level_pack->url : "")
      .AddParam("segment_id", segment)
      .Send();
}

void LiveOpsAnalytics::LiveOpsOnBoarding(Id event, const std::string& step, int segment) {
  OrvaneAnalytics report = Report("liveops_onboarding", event)
                               .AddParam("step", step)
                               .AddParam("total_steps", LiveOpsConstants::OnBoarding::TotalSteps);
  // Segment -1 leaves the parameter out altogether. AddParam changes the report in place here, as
  // its result is not used.
  if (segment != -1) report.AddParam("segment_id", segment);
  report.Send();
}

void LiveOpsAnalytics::LiveOpsState(Id event, const std::string& state, int segment,
                                    const std::string& message) {
  // Unlike in LiveOpsOnBoarding, the segment is told whatever its value, -1 included; only an
  // empty message is left out.
  OrvaneAnalytics report =
      Report("liveops_state", event).AddParam("state", state).AddParam("segment_id", segment);
  if (!message.empty()) report.AddParam("message", message);
  report.Send();
}

// Its levels -------------------------------------------------------------------------------------

void LiveOpsAnalytics::LiveOpsLevelStart(Id event, const Level& level) {
  Report("liveops_level_start", event, level)
      .AddParam("segment_id", level.Segment)
      .AddParam("loc", level.Location)
      .Send();
}

void LiveOpsAnalytics::LiveOpsLevelFinish(Id event, const Level& level, int seconds,
                                          const std::map<std::string, int>& boosters) {
  // The boosters travel as one JSON text in a single parameter, with their names in sorted order,
  // as std::map keeps them. The parameter is present even when none were used.
  Report("liveops_level_finish", event, level)
      .AddParam("time_1s", seconds)
      .AddParam("loc", level.Location)
      .AddParam("boosters", engine::ToJson(boosters))
      .AddParam("segment_id", level.Segment)
      .Send();
}

void LiveOpsAnalytics::LiveOpsLevelLose(Id event, const Level& level, int seconds) {
  // Has neither place nor boosters, unlike the report of a finished level.
  Report("liveops_level_lose", event, level)
      .AddParam("time_1s", seconds)
      .AddParam("segment_id", level.Segment)
      .Send();
}

// Its windows ------------------------------------------------------------------------------------

void LiveOpsAnalytics::LiveOpsPopupOpen(Id event, PopupType type, OpenPlacement placement,
                                        int segment) {
  Report("liveops_popup_open", event)
      .AddParam("type", type)
      .AddParam("placement", placement)
      .AddParam("segment_id", segment)
      .Send();
}

void LiveOpsAnalytics::LiveOpsPopupClose(Id event, PopupType type, CloseAction action,
                                         int segment) {
  // A C++ keyword cannot name a member, so this one carries an underscore that reports must not
  // show. The other actions go out under their member names.
  const bool isContinue = action == CloseAction::continue_;
  Report("liveops_popup_close", event)
      .AddParam("type", type)
      .AddParam("action", isContinue ? "continue" : engine::EnumName(action))
      .AddParam("segment_id", segment)
      .Send();
}

void LiveOpsAnalytics::LiveOpsShowBanner(Id event, int segment, bool isReady,
                                         const std::string& bannerType) {
  Report("liveops_show_banner", event)
      .AddParam("segment_id", segment)
      .AddParam("state", isReady ? "ready" : "loading")
      .AddParam("type", bannerType)
      .Send();
}

void LiveOpsAnalytics::LiveOpsShowLoading(Id event) {
  Report("liveops_show_loading", event).Send();
}

// Its packages -----------------------------------------------------------------------------------

void LiveOpsAnalytics::LiveOpsDownloadSuccess(Id event, int seconds, std::uint64_t availableSpace) {
  // The shift divides the space by 1048576 and drops the remainder: 3000000 is reported as 2, and
  // anything below 1048576 as 0.
  Report("liveops_download_success", event)
      .AddParam("time_1s", seconds)
      .AddParam("disk_space", availableSpace >> 20)
      .Send();
}

void LiveOpsAnalytics::LiveOpsPackageDownloadSuccess(Id event, int seconds,
                                                     std::uint64_t availableSpace,
                                                     const std::string& url,
                                                     LiveOpsResourceType category, bool isUpdate) {
  // Told of a single package, with its url and category, where LiveOpsDownloadSuccess names none.
  // The space is cut down in the same way.
  Report("liveops_package_download_success", event)
      .AddParam("time_1s", seconds)
      .AddParam("disk_space", availableSpace >> 20)
      .AddParam("url", url)
      .AddParam("category", CategoryOf(category))
      .AddParam("update", isUpdate)
      .Send();
}

void LiveOpsAnalytics::LiveOpsDownloadError(Id event, FailReason reason, const std::string& message,
                                            float seconds) {
  // The seconds are a float here, so parts of a second are kept, while the reports of success take
  // whole ones.
  Report("liveops_download_error", event)
      .AddParam("reason", reason)
      .AddParam("time_1s", seconds)
      .AddParam("message", message)
      .Send();
}

void LiveOpsAnalytics::LiveOpsValidationError(Id event, FailReason reason,
                                              const std::string& message) {
  // The reason is sent as its number, config_error as 3 for instance, whereas LiveOpsDownloadError
  // hands over the enum value itself. The numbering of FailReason is thus part of what is
  // reported.
  Report("liveops_validation_error", event)
      .AddParam("reason", static_cast<int>(reason))
      .AddParam("message", message)
      .Send();
}

}  // namespace liveops
