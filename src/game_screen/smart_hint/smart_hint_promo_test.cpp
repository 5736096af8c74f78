/*
 * Puts the promo through play and judges it only by what the view has said. `Begin` ties a new
 * level to the same controller, so the stored day and count outlive a level. A test then moves the
 * board, the frames, the clock or the focus and asks `IsInvited`, which also empties the text, so
 * that every answer covers only what was said since the one before.
 */
#include "game_screen/smart_hint/smart_hint_promo.h"

#include "engine/ui/input/input.h"
#include "game_screen/smart_hint/classic_levels_for_tests.h"
#include "game_screen/smart_hint/smart_hint_fixture.h"

namespace game_screen {
namespace {

class SmartHintPromoTest : public SmartHintFixture {
 protected:
  SmartHintPromoTest() { Begin(); }

  // The next level.
  void Begin() {
    Settings().SetValue(puzzle::SettingsItemType::AutoCheckMistakes, true);
    data = NewData<puzzle::ClassicLevelData>(config);
    board = std::make_unique<puzzle::ClassicBoardModel>(*data, config);
    controller.Init(*board, boardView, puzzle::GameType::Default);
    // Mistakes invite only while the timer runs, as the paused board in OnlyMovesAreMistakes
    // shows.
    board->StartTimer();
  }
  // Each says whether the player was invited.
  bool IsInvited() { return std::exchange(view.Said, "").find("Invite") != std::string::npos; }
  bool AfterMistake() {
    board->SetCell({1, 0}, Wrong, false, false);
    return IsInvited();
  }
  bool After(int seconds) {
    // Four frames of a quarter make a second, so After(100) runs 400 frames.
    for (int i = 0; i < seconds * 4; ++i) Frame(0.25);
    return IsInvited();
  }
  // Moves only the wall clock. No frame runs, so the idle time does not grow.
  static void NextDay() {
    engine::Clock& clock = engine::Clock::Get();
    clock.SetWall(clock.UtcNow().AddDays(1));
  }

  // Has to differ from the answer of cell {1, 0} in the first level, or `AfterMistake` would make
  // a right move.
  static constexpr int Wrong = 9;
  puzzle::ClassicLevelConfig config = Level(ClassicLevels[0]);
  std::unique_ptr<puzzle::ClassicLevelData> data;
  std::unique_ptr<puzzle::ClassicBoardModel> board;
};

TEST_F(SmartHintPromoTest, AMistakeInvitesOnceADayAndThreeTimesInAll) {
  // A bubble that found no room uses up neither the day nor the count: the first day below still
  // invites, and the count ends at 3.
  view.HasRoom = false;
  EXPECT_FALSE(AfterMistake());
  view.HasRoom = true;
  for (int day = 0; day < 3; ++day) {
    EXPECT_TRUE(AfterMistake()) << day;
    EXPECT_FALSE(AfterMistake()) << day;
    Begin();
    EXPECT_FALSE(AfterMistake()) << "the next level is of the same day";
    NextDay();
  }
  // The loop has ended with a new day, so only the limit of three is left to refuse.
  EXPECT_FALSE(AfterMistake());
  EXPECT_EQ(storage.GetValue(SmartHintPromo::CountKey, 0), 3);
}

TEST_F(SmartHintPromoTest, OnlyMovesAreMistakes) {
  view.HasRoom = false;
  // Puts the 9 on the board without an invitation, so that the day is still free when `Undo`
  // brings the 9 back.
  AfterMistake();
  board->ClearCell(1);
  view.HasRoom = true;
  board->Undo();
  EXPECT_EQ(board->GetCell(1), Wrong) << "it is there again";
  EXPECT_FALSE(IsInvited());
  board->PauseTimer();
  EXPECT_FALSE(AfterMistake());
}

TEST_F(SmartHintPromoTest, SoDoTwoMinutesWithoutATouch) {
  engine::Input& input = engine::Input::Get();
  EXPECT_FALSE(After(100));
  input.Key("A", true);
  // A held key is no idleness: 100 seconds before it, 200 with it and 100 after it make 400
  // without an invitation.
  EXPECT_FALSE(After(200)) << "it is held";
  input.Key("A", false);
  EXPECT_FALSE(After(100));
  // The focus starts the count anew, or 100 + 120 seconds would have been enough. Exactly 120 are
  // not yet too many, one more is.
  focus.FocusChanged.Raise(true);
  EXPECT_FALSE(After(120));
  EXPECT_TRUE(After(1));
}

TEST_F(SmartHintPromoTest, WhoKnowsHintsIsNotInvited) {
  controller.ActivateHint();
  EXPECT_FALSE(AfterMistake());
  Begin();
  EXPECT_FALSE(AfterMistake());
}

TEST_F(SmartHintPromoTest, NobodyIsInvitedToWhatTheBoardDoesNotHave) {
  const puzzle::KillerLevelConfig killer = Killer();
  const auto killerData = NewData(killer);
  puzzle::KillerBoardModel killerBoard(*killerData, killer);
  // From here the promo must let go of the first board, which still exists and whose timer still
  // runs. The last check makes a mistake on that one.
  controller.Init(killerBoard, boardView, puzzle::GameType::Default);
  killerBoard.SetCell({0, 0}, Wrong, false, false);
  EXPECT_FALSE(IsInvited());
  EXPECT_FALSE(AfterMistake()) << "that level is over";
}

}  // namespace
}  // namespace game_screen
