/*
 * Gives the test driver three commands for this game: one reads the reported events, one solves
 * the puzzle that is open and one looks at the live event or starts a level of it. Solving works
 * out the answers from the model but enters them through the driver's own taps and keys, so the
 * screens go through what a player would do. Commands answer with text; a step that fails hands
 * its answer on, and a missing level is thrown as an error. AddGameCommands has to run before a
 * script uses any of them.
 */
#include "app/game_commands.h"

#include <algorithm>
#include <stdexcept>

#include "board/board_number_formatter.h"
#include "core/container/project_context.h"
#include "core/util/text_extensions.h"
#include "core/util/text_format.h"
#include "engine/testing/driver.h"
#include "liveops/events/live_ops_controller.h"
#include "math_puzzle/board/grid_math_puzzle.h"
#include "puzzle/session/level_controller.h"
#include "services/local/analytics_plugin.h"

namespace app {
namespace {

using engine::Driver;

// Without a word, or with one that is no number, the caller's own value is taken. A plain "solve"
// thus leaves 0 cells open.
int NumberOf(const Driver::Words& words, int otherwise) {
  return words.empty() ? otherwise
                       : static_cast<int>(core::ParseInteger(words[0]).value_or(otherwise));
}

std::string TellEvents(Driver&, const Driver::Words&) {
  std::string lines;
  for (const std::string& event : services::AnalyticsPlugin::TakeEvents()) lines += event + "\n";
  return lines;
}

// Puts clues into the holes that are still open, as they fit. False: they do not.
bool Fill(math_puzzle::MathBoard& board) {
  using math_puzzle::MathBoard;
  // Takes the first open hole, tries each free clue in it and calls itself for the rest. If no
  // clue fits, the caller takes its own clue back and tries the next.
  const auto hole = std::ranges::find_if(board.Cells(), [](const MathBoard::Cell& cell) {
    return cell.Type == MathBoard::CellType::Space && cell.Clue == MathBoard::None;
  });
  // With no hole left to fill, the board itself decides whether this is a solution.
  if (hole == board.Cells().end()) return board.IsSolved();
  const int place = static_cast<int>(hole - board.Cells().begin());
  for (int clue = 0; clue < static_cast<int>(board.Clues().size()); ++clue) {
    if (board.Clues()[clue].Cell != MathBoard::None) continue;
    board.Send(clue, place);
    board.Settle(clue);
    // The cells know whether they are right only after this, so it has to come before the check
    // below.
    board.CalculateEquations();
    const auto isWrong = [](const MathBoard::Cell& cell) { return cell.Correct < 0; };
    if (std::ranges::none_of(board.Cells(), isWrong) && Fill(board)) return true;
    // Frees the clue again, so that a failed try leaves the hole open for the next one.
    board.Send(clue, MathBoard::None);
  }
  return false;
}

std::string SolveMathPuzzle(Driver& driver, const math_puzzle::MathBoard& board, int left) {
  // The search works on a copy. The real board changes only through the taps below, and clues have
  // the same index in both.
  math_puzzle::MathBoard solved = board;
  if (!Fill(solved)) throw std::runtime_error("what is there does not fit");
  int open = 0;
  for (const auto& clue : board.Clues()) open += clue.Cell == math_puzzle::MathBoard::None;
  // With five clues free and left at 2, the first three free ones are placed. Those that already
  // lie in a cell are passed over.
  for (int i = 0; open > left; ++i) {
    if (board.Clues()[i].Cell != math_puzzle::MathBoard::None) continue;
    --open;
    // The cell is chosen first and the clue then goes there. The wait lets it arrive before the
    // next pair of taps.
    for (const std::string& command : {core::Format("tap cell{0}", solved.Clues()[i].Cell),
                                       core::Format("tap clue{0}", i), std::string("wait 0.8")})
      if (const std::string answer = driver.Run(command); Driver::IsFailure(answer)) return answer;
  }
  return "ok";
}

// With real touches and keys, cell by cell.
std::string Solve(Driver& driver, const Driver::Words& words) {
  const auto* puzzle = engine::World::Get().FindAny<math_puzzle::GridMathPuzzle>();
  // A math puzzle goes first if it is active; one that is merely there does not keep the other
  // puzzle from being solved.
  if (puzzle && puzzle->IsActive())
    return SolveMathPuzzle(driver, puzzle->Board(), NumberOf(words, 0));
  // A reference that turns empty when the level goes away. That can happen during any wait or tap,
  // so it is asked again in the loop.
  const engine::Ref level = engine::World::Get().FindAny<puzzle::LevelControllerBase>();
  if (!level || !level->Level()) throw std::runtime_error("there is no level yet");
  const auto& model = level->Model();
  const int width = model.Config().Width;
  std::vector<int> open;
  for (int cell = 0; cell < model.Config().CellCount(); ++cell)
    if (model.GetCell(cell) != model.GetCellAnswer(cell)) open.push_back(cell);
  const auto left = static_cast<std::size_t>(NumberOf(words, 0));
  // Drops the last cells in reading order, before they are sorted. With 3 open and 5 to be left
  // the minimum keeps the size at 0 instead of running below it.
  open.resize(open.size() - std::min(left, open.size()));
  // Wrong digits first: a digit that stands in nine cells can't be entered.
  std::ranges::stable_partition(open, [&](int cell) { return model.GetCell(cell) != 0; });
  // What stays above the board is answered first.
  const engine::Node* first = driver.Find("cell_0_0");
  // Covered means that a click on the middle of the first cell would reach nothing. Without that
  // cell there is nothing to uncover.
  const auto isCovered = [&] {
    return first && !engine::Input::Get().ClickTargetAt(first->WorldBounds().Center());
  };
  // The first wait is for what goes away by itself, Return answers what does not, and the last
  // wait lets it close.
  if (isCovered()) driver.Wait(0.5);
  if (isCovered()) driver.Run("key Return");
  if (isCovered()) driver.Wait(0.5);
  // With notes switched on the keys would write notes and solve nothing.
  if (model.Data().EditEnabled) driver.Run("tap _editsToggle");
  for (const int cell : open) {
    while (level && model.BoardState() != puzzle::BoardState::None) driver.Wait(0.1);
    // The level may have gone while the board was busy, and the model belongs to it, so this comes
    // before the model is read again.
    if (!level) break;
    if (model.GetCell(cell) == model.GetCellAnswer(cell)) continue;  // it has filled itself
    // Column first, then row: cell 13 on a board 9 wide is cell_4_1.
    const std::string tap = core::Format("tap cell_{0}_{1}", cell % width, cell / width);
    const std::string key =
        "key " + board::BoardNumberFormatter::ToString(model.GetCellAnswer(cell));
    // Fast input wants the digit first.
    const bool isFast = model.Data().FastMode.value_or(false);
    for (const std::string& command : {isFast ? key : tap, isFast ? tap : key})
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
  // Without a number it only tells, as in "7 Started CUL": the id, the state and the first letter
  // of each level's state.
  if (words.empty()) {
    std::string levels;
    for (const liveops::LiveOpsLevel& level : events.GetAllLevels())
      levels += engine::EnumName(level.State)[0];
    return core::Format("{0} {1} {2}", event->Id(), engine::EnumName(event->State()), levels);
  }
  const liveops::LiveOpsLevel* level = events.GetLevel(NumberOf(words, 0));
  if (!level) throw std::runtime_error("there is no such level");
  // This only asks for the start. The "ok" does not mean that the board is there, so scripts wait
  // for it afterwards.
  core::Service<liveops::ILiveOpsAppStateSender>().RequestLevelStart(
      {.LevelId = level->LevelId,
       .LevelNum = level->LevelNum,
       .Difficulty = level->Difficulty,
       .LevelProgress = level->Progress});
  return "ok";
}

}  // namespace

// The two numbers in each entry are the fewest and the most words it takes, which is why NumberOf
// has to cope with none.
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
