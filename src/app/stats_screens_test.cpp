// The detailed statistics, from a win and from the tab bar.
#include "app/test_game.h"
#include "core/storage/data_provider.h"
#include "engine/testing/node_report.h"
#include "stats/debug/main_screen_caster_provider.h"
#include "ui/themes/i_theme_manager.h"

namespace app {
namespace {

class StatsScreensTest : public testing::TestWithParam<const char*>, protected TestGame {
 protected:
  // Solves an easy level from start to end. The long wait leaves time for all that follows the
  // last digit, so the callers can read the win screen at once.
  void Win() {
    Start(GetParam(), {"--level", "killer:easy:1"});
    Enter(0, 18);
    Do({"wait 5"});
  }
  // What the statistics have reported since the last question, by its names.
  std::string Reported() {
    std::string names;
    // The 12 is the length of the opening quote and "statistics_" together. From
    // "statistics_trend_shown" in quotes, the text from there to the closing quote is kept, which
    // gives "trend_shown" and a space. Events without such a name are passed over, and of each
    // event only the first one counts.
    for (const std::string& event : services::AnalyticsPlugin::TakeEvents())
      if (const auto start = event.find("\"statistics_"); start != std::string::npos)
        names += event.substr(start + 12, event.find('"', start + 1) - start - 12) + " ";
    return names;
  }
};
INSTANTIATE_TEST_SUITE_P(Devices, StatsScreensTest, EveryDevice, DeviceName);

TEST_P(StatsScreensTest, AWinIsToldAndLeadsToAllThereIsToKnow) {
  Win();
  EXPECT_EQ(Play("text _description"), "Your best time yet: <color=accent>00:01</color>");
  EXPECT_TRUE(
      Play("text _headerParent").starts_with("Difficulty | Easy | Time | 00:01 | Score | "));
  // The first visit opens with a tutorial on top, so the basics are reported only after Escape has
  // closed it.
  Do({"tap _moreButton", "wait 1"});
  EXPECT_EQ(Reported(), "trend_shown tutorial_display ");
  Do({"key Escape", "wait 1"});
  EXPECT_EQ(Reported(), "basics_shown ");
  // Coming from a win, the statistics stand without the tab bar.
  EXPECT_FALSE(IsSeen("_tabBar"));
  EXPECT_TRUE(Play("text StatsOverallItem#2").starts_with("Games won"));

  Do({"tap StatsOverallItem#2", "wait 1"});
  EXPECT_EQ(Play("text _unit"), "game");
  Do({"tap _helpButton#2", "wait 1", "key Escape", "wait 1", "tap _backButton", "wait 1"});
  // The names stand in the order of the steps. Closing the help does not report the details a
  // second time, or "details_shown" would be here twice.
  EXPECT_EQ(Reported(), "details_shown tutorial_display basics_shown ");
  // Closing the statistics has to lead back to the win screen, where the next button waits.
  Do({"tap _closeButton", "wait 1", "tap _nextButton"});
}

TEST_P(StatsScreensTest, AWinWithoutATrendLeadsThereToo) {
  SetGroups(R"("ab_onbrd_new":"")", R"("trends_enabled":0)");
  Win();
  EXPECT_EQ(Play("text _description"), "");
  EXPECT_TRUE(IsSeen("_headerParent"));
  // Without a trend there is still the button to the statistics, and still the tutorial of the
  // first visit, which takes the Escape.
  Do({"tap _moreButton", "wait 1", "key Escape", "wait 1", "tap _closeButton"});
}

TEST_P(StatsScreensTest, StatisticsThatOnlyCollectStillTellOfAWin) {
  SetGroups(R"("ab_onbrd_new":"")", R"("statistics_silent":1)");
  Win();
  EXPECT_TRUE(Play("text _description").starts_with("Your best "));
  EXPECT_TRUE(IsSeen("_headerParent"));
  // Silent statistics keep the sentence and the header of the win, but offer no way to the screens
  // behind them.
  EXPECT_FALSE(IsSeen("_moreButton"));
}

TEST_P(StatsScreensTest, TheTabExplainsItselfOnceAndOffersAGame) {
  Start(GetParam());
  Do({"until _startButton", "wait 1", "tap TabBarButton#3", "wait 1"});
  Do({"tap _activeButton", "wait 3", "tap _activeButton", "wait 1", "key Escape", "wait 1"});
  // The same taps as above, now without an Escape: the explanation must not come a second time.
  Do({"tap _activeButton", "wait 1", "tap _activeButton", "wait 1"});
  EXPECT_TRUE(Play("text _stub")
                  .ends_with("No statistics yet | Solve a game to see its time and score "
                             "here. | Play"))
      << Play("text _stub");
  // Coming back from another tab brings no explanation either, since the play button can be tapped
  // at once.
  Do({"tap TabBarButton#1", "wait 1", "tap TabBarButton#3", "wait 1", "tap _playButton", "wait 1"});
  // The first Escape closes what the play button opened, the second leaves the game. A window too
  // many would use up one of them, and the game would not be minimised.
  Do({"key Escape", "wait 1", "key Escape"});
  EXPECT_TRUE(App().IsMinimised());
}

struct StatsDebugTest : testing::Test, TestGame {
  std::string Won() {
    Play("tap _winButton");
    return Play("text _trend");
  }
};

TEST_F(StatsDebugTest, TrendsAreTriedByHand) {
  Start("phone", {"--debug", ""});
  Do({"until _startButton", "tap _trendsButton", "wait 0.5"});
  // Taps one of the two buttons of a value and returns what the value then shows. With 0 times it
  // only reads.
  const auto press = [this](const std::string& value, const char* button, int times) {
    for (int i = 0; i < times; ++i) Play("tap " + value + "/" + button);
    return Play("text " + value + "/_valueText");
  };
  const char *less = "_decreaseValueButton", *more = "_increaseValueButton";
  // The date begins at the first day of 2026, so three steps back lead over the turn of the year.
  EXPECT_EQ(press("_date", less, 3), "29.12.2025");
  EXPECT_EQ(press("_date", more, 1), "30.12.2025");
  // Five taps, but the mistakes stop at 3.
  EXPECT_EQ(press("_mistakes", more, 5), "3");
  EXPECT_EQ(press("_score", less, 21), "0");
  EXPECT_EQ(press("_time", more, 1), "10:05");
  // After 0.6 s, 0.1 s later, and once more as it is let go.
  EXPECT_EQ(Play("hold _time/_increaseValueButton 0.75"), "ok");
  // One tap is worth five seconds. The hold above added three steps to 10:05, at 0.6 s, at 0.7 s
  // and on release, which makes 10:20.
  EXPECT_EQ(press("_time", more, 0), "10:20");

  EXPECT_NE(Won().find("Your best Medium time yet"), std::string::npos);
  // With the win before, this makes four on one day. The next day has a single one, so no sentence
  // may praise what was done today.
  for (int wins = 0; wins < 3; ++wins) Won();
  press("_date", more, 1);
  EXPECT_EQ(Won().find("today"), std::string::npos) << "there were more yesterday";
  EXPECT_FALSE(core::Service<core::IDataProvider>().HasKey("trends_win_streak"))
      << "it is not the player's record";
}

TEST_F(StatsDebugTest, PicturesAreTakenAsTheLaunchAsks) {
  using stats::MainScreenCasterProvider;
  // Covers the leniency of the reading: the blank after a comma is dropped, upper and lower case
  // are the same, and "none", which is no theme, is left out rather than refused.
  const auto options = MainScreenCasterProvider::Read(
      {{"locales", "de, ar"}, {"themes", "black,none,WHITE"}, {"screens", "onlyselector"}});
  EXPECT_EQ(options.Locales, (std::vector<std::string>{"de", "ar"}));
  EXPECT_EQ(options.Themes,
            (std::vector<ui::ThemeState>{ui::ThemeState::Black, ui::ThemeState::White}));
  EXPECT_EQ(options.Type, stats::ScreenType::OnlySelector);

  Start("phone", {"--debug", ""});
  Play("until _startButton");
  MainScreenCasterProvider provider;
  provider.Run({{"locales", "de"}, {"themes", "black"}});
  Play("wait 3");
  EXPECT_TRUE(std::filesystem::exists(engine::Folders::Get().Persistent /
                                      "Screens_2026-01-01 00-00/de_Black_trends.png"));
  // The pictures were taken in black, so the theme has to be put back to the player's own
  // afterwards.
  EXPECT_EQ(core::Service<ui::IThemeManager>().CurrentTheme(), ui::ThemeState::White);
}

TEST_F(StatsDebugTest, AllSentencesAreSeenAndPicturedInEveryLanguage) {
  Start("phone", {"--debug", ""});
  Do({"until _startButton", "tap _sentencesButton", "wait 0.5"});
  EXPECT_NE(Play("text _cards").find("of this difficulty is solved"), std::string::npos);
  Do({"tap _backButton", "wait 0.5", "tap _picturesButton", "wait 9"});
  // Gathers bare file names from every picture folder of that day, whatever its time of day. Three
  // languages with two pictures each make the six names expected below.
  std::set<std::string> pictures;
  for (const auto& folder : std::filesystem::directory_iterator(engine::Folders::Get().Persistent))
    if (folder.path().filename().string().starts_with("Screens_2026-01-01 "))
      for (const auto& file : std::filesystem::directory_iterator(folder))
        pictures.insert(file.path().filename());
  EXPECT_EQ(pictures,
            std::set<std::string>({"ar_trends.png", "ar_trends_end.png", "de_trends.png",
                                   "de_trends_end.png", "en_trends.png", "en_trends_end.png"}));
  // Taking the pictures went through other languages, and must end in the one it began with.
  EXPECT_TRUE(Play("text _startButton").starts_with("New game")) << "the player's own language";
}

}  // namespace
}  // namespace app
