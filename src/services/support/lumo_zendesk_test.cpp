/*
 * Follows one support object from before Initialize to an opened page, checking the plug-in's
 * calls and the unread count.
 */
#include "services/support/lumo_zendesk.h"

#include <gtest/gtest.h>

#include "services/ab/lumo_ab_controller.h"
#include "services/bridge/lumo_app_info.h"
#include "services/bridge/lumo_dispatcher_android.h"
#include "services/bridge/recorded_plugin.h"

namespace services {
namespace {

TEST(Support, CarriesThePlayersGroupsAndCountsAnswers) {
  RecordedPlugins plugins;
  const auto& calls = plugins[AndroidModule::EngineUtils].Calls;
  const std::string question = "CheckTicketsInZendeskFromEngine LumoZendesk OnUnreadMessagesCount";
  LumoAppInfo::SetModuleInitialized();
  LumoAbController tests;
  tests.Initialize();
  LumoZendesk support;
  // Not initialized yet, so the plug-in must hear nothing.
  support.ShowHelpCenter();
  EXPECT_TRUE(calls.empty());

  support.Initialize(tests);
  support.RequestUnreadMessagesCount();  // the first one is still open
  EXPECT_EQ(calls, std::vector<std::string>{question});
  // Only the 3 is a count; the other two answers must leave it as it was.
  for (const char* answer : {"3", "-1", "abc"}) {
    LumoDispatcherAndroid::OnMessage("OnUnreadMessagesCount", answer);
    EXPECT_EQ(support.MessagesCount, 3);
  }
  // The answers have closed the first question, so this one goes out.
  support.RequestUnreadMessagesCount();
  EXPECT_EQ(calls.size(), 2u);

  // The new groups reach the support object through the event, and the empty one leaves no gap
  // between the commas.
  LumoDispatcherAndroid::OnMessage("EABTestUpdated", R"({"a":"g1","b":"","c":"g2"})");
  // Quotes and a backslash show that values are escaped in the JSON.
  support.SetCustomParameter("7", "a \"b\"\\");
  support.ShowUserTickets();
  EXPECT_EQ(calls.back(), R"(ShowUserTickets {"1001":"g1,g2","7":"a \"b\"\\"})");
}

}  // namespace
}  // namespace services
