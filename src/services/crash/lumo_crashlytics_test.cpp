#include "services/crash/lumo_crashlytics.h"
#include "engine/base/log.h"

#include <gtest/gtest.h>

#include "core/util/main_thread_dispatcher.h"
#include "engine/scene/world.h"
#include "services/bridge/recorded_plugin.h"

namespace services {
namespace {

TEST(Crashlytics, ReportsAFaultTwiceAtMost) {
  RecordedPlugins plugins;
  LumoCrashlytics crashes;
  const std::string start(100, 'x');
  for (const char* end : {"first", "second", "third"})
    crashes.LogException("What: why", start + end);
  crashes.LogException("no colon", "other");
  EXPECT_EQ(plugins[AndroidModule::Crashlytics].Calls,
            (std::vector<std::string>{"LogEngineException What : why. " + start + "first",
                                      "LogEngineException [spam] What : why. " + start + "second",
                                      "LogEngineException Exception : no colon. other"}));
}

TEST(Crashlytics, HearsOfWhatTheEngineCaught) {
  for (const bool withErrors : {false, true}) {
    engine::World world;
    core::MainThreadDispatcher::Initialize();
    RecordedPlugins plugins;
    LumoCrashlytics crashes(withErrors);
    engine::Guard("here", [] { throw std::runtime_error("it broke"); });
    engine::LogError("wrong");
    engine::LogWarning("odd");
    world.Update();
    EXPECT_EQ(plugins[AndroidModule::Crashlytics].Calls.size(), withErrors ? 2u : 1u);
    EXPECT_EQ(plugins[AndroidModule::Crashlytics].Calls[0],
              "LogEngineException here : it broke. here: it broke");
  }
}

}  // namespace
}  // namespace services
