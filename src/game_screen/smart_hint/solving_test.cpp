// Whole levels, solved by nothing but hints.
#include <random>

#include "game_screen/smart_hint/classic_levels_for_tests.h"
#include "game_screen/smart_hint/smart_hint_fixture.h"
#include "ui/localization/localization_controller.h"

namespace game_screen {
namespace {

// Plays like someone who takes every hint. `Scribble` spoils the board first, `Solve` asks for
// hints until none comes, and `FollowHint` goes through the pages of each. The checks then compare
// the board with the last page, which the view still holds.
class SolvingTest : public SmartHintFixture {
 protected:
  // `Good` is a random set that has the answer in it; `Any` may lack it.
  enum class Notes { None, All, Good, Any };

  SolvingTest() {
    // `languages` is built on `texts`, so the texts are set up first.
    texts.Initialize();
    languages.Initialize();
  }

  // What a player may have made of the board before.
  void Scribble(puzzle::IBoardModel& board, Notes notes, int mistakes) {
    const auto upTo = [this](int end) { return static_cast<int>(random() % end); };
    for (int index = 0; index < SmartHintHelper::CellCount; ++index) {
      if (!board.IsCellMutable(index)) continue;
      // 1 << 10 covers bits 0 to 9, and the mask leaves only those that stand for digits.
      const int any = upTo(1 << 10) & SmartHintHelper::AllDigits;
      const int edits = notes == Notes::None  ? 0
                        : notes == Notes::All ? SmartHintHelper::AllDigits
                        : notes == Notes::Any ? any
                                              : any | 1 << board.GetCellAnswer(index);
      board.SetEditsBits(board.GetInverseFlattenIndex(index), edits, false);
    }
    // Counts only the wrong digits that were placed: a fixed cell or a right digit is drawn again.
    // The same cell may come up twice, so there may be fewer wrong cells than `mistakes`. The
    // board must have a cell that can change, or this never ends.
    while (mistakes > 0) {
      const int index = upTo(SmartHintHelper::CellCount), digit = upTo(9) + 1;
      if (!board.IsCellMutable(index) || digit == board.GetCellAnswer(index)) continue;
      board.SetCell(board.GetInverseFlattenIndex(index), digit, false, false);
      --mistakes;
    }
  }

  // Takes hint after hint, until there are no more.
  void Solve(puzzle::IBoardModel& board) {
    // Added after `Scribble`, so its mistakes don't count. From here on every change must leave
    // its cell empty or right.
    board.CellChanged.Add(&controller, [&board](puzzle::CellChangedMeta& change) {
      const int index = board.Index(change.CellPosition), digit = board.GetCell(index);
      EXPECT_TRUE(digit == 0 || digit == board.GetCellAnswer(index));
    });
    controller.Init(board, boardView, puzzle::GameType::Default);
    for (int hints = 0; controller.ActivateHint(); ++hints) {
      // Stops a run in which hints keep coming without solving the level.
      ASSERT_LT(hints, 200);
      ++used[controller.ActiveType()];
      // Copies, taken before the hint is followed, to compare with what it leaves behind.
      const std::vector<int> digits = board.Data().Cells, notes = NotesOf(board);
      FollowHint();
      // A hint that changes nothing would be found again the next time, and so on forever.
      EXPECT_NE(std::pair(board.Data().Cells, NotesOf(board)), std::pair(digits, notes));
      ExpectAsShown(board, notes);
      if (controller.ActiveType() == HintSolution::last_remaining_cell) ExpectReasons(board);
      if (controller.ActiveType() == HintSolution::last_possible_number) ExpectAllOthers(board);
    }
    EXPECT_TRUE(board.IsResolved());
  }

  static std::vector<int> NotesOf(const puzzle::IBoardModel& board) {
    std::vector<int> notes;
    for (int i = 0; i < SmartHintHelper::CellCount; ++i) notes.push_back(board.GetEditsBits(i));
    return notes;
  }

  void FollowHint() {
    // The hint is over once it has given the view something to do after hiding.
    while (!view.OnHidden) {
      for (const std::string& text : {view.Step.TextCaption, view.Step.TextMessage}) {
        EXPECT_FALSE(text.empty()) << engine::EnumName(controller.ActiveType());
        // Brackets in a finished text would be the remains of a placeholder.
        EXPECT_EQ(text.find_first_of("{}[]()"), text.npos)
            << "something is not filled in: " << text;
      }
      const auto& marks = view.Step.Highlights;
      // Here the player chooses, so a random marked cell is clicked; the other ways only need
      // "next".
      if (controller.ActiveType() == HintSolution::free_cell)
        view.OnClickCell.Raise(marks[random() % marks.size()].Coord);
      else
        controller.OnClickNext();
    }
    // Emptied before it is called, so that the loop for the next hint does not end at once.
    std::exchange(view.OnHidden, {})();
  }

  // What the last page has marked is what has become of the board.
  void ExpectAsShown(const puzzle::IBoardModel& board, std::vector<int> notes) const {
    // With a free cell the player has chosen where the digit goes, so one is expected even without
    // a mark for it.
    bool hasDigit = controller.ActiveType() == HintSolution::free_cell;
    for (const ExplanationStep::ZoneHighlight& mark : view.Step.Highlights) {
      const int index = board.Index(mark.Coord);
      // `notes` is a copy from before the hint, and the marks are played out on it. For notes
      // `Param` is a set of bits: 0b1110 with a bad mark of 0b110 becomes 0b1000. For a solution
      // it is the digit itself.
      if (mark.Color == SolutionColors::ColNoteAdd) notes[index] |= mark.Param;
      if (mark.Color == SolutionColors::ColNoteBad) notes[index] &= ~mark.Param;
      if (mark.Color != SolutionColors::ColSolution) continue;
      EXPECT_EQ(board.GetCell(index), mark.Param);
      hasDigit = true;
    }
    // A digit may take notes around it away.
    if (hasDigit) return;
    EXPECT_EQ(notes, NotesOf(board)) << engine::EnumName(controller.ActiveType());
  }

  // The other digits all stand around the cell.
  void ExpectAllOthers(const puzzle::IBoardModel& board) const {
    // The solved cell is filled by now, so the marked cells together must show all nine digits.
    // One that is missing leaves its bit clear.
    int digits = 0;
    for (const ExplanationStep::ZoneHighlight& mark : view.Step.Highlights)
      digits |= 1 << board.GetCell(board.Index(mark.Coord));
    EXPECT_EQ(digits, SmartHintHelper::AllDigits);
  }
  // Each cell of the frame that stays empty lies in something that keeps the digit out.
  void ExpectReasons(const puzzle::IBoardModel& board) const {
    const auto& marks = view.Step.Highlights;
    // The frame tells which zone was searched. The last page must have one, since the result is
    // used without a test.
    const auto frame = std::ranges::find(marks, ExplanationStep::HighlightType::Border,
                                         &ExplanationStep::ZoneHighlight::Type);
    for (const int cell : SmartHintHelper::GetPieceByCellAndType(frame->Coord, frame->Zone)) {
      const auto holds = [&](const ExplanationStep::ZoneHighlight& mark) {
        return mark.Color == SolutionColors::ColAlt &&
               SmartHintHelper::IsCellsInSamePiece(mark.Coord, SmartHintHelper::IndexToCoord(cell),
                                                   mark.Zone);
      };
      // Filled cells need no reason, and the solved cell is among them. Any other needs a marked
      // cell in the same row, column or box, whichever the mark names.
      EXPECT_TRUE(board.GetCell(cell) != 0 || std::ranges::any_of(marks, holds)) << cell;
    }
  }

  // The fixed seed makes each run draw the same boards, so a failure can be repeated.
  std::mt19937 random{1};
  std::map<HintSolution, int> used;
  // Must stay above `languages`, which takes it when it is built.
  ui::LocalizationTextFileProvider texts{
      *engine::LoadSettings<ui::LocalizationTextFiles>("settings/languages.json")};
  ui::LocalizationController languages{texts};
};

TEST_F(SolvingTest, HintsAloneSolveEveryLevel) {
  constexpr const char* Languages[] = {"en", "de", "ar"};
  int round = 0;
  for (const char* text : ClassicLevels)
    for (const Notes notes : {Notes::None, Notes::All, Notes::Good, Notes::Any}) {
      SCOPED_TRACE(text);
      // `round` is raised before its first use, so the first board is in "de". Each level takes
      // four rounds, and so `round % 4` always pairs None with one mistake, All with two, Good
      // with three and Any with none.
      languages.SetLanguage(Languages[++round % 3]);
      const auto config = Level(text);
      const auto data = NewData<puzzle::ClassicLevelData>(config);
      puzzle::ClassicBoardModel board(*data, config);
      Settings().SetValue(puzzle::SettingsItemType::AutoRemoveNotes, round % 2 == 0);
      Scribble(board, notes, round % 4);
      Solve(board);
    }
  // Twelve is every HintSolution but `NONE`. A new way raises the number and needs a level that
  // leads to it.
  EXPECT_EQ(used.size(), 12u) << "some way is never taken";
}

TEST_F(SolvingTest, NotesOnAnEvenOddBoardAreThoseThatItTakes) {
  const auto config =
      Level<puzzle::EvenOddLevelConfig>(ClassicLevels[20], puzzle::GameMode::EvenOdd);
  const auto data = NewData<puzzle::EvenOddLevelData>(config);
  puzzle::EvenOddBoardModel board(*data, config);
  // Looks at the notes after every change, not just at the end: a cell whose answer is 4 may have
  // only 2, 4, 6 and 8.
  board.CellChanged.Add(&controller, [&board](puzzle::CellChangedMeta& change) {
    const int index = board.Index(change.CellPosition);
    for (const int digit : SmartHintHelper::GetNumbersInMask(board.GetEditsBits(index)))
      EXPECT_EQ(digit % 2, board.GetCellAnswer(index) % 2);
  });
  Solve(board);
}

}  // namespace
}  // namespace game_screen
