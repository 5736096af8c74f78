// The tutorial over the real screens.
#include <gtest/gtest.h>

#include "app/test_game.h"
#include "menus/contract/tutorial_provider.h"
#include "menus/help/how_to_play_window.h"
#include "menus/help/tutorial_window.h"

namespace app {
namespace {

using core::Service;

// Open starts the tutorial with callbacks that write into one diary, and the analytics events go
// into the same diary. A test can therefore compare a single string to check both what was
// reported and in which order.
class TutorialTest : public testing::Test, protected TestGame {
 protected:
  // The environment outlives a test, so the language that one of them sets is taken back here.
  ~TutorialTest() override { unsetenv("LC_ALL"); }

  void Open(const std::string& from) {
    Service<menus::ITutorialProvider>().Open(
        {.RefererWindowId = from,
         .OnComplete = [this] { Say("complete"); },
         .OnWindowClosed = [this] { Say("closed"); },
         .SendAnalyticsEvent = [this](const std::string& screen) { Say(screen); }});
    Play("wait 1");
    // Whatever the opening itself reported is dropped, so the diary begins with what the player
    // does next.
    TakeDiary();
  }
  void Say(const std::string& what) {
    // Events reported before this call are fetched first. Otherwise "skip complete" would come out
    // as "complete skip".
    TakeEvents();
    _diary += what + " ";
  }
  // What was reported of the tutorial, and who was called, in order.
  std::string TakeDiary() {
    // Events that came after the last callback would be missing without this.
    TakeEvents();
    return std::exchange(_diary, {});
  }
  std::string PageText() { return Play("text _textParts/_text"); }

 private:
  void TakeEvents() {
    for (const std::string& event : services::AnalyticsPlugin::TakeEvents())
      for (const char* kind : {"g_tutorial_finish", "g_tutorial_skip", "g_tutorial_back"})
        if (event.find(kind) != event.npos) _diary += std::string(kind).substr(11) + " ";
  }
  std::string _diary;
};

// Closing counts as "skip" on the first page but as "finish" on the third. Escape on the first
// page is "back", and calls OnComplete as well when the tutorial was opened from the game.
TEST_F(TutorialTest, EveryWayOutIsReportedInOrder) {
  struct {
    std::string From;
    std::vector<std::string> Way;
    // Empty means that the tutorial must still be open after this way.
    std::string Told;
  } ways[] = {
      {"options", {"tap _closeButton"}, "skip complete tutorial_screen closed "},
      {"options",
       {"tap _nextButton", "wait 1", "tap _nextButton", "wait 1", "tap _closeButton"},
       "finish complete tutorial_screen closed "},
      {"options", {"key Escape"}, "back "},
      {"options", {"tap _scroll/_backButton"}, "back "},
      {"st_game", {"key Escape"}, "back complete "},
      {"st_game", {"tap _nextButton", "wait 1", "key Escape", "wait 1"}, ""},  // a page back
  };
  Start("phone", {"--level", "killer:easy:1"});
  // All ways run in one game, and the one that stays open has to be the last: the steps below go
  // on from its first page.
  for (const auto& [from, way, told] : ways) {
    Open(from);
    Do(way);
    Play("wait 1");
    EXPECT_EQ(TakeDiary(), told) << from << ", " << way.back();
    EXPECT_EQ(IsSeen("_textParts"), told.empty());
  }
  // Three steps lead from the first page to the fourth, which has _doneButton.
  for (int page = 1; page < 4; ++page) {
    Play("tap _nextButton");
    Play("wait 1");
  }
  Play("tap _doneButton");
  Play("wait 1");
  EXPECT_EQ(TakeDiary(), "finish complete tutorial_screen closed ");
  EXPECT_EQ(Play("tap " + Cell(0, 0)), "ok") << "the level takes input again";
}

TEST_F(TutorialTest, EachPageIsPlayedWhenItHasSettled) {
  Start("phone");
  Open("options");
  Play("drag _textParts -100 0 0.2");
  Play("wait 0.5");
  // CurrentPage counts from 0, so 1 is the second page. It is already current half a second after
  // the drag, while its playing is not over until later.
  const auto* page = App().World().FindAny<menus::TutorialContent>();
  EXPECT_EQ(page->GetVisit().CurrentPage, 1);
  EXPECT_FALSE(page->GetVisit().IsPlayed);
  Play("wait 6");
  EXPECT_TRUE(page->GetVisit().IsPlayed);
}

TEST_F(TutorialTest, ASecondClickIsNotMeantForWhatComesNext) {
  // The pauses let the second tap fall at different moments of the change of pages.
  for (const char* pause : {"wait 0.15", "wait 0.4", "wait 0.6"}) {
    Start("phone", {"--level", "killer:easy:1"});
    Open("st_game");
    const auto clickTwice = [&](const std::string& button) {
      // The place is worked out once, before the first tap, as the button may have moved or gone
      // by the second. The answers of Play are not checked, since the second tap may well hit
      // nothing.
      const std::string tap = TapAt(button);
      for (const std::string& command : {tap, std::string(pause), tap}) Play(command);
      Play("wait 1");
    };
    for (int page = 1; page < 4; ++page) {
      clickTwice("_nextButton");
      // If both taps counted, the first round would already stand at page 2.
      EXPECT_EQ(App().World().FindAny<menus::TutorialContent>()->GetVisit().CurrentPage, page)
          << pause;
    }
    // Under _doneButton lies the game. A second tap that reached it could switch a mode on, make a
    // move or select another cell, and the checks below look for each of these.
    const auto before = Model().Data().SelectedCellPosition;
    clickTwice("_doneButton");
    EXPECT_FALSE(IsSeen("_textParts"));
    EXPECT_FALSE(Model().Data().EditEnabled || Model().Data().FastMode.value_or(false)) << pause;
    EXPECT_FALSE(Model().Undo()) << pause;
    EXPECT_EQ(Model().Data().SelectedCellPosition, before);
  }
}

// In Arabic the next page comes from the left.
TEST_F(TutorialTest, PagesAreDraggedAsTheLanguageRuns) {
  for (const auto& [language, way] : {std::pair("en", "-100"), std::pair("ar", "100")}) {
    // This has to come before Start, so that the new game comes up in this language. The 1
    // replaces a value that is already set.
    setenv("LC_ALL", language, 1);
    Start("phone");
    Open("options");
    Play(std::string("drag _textParts ") + way + " 0 0.2");
    Play("wait 1");
    EXPECT_EQ(App().World().FindAny<menus::TutorialContent>()->GetVisit().CurrentPage, 1)
        << language;
  }
}

TEST_F(TutorialTest, ATurnedTabletKeepsThePage) {
  Start("tablet");
  Open("options");
  Play("tap _nextButton");
  // Long enough for the second page to be played to its end before the tablet is turned.
  Play("wait 7");
  const std::string text = PageText();
  App().Turn();
  // A page that began anew would not be played after so short a time, so IsPlayed below must have
  // been carried over the turn.
  Play("wait 0.2");
  EXPECT_EQ(PageText(), text);
  EXPECT_TRUE(App().World().FindAny<menus::TutorialContent>()->GetVisit().IsPlayed);
  EXPECT_EQ(Play("tap _prevButton"), "ok");
  Play("wait 1");
  // The first page has no way back, so the missing button proves that the tap led from the second
  // page to the first.
  EXPECT_FALSE(IsSeen("_prevButton"));
}

TEST_F(TutorialTest, ANewcomerReadsTheRulesBeforeTheClockStarts) {
  Start("phone");
  auto& tutorials = Service<menus::ITutorialProvider>();
  // Start gives the test a player who knows the rules of killer, which is taken back here.
  tutorials.SetTutorialCompleteState(puzzle::GameMode::Killer, false);
  // The 20 seconds pass with the rules lying over the level, and none of them may count as played.
  Do({"tap _startButton", "wait 1", "tap _easyRow", "wait 20"});
  EXPECT_TRUE(IsSeen("_textParts"));
  EXPECT_EQ(Model().Data().Statistics.TimePlayed, 0);
  EXPECT_TRUE(tutorials.IsTutorialComplete(puzzle::GameMode::Killer)) << "once is enough";
  Play("tap _closeButton");
  Play("wait 5");
  // Of the five seconds, up to one may go by while the tutorial closes.
  EXPECT_GT(Model().Data().Statistics.TimePlayed, 4);
  EXPECT_EQ(Play("tap " + Cell(0, 0)), "ok");
}

TEST_F(TutorialTest, WhoHasSeenItIsKept) {
  using puzzle::GameMode;
  Start("phone");
  auto& tutorials = Service<menus::ITutorialProvider>();
  EXPECT_FALSE(tutorials.IsTutorialComplete(GameMode::Classic));
  tutorials.SetTutorialCompleteState(GameMode::Classic, true);
  EXPECT_TRUE(tutorials.IsTutorialComplete(GameMode::Classic));
  EXPECT_FALSE(tutorials.IsTutorialComplete(GameMode::Jigsaw));
  // A mode without a tutorial state is refused with an exception, not answered with false.
  EXPECT_THROW(tutorials.IsTutorialComplete(GameMode::MathPuzzle), std::invalid_argument);
}

// There are two ways out of the rules: Escape leads back to the choice of games, while
// _closeButton leaves the choice as well.
TEST_F(TutorialTest, TheRulesOfAGameCanBeChosen) {
  Start("phone");
  Service<menus::IHowToPlayWindow>().Open({});
  Play("wait 1");
  EXPECT_TRUE(IsSeen("_mathPuzzleButton"));
  Play("tap _killerButton");
  Play("wait 1");
  Play("key Escape");
  Play("wait 1");
  EXPECT_EQ(Play("tap _killerButton"), "ok") << "back at the choice";
  Play("wait 1");
  Play("tap _closeButton");
  Play("wait 1");
  EXPECT_EQ(Play("tap _startButton"), "ok") << "past it, to the start screen";
}

}  // namespace
}  // namespace app
