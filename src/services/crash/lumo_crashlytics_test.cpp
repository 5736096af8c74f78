/*
 * Checks the way of a fault from the log or a direct call to the text that reaches the crash
 * module, which a recorder writes down. ParseFrames is also tested alone, with its frames joined
 * as Class/Method/File/Line.
 */
#include "services/crash/lumo_crashlytics.h"

#include <gtest/gtest.h>

#include "core/util/main_thread_dispatcher.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"
#include "services/bridge/recorded_plugin.h"
#include "services/crash/lumo_exception_logger.h"

namespace services {
namespace {

TEST(Crashlytics, ReportsAFaultTwiceAtMost) {
  RecordedPlugins plugins;
  LumoCrashlytics crashes;
  // Fills the 100 characters that tell faults apart, so the three different ends below are one
  // fault: plain, marked, then silent.
  const std::string start(100, 'x');
  for (const char* end : {"first", "second", "third"})
    crashes.LogException("What: why", start + end);
  // Without a colon the name becomes "Exception"; "other" is no call, hence the empty list.
  crashes.LogException("no colon", "other");
  EXPECT_EQ(
      plugins[AndroidModule::Crashlytics].Calls,
      (std::vector<std::string>{"LogEngineException What : why. " + start + "first []",
                                "LogEngineException [spam] What : why. " + start + "second []",
                                "LogEngineException Exception : no colon. other []"}));
}

TEST(Crashlytics, FindsTheCallsOfATrace) {
  // The first line sets the form for all. In the first case it names a file, so "Main.End ()" is
  // dropped; in the second it does not, so /src/main.cpp:7 is ignored. In the third it is no call,
  // and the whole trace yields nothing.
  const struct {
    const char *Trace, *Calls;
  } cases[] = {
      {"ui.Board.Save (int cell) in /src/ui/board (old).cpp:12\n\n"
       "Main.Run () in <0>/<filename unknown>:0\nMain.End ()",
       "ui.Board/Save/board (old).cpp/12 Main/Run/Main/0 "},
      {"  at Board.Save(int)\nMain.Run () in /src/main.cpp:7\nMain",
       "Board/Save/Board/0 Main/Run/Main/0 "},
      {"it broke\nBoard.Save ()", ""},
      {"Save ()", ""},
      {".Save () ) /:", ""},
  };
  for (const auto& [trace, calls] : cases) {
    std::string found;
    for (const StackFrame& frame : LumoExceptionLogger::ParseFrames(trace))
      found += frame.Class + "/" + frame.Method + "/" + frame.File + "/" + frame.Line + " ";
    EXPECT_EQ(found, calls);
  }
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
    // Runs what the log listener queued; until then the recorder has no calls.
    world.Update();
    // The error counts only when asked for, the warning in neither round.
    EXPECT_EQ(plugins[AndroidModule::Crashlytics].Calls.size(), withErrors ? 2u : 1u);
    EXPECT_EQ(plugins[AndroidModule::Crashlytics].Calls[0],
              "LogEngineException here : it broke.  []");
  }
}

}  // namespace
}  // namespace services
