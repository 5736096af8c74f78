/*
 * Builds the analytics events of the goals. Each public Send method names an event and its
 * parameters and passes it, directly or through SendFinished, to the local Send, which adds the
 * silent-mode flag and sends it. Nothing is kept between calls, so an event says only what its
 * caller passes and how silent mode stands at that moment.
 */
#include "todays_goals/content/todays_goals_analytics.h"

#include "services/analytics/orvane_analytics.h"
#include "services/config/config_controller.h"
#include "todays_goals/goals/todays_goals_settings.h"

namespace todays_goals {
namespace {

using services::OrvaneAnalytics;

// Goes last for each event, so the flag is on all of them without their methods having to add it.
// The reference is to an event still being built, which lives until the caller's full statement
// ends.
void Send(OrvaneAnalytics& event) {
  event.AddParam("is_silent", TodaysGoalsAnalytics::IsSilentMode() ? 1 : 0).Send();
}

// The success value is derived from the error text, so the two cannot disagree: an empty text
// gives 1, "timeout" gives 0 with the text beside it.
void SendFinished(const char* name, const std::string& id, ContentType type,
                  const std::string& error) {
  Send(OrvaneAnalytics::Create(name)
           .AddParam("id", id)
           .AddParam("content", type)
           .AddParam("success", error.empty() ? 1 : 0)
           .AddParam("error", error));
}

}  // namespace

// Without registered settings the answer is false and the config is not asked. Otherwise the
// config value tdg_silent is taken, with the settings' own flag as the value to fall back on.
bool TodaysGoalsAnalytics::IsSilentMode() {
  const auto* settings = core::FindService<TodaysGoalsSettings>();
  return settings && services::ConfigValue("tdg_silent", settings->IsSilentMode);
}

void TodaysGoalsAnalytics::SendBannerShow(int segment) {
  Send(OrvaneAnalytics::Create("tdg_banner_show").AddParam("segment", segment));
}

void TodaysGoalsAnalytics::SendTaskGet(const std::string& taskId, int value, bool isAlt,
                                       int segment) {
  Send(OrvaneAnalytics::Create("tdg_task_get")
           .AddParam("task_id", taskId)
           .AddParam("value", value)
           .AddParam("is_alt", isAlt)
           .AddParam("segment", segment));
}

void TodaysGoalsAnalytics::SendTaskDone(const std::string& taskId, int value, bool isAlt,
                                        int segment, int seconds) {
  Send(OrvaneAnalytics::Create("tdg_task_done")
           .AddParam("task_id", taskId)
           .AddParam("value", value)
           .AddParam("is_alt", isAlt)
           .AddParam("segment", segment)
           .AddParam("time_1s", seconds));
}

void TodaysGoalsAnalytics::SendTaskDoneAll(int segment, int seconds) {
  Send(OrvaneAnalytics::Create("tdg_task_done_all")
           .AddParam("segment", segment)
           .AddParam("time_1s", seconds));
}

void TodaysGoalsAnalytics::SendSecretLevelStart(const std::string& levelId,
                                                const std::string& difficulty, int allottedTime,
                                                int segment) {
  Send(OrvaneAnalytics::Create("tdg_secret_level_start")
           .AddParam("level_id", levelId)
           .AddParam("difficulty", difficulty)
           .AddParam("allotted_time", allottedTime)
           .AddParam("segment", segment));
}

// Repeats the parameters of the start event and adds the seconds, so both can be compared by the
// same names.
void TodaysGoalsAnalytics::SendSecretLevelFinish(const std::string& levelId,
                                                 const std::string& difficulty, int allottedTime,
                                                 int seconds, int segment) {
  Send(OrvaneAnalytics::Create("tdg_secret_level_finish")
           .AddParam("level_id", levelId)
           .AddParam("difficulty", difficulty)
           .AddParam("allotted_time", allottedTime)
           .AddParam("time_1s", seconds)
           .AddParam("segment", segment));
}

void TodaysGoalsAnalytics::SendSegmentGet(const std::string& newSegment,
                                          const std::string& oldSegment, int recalculationCount) {
  Send(OrvaneAnalytics::Create("tdg_segment_get")
           .AddParam("new_seg", newSegment)
           .AddParam("old_seg", oldSegment)
           .AddParam("recalc_count", recalculationCount));
}

void TodaysGoalsAnalytics::SendRequestFinished(const std::string& id, ContentType type,
                                               const std::string& error) {
  SendFinished("tdg_request_finish", id, type, error);
}
void TodaysGoalsAnalytics::SendDownloadPackFinished(const std::string& id, ContentType type,
                                                    const std::string& error) {
  SendFinished("tdg_download_pack_finish", id, type, error);
}

void TodaysGoalsAnalytics::SendNoContent(PopupReason reason) {
  Send(OrvaneAnalytics::Create("tdg_no_content").AddParam("reason", reason));
}

void TodaysGoalsAnalytics::SendContentError(const std::string& id, ContentType type) {
  Send(OrvaneAnalytics::Create("tdg_content_error").AddParam("id", id).AddParam("content", type));
}

void TodaysGoalsAnalytics::SendSync() {
  // Without a parameter there is no AddParam to return a reference, and Send cannot bind a
  // temporary, so the event needs a name.
  auto event = OrvaneAnalytics::Create("tdg_sync");
  Send(event);
}

}  // namespace todays_goals
