/*
 * Turns what happens to the awards into named events for analytics. Each public method builds its
 * own event with its parameters and hands it to Send, which adds the version of the awards and
 * sends it off; an event that went around Send would lack that version.
 */
#include "awards/store/awards_analytics.h"

#include "awards/store/awards_manager.h"
#include "services/analytics/orvane_analytics.h"

namespace awards {

using services::OrvaneAnalytics;

namespace {

void Send(OrvaneAnalytics event) { event.AddParam("module_ver", AwardsManager::Version).Send(); }

}  // namespace

void AwardsAnalytics::Open() { Send(OrvaneAnalytics::Create("g_awards_open")); }

void AwardsAnalytics::Action(AwardsActions action) {
  Send(OrvaneAnalytics::Create("g_awards_action").AddParam("action", action));
}

void AwardsAnalytics::DownloadSuccess(int packageId, int seconds, std::int64_t freeBytes) {
  // Free space is told in whole megabytes, rounded down: 5242879 bytes count as 4. The 64 bits
  // keep sizes beyond two gigabytes whole.
  constexpr std::int64_t Megabyte = 1024 * 1024;
  Send(OrvaneAnalytics::Create("awards_download_success")
           .AddParam("uid", packageId)
           .AddParam("time_1s", seconds)
           .AddParam("disk_space", freeBytes / Megabyte));
}

void AwardsAnalytics::DownloadError(int packageId, AwardsLoadFailReason reason,
                                    const std::string& message, int seconds) {
  Send(OrvaneAnalytics::Create("awards_download_error")
           .AddParam("uid", packageId)
           .AddParam("reason", reason)
           .AddParam("time_1s", seconds)
           .AddParam("message", message));
}

void AwardsAnalytics::ToastShow(ToastType type) {
  Send(OrvaneAnalytics::Create("awards_toast_show").AddParam("type", type));
}

}  // namespace awards
