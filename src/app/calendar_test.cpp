// The calendar, in the whole game.
#include "app/test_game.h"
#include "daily_challenge/calendar/daily_challenge_calendar_window.h"
#include "daily_challenge/cups/daily_challenge_cup_window.h"
#include "daily_challenge/progress/daily_challenge_utils.h"
#include "daily_challenge/progress/i_daily_challenge_controller.h"
#include "engine/device/http_client.h"
#include "ui/sound/playback_controller.h"
#include "ui/windows/device_orientations_manager.h"

namespace app {
namespace {

using core::Service;
using daily_challenge::DailyChallengeCalendarMonths;
using daily_challenge::PlayClickSource;
using engine::DateTime;

// It is the first morning of the year.
class CalendarTest : public testing::TestWithParam<const char*>, protected TestGame {
 protected:
  const DateTime yesterday = DateTime::FromParts(2025, 12, 31);

  // Leads up to the tab bar, with the tutorial marked as shown so that it can't lie over the
  // calendar. Progress belongs to the running game, so it is reached only after Start.
  void Begin() {
    Start(GetParam());
    Play("until TabBarButton");
    Play("wait 1");
    Progress().SetTutorialShown();
  }
  void Open() {
    Begin();
    Play("tap TabBarButton#2");
    Play("wait 1");
  }
  static daily_challenge::DailyChallengeDataController& Progress() {
    return Service<daily_challenge::DailyChallengeDataController>();
  }
  // Up to the win screen.
  void Solve(const DateTime& day) {
    // Asked of the controller itself, so the calendar need not be open. Enter then solves the
    // level, and the win screen's _nextButton is what later sends the day home.
    Service<daily_challenge::IDailyChallengeController>().RequestLevelStart(
        day, PlayClickSource::calendar);
    Play("wait 1");
    Play("until cell_0_0");
    Play("wait 2");
    Enter(0, 18);
    Play("until _nextButton");
    Play("wait 3");
  }
  // Marks the days from the first on as solved, in 2025. Saving at once matters, since Open starts
  // the game anew and has to find them.
  static void Fill(int month, int days) {
    for (int day = 1; day <= days; ++day)
      Progress().UpdateProgressForDay(DateTime::FromParts(2025, month, day), 1);
    engine::Preferences::Get().Save();
  }
  static void FillDecember(int days) { Fill(12, days); }
  static void FillNovember() { Fill(11, 30); }

  std::string Month() { return Play("text _monthText"); }
  std::string Solved() { return Play("text _progressText"); }
  std::string DayToPlay() { return Play("text _playButton"); }
  static float ColorOfCup() {
    return engine::World::Get()
        .FindAny<daily_challenge::DailyChallengeCalendarWindow>()
        ->Owner()
        .Find("_color")
        ->Get<engine::CanvasGroup>()
        ->Alpha();
  }
  // Adds up the windows that are shown, not those that merely stand in the tree, so a closed cup
  // counts as 0 and two at once as 2.
  int OpenCups() {
    int cups = 0;
    for (auto* window : engine::World::Get()
                            .Persistent()
                            .Root()
                            .GetAllInChildren<daily_challenge::DailyChallengeCupWindow>())
      cups += window->IsShown();
    return cups;
  }
};

TEST_P(CalendarTest, ASolvedDayComesHome) {
  // Whatever the player does on its way.
  for (const std::string during : {"wait 0.1", "tap 100 100", "key Escape", "turn"}) {
    for (const double after : {0.2, 1.0, 1.8}) {
      Begin();
      // Days solved in earlier passes may still count, so each pass takes the next day back: with
      // 3 solved it is 28 December, and the calendar must then say 4 of 31.
      const int solved = Progress().GetCompletedDaysForMonth(yesterday);
      const DateTime day = yesterday.AddDays(-solved);
      Solve(day);
      Play("tap _nextButton");
      Play("wait " + std::to_string(after));
      Play(during);
      // A tap or Escape ends the flight at once, and its sound with it, so this is checked before
      // the long wait; the other two let it go on.
      if (during != "wait 0.1" && during != "turn") {
        EXPECT_EQ(Solved(), std::to_string(solved + 1) + " of 31 days solved")
            << during << " brings it home at once";
        EXPECT_EQ(ui::PlaybackController::Get().GetPlayingSounds("DailyChallengeStarFly"), 0)
            << during << " ends its sound";
      }
      Play("wait 4");
      EXPECT_EQ(Month(), "December 2025") << during << after;
      EXPECT_EQ(Solved(), std::to_string(solved + 1) + " of 31 days solved") << during << after;
      EXPECT_EQ(Play("tap _prevButton"), "ok") << "and the calendar can be used";
      Play("wait 1");
      EXPECT_EQ(Month(), "November 2025") << during << after;
    }
  }
}

TEST_P(CalendarTest, ADayComesHomeToACalendarThatWasTurnedMeanwhile) {
  // Opened first, so that the calendar has already been shown before the turn; 0.6 seconds after
  // the win screen the flight must be under way.
  Open();
  Solve(yesterday);
  Play("turn");
  Play("wait 1");
  Play("tap _nextButton");
  Play("wait 0.6");
  const auto* calendar =
      engine::World::Get().FindAny<daily_challenge::DailyChallengeCalendarWindow>();
  EXPECT_TRUE(calendar->Owner().Find("_flight")->IsActive()) << "it is on its way";
}

TEST_P(CalendarTest, ANewDayMovesTheMonthOnToItsStar) {
  using Info = daily_challenge::DailyChallengeProgressBarMonthInfo;
  SetGroups(R"("ab_onbrd_new":"")", "", R"("month_stars":"on")");
  int month = 12;  // another one each time
  for (const std::string during : {"wait 0", "tap 100 100", "turn"}) {
    Begin();
    // Four days are solved here and the 20th becomes the fifth, the one that earns a star. The
    // month counts down after its use below, so the passes take December, November and October,
    // and none finds the days of another.
    for (int day = 1; day <= 4; ++day)
      Progress().UpdateProgressForDay(DateTime::FromParts(2025, month, day), 1);
    const DateTime fifth = DateTime::FromParts(2025, month--, 20);
    const int days = daily_challenge::DailyChallengeUtils::DaysInMonth(fifth);
    Solve(fifth);
    Play("tap _nextButton");
    Play("wait 1");
    const engine::Node& info = engine::World::Get().FindAny<Info>()->Owner();
    const auto& bar = *info.GetInChildren<ui::StitchBar>();
    const auto& stars = *info.GetInChildren<ui::StarsProgressBar>();
    EXPECT_FLOAT_EQ(bar.Progress(), Info::GetProgress(4, days)) << during;
    EXPECT_EQ(stars.Progress(), 0) << during;
    float last = bar.Progress();
    // Sixty steps make six seconds, with the disturbance two seconds in. The bar may stand or grow
    // but never fall back, and it has to end at five days however it was disturbed.
    for (int step = 0; step < 60; ++step) {
      if (step == 20) Play(during);
      Play("wait 0.1");
      EXPECT_GE(bar.Progress(), last) << during;
      last = bar.Progress();
    }
    EXPECT_FLOAT_EQ(last, Info::GetProgress(5, days)) << during;
    EXPECT_EQ(stars.Progress(), 1) << during;
    EXPECT_EQ(Play("tap _nextButton"), "ok") << during << ": the calendar can be used";
  }
}

TEST_P(CalendarTest, AsShippedMonthsHaveNoStars) {
  Open();
  EXPECT_FALSE(engine::World::Get().FindAny<daily_challenge::DailyChallengeProgressBarMonthInfo>());
  for (const auto* row :
       engine::World::Get().Persistent().Root().GetAllInChildren<ui::StarsProgressBar>())
    EXPECT_FALSE(row->Owner().IsActiveSelf());
}

// The picture comes late, as it may.
TEST_P(CalendarTest, TheDaysPictureFliesHomeWhereThereIsOne) {
  // Keeps the callback for the large picture instead of answering, so that the test can let it
  // arrive in the middle of the flight; requests for the calendar's small one stay unanswered.
  struct : daily_challenge::IDailyChallengeLevelPreviewProvider {
    using Answer = std::function<void(const engine::Sprite&)>;
    void GetCalendarDayLevelPreview(const DateTime&, Answer) override {}
    void GetWinScreenLevelPreview(const DateTime&, Answer answer) override {
      Large = std::move(answer);
    }
    Answer Large;
  } game;
  Begin();
  Service<daily_challenge::DailyChallengeSettings>().UseCustomImagesForDays = true;
  // Bound after Begin, into the container of the game that is running. Only the address is handed
  // over, so game has to live until the last command that may ask it.
  core::ProjectContext::Instance().Bind<daily_challenge::IDailyChallengeLevelPreviewProvider>(
      &game);
  Solve(yesterday);
  Play("tap _nextButton");
  Play("wait 0.5");
  const auto* calendar =
      engine::World::Get().FindAny<daily_challenge::DailyChallengeCalendarWindow>();
  const auto& picture = *calendar->Owner().Find("_levelImage")->Get<engine::Image>();
  EXPECT_FALSE(picture.IsActive());
  game.Large(engine::Sprite::FromPixels(1, 1, {255, 0, 0, 255}));
  // No command is played in between: the picture has to show as soon as it comes, and to be hidden
  // again once the flight is over.
  EXPECT_TRUE(picture.IsActive());
  Play("wait 4");
  EXPECT_FALSE(picture.IsActive());
}

TEST_P(CalendarTest, WhyADayDoesNotOpenIsSaid) {
  Open();
  auto& settings = Service<daily_challenge::DailyChallengeSettings>();
  // With the local source switched off, the day has to come over the network, which is cut off
  // only for this one tap.
  settings.UseLocalQpk = false;
  settings.Url = "https://nowhere.test";
  engine::SetNetworkReachable(false);
  Play("tap _playButton");
  Play("wait 1");
  engine::SetNetworkReachable(true);
  EXPECT_TRUE(Play("text LumoPopupController").starts_with("No connection | This day’s puzzle"));
  EXPECT_EQ(Play("key Escape"), "ok");
  EXPECT_EQ(Play("gone LumoPopupController"), "ok");
  EXPECT_EQ(Play("tap _playButton"), "ok") << "the calendar can be used";
}

TEST_P(CalendarTest, AToastTellsOfACupWithoutAPicture) {
  Open();
  engine::SetNetworkReachable(true);
  const auto* calendar =
      engine::World::Get().FindAny<daily_challenge::DailyChallengeCalendarWindow>();
  // Raised by hand, so that no picture has to be missing; the toast must not block the months
  // below it.
  calendar->Owner()
      .Find("_cupImage")
      ->Get<daily_challenge::DailyChallengeCupImage>()
      ->ToastRequest.Raise(daily_challenge::DailyChallengeToastType::error);
  Play("wait 0.5");
  EXPECT_EQ(Play("text _toast"), "A picture is missing | The cup’s picture will follow.");
  EXPECT_EQ(Play("tap _prevButton"), "ok") << "the months are free";
}

TEST_P(CalendarTest, TheLastDayBringsTheCupOut) {
  Begin();
  FillDecember(30);
  Solve(yesterday);
  Play("tap _nextButton");
  Play("wait 2");
  EXPECT_LT(ColorOfCup(), 1) << "it is still to be won";
  Play("wait 4");
  EXPECT_EQ(OpenCups(), 1);
  EXPECT_TRUE(Progress().GetProgressForMonth(yesterday).IsAwardReceived) << "before it is taken";
  Play("tap _buttonCollect");
  Play("wait 3");
  EXPECT_EQ(OpenCups(), 0);
  EXPECT_EQ(Solved(), "31 of 31 days solved");
  EXPECT_EQ(ColorOfCup(), 1);
  // Open starts the game anew, so the mark must have been stored for the cup to stay away.
  Open();
  Play("wait 6");
  EXPECT_EQ(OpenCups(), 0) << "it comes once";
}

TEST_P(CalendarTest, CupsThatWereNotSeenComeOneAfterTheOther) {
  Begin();
  FillDecember(31);
  FillNovember();
  Open();
  Play("wait 5");
  EXPECT_EQ(Month(), "December 2025") << "the newer one is the first";
  EXPECT_EQ(OpenCups(), 1);
  Play("tap _buttonCollect");
  // A quarter of a second after the first cup is collected the calendar is still on its way to
  // November; this tap must not open the awards in between.
  Play("wait 0.25");
  Play("tap _awardsButton");
  Play("wait 6");
  EXPECT_EQ(Month(), "November 2025");
  EXPECT_EQ(OpenCups(), 1);
  EXPECT_EQ(Play("tap _buttonCollect"), "ok") << "nothing came between the month and its cup";
  Play("wait 3");
  EXPECT_EQ(OpenCups(), 0);
  EXPECT_EQ(Play("tap _nextButton"), "ok");
}

TEST_P(CalendarTest, AClockThatIsSetBackBringsNoCup) {
  Begin();
  FillDecember(31);
  FillNovember();
  Open();
  Play("wait 5");
  Play("clock 2025-05-10 12:00");  // before the first month of the calendar
  Play("wait 1");
  Play("tap _buttonCollect");
  Play("wait 4");
  EXPECT_EQ(OpenCups(), 0) << "nothing was solved in the month that stands in that place now";
  // With the clock right again, leaving the calendar by one tab and coming back by another must
  // bring November's cup, which has not been shown yet.
  Play("clock 2026-01-02 12:00");
  Play("wait 1");
  Play("tap TabBarButton#1");
  Play("wait 1");
  Play("tap TabBarButton#2");
  Play("wait 5");
  EXPECT_EQ(OpenCups(), 1) << "the other cup is not lost";
  EXPECT_EQ(Month(), "November 2025");
}

// On the last evening of a month.
TEST_P(CalendarTest, MidnightWaitsForTheCup) {
  Begin();
  FillDecember(31);
  Play("tap TabBarButton#2");
  Play("wait 1");
  // The clock jumps while December's cup is still on its way. The months may change only after it
  // is collected, and one step forward then leads to January.
  Play("clock 2026-02-01 00:00");
  Play("wait 4");
  EXPECT_EQ(OpenCups(), 1);
  EXPECT_EQ(Month(), "December 2025") << "the cup comes out of its own month";
  Play("tap _buttonCollect");
  Play("wait 2");
  EXPECT_EQ(Play("tap _nextButton"), "ok") << "and the new months are there";
  Play("wait 1");
  EXPECT_EQ(Month(), "January 2026");
  Play("tap TabBarButton#1");
  Play("wait 1");
  Service<daily_challenge::IDailyChallengeController>().OpenCalendar(
      daily_challenge::ShowCalendarPlacement::start_screen, false);
  Play("wait 4");
  EXPECT_EQ(OpenCups(), 0) << "it comes once";
}

TEST_P(CalendarTest, MidnightWhileAMonthTurns) {
  Open();
  Play("tap _prevButton");
  Play("wait 0.1");
  // A tenth of a second into the turn the list of months changes under it. The turn has to end in
  // December all the same, and must not leave a tablet's orientation locked.
  Play("clock 2026-02-01 00:00");
  Play("wait 1");
  EXPECT_EQ(Month(), "December 2025");
  EXPECT_EQ(Service<ui::DeviceOrientationsManager>().IsOrientationLocked(),
            GetParam() == std::string("phone"))
      << "a tablet can be turned again";
}

TEST_P(CalendarTest, TheQuiltIsUprightInArabic) {
  // Set before the start, so that the game comes up in Arabic, and unset before ASSERT_TRUE, which
  // leaves the test at once when it fails and would hand the setting on to later tests.
  setenv("LC_ALL", "ar", 1);
  Begin();
  Solve(yesterday);
  Play("tap _nextButton");
  Play("wait 0.6");
  unsetenv("LC_ALL");
  const auto* window =
      engine::World::Get().FindAny<daily_challenge::DailyChallengeCalendarWindow>();
  ASSERT_TRUE(window->IsShown());
  EXPECT_TRUE(window->Owner().IsMirrored());
  EXPECT_FALSE(window->Owner().GetAllInChildren<board::WinBoard>().front()->Owner().IsMirrored());
}

// Marigold is for days that are still to be played.
TEST_P(CalendarTest, NothingCallsForAnotherGameWhenAllDaysAreSolved) {
  Begin();
  // 1 January is the only day of this month so far, so solving it leaves nothing to play.
  Solve(yesterday.AddDays(1));
  Play("tap _nextButton");
  Play("wait 4");
  EXPECT_EQ(DayToPlay(), "Play again");
  const auto stitches = engine::World::Get().FindAny<ui::StitchRing>()->Stitches();
  EXPECT_EQ(stitches.front().Get(), engine::Paint::Named("accent").Get());
}

TEST_P(CalendarTest, MonthsTurn) {
  Open();
  EXPECT_EQ(Month(), "January 2026");
  EXPECT_EQ(DayToPlay(), "Play 1 January");
  // Each step goes on from the month where the last one ended. A pull of 300 turns one month just
  // as one of 60 does, 20 is already enough, and at the newest month a pull forward changes
  // nothing.
  const struct {
    const char *Command, *Month;
  } steps[] = {
      {"tap _nextButton", "January 2026"},  // there is no further one
      {"tap _prevButton", "December 2025"},        {"wheel _months 1", "November 2025"},
      {"drag _months -60 0 0.2", "December 2025"}, {"drag _months 300 10 0.2", "November 2025"},
      {"drag _months 5 60 0.2", "November 2025"},  // up and down is no way
      {"wheel _months -1", "December 2025"},       {"drag _months -20 0 0.2", "January 2026"},
      {"drag _months -200 0 0.2", "January 2026"}};
  for (const auto& [command, month] : steps) {
    Play(command);
    Play("wait 1");
    EXPECT_EQ(Month(), month) << command;
  }
  Service<daily_challenge::IDailyChallengeController>().OpenCalendar(
      daily_challenge::ShowCalendarPlacement::awards, DateTime::FromParts(2025, 10, 1));
  Play("wait 0.3");
  EXPECT_EQ(Month(), "October 2025") << "in one step";
}

TEST_P(CalendarTest, ADayIsChosenAndPlayed) {
  Open();
  Play("tap _prevButton");
  Play("wait 1");
  auto& months = *engine::World::Get().FindAny<DailyChallengeCalendarMonths>();
  // Asks the calendar where the day stands, so that the tap hits its middle whatever the device's
  // layout.
  const engine::Vec2 day = months.PlaceOnScreen(DateTime::FromParts(2025, 12, 9)).Center();
  Play("tap " + std::to_string(day.X) + " " + std::to_string(day.Y));
  EXPECT_EQ(DayToPlay(), "Play 9 December");
  Play("tap _playButton");
  Play("wait 1");
  EXPECT_EQ(Play("until cell_0_0"), "ok");
}

INSTANTIATE_TEST_SUITE_P(Devices, CalendarTest, EveryDevice, DeviceName);

}  // namespace
}  // namespace app
