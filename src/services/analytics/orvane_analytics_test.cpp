/*
 * Checks the exact text that reaches the plug-ins for events that are chained together, taken from
 * a dictionary or sent with consent parameters. RecordedPlugins notes each call as the method's
 * name and its arguments with spaces between, so the last entry of Calls is the event just sent.
 */
#include "services/analytics/orvane_analytics.h"

#include <gtest/gtest.h>

#include "services/bridge/recorded_plugin.h"

namespace services {
namespace {

// The member's name is what is sent, both as an event's name and as a value.
enum class Source { win_screen };

TEST(Analytics, WritesEveryKindOfValueAsItsReadersExpect) {
  RecordedPlugins plugins;
  const auto& sent = plugins[AndroidModule::Analytics].Calls;

  // Empty JSON drops its key, while the empty text in the next event keeps it.
  OrvaneAnalytics::Create("empty").AddJson("nothing", "").Send();
  EXPECT_EQ(sent.back(), "AnalyticsSendEvent empty {}");

  OrvaneAnalytics::Create(Source::win_screen)
      .AddParam("screen", "settings")
      .AddParam("count", 3)
      .AddParam("on", true)
      .AddJson("list", "[1]")
      .AddParam("from", Source::win_screen)
      .AddParam("none", std::string())
      .Send();
  EXPECT_EQ(sent.back(),
            "AnalyticsSendEvent win_screen {\"screen\":\"settings\",\"count\":3,\"on\":true,"
            "\"list\":[1],\"from\":\"win_screen\",\"none\":\"\"}");

  // Escaping keeps quotes and backslashes; validation takes out the quotes, the tab and the line
  // end, which leaves xy. The numbers cover both the exponent form and the plain one.
  OrvaneAnalytics::Create("e")
      .AddParam("a", "\"\\\t\f")
      .AddParamWithValidation("b", "\"x\ty\"\n")
      .AddParam("c", 0.00001f)
      .AddParam("d", 100000000.f)
      .AddParam("f", 0.5f)
      .AddParam("g", 1.0 / 3)
      .Send();
  EXPECT_EQ(sent.back(),
            "AnalyticsSendEvent e {\"a\":\"\\\"\\\\\\t\f\",\"b\":\"xy\",\"c\":1e-05,\"d\":1e+08,"
            "\"f\":0.5,\"g\":0.333333333333333}");
}

TEST(Analytics, ADictionaryIsWrittenByTheSameRules) {
  RecordedPlugins plugins;
  const auto& sent = plugins[AndroidModule::Analytics].Calls;
  OrvaneAnalytics::SendEvent("e", OrvaneAnalytics::Dictionary());
  EXPECT_EQ(sent.back(), "AnalyticsSendEvent e {}");
  // Unlike the list given to AddJson above, one in a dictionary arrives as quoted text.
  const auto arguments =
      engine::Json::Parse(R"({"a": null, "b": "x\"y", "c": -3, "d": 1e-5, "e": true, "f": [1]})");
  OrvaneAnalytics::Dictionary dictionary;
  for (const auto& [key, value] : *arguments->As<engine::Json::Object>()) dictionary[key] = value;
  OrvaneAnalytics::SendEvent("e", dictionary);
  EXPECT_EQ(sent.back(),
            R"(AnalyticsSendEvent e {"a":"","b":"x\"y","c":-3,"d":1e-05,"e":true,"f":"[1]"})");
  // FormatValue cuts the opening brace off what AddParam built and puts the comma in its place.
  EXPECT_EQ(OrvaneAnalytics::FormatValue("a", "x\"y", true), R"(,"a":"x\"y")");
}

TEST(Analytics, WithTheParametersOfConsentOnlyTheNameIsSent) {
  RecordedPlugins plugins;
  // SendEvent looks for the analytics plug-in first, but must not call it here.
  OrvaneAnalytics::Create("e").AddParam("a", 1).Send(true);
  EXPECT_TRUE(plugins[AndroidModule::Analytics].Calls.empty());
  EXPECT_EQ(plugins[AndroidModule::Consent].Calls,
            std::vector<std::string>{"SendEventWithConsentParams e"});
}

}  // namespace
}  // namespace services
