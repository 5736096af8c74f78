/*
 * Tries the ways one by one on a solved board in which a few cells are changed. `Set` writes these
 * changes from a short text straight into the level data, which the board reads, and `Find` turns
 * the step into a line of text. So a case is just a way, a board and the expected line.
 */
#include "game_screen/smart_hint/smart_hint_provider.h"

#include <sstream>

#include "puzzle/model/classic_like_board_model.h"
#include "puzzle/model/jigsaw_board_model.h"
#include "puzzle/model/level_fixture.h"

namespace game_screen {
namespace {

using enum HintSolution;

// Rows of the solved board: 123456789, 456789123, 789123456, 234567891 and so on.
class SmartHintProviderTest : public puzzle::LevelFixture {
 protected:
  // The board works on `data`, so what `Set` writes there later shows through it without a move
  // being made.
  SmartHintProviderTest() {
    config.Width = config.Height = config.MaxNumber = 9;
    config.NonetWidth = config.NonetHeight = 3;
    config.CellsData = Solution();
    config.CellsVisibilityData.assign(81, 0);
    data = NewData<puzzle::ClassicLevelData>(config);
    board = std::make_unique<puzzle::ClassicBoardModel>(*data, config);
  }

  // Cells and their digits or notes: "0=5 1:12"; "0-80=0" leaves all of them empty.
  void Set(const std::string& cells) {
    std::istringstream words(cells);
    for (std::string word; words >> word;) {
      // Every word needs one of the two signs. Without a dash `dash` is npos, which is greater
      // than any `sign`, and the range is a single cell. In "0-80=0" the dash is at 1 and the sign
      // at 4, so it runs from 0 to 80.
      const auto sign = word.find_first_of("=:"), dash = word.find('-');
      // `stoi` stops at the first character that is no digit: "10=0" gives 10.
      const int first = std::stoi(word);
      const int last = dash < sign ? std::stoi(word.substr(dash + 1)) : first;
      for (int cell = first; cell <= last; ++cell) {
        // Notes empty the cell, and a digit wipes its notes. Words apply from left to right, so
        // "0-80=0 15=1" clears the board and then places a 1.
        data->Cells[cell] = word[sign] == '=' ? std::stoi(word.substr(sign + 1)) : 0;
        data->Edits[cell] = 0;
        // "1:12" gives cell 1 the bits 1 and 2, which is 0b110.
        if (word[sign] == ':')
          for (const char digit : word.substr(sign + 1)) data->Edits[cell] |= 1 << (digit - '0');
      }
    }
  }

  static std::string Digits(int mask) {
    std::string digits;
    for (const int digit : SmartHintHelper::GetNumbersInMask(mask)) digits += std::to_string(digit);
    return digits;
  }
  // An empty list adds nothing, so the expected line names only the lists that a way fills.
  static std::string Cells(const char* name, const std::vector<puzzle::GridPoint>& cells) {
    std::string text = cells.empty() ? "" : std::string("; ") + name;
    for (const puzzle::GridPoint cell : cells)
      text += " " + std::to_string(SmartHintHelper::CoordToIndex(cell));
    return text;
  }
  // "BOX 1 at 0; rows 15 21; write 3:12", and what the cells written to lose.
  std::string Find(HintSolution type) {
    // `Set` has gone past the provider, so its copy of the digits must be taken again. Only one
    // way is asked for, so that no other can answer in its place.
    const auto found = provider.Prepare(*board).FindSolution({type});
    if (!found) return "";
    // `Num` is a set only for pairs and triples, which have several interesting numbers: there
    // 0b110 prints as "12". A pointing pair has a plain digit and must not be read as bits.
    const bool isSet = found->InterestingNumbers.size() > 1;
    std::string text = engine::EnumName(found->Zone) + " " +
                       (isSet ? Digits(found->Num) : std::to_string(found->Num)) + " at " +
                       std::to_string(SmartHintHelper::CoordToIndex(found->Cell)) +
                       Cells("rows", found->InterestingRows) +
                       Cells("cols", found->InterestingCols) +
                       Cells("boxes", found->InterestingBoxes);
    for (std::size_t i = 0; i < found->CorrectedEdits.size(); ++i) {
      const CellEdits& edits = found->CorrectedEdits[i];
      text += "; " + std::to_string(edits.Cell) + ":" + Digits(edits.Edits);
      // `WrongEdits`, where it is filled, runs parallel to `CorrectedEdits`. That is why a note
      // step that takes nothing away ends in a dash, "0:1-", while one for wrong digits has none,
      // "0:1".
      if (!found->WrongEdits.empty()) text += "-" + Digits(found->WrongEdits[i]);
    }
    return text;
  }

  puzzle::ClassicLevelConfig config;
  std::unique_ptr<puzzle::ClassicLevelData> data;
  std::unique_ptr<puzzle::ClassicBoardModel> board;
  // Serves all cases of the table in turn, so anything that `Prepare` failed to clear would show
  // in the next case.
  SmartHintProvider provider;
};

TEST_F(SmartHintProviderTest, EachWayFindsItsStep) {
  // Cells are counted row by row from 0. In the hidden pair "0:1234 1:125 2:345" the digits 1 and
  // 2 are noted in cells 0 and 1 alone, so these lose 34 and 5. In the board of ones, the 1 at 15
  // rules out cells 10 and 11, the one at 21 rules out 18 and 20, and the one at 47 rules out 2,
  // which leaves cell 0.
  const struct {
    HintSolution Way;
    const char* Board;  // what differs from the solved one
    const char* Found;
  } cases[] = {
      {last_free_cell, "0=0", "BOX 1 at 0"},
      {last_free_cell, "0=0 10=0 4=0", "COL 1 at 0"},
      {last_free_cell, "0=0 1=1", ""},  // its digit stands in the wrong place

      // All ones but the first. In the second column a row has explained the only empty cell.
      {last_remaining_cell, "0-80=0 15=1 21=1 35=1 41=1 47=1 61=1 67=1 73=1 1=2 9=4 19=8",
       "BOX 1 at 0; rows 15 21; cols 47 73"},
      {last_possible_number, "0=0 1=0 9=0 10=0", "ALL 1 at 0"},

      {obvious_singles, "5:6 4:15 3:4", "CELL 4 at 3"},
      {obvious_singles, "5:5", ""},
      {hidden_singles, "0:124 1:124 2:1243", "BOX 3 at 2"},
      {hidden_singles, "0:12 1:12 9:12 10:12", ""},

      {obvious_pairs, "0:12 1:12 2:123 3:124", "BOX 12 at 0; 2:3-12"},
      {obvious_pairs, "0:12 1:12 3:124", "ROW 12 at 0; 3:4-12"},
      {obvious_pairs, "0:123 1:123 2:123 3:45 4:45", ""},
      {obvious_triples, "0:12 1:23 2:13 10:156", "BOX 123 at 0; 10:56-1"},
      {obvious_triples, "0:12 1:12 2:13 10:156", ""},
      {hidden_pairs, "0:1234 1:125 2:345", "BOX 12 at 0; 0:12-34; 1:12-5"},
      {hidden_pairs, "0:12 1:123 2:345", "BOX 12 at 0; 1:12-3"},
      {hidden_pairs, "0:12 1:12 2:345", ""},
      {pointing_pairs, "0:12 1:13 9:23 5:16 32:16", "ROW 1 at 0; 5:6-1"},
      {pointing_pairs, "0:12 9:13 1:23 5:16 36:56 45:15", "COL 1 at 0; 45:5-1"},
      {pointing_pairs, "0:12 10:13 5:16 36:15", ""},  // not in one line
      {pointing_pairs, "0:12 1:13 2:13 5:16", ""},    // three of them

      // Notes: none at all, good ones, a missing answer, a note too many.
      {notes, "0=0 1=0 9=0", "ALL 0 at 0; 0:1-; 1:2-; 9:4-"},
      {notes, "0=0 1=0 2=0 9=0 10=0 11=0 0:1", "ALL 0 at 0; 1:2-; 2:3-; 9:4-; 10:5-; 11:6-"},
      {notes, "0:19", "ALL 0 at 0; 0:1-9"},
      {notes, "0:2", "ALL 0 at 0; 0:1-2"},

      // What is possible does not go by the wrong digits.
      {incorrect_numbers, "0=2 1=1", "NONE 0 at 0; 0:1; 1:2"},
      {incorrect_numbers, "0=10 1=0", ""},  // a hint has placed the 1
      {free_cell, "0=0", "ALL 0 at 0"},
      {free_cell, "", ""},
      {NONE, "0=0", ""},
  };
  for (const auto& [way, cells, found] : cases) {
    // Each case starts from the solved board without notes, whatever the one before has left.
    data->Cells = config.CellsData;
    data->Edits.assign(81, 0);
    Set(cells);
    EXPECT_EQ(Find(way), found) << engine::EnumName(way) << ", " << cells;
  }
}

TEST_F(SmartHintProviderTest, AHintNeverTakesTheRightNoteAway) {
  data->Cells = config.CellsData;
  Set("0:12 1:12 2:123");
  // Cell 0 needs a 1 and is offered only a 2, so it keeps both notes. Cell 1 needs the 2 and takes
  // it. Cell 5 holds a digit and is passed over.
  provider.Prepare(*board).SetCorrectedEdits({{0, 1 << 2}, {1, 1 << 2}, {5, 1 << 6}});
  EXPECT_EQ(board->GetEditsBits(0), 0b110);
  EXPECT_EQ(board->GetEditsBits(1), 0b100);
  EXPECT_EQ(board->GetCell(5), 6) << "nor a digit";
  // Only notes have changed since `Prepare`, so it need not be repeated. Column and row of cell 0
  // hold everything but 1, and so only bit 1 remains.
  provider.SetAllRightEdits();
  EXPECT_EQ(board->GetEditsBits(0), 0b10);
}

// A hint on other boards would go by rows, columns and boxes that they don't have.
TEST_F(SmartHintProviderTest, KnowsItsBoards) {
  EXPECT_TRUE(SmartHintProvider::Knows(config));
  EXPECT_FALSE(SmartHintProvider::Knows(Killer()));
  // The size alone would fit; it is the missing 3x3 boxes that rule this board out.
  puzzle::JigsawLevelConfig jigsaw;
  jigsaw.Width = jigsaw.Height = 9;
  EXPECT_FALSE(SmartHintProvider::Knows(jigsaw));
  config.Width = config.Height = 6;
  config.NonetHeight = 2;
  EXPECT_FALSE(SmartHintProvider::Knows(config));
}

}  // namespace
}  // namespace game_screen
