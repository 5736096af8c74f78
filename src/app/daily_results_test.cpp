// The module's own screens after the level of a day.

#include "app/test_game.h"
#include "daily_challenge/progress/daily_challenge_data_controller.h"
#include "daily_challenge/results/daily_challenge_image_win_screen.h"
#include "daily_challenge/results/daily_challenge_lose_screen.h"
#include "daily_challenge/results/daily_challenge_play_button_content.h"
#include "engine/testing/node_report.h"
#include "ui/gallery/window_commands.h"
#include "ui/gallery/window_stage.h"

namespace app {
namespace {

using namespace daily_challenge;

// Each test runs once for each device that EveryDevice names, since the parameter goes straight
// into Start. The callbacks that a test hands to a screen write words into the diary, and
// comparing it as one string shows which way out was taken, in what order and how often.
class DailyResultsTest : public testing::TestWithParam<const char*>, protected TestGame {
 protected:
  // The order matters: the windows manager can be looked up only once the gallery's window page is
  // open. The clock stands at 23 December because the tests expect the example day to be the 22nd,
  // one day back.
  DailyResultsTest() {
    ui::gallery::AddWindowCommands();
    Start(GetParam());
    Play("clock 2026-12-23 12:00");
    Play("open gallery/window");
    windows = App().World().FindAny<ui::gallery::StageWindowsManager>();
    // Drops what the start reported, so that the first question hears of the screen alone.
    services::AnalyticsPlugin::TakeEvents();
  }

  // Opens it, and writes down what it asks for.
  template <class Screen, class Settings>
  void Open(Settings settings) {
    // Cleared at each opening, so what an earlier screen in the same test asked for can't pass for
    // an answer of this one.
    diary.clear();
    settings.OnOpenDailyChallengeCalendar = [this](const engine::Rect& quilt) {
      // A width of 200 or less gives another text, so a test that expects "calendar " also checks
      // that the screen handed over the place of its quilt.
      diary += quilt.Width > 200 ? "calendar " : "calendar without quilt ";
    };
    windows->Open<Screen>(std::move(settings));
    Play("wait 0.1");
  }
  void OpenLost(float progress = 0.64f, bool canGo = true) {
    auto lost = DailyChallengeLoseScreen::Example();
    lost.Progress = progress;
    lost.OnRestart = [this] { diary += "restart "; };
    // The answer decides whether the screen goes away after a restart. With false it stays open,
    // though the restart is still asked for.
    lost.OnCheckForRestart = [canGo] { return canGo; };
    Open<DailyChallengeLoseScreen>(std::move(lost));
  }

  // The value that the events since the last question have for a name, one after the other.
  static std::string Told(const std::string& name) {
    std::string told;
    // Taking the events empties the list, so asking for one name also throws away the values of
    // the others.
    for (const std::string& event : services::AnalyticsPlugin::TakeEvents())
      if (const auto at = event.find('"' + name + "\":"); at != event.npos) {
        // Skips the name, its two quotes and the colon, which makes the 3. From {"day_diff":-1}
        // the value runs up to the brace, and the answer is "-1 " with a blank after it.
        const auto start = at + name.size() + 3;
        told += event.substr(start, event.find_first_of(",}", start) - start) + " ";
      }
    std::erase(told, '"');
    return told;
  }

  ui::IWindowsManager* windows = nullptr;
  std::string diary;
};
INSTANTIATE_TEST_SUITE_P(Devices, DailyResultsTest, EveryDevice, DeviceName);

// The percentage is cut off, not rounded: 0.999 gives 99. Values outside 0 to 1 are held at the
// ends, and what is not a number counts as 0.
TEST_P(DailyResultsTest, OnlyWhatIsSolvedIsAHundredPercent) {
  for (const auto& [progress, percent] : {std::pair{0.0f, "0"},
                                          {0.64f, "64"},
                                          {0.999f, "99"},
                                          {1.2f, "100"},
                                          {-1.0f, "0"},
                                          {std::nanf(""), "0"}}) {
    OpenLost(progress);
    EXPECT_EQ(Play("text _title"), percent + std::string("% solved"));
    EXPECT_EQ(Told("issue"), percent + std::string(" "));
    EXPECT_EQ(Play("text _description"), "The puzzle of 22 December");
    windows->CloseAll();
    EXPECT_EQ(diary, "") << "others have closed it";
  }
}

TEST_P(DailyResultsTest, EveryWayOutOfTheLostLevelIsTakenOnce) {
  const struct {
    std::string Way, Action, Asked;
    // The cases that leave this out get true; just the second one keeps the screen open.
    bool CanGo = true;
  } cases[] = {{"tap _nextButton", "restart ", "restart "},
               {"tap _nextButton", "restart ", "restart ", false},
               {"tap _mainButton", "calendar ", "calendar "},
               {"key Escape", "back ", "calendar "}};
  for (const auto& [way, action, asked, canGo] : cases) {
    OpenLost(0.64f, canGo);
    // The opening may report actions too, so they are taken away before the way out is tried.
    Told("action");
    EXPECT_EQ(Play(way), "ok");
    // These come while the screen is closing or gone, and must add neither an action nor a
    // callback. With canGo false it is still open and a tap would rightly do something, so they
    // are left out.
    for (const char* late : {"wait 0.2", "tap _mainButton", "key Escape", "wait 1"})
      if (canGo) Play(late);
    EXPECT_EQ(Told("action"), action) << way;
    EXPECT_EQ(diary, asked) << way;
    EXPECT_EQ(IsSeen("DailyChallengeLoseScreen"), !canGo) << way;
    windows->CloseAll();
  }
}

// Both win screens lead to the same callback, one by its button and one by Escape. Only the first
// of them reports a day_diff.
TEST_P(DailyResultsTest, AWinLeadsToTheCalendar) {
  Open<DailyChallengeWinScreen>(DailyChallengeWinScreen::Example());
  EXPECT_EQ(Told("day_diff"), "-1 ");
  Play("tap _nextButton");
  Play("wait 1");
  EXPECT_EQ(diary, "calendar ");
  Open<DailyChallengeImageWinScreen>(DailyChallengeImageWinScreen::Example());
  EXPECT_EQ(Told("day_diff"), "");
  Play("key Escape");
  Play("wait 1");
  EXPECT_EQ(diary, "calendar ");
}

TEST_P(DailyResultsTest, CardsAreThoseOfTheLastOpeningAndScrollWhenTheyHaveTo) {
  auto won = DailyChallengeWinScreen::Example();
  // Six, none and six again: the second round shows that old cards go, the third that they return
  // after an empty list.
  for (const std::size_t count : {6, 0, 6}) {
    won.Widgets.assign(count, "menus/win/statistics");
    Open<DailyChallengeWinScreen>(won);
    Play("wait 3");
    auto* list = App().World().FindAny<ui::WidgetList>();
    EXPECT_EQ(list->Widgets().size(), count);
    EXPECT_EQ(list->ContentPosition().Y, 0) << "it begins at the top";
    EXPECT_EQ(list->Scrolls(engine::Axis::Vertical), count > 0);
    if (count > 0) {
      // Zero is the lower end here, so the content moves up and its position grows, if there is
      // more than fits.
      list->SetNormalizedPosition({0, 0});
      EXPECT_GT(list->ContentPosition().Y, 0);
    }
    windows->CloseAll();
  }
}

TEST_P(DailyResultsTest, WhatSettingsNameStandsBesideTheTextOfAPlayButton) {
  const std::string mark = "controls/page_dot";
  // The same mark three times, so each of the windows below finds it, whichever entry it reads.
  core::Service<DailyChallengeSettings>().PlayButtonContent = {mark, mark, mark};
  const auto row = [this](const std::string& command) {
    EXPECT_EQ(Play(command), "ok");
    // The row is the node that holds the content component. Its first child is the text and the
    // second is what the settings name.
    return App().World().FindAny<DailyChallengePlayButtonContent>()->Owner().Children();
  };
  const std::string calendar = "window DailyChallengeCalendarWindow";
  for (const std::string& command : {calendar, std::string("window DailyChallengeLoseScreen"),
                                     std::string("window MainMenuWindowView")}) {
    const auto parts = row(command);
    // Stops the test here, as the lines below index both parts.
    ASSERT_EQ(parts.size(), 2) << command;
    EXPECT_TRUE(parts[1]->IsActive()) << command;
    const engine::Rect text = parts[0]->WorldBounds(), content = parts[1]->WorldBounds();
    EXPECT_GT(text.Width, 20) << command;
    EXPECT_NEAR(content.X - text.Right(), 8, 0.01f) << command;
  }
  // The clock is at this very day, so half of today's level is done and the calendar's button
  // hides the mark.
  core::Service<DailyChallengeDataController>().UpdateProgressForDay(
      engine::DateTime::FromParts(2026, 12, 23), 0.5f);
  EXPECT_FALSE(row(calendar)[1]->IsActive()) << "its level was begun";
}

}  // namespace
}  // namespace app
