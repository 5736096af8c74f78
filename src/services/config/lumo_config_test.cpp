/*
 * Drives LumoConfig through the same dispatcher that carries the plug-in's messages, with
 * recorders in place of the modules. The tests cover the delayed start, the conversion between
 * kinds, and what remains after a damaged delivery. Each delivery takes effect within the call, so
 * the values can be checked right after it.
 */
#include "services/config/lumo_config.h"

#include <gtest/gtest.h>

#include "engine/device/preferences.h"
#include "services/bridge/lumo_app_info.h"
#include "services/bridge/lumo_dispatcher_android.h"
#include "services/bridge/recorded_plugin.h"

namespace services {
namespace {

struct Record {
  int Given = 1;
  int Missing = 2;
  using Described = engine::Fields<&Record::Given, &Record::Missing>;
};

struct ConfigTest : testing::Test {
  void Deliver(const std::string& data) {
    LumoDispatcherAndroid::OnMessage("EConfigReceived", data);
  }
  // Packs the values as a text inside the message, as OnMessage expects them:
  // {"config":"{\"key\":7}"}.
  void DeliverValues(const std::string& values) {
    Deliver(engine::Json(engine::Json::Object{{"config", engine::Json(values)}}).ToText());
  }

  // Declared before the configuration, so the recorders are there first and go last.
  RecordedPlugins plugins;
  LumoConfig config;
};

TEST_F(ConfigTest, WaitsUntilRequestsAreAllowed) {
  engine::Preferences::Get().Delete("InternalAppInfo");
  config.Initialize();
  config.Initialize();
  EXPECT_FALSE(config.IsInitialized());
  LumoAppInfo::SetModuleInitialized();
  LumoAppInfo::SetModuleInitialized();
  config.Initialize();
  // Two calls of Initialize, two events and a late third call still start the plug-in once.
  EXPECT_EQ(plugins[AndroidModule::Config].Calls, std::vector<std::string>{"ConfigInit"});
}

TEST_F(ConfigTest, AValueBecomesWhatIsAskedFor) {
  LumoAppInfo::SetModuleInitialized();
  config.Initialize();
  EXPECT_EQ(config.GetConfigValue("key", -1), -1);
  // 2.5 and 3.5 become 2 and 4, as a half goes to the even number. 5000000000 is too large for an
  // int but fits as a text. Null is an empty text, yet neither a number nor a flag.
  const struct {
    const char* Json;
    int Number;
    bool Flag;
    const char* Text;
  } cases[] = {
      // What can't be converted is the default: -1, true and "-".
      {"7", 7, true, "7"},
      {"\"7\"", 7, true, "7"},
      {"0", 0, false, "0"},
      {"2.5", 2, true, "2.5"},
      {"3.5", 4, true, "3.5"},
      {"\"1\"", 1, true, "1"},
      {"\"fast\"", -1, true, "fast"},
      {"\"FALSE\"", -1, false, "FALSE"},
      {"false", 0, false, "False"},
      {"null", -1, true, ""},
      {"[1]", -1, true, "-"},
      {"5000000000", -1, true, "5000000000"},
  };
  for (const auto& [json, number, flag, text] : cases) {
    DeliverValues(std::string("{\"key\":") + json + "}");
    EXPECT_EQ(config.GetConfigValue("key", -1), number) << json;
    EXPECT_EQ(config.GetConfigValue("key", true), flag) << json;
    EXPECT_EQ(config.GetConfigValue<std::string>("key", "-"), text) << json;
    // Keys are told apart by case.
    EXPECT_EQ(config.GetConfigValue("Key", -1), -1);
  }
  DeliverValues(R"({"key":{"Given":5,"Other":6}})");
  EXPECT_EQ(config.GetConfigValue("key", Record{8, 9}).Given, 5);
  // The 2 comes from a new Record and not from the default's 9: the default is used whole or not
  // at all.
  EXPECT_EQ(config.GetConfigValue("key", Record{8, 9}).Missing, 2);
}

TEST_F(ConfigTest, ADamagedDeliveryLeavesTheDefaults) {
  LumoAppInfo::SetModuleInitialized();
  config.Initialize();
  struct Reader : engine::Trackable {
    int Updates = 0;
    void OnUpdate() { ++Updates; }
  } reader;
  config.ConfigUpdated.Add<&Reader::OnUpdate>(&reader);
  EXPECT_FALSE(config.IsConfigLoaded());

  // In turn: two that can't be parsed, a list instead of an object, a number instead of a text,
  // and no "config" at all.
  for (const char* data : {"", "{", "{\"config\":\"[1]\"}", "{\"config\":5}", "{}"}) {
    // Puts a sound value in place first, so that the -1 below proves that the damaged message
    // removed it.
    DeliverValues("{\"key\":1}");
    Deliver(data);
    EXPECT_EQ(config.GetConfigValue("key", -1), -1) << data;
    EXPECT_TRUE(config.IsConfigLoaded());
  }
  DeliverValues("{\"key\":1}");
  Deliver("null");  // keeps what is there
  // A message of another name is ignored and raises nothing.
  LumoDispatcherAndroid::OnMessage("EConfigUpdated", "");
  EXPECT_EQ(config.GetConfigValue("key", -1), 1);
  // Two deliveries in each of five rounds make 10; the sound one and the null make 12.
  EXPECT_EQ(reader.Updates, 12);
}

}  // namespace
}  // namespace services
