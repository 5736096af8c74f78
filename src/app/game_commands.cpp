#include "app/game_commands.h"

#include <algorithm>
#include <stdexcept>

#include "board/board_number_formatter.h"
#include "core/container/project_context.h"
#include "core/util/text_extensions.h"
#include "core/util/text_format.h"
#include "engine/testing/driver.h"
#include "liveops/events/live_ops_controller.h"
#include "puzzle/session/level_controller.h"
#include "services/local/analytics_plugin.h"

namespace app {
namespace {

using engine::Driver;

int NumberOf(const Driver::Words& words, int otherwise) {
  return words.empty() ? otherwise
                       : static_cast<int>(core::ParseInteger(words[0]).value_or(otherwise));
}

std::string TellEvents(Driver&, const Driver::Words&) {
  std::string lines;
  for (const std::string& event : services::AnalyticsPlugin::TakeEvents()) lines += event + "\n";
  return lines;
}

// With real touches and keys, cell by cell.
std::string Solve(Driver& driver, const Driver::Words& words) {
  const engine::Ref level = engine::World::Get().FindAny<puzzle::LevelControllerBase>();
  if (!level) throw std::runtime_error("there is no level");
  const auto& model = level->Model();
  const int width = model.Config().Width;
  std::vector<int> open;
  for (int cell = 0; cell < model.Config().CellCount(); ++cell)
    if (model.GetCell(cell) != model.GetCellAnswer(cell)) open.push_back(cell);
  const auto left = static_cast<std::size_t>(NumberOf(words, 0));
  open.resize(open.size() - std::min(left, open.size()));
  // Wrong digits first: a digit that stands in nine cells can't be entered.
  std::ranges::stable_partition(open, [&](int cell) { return model.GetCell(cell) != 0; });
  for (const int cell : open) {
    while (level && model.BoardState() != puzzle::BoardState::None) driver.Wait(0.1);
    if (!level) break;
    if (model.GetCell(cell) == model.GetCellAnswer(cell)) continue;  // it has filled itself
    const std::string digit = board::BoardNumberFormatter::ToString(model.GetCellAnswer(cell));
    for (const std::string& command :
         {core::Format("tap cell_{0}_{1}", cell % width, cell / width), "key " + digit})
      if (const std::string answer = driver.Run(command); Driver::IsFailure(answer)) return answer;
    if (!level) break;
  }
  return "ok";
}

// As the event's own screen does it.
std::string PlayEvent(Driver&, const Driver::Words& words) {
  const auto& events = core::Service<liveops::LiveOpsController>();
  const liveops::LiveOpsEvent* event = events.CurrentEvent();
  if (!event) return "none";
  if (words.empty()) {
    std::string levels;
    for (const liveops::LiveOpsLevel& level : events.GetAllLevels())
      levels += engine::EnumName(level.State)[0];
    return core::Format("{0} {1} {2}", event->Id(), engine::EnumName(event->State()), levels);
  }
  const liveops::LiveOpsLevel* level = events.GetLevel(NumberOf(words, 0));
  if (!level) throw std::runtime_error("there is no such level");
  core::Service<liveops::ILiveOpsAppStateSender>().RequestLevelStart(
      {.LevelId = level->LevelId,
       .LevelNum = level->LevelNum,
       .Difficulty = level->Difficulty,
       .LevelProgress = level->Progress});
  return "ok";
}

}  // namespace

bool AddGameCommands() {
  Driver::AddCommand({"events", "events", 0, 0, TellEvents,
                      "what the game has reported since it was last asked, a line each"});
  Driver::AddCommand(
      {"solve", "solve [LEFT]", 0, 1, Solve, "solves the level, but for so many cells"});
  Driver::AddCommand({"event", "event [LEVEL]", 0, 1, PlayEvent,
                      "the event there is and its levels, or starts one of these"});
  return true;
}

}  // namespace app
