/*
 * Reports the device and the settings when a session starts, and the course and failures of data
 * migration. SessionAnalytics listens to the app controller and sends the first two events through
 * SudokuAnalytics. The migration events share two variables of this file: a start event stores its
 * time and number, the end event measures from that time, and AdditionalMigrationStep goes on
 * counting from that number. So a start has to come before its end, and steps have to run one
 * after another, not overlapping.
 */
#include "puzzle/analytics/session_analytics.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/math.h"
#include "engine/scene/world.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/progress/game_helpers.h"
#include "puzzle/progress/global_settings.h"
#include "services/device/memory_params.h"

// The events of sessions, and of what went wrong.

namespace puzzle {
namespace {

using services::OrvaneAnalytics;

// There is room for one running step: a second start before the end replaces the time of the
// first.
engine::DateTime startStepTime;
// The number last given to SendMigrationStartEvent; zero until then, so a further step with no
// start before it would be number 1.
int startedStepIndex = 0;

// The dots come on top of the length: a text of 200 characters cut at 128 ends up with 131. One of
// exactly 128 stays whole.
std::string Cut(std::string text, std::size_t length) {
  return text.size() > length ? text.substr(0, length) + "..." : text;
}

}  // namespace

// The settings are kept as a reference and read again at each session start, so they must outlive
// this object.
SessionAnalytics::SessionAnalytics(services::ILumoAppController& appController,
                                   const GlobalSettings& settings)
    : _globalSettings(settings) {
  appController.SessionStateChanged.Add<&SessionAnalytics::OnSessionStateChanged>(this);
  // Reports the session in which the object is made, without waiting for a signal. The handler can
  // already run here because _globalSettings was bound before the constructor's body.
  OnSessionStateChanged(services::LumoSessionState::started);
}

void SessionAnalytics::OnSessionStateChanged(services::LumoSessionState state) {
  if (state != services::LumoSessionState::started) return;
  SudokuAnalytics::SendDeviceInfo();
  SudokuAnalytics::SendSettingsConditions(_globalSettings);
}

void SudokuAnalytics::SendDeviceInfo() {
  // If the memory cannot be read, a default MemoryParams takes its place, so the event still goes
  // out with all its parameters.
  const auto memory = services::SudokuUtils::GetMemoryParams().value_or(services::MemoryParams());
  const engine::Vec2 screen = engine::World::Get().ScreenPixels();
  // Sizes are sent as text and the low-memory flag as the number 1 or 0. The casts drop any
  // fraction of a pixel.
  OrvaneAnalytics::Create("device_info")
      .AddParam("ram_available", std::to_string(memory.available))
      .AddParam("ram_total", std::to_string(memory.total))
      .AddParam("ram_threshold", std::to_string(memory.threshold))
      .AddParam("ram_is_low", memory.isLowMemory ? 1 : 0)
      .AddParam("screen_width", std::to_string(static_cast<int>(screen.X)))
      .AddParam("screen_height", std::to_string(static_cast<int>(screen.Y)))
      .Send();
}

void SudokuAnalytics::SendSettingsConditions(const GlobalSettings& globalSettings) {
  using enum SettingsItemType;
  OrvaneAnalytics event = OrvaneAnalytics::Create("settings_conditions");
  // The order of this list is the order of the parameters. An item for which ToggleName is empty
  // must stay out, or its parameter would have no name. SmartHint is asked of SmartHintSwitches,
  // the others of the stored settings.
  for (const SettingsItemType item :
       {Sound, Timer, Score, ScreenAutoLock, AutoRemoveNotes, AutoCheckMistakes, MistakesLimit,
        HighlightDuplicates, HighlightAreas, HighlightIdenticalNumbers, NumberFirstInput,
        DisableUsedNumbers, SmartHint, StartMessage, Autocomplete})
    event.AddParam(ToggleName(item), item == SmartHint ? SmartHintSwitches::Enabled()
                                                       : globalSettings.GetValue(item));
  event.Send();
}

void SudokuAnalytics::SendMigrationStartEvent(int step) {
  startStepTime = engine::Clock::Get().Now();
  startedStepIndex = step;
  OrvaneAnalytics::Create("migration_start").AddParam("stage", step).Send();
}

void SudokuAnalytics::SendMigrationEndEvent(int stage, bool status, const std::string& issue) {
  // Measured from the latest start, whichever stage is passed in; the two numbers are not
  // compared.
  const double seconds = engine::Clock::Get().Now().SecondsSince(startStepTime);
  OrvaneAnalytics event = OrvaneAnalytics::Create("migration_finish");
  event.AddParam("stage", stage)
      .AddParam("time_1s", static_cast<int>(engine::RoundHalfEven(seconds)))
      .AddParam("status", status ? "success" : "fail");
  if (!issue.empty()) event.AddParamWithValidation("issue", issue);
  event.Send();
}

void SudokuAnalytics::SendMigrationFailEvent(int attempt, const std::string& deviceModel,
                                             const std::string& applicationVersion,
                                             std::int64_t availableDiskBytes) {
  OrvaneAnalytics::Create("migration_fail")
      .AddParam("attempt", attempt)
      .AddParam("device_model", deviceModel)
      .AddParam("version", applicationVersion)
      .AddParam("available_disk_bytes", availableDiskBytes)
      .Send();
}

void SudokuAnalytics::AdditionalMigrationStep(const std::function<void()>& migrationStep) {
  // Takes the number after the last one started: after stage 3 this is 4, and as the start event
  // stores it, the next further step is 5.
  SendMigrationStartEvent(startedStepIndex + 1);
  // Doubles as the result: still empty after the step means success.
  std::string issue;
  try {
    // An empty function throws std::bad_function_call here, which is caught below and reported
    // like any other failure.
    migrationStep();
  } catch (const std::exception& exception) {
    // Has to be called inside the handler, while there is still a current exception to log.
    engine::LogCurrentException("a further step of the import");
    // Through the reference typeid finds the class really thrown, not std::exception. The name and
    // the space in front keep the text from being empty even when what() is, so a failure cannot
    // pass for a success.
    issue = engine::ShortName(typeid(exception)) + " " + Cut(exception.what(), 128);
  } catch (...) {
    // What was thrown has no what() to ask, yet some text is needed, since an empty issue would be
    // reported as success.
    issue = "unknown exception";
  }
  // startedStepIndex was moved on by the start event above, so both events of the step carry the
  // same stage.
  SendMigrationEndEvent(startedStepIndex, issue.empty(), issue);
}

void SudokuAnalytics::SendDbCreateFailEvent(const std::string& deviceModel,
                                            const std::string& applicationVersion,
                                            std::int64_t availableDiskBytes) {
  OrvaneAnalytics::Create("db_create_fail")
      .AddParam("device_model", deviceModel)
      .AddParam("version", applicationVersion)
      .AddParam("available_disk_bytes", availableDiskBytes)
      .Send();
}
void SudokuAnalytics::SendDcMigrationFailEvent(const std::string& dcDate) {
  OrvaneAnalytics::Create("dc_migration_fail").AddParam("dc_date", dcDate).Send();
}
void SudokuAnalytics::SendSDMigrationFailed(const std::string& error) {
  OrvaneAnalytics::Create("sd_fail").AddParam("error", error).Send();
}

}  // namespace puzzle
