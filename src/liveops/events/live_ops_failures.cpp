/*
 * Sorts a failure by its dynamic type, sends at most one analytics error for it, and tells whether
 * the player can mend it. Network and storage failures return true at once; the rest, null
 * included, fall through to false.
 */
#include "liveops/events/live_ops_failures.h"

#include "liveops/content/event_to_download.h"

namespace liveops {

bool ReportFailure(const core::IFallbackData* failure, const ReportId& event) {
  const auto report = [&](FailReason reason, const std::string& message, int seconds) {
    LiveOpsAnalytics::LiveOpsDownloadError(event, reason, message, static_cast<float>(seconds));
  };
  const auto textOf = [](const core::ServerFallbackData& server) {
    return std::to_string(server.ServerCode) + " " + server.Message;
  };
  const bool isList = event.Uid == -1;
  if (dynamic_cast<const core::NetworkFallbackData*>(failure)) return true;
  if (const auto* storage = dynamic_cast<const core::StorageFallbackData*>(failure)) {
    // Whole mebibytes, rounded down: 5 MiB and 99 bytes are told as "5".
    report(FailReason::disk_space, std::to_string(storage->AvailableSpace / (1 << 20)), 0);
    return true;
  }
  if (const auto* thrown = dynamic_cast<const core::ExceptionFallbackData*>(failure)) {
    // An exception is told only for the list; for a single event it passes without a report.
    if (isList) report(FailReason::config_error, thrown->Message(), 0);
  } else if (const auto* server = dynamic_cast<const core::ServerFallbackData*>(failure)) {
    report(isList ? FailReason::config_error : FailReason::server, textOf(*server), server->Time1s);
  } else if (const auto* package = dynamic_cast<const PackageFallbackData*>(failure)) {
    const auto* inner =
        dynamic_cast<const core::ServerFallbackData*>(package->InternalFallBackData.get());
    // Id and time are the package's own, code and text those of the server failure inside it. A
    // package that failed for another reason, such as the network, is not reported.
    if (inner) report(FailReason::server, package->Id + " " + textOf(*inner), package->Time1s);
  }
  return false;
}

}  // namespace liveops
