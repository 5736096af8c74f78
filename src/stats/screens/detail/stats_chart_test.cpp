// What the chart of a metric shows, and how its games are chosen.
#include "engine/draw/painter.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/graphics/text_table.h"
#include "engine/ui/test_screen.h"
#include "stats/record/test_statistics.h"
#include "stats/screens/detail/stats_graphic_controller.h"
#include "stats/screens/shared/lumo_toggle_group_extended.h"

namespace stats {
namespace {

using engine::DateTime;
using enum StatsItemType;
using enum StatsTimeFilter;
using Chart = StatsChartAdapter;

// Makes texts easy to compare: a plain one gives its key, and one with values gives the first
// value alone. Call Begin before Build, which uses the manager.
class StatsChartTest : public StatisticsTest {
 protected:
  StatsChartTest() {
    engine::text_table::SetFinder([](const std::string& key) { return key; },
                                  [](const std::string&, const auto& values) {
                                    return values.empty() ? "" : values.front().ToText();
                                  });
    // Their order is that of Data in each row: index 0 is all together, 1 is the key 0 and 2 is
    // the key 2.
    settings.AvailableDifficulties = {
        {-1, "accent", ""}, {0, "patch4Same", ""}, {2, "patch6Same", ""}};
  }
  // The finders are shared by the whole program, so later tests must not meet these.
  ~StatsChartTest() override { engine::text_table::SetFinder({}); }

  StatsChartData Build(StatsItemType type, StatsTimeFilter period,
                       std::vector<int> difficulties = {-1}) const {
    return Chart::BuildChart(*manager, {type, period, {StatsGameType::All, difficulties}},
                             engine::Clock::Get().Now().Date());
  }
};

TEST_F(StatsChartTest, TheScaleIsRoundAndHasRoomAbove) {
  // The room is reckoned in whole numbers: 9 gives 10.8, cut to 10, and stays at 10, while 10
  // gives 12 and goes up to 20.
  const std::pair<int, int> counts[] = {{0, 10},     {8, 10},       {9, 10},
                                        {10, 20},    {83, 100},     {100, 120},
                                        {850, 1100}, {9000, 11000}, {90'000, 110'000}};
  for (const auto& [highest, top] : counts) EXPECT_EQ(Chart::GetTop(highest), top) << highest;
  // 25 gives exactly 30 with its room; 26 gives 31 and needs the next half minute.
  const std::pair<int, int> seconds[] = {{0, 0}, {1, 30}, {25, 30}, {26, 60}, {500, 600}};
  for (const auto& [highest, top] : seconds) EXPECT_EQ(Chart::GetTopSeconds(highest), top);
}

TEST_F(StatsChartTest, EveryColumnHasItsPlaceBelowAndTodayIsTheLast) {
  // More than four years of days meet every month's end, a leap day and every weekday. The first
  // day is a 31st of December, so even the shortest history crosses a year.
  for (int day = 0; day < 1500; ++day) {
    const DateTime today = DateTime::FromParts(2024, 1, 1).AddDays(day);
    for (const auto period : {Last7, Last30, Last180, AllTime}) {
      // The last argument stands for IsMoreThanTwelveMonths, which BuildChart passes here.
      const auto columns = StatsTimeManipulator::GetDatesForGraph(
          period, DateTime::FromParts(2023, 12, 31), today, day > 365);
      // The lengths must add up to the number of columns, or the texts would slide away from what
      // they name.
      int places = 0;
      for (const auto& block : Chart::GetVerticals(period, columns)) places += block.Length;
      ASSERT_EQ(places, static_cast<int>(columns.size())) << today.ToText();
      ASSERT_LE(columns.back().From, today);
      ASSERT_GE(columns.back().To, today);
    }
  }
}

TEST_F(StatsChartTest, WeeksBeginOnMondays) {
  const auto weeks = [](const DateTime& today) {
    return Chart::GetVerticals(Last30,
                               StatsTimeManipulator::GetDatesForGraph(Last30, {}, today, false));
  };
  using Weeks = std::vector<StatsVerticalParams>;
  // Thirty days that end on Tuesday the 22nd begin on Monday the 23rd of November: four whole
  // weeks and two days. A day earlier they begin on a Sunday, which stands alone without a number.
  EXPECT_EQ(weeks(DateTime::FromParts(2026, 12, 22)), (Weeks{{7, "23", false},
                                                             {7, "30", false},
                                                             {7, "7", false},
                                                             {7, "14", false},
                                                             {2, "21", false}}));
  EXPECT_EQ(weeks(DateTime::FromParts(2026, 12, 21)).front(), (StatsVerticalParams{1, "", false}));
}

TEST_F(StatsChartTest, DifficultiesStandOnEachOther) {
  // The 19th gets three wins, the 20th a loss and the 21st nothing. Of the seven columns these are
  // 4, 5 and 6.
  Begin().GStatsGameFinish(Win(0));
  manager->GStatsGameFinish(Win(2));
  manager->GStatsGameFinish(Win(2));
  NextDay();
  manager->GStatsGameFinish(Loss());
  NextDay();

  const StatsChartData chart = Build(GamesWon, Last7, {0, 2});
  const auto& won = chart.Rows[4];
  // The highest total is 3, so the top is the smallest there is, 10. All difficulties together
  // were not chosen and take no height at index 0.
  EXPECT_EQ(chart.GetNormalized(won), (std::vector<float>{0, 0.1f, 0.3f}));
  EXPECT_TRUE(won.HasWins);
  const auto& lost = chart.Rows[5];
  // A loss is data: the number of wins is known to be zero.
  EXPECT_TRUE(lost.HasGames && lost.HasData() && !lost.HasWins);
  EXPECT_EQ(lost.Total(), 0);
  EXPECT_FALSE(chart.Rows[6].HasGames) << "nothing was played";
  EXPECT_FALSE(Build(GamesWon, Last7, {}).HasData());
}

TEST_F(StatsChartTest, TimesAndSharesHaveScalesOfTheirOwn) {
  Begin().GStatsGameFinish(Win(0, {}, 500'000));
  manager->GStatsGameFinish(Loss());
  const StatsChartData times = Build(BestTime, Last7);
  EXPECT_EQ(times.Labels, (std::array<std::string, 3>{"10:00", "05:00", "00:00"}));
  // 500 seconds on a scale of 600, since 500 * 12 / 10 is already a whole number of half minutes.
  EXPECT_NEAR(times.GetNormalized(times.Rows[6])[0], 5 / 6.0, 1e-6);
  const StatsChartData rate = Build(WinRate, Last7);
  // One win in two games. Shares get no room above, as their top stays 1.
  EXPECT_FLOAT_EQ(rate.GetNormalized(rate.Rows[6])[0], 0.5f);

  const StatsChartData speed{.IsInversed = true};
  EXPECT_FLOAT_EQ(speed.GetNormalized({.Data = {0.2}})[0], 0.8f) << "the fastest stand highest";
}

TEST_F(StatsChartTest, OverTheColumnsSharesAreWhole) {
  Begin().GStatsGameFinish(Win());
  manager->GStatsGameFinish(Loss());
  manager->GStatsGameFinish(Loss());
  const StatsChartRowData today = Build(WinRate, Last7).Rows[6];
  // One win in three games: Short is rounded to a whole share, Value keeps two places.
  EXPECT_EQ(today.Short + " " + today.Value, "33 33.33");
}

// The screen may stay open over midnight.
TEST_F(StatsChartTest, ANewMonthGetsAColumnWhileTheChartIsSeen) {
  // The last day of a month, so that a single NextDay adds a second column, June.
  engine::Clock::Get().SetWall(DateTime::FromParts(2026, 5, 31, 12));
  Begin().GStatsGameFinish(Win());
  auto& chart =
      engine::Node::Make("chart", &world.Persistent().Root()).Add<StatsGraphicController>();
  // One colour for each of the three difficulties in the settings.
  const std::vector<std::string> colors{"same", "same", "same"};
  const auto draw = [&] {
    engine::Painter painter;
    painter.Begin({750, 1624}, 2);
    chart.OnDraw(painter);
    painter.Finish();
    // More than zero vertices show that something was drawn; how it looks is not checked.
    return painter.Vertices().size();
  };
  chart.BuildGraph(Build(GamesWon, AllTime), colors, false);
  EXPECT_GT(draw(), 0u);
  NextDay();
  const StatsChartData next = Build(GamesWon, AllTime);
  EXPECT_EQ(next.Rows.size(), 2u);
  // The same chart was built with one column and now has to take two.
  chart.BuildGraph(next, colors, true);
  EXPECT_GT(draw(), 0u);
}

class StatsChartTouchTest : public engine::TestScreen {};

TEST_F(StatsChartTouchTest, AFingerGoesFromColumnToColumnOrScrollsThePage) {
  engine::Node& window = Place({0, 0, 300, 200});
  // The page is twice as high as the window and stands at -200. That puts the chart, at 200 within
  // the page, exactly over the window and leaves the page 200 to scroll.
  engine::Node& page = Place({0, -200, 300, 400}, &window);
  window.Add<engine::ScrollView>().SetContent(page);
  auto& chart = Place({0, 200, 300, 200}, &page).Add<StatsGraphicController>();
  chart.SetTouchable(true);
  StatsChartData data;
  for (int i = 0; i < 3; ++i) data.Rows.push_back({.Days = {}, .Data = {1.0}});
  chart.BuildGraph(data, {"same"}, false);
  Frame();

  auto& input = engine::Input::Get();
  input.Press(1, {20, 100});
  // The finger rests for some frames before it moves, and so the chart takes it: the slides that
  // follow choose columns.
  Frames(10);
  EXPECT_EQ(chart.TouchedColumn(), 0);
  Slide({20, 100}, {150, 110});
  EXPECT_EQ(chart.TouchedColumn(), 1);
  Slide({150, 110}, {299, 110});
  EXPECT_EQ(chart.TouchedColumn(), 2) << "also beside the last one";
  input.Release(1, {299, 110});
  Frames(10);
  EXPECT_EQ(chart.TouchedColumn(), -1);

  const float before = page.Position().Y;
  input.Press(1, {20, 50});
  // Here only one frame passes before a move of 100 along the page and 2 across. The scroll view
  // takes the finger, and no column is touched.
  Frame();
  Slide({20, 50}, {22, 150});
  EXPECT_GT(page.Position().Y, before + 50);
  EXPECT_EQ(chart.TouchedColumn(), -1);
  input.Release(1, {22, 150});
}

TEST(StatsTogglesTest, SomethingIsAlwaysChosen) {
  using Group = LumoToggleGroupExtended;
  using Selected = std::vector<int>;
  struct Case {
    Selected Before;
    int Tapped;
    Group::Rules Rules;
    Selected After;
  };
  // As the cases show, the first flag makes toggle 0 stand for all: it gives way to any other and
  // comes back when the last of them is taken off. The second flag lets several be chosen at once.
  const Group::Rules one{}, several{true, true}, withoutAll{false, true};
  // Without the first flag toggle 0 is one like the others, so {1} and a tap on 0 give {0, 1}, and
  // a tap on the only chosen one changes nothing. The results are in rising order: {2} and a tap
  // on 1 give {1, 2}.
  const Case cases[] = {
      {{0}, 2, one, {2}},           {{2}, 2, one, {2}},        {{0}, 2, several, {2}},
      {{2}, 1, several, {1, 2}},    {{1, 2}, 1, several, {2}}, {{2}, 2, several, {0}},
      {{1, 2}, 0, several, {0}},    {{0}, 0, several, {0}},    {{1}, 1, withoutAll, {1}},
      {{1}, 0, withoutAll, {0, 1}},
  };
  for (const auto& [before, tapped, rules, after] : cases)
    EXPECT_EQ(Group::Toggled(before, tapped, rules), after) << before[0] << " " << tapped;
}

}  // namespace
}  // namespace stats
