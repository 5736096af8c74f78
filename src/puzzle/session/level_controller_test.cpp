/*
 * Plays levels in a loaded killer scene by setting cells in the model, then checks what the
 * controller told and what it stored. Listeners write into the Diary, and Take returns the text so
 * far and empties it, so each comparison covers what happened since the last one. Stored results
 * are read back through the save manager or counted in the database file, and Frame lets a frame
 * pass in which a late save could still show up.
 */
#include "puzzle/session/level_controller.h"

#include "engine/base/clock.h"
#include "puzzle/session/test_session.h"
#include "todays_goals/contract/secret_level_info.h"

namespace puzzle {
namespace {

class LevelControllerTest : public SessionFixture {
 protected:
  LevelControllerTest() {
    const auto load = world.Load("KillerGameScene", engine::LoadMode::Additive);
    // The scene is ready once the frame has ended, so the controller is looked up after that.
    world.EndFrame();
    controller = load->Result->Root().GetInChildren<LevelControllerBase>();
    controller->Resolved.Add(controller, [] { Diary::Say("Resolved"); });
    controller->Failed.Add(controller, [] { Diary::Say("Failed"); });
    controller->WrongSolution.Add(controller,
                                  [](const CellChangedMeta*) { Diary::Say("WrongSolution"); });
  }

  void Begin(LevelControllerBase::Meta meta = nullptr) {
    controller->Initialize(NewConfig(), nullptr, std::move(meta));
  }
  IBoardModel& Model() { return controller->Model(); }
  // Cells count from 0 to 80, row by row: cell 12 becomes {3, 1}.
  void Enter(int cell, int digit) { Model().SetCell({cell % 9, cell / 9}, digit, false, false); }
  void EnterRight(int cell) { Enter(cell, Model().GetCellAnswer(cell)); }
  // Gives a valid digit that is never the answer: 4 becomes 5, and 9 becomes 1.
  void EnterWrong(int cell) { Enter(cell, Model().GetCellAnswer(cell) % 9 + 1); }
  // Replaces wrong digits as well as empty cells, so it also finishes a board with mistakes on it.
  void Win() {
    for (int cell = 0; cell < 81; ++cell)
      if (Model().GetCell(cell) != Model().GetCellAnswer(cell)) EnterRight(cell);
  }
  bool IsSaved() { return Saves().LoadLevelProgress(GameMode::Killer).has_value(); }

  LevelControllerBase* controller;
};

TEST_F(LevelControllerTest, ALostLevelIsNotSavedAgainUntilASecondChance) {
  Begin();
  EnterWrong(0);
  EnterWrong(1);
  EXPECT_TRUE(IsSaved());
  // The third mistake also takes a note away, after the level was lost.
  const int wrong = Model().GetCellAnswer(2) % 9 + 1;
  // Cell 8 shares a row with cell 2, so the wrong digit entered there removes this note, which is
  // one more change within the losing move.
  Model().ToggleEdit({8, 0}, wrong, false);
  EnterWrong(2);
  EXPECT_EQ(Saves().SavedMistakes, 2) << "a crash would bring back a board that is lost";
  EXPECT_EQ(Model().Data().Edits[8], 0);
  // During play a change of the analytics asks for a save; after the loss it must not.
  Model().Data().Analytics.SetHintClicks(1);
  Frame();
  EXPECT_EQ(Diary::Take(), "Failed\n");
  EXPECT_FALSE(IsSaved());
  EXPECT_FALSE(controller->BoardController().IsInteractive());
  EXPECT_TRUE(Model().IsPaused());

  controller->SecondChance();
  EXPECT_TRUE(controller->BoardController().IsInteractive());
  EXPECT_EQ(Saves().LoadLevelProgress(GameMode::Killer)->Data->Statistics.Mistakes, 2);
  DbConnection db(File());
  EXPECT_EQ(*db.Number("SELECT count(*) FROM started_levels"), 0) << "the attempt goes on";
  Win();
  EXPECT_EQ(Diary::Take(), "history: Won Default\nwon Default\nResolved\n");
}

TEST_F(LevelControllerTest, AWinIsCountedOnceAndClearsTheSave) {
  Begin();
  LevelResolvedData resolved;
  // The signal for the whole game is checked too, with the score and difficulty it carries.
  Service<ui::GlobalSignals>().LevelResolved.Action.Add(
      controller, [&](LevelResolvedData data) { resolved = data; });
  Win();
  EXPECT_EQ(Diary::Take(), "history: Won Default\nwon Default\nResolved\n");
  EXPECT_EQ(resolved.Difficulty, LevelDifficulty::Easy);
  EXPECT_EQ(resolved.Score, Model().Data().Statistics.Score);
  EXPECT_GT(resolved.Score, 0);
  // Nothing that comes later reaches it.
  Model().ClearCell(0);
  // This solves the board a second time, which must not count as a second win.
  EnterRight(0);
  Frame();
  EXPECT_EQ(Diary::Take(), "");
  EXPECT_FALSE(IsSaved());
  DbConnection db(File());
  EXPECT_EQ(*db.Number("SELECT count(*) FROM completed_levels"), 1);
}

TEST_F(LevelControllerTest, AWinHasTakenAllOfItsTime) {
  // Held, the clock moves by Advance alone, so the seconds are exact.
  engine::Clock::Get().Hold(engine::DateTime::FromParts(2026, 1, 1));
  Begin();
  Model().StartTimer();
  engine::Clock::Get().Advance(7);  // since the last tick
  Win();
  // A hint that was on its way closes, and play would go on.
  Model().StartTimer();
  // These two seconds come after the win: the result has to stay 7, not 9.
  engine::Clock::Get().Advance(2);
  Model().PauseTimer();
  engine::Clock::Get().Release();
  EXPECT_EQ(Model().Data().Statistics.Time1S(), 7);
  DbConnection db(File());
  EXPECT_EQ(*db.Number("SELECT time_played FROM statistics"), 7);
}

TEST_F(LevelControllerTest, ASolvedBoardThatWasNeverCountedWinsWhenItIsOpened) {
  Begin();
  for (int cell = 0; cell < 80; ++cell) EnterRight(cell);
  Frame();
  auto saved = Saves().LoadLevelProgress(GameMode::Killer);
  // The last answer goes straight into the saved data. No change is raised, so the board is solved
  // without a win having been counted.
  saved->Data->Cells[80] = saved->Level->CellsData[80];
  controller->Initialize(std::move(saved->Level), std::move(saved->Data), nullptr);
  EXPECT_EQ(Diary::Take(), "");
  // Opening alone doesn't win; the check without a change does.
  controller->CheckWrongSolution(nullptr);
  EXPECT_EQ(Diary::Take(), "history: Won Default\nwon Default\nResolved\n");
  EXPECT_FALSE(IsSaved());
  controller->CheckWrongSolution(nullptr);
  EXPECT_EQ(Diary::Take(), "") << "once";
}

TEST_F(LevelControllerTest, AFullDiskKeepsNobodyFromWinning) {
  Begin();
  // From here on nothing can be written, yet the win has to be told in the usual order.
  Saves().IsFull = true;
  EnterWrong(0);
  Frame();
  Win();
  EXPECT_EQ(Diary::Take(), "history: Won Default\nwon Default\nResolved\n");
}

// Progress is written in thousandths. One right cell of 81 is 1 / 81, or 12. For the event,
// already at 0.5 with two boards to a level, it is 0.5 + 0.0123 / 2, or 506.
TEST_F(LevelControllerTest, EveryKindTellsItsOwnModule) {
  const auto event = std::make_shared<liveops::LiveOpsLevelInfo>();
  event->LOLevelId = "e7";
  event->GLevelsCount = 2;
  event->LOLevelProgress = 0.5f;
  const struct {
    LevelControllerBase::Meta Meta;
    std::string OnMove, OnLoss, OnWin;
  } cases[] = {
      {event, "event e7 506\n", "Failed\nevent e7 lost 506\nevent e7 0\n",
       "history: Won LiveOps\nwon LiveOps\nevent e7 won 1000\nResolved\n"},
      {std::make_shared<daily_challenge::DcLevelInfo>(), "day 12\n", "Failed\nday lost 12\nday 0\n",
       "history: Won DailyChallenge\nday won 1000\nwon DailyChallenge\nResolved\n"},
      {std::make_shared<todays_goals::SecretLevelInfo>(), "secret 12\n", "Failed\nsecret 0\n",
       "history: Won SecretLevel\nsecret won secret_easy\nwon SecretLevel\nResolved\n"},
  };
  for (const auto& [meta, onMove, onLoss, onWin] : cases) {
    SCOPED_TRACE(onMove);
    Begin(meta);
    // Drops what the beginning tells, such as the loss of the case before, which becomes final
    // now.
    Diary::Take();
    EnterRight(0);
    EXPECT_EQ(Diary::Take(), onMove);
    EnterWrong(1);
    EnterWrong(2);
    Diary::Take();
    EnterWrong(3);
    // The losing digit is first reported as a move. Cell 0 is still the one right cell, so the
    // progress equals that of the first move.
    EXPECT_EQ(Diary::Take(), onMove + onLoss);

    Begin(meta);
    for (int cell = 0; cell < 80; ++cell) EnterRight(cell);
    // Drops the progress of the first 80 cells, so that what remains is told by the winning one.
    Diary::Take();
    EnterRight(80);
    EXPECT_EQ(Diary::Take(), onWin);
  }
}

TEST_F(LevelControllerTest, AFullWrongBoardIsToldToThoseWhoPlayWithoutChecks) {
  Settings().SetValue(SettingsItemType::MistakesLimit, false);
  Settings().SetValue(SettingsItemType::AutoCheckMistakes, false);
  Begin();
  for (int cell = 0; cell < 80; ++cell) EnterRight(cell);
  EXPECT_EQ(Diary::Take(), "");
  EnterWrong(80);
  EXPECT_EQ(Diary::Take(), "WrongSolution\n");
  Settings().SetValue(SettingsItemType::HighlightDuplicates, true);
  // Cell 79 was right, so the board stays full and becomes more wrong, but highlighted duplicates
  // now show it.
  EnterWrong(79);
  EXPECT_EQ(Diary::Take(), "");
}

TEST_F(LevelControllerTest, ALossCountsWhenTheNextLevelComes) {
  const auto next = [&] {
    Begin();
    return Diary::Take();
  };
  Begin();
  for (int cell = 0; cell < 3; ++cell) EnterWrong(cell);
  EXPECT_EQ(Diary::Take(), "Failed\n");
  EXPECT_EQ(next(), "history: Lost Default\n");
  // The level in between was not lost, so beginning another adds nothing, and the first loss isn't
  // told again.
  EXPECT_EQ(next(), "");
}

}  // namespace
}  // namespace puzzle
