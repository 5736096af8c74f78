// Levels of boards without cages, in the whole game.
#include <gtest/gtest.h>

#include "app/test_game.h"
#include "board/win_board.h"
#include "engine/base/json.h"
#include "game_screen/interstitial/i_game_inter_controller.h"

namespace app {
namespace {

class OtherBoardsTest : public testing::TestWithParam<const char*>, protected TestGame {
 protected:
  // The packs have to lie in the folder before a test starts the game. The kakuro and jigsaw packs
  // are written only by the test that plays them.
  OtherBoardsTest() {
    WriteClassic("easy", 3, 3);
    WriteClassic("fast", 3, 2);
    WriteClassic("giant", 4, 4);
  }

  // Three equal levels whose first two rows are open.
  void WriteClassic(const std::string& name, int boxWidth, int boxHeight) const {
    const int size = boxWidth * boxHeight;
    puzzle::ClassicBoard board;
    for (int y = 0; y < size; ++y)
      for (int x = 0; x < size; ++x) {
        // Each row is shifted by a box width, and by one more for each band of boxes, so that no
        // value repeats in a row, column or box. With boxes of 3 by 3, row 1 starts with 4 and row
        // 3 with 3 * 3 + 1 = 10, which wraps to 2.
        board.IdealValues.push_back((y * boxWidth + y / boxHeight + x) % size + 1);
        // A 0 marks a cell the player has to fill.
        board.ConstValues.push_back(y < 2 ? 0 : board.IdealValues.back());
      }
    Write("classic_" + name, core::BinarySerializer().Serialize(Three(board)).value());
  }
  // Dark cells run slantwise across it.
  void WriteKakuro() const {
    puzzle::KakuroBoard board;
    board.VisibilityData.assign(81, '/');
    for (int i = 0; i < 64; ++i)
      board.CellsData += i % 3 == 2 ? '/' : static_cast<char>('1' + (i + i / 8) % 8);
    Write("kakuro_easy", core::BinarySerializer().Serialize(Three(board)).value());
  }
  // Its regions are boxes.
  void WriteJigsaw() const {
    puzzle::JigsawBoard board;
    std::map<int, std::vector<std::string>> regions;
    regions[0].resize(9);
    for (int i = 0; i < 81; ++i) {
      board.IdealValues.push_back(Answer(i % 9, i / 9));
      board.ConstValues.push_back(i < 18 ? 0 : board.IdealValues.back());
      // Gives each cell the digit of its box: cell 40 lies in row 4 and column 4, which makes 1 *
      // 3 + 1, the region '4'.
      regions[0][i / 9] += static_cast<char>('0' + i / 27 * 3 + i % 9 / 3);
    }
    engine::WriteWhole(Folder() / "content/levels/others/regions.json", engine::ToJson(regions));
    Write("jigsaw_easy", engine::ToBytes(engine::ToJson(Three(board))));
  }

  template <class Board>
  static std::vector<Board> Three(const Board& board) {
    std::vector<Board> boards(3, board);
    // The ids count from 1, so "classic:easy:2" is the middle one and another follows it.
    for (int i = 0; i < 3; ++i) boards[i].Id = i + 1;
    return boards;
  }
  void Write(const std::string& name, const engine::Bytes& boards) const {
    core::QPKPackageWriter package;
    EXPECT_TRUE(package.AddResource(puzzle::LevelPackResource, boards));
    engine::WriteWhole(Folder() / "content/levels/others" / (name + ".qpk"), package.ToBytes());
  }

  // With notes that outlive the end of the game.
  void PlayToTheEnd(const std::string& level, puzzle::GameMode mode) {
    Start(GetParam(), {"--level", level});
    Do({"wait 3", "tap _editsToggle", "tap cell_1_1", "key 1", "key 6"});
    // A copy, because the model it comes from belongs to the run that ends on the next line.
    const std::vector<int> notes = Model().Data().Edits;
    App().End();
    // No level is named this time: the game has to find its way back to the unfinished one by
    // itself.
    Start(GetParam());
    Play("wait 4");
    EXPECT_EQ(Model().Config().Mode, mode);
    EXPECT_EQ(Model().Data().Edits, notes) << level;
    Do({"tap _editsToggle", "solve", "wait 12"});
    EXPECT_EQ(TopScreen(), puzzle::WindowsId::WinWindow) << level;
    EXPECT_TRUE(App().World().FindAny<board::WinBoard>()->IsActive());
  }
};
INSTANTIATE_TEST_SUITE_P(Devices, OtherBoardsTest, EveryDevice, DeviceName);

TEST_P(OtherBoardsTest, AnySizeIsSavedGoesOnAndFliesHome) {
  for (const std::string size : {"easy", "fast", "giant"}) {
    PlayToTheEnd("classic:" + size + ":2", puzzle::GameMode::Classic);
    EXPECT_FALSE(engine::Preferences::Get().Has("difficulty_solved_count_easy"))
        << "that opens harder killer levels";
    EXPECT_EQ(Play("tap _nextButton"), "ok");
    Play("wait 1");
    EXPECT_TRUE(IsSeen("_giantRow")) << "the next one is of the same board";
  }
}

TEST_P(OtherBoardsTest, CrosswordsAndRegionsArePlayedLikeBoxes) {
  WriteKakuro();
  WriteJigsaw();
  PlayToTheEnd("kakuro:easy:2", puzzle::GameMode::Kakuro);
  PlayToTheEnd("jigsaw:easy:2", puzzle::GameMode::Jigsaw);
}

// The player has one level of each board.
TEST_P(OtherBoardsTest, OneSwitchLeadsToAnotherBoard) {
  Start(GetParam(), {"--level", "killer:easy:1"});
  // The 12 open cells are the mark by which this killer game is recognised at the end.
  Do({"wait 3", "solve 12", "wait 1"});
  App().End();
  SetGroups(R"("ab_onbrd_new":"")", R"("game_mode":"Classic")");
  Start(GetParam(), {"--level", "classic:fast:1"});
  Do({"wait 3", "tap _backButton", "wait 2", "tap _continueButton", "wait 3"});
  // Boxes of 3 by 2 make a width of 6, so this is the "fast" classic level.
  EXPECT_EQ(Model().Config().Width, 6);
  App().End();
  // Without the game mode in the groups, the same button has to lead to the killer game again.
  SetGroups(R"("ab_onbrd_new":"")");
  Start(GetParam(), {"--link", ""});
  Do({"wait 3", "tap _backButton", "wait 2", "tap _continueButton", "wait 3"});
  EXPECT_EQ(Model().Config().Mode, puzzle::GameMode::Killer);
  EXPECT_EQ(Model().CountEmptyCells(), 12);
}

// The last entry makes an advert due, and lets the board fill its last cells. The win comes first.
TEST_P(OtherBoardsTest, NoAdvertComesOnceTheBoardHasSolvedItself) {
  SetOnline(R"("switches":{"adverts":"on"},"remote":{"gameinter":{"time_out_easy":60,
      "win_threshold":0,"cells_limit_easy":1,"trigger":"numbers"}})");
  Start(GetParam(), {"--level", "classic:easy:1"});
  Do({"wait 3", "solve 11", "wait 60"});
  EXPECT_EQ(Model().CountEmptyCells(), 4);
  // By the formula in WriteClassic, column 7 of row 0 holds 7 + 1 = 8, so the entry is right. It
  // leaves three of the four cells for the board to fill.
  Do({"tap cell_7_0", "key 8", "wait 12"});
  EXPECT_FALSE(App().World().FindAny<game_screen::IGameInterAnimation>()) << "an advert's";
  EXPECT_EQ(TopScreen(), puzzle::WindowsId::WinWindow);
}

}  // namespace
}  // namespace app
