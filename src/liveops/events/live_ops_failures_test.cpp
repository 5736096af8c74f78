/*
 * Runs ReportFailure over a table of failures and reads back what reached the recorded analytics
 * plugin. A row holds the failure, the event id, the expected answer and a piece of the expected
 * report; an empty piece means that nothing may be sent. The calls are cleared before each row, so
 * that a row sees only its own.
 */
#include "liveops/events/live_ops_failures.h"

#include <gtest/gtest.h>

#include "liveops/content/event_to_download.h"
#include "services/bridge/recorded_plugin.h"

namespace liveops {
namespace {

TEST(LiveOpsFailures, TellWhatThePlayerCanMend) {
  using Failure = std::shared_ptr<core::IFallbackData>;
  const auto storage = std::make_shared<core::StorageFallbackData>();
  // The 99 bytes above 5 MiB check that the division drops the remainder.
  storage->AvailableSpace = (5 << 20) + 99;
  const auto server = std::make_shared<core::ServerFallbackData>();
  server->ServerCode = 404;
  server->Message = "gone";
  server->Time1s = 3;
  const auto package = [](const Failure& why) {
    const auto failure = std::make_shared<PackageFallbackData>();
    failure->Id = "LevelsPack/17";
    // Differs from the server's 3 seconds, so the package row proves whose time is told.
    failure->Time1s = 7;
    failure->InternalFallBackData = why;
    return failure;
  };
  const Failure network = std::make_shared<core::NetworkFallbackData>();
  const Failure thrown = std::make_shared<core::ExceptionFallbackData>(
      std::make_exception_ptr(std::runtime_error("oh")));
  const struct {
    Failure Why;
    int Event;
    bool IsFixable;
    const char* Report;
  } cases[] = {
      {nullptr, 5, false, ""},
      {network, 5, true, ""},
      {thrown, 5, false, ""},
      {thrown, -1, false, R"("reason":"config_error","time_1s":0,"message":"oh")"},
      {storage, 5, true, R"("reason":"disk_space","time_1s":0,"message":"5")"},
      {server, -1, false, R"("reason":"config_error","time_1s":3,"message":"404 gone")"},
      {server, 5, false, R"("reason":"server","time_1s":3,"message":"404 gone")"},
      {package(server), 5, false,
       R"("reason":"server","time_1s":7,"message":"LevelsPack/17 404 gone")"},
      {package(network), 5, false, ""},
  };
  services::RecordedPlugins plugins;
  auto& calls = plugins[services::AndroidModule::Analytics].Calls;
  for (const auto& [why, event, isFixable, report] : cases) {
    calls.clear();
    EXPECT_EQ(ReportFailure(why.get(), {"name", event}), isFixable) << report;
    const std::string told = calls.empty() ? "" : calls.back();
    EXPECT_NE(told.find(report), std::string::npos) << told;
    // An empty piece is found in any string, so the check before this one cannot fail for the
    // silent rows. This one demands silence there and a call everywhere else.
    EXPECT_EQ(told.empty(), *report == '\0');
  }
}

}  // namespace
}  // namespace liveops
