// What the pages of the statistics say, and how a tablet's quilt is sewn of it.
#include "engine/ui/graphics/text_table.h"
#include "engine/ui/test_screen.h"
#include "stats/record/test_statistics.h"
#include "stats/screens/overall/stats_overall_content.h"
#include "stats/screens/overall/stats_overall_section.h"
#include "stats/screens/overall/stats_patch.h"
#include "stats/screens/shared/stats_day.h"

namespace stats {
namespace {

using enum StatsItemType;
using enum StatsTimeFilter;

// Feeds games to a statistics manager and reads pages back as short strings, so that a whole page
// can be compared in one line.
class StatsOverallTest : public StatisticsTest {
 protected:
  StatsOverallTest() {
    // Plain texts come back as their key and formatted ones as their first value, so the
    // expectations need no translations.
    engine::text_table::SetFinder([](const std::string& key) { return key; },
                                  [](const std::string&, const auto& values) {
                                    return values.empty() ? "" : values.front().ToText();
                                  });
    // With these, a win in 300'000 rates 40 on difficulty 0 and 5 on difficulty 2, as the
    // expectations below show.
    settings.UsersBeat = {{0, {{40, 300}, {90, 900}}}, {2, {{5, 300}, {60, 900}}}};
    // Keeps the events section off the page, though Page asks for it with the same items.
    settings.IsLiveOpsAvailable = false;
    Begin();
  }
  // The finder is shared by the whole program and would otherwise stay in place for the tests that
  // follow.
  ~StatsOverallTest() override { engine::text_table::SetFinder({}); }

  // Each section in brackets, each metric as its value and arrow.
  std::string Page(StatsTimeFilter period, const std::vector<StatsItemType>& items,
                   StatsGameType type = StatsGameType::All) const {
    // The rating has a section to itself, so its bracket disappears when there is no rating.
    const StatsOverallContent content(*manager,
                                      {StatsOverallTabType::All,
                                       type,
                                       "",
                                       {{StatsSection::games, {Rating}},
                                        {StatsSection::time, items},
                                        {StatsSection::events, items}}},
                                      period, engine::Clock::Get().Now().Date());
    std::string text;
    for (const auto& section : content.Sections) {
      text += "[";
      for (const auto& item : section.Items) {
        text += " " + item.Value;
        // A plus is an arrow up and a minus one down; a slash is followed by the difficulty, so
        // 5/2 means 5 percent on difficulty 2.
        if (item.HasArrow()) text += item.Progress.Type == ProgressType::up ? "+" : "-";
        if (item.Dif) text += "/" + std::to_string(*item.Dif);
      }
      text += " ]";
    }
    return text;
  }
};

TEST_F(StatsOverallTest, OnlyWhatIsKnownIsToldAndCompared) {
  // One lost game gives no rating and no best time: the first section goes, the rating among the
  // items is skipped and the time becomes a dash.
  manager->GStatsGameFinish(Loss());
  EXPECT_EQ(Page(Last7, {GamesWon, BestTime, Rating, WinRate}), "[ 0 – 0 ]")
      << "no place is left empty for the speed";
  EXPECT_EQ(Page(Last7, {GamesWon}, StatsGameType::DC), "") << "nothing was played of these";

  // Seven days on, the loss lies in the period before, so the last seven days are empty.
  NextDay(7);
  EXPECT_EQ(Page(Last7, {GamesWon}), "") << "nor in these days";
  // Two wins against none before give 2+, while 700 has no earlier score to stand against.
  manager->GStatsGameFinish(Win(0, 500, 300'000));
  manager->GStatsGameFinish(Win(2, 700, 300'000));
  EXPECT_EQ(Page(Last7, {GamesWon, BestScore}), "[ 5/2 ][ 2+ 700 ]")
      << "the speed is that of the best difficulty; a first score is no progress";
  NextDay(7);
  // One win against two gives 1-, and 600 against 700 gives 600-. Over all time there are three
  // wins and no arrows, as nothing came before.
  manager->GStatsGameFinish(Win(0, 600, 200'000));
  EXPECT_EQ(Page(Last7, {GamesWon, BestScore}), "[ 40/0 ][ 1- 600- ]");
  EXPECT_EQ(Page(AllTime, {GamesWon, BestScore}), "[ 5/2 ][ 3 700 ]");
}

TEST_F(StatsOverallTest, NothingIsSaidOfTournamentsBeforeThereWasOne) {
  manager->GStatsGameFinish(Win());
  const StatsOverallTabConfiguration tab{StatsOverallTabType::Tournaments,
                                         StatsGameType::All,
                                         "",
                                         {{StatsSection::tournaments, {ParticipatedTournaments}}}};
  // A finished game is not enough here: the tournaments tab goes by whether tournaments have been
  // shown.
  const StatsOverallContent content(*manager, tab, AllTime, StatsTime::Today());
  EXPECT_TRUE(content.Current.HasFinishedGames() && content.Sections.empty());
}

TEST_F(StatsOverallTest, TheScreensHearOfMidnight) {
  auto& day = engine::Node::Make("", &world.Persistent().Root()).Add<StatsDay>();
  int days = 0;
  day.Changed.Add(&day, [&] { ++days; });
  const auto pass = [&](double seconds) {
    engine::Clock::Get().Advance(seconds);
    world.Update();
  };
  // The clock starts at noon, so this stops one minute before midnight. The next minute reaches
  // it, and the one after must not raise the event again.
  pass(12 * 3600 - 60);
  EXPECT_EQ(days, 0);
  EXPECT_EQ(day.SecondsUntilDue(), 60);
  pass(60);
  pass(60);
  EXPECT_EQ(days, 1);
}

// At 960 there is room for five metrics, or four in a row with long values: 3 + 2 fill the first
// row, 2 + 2 long ones the second, and 2 + 1 + 2 the third. At 704 there is room for four, and the
// last single metric gets a neighbour from the row above. At 300 each piece has its own row, even
// one with three metrics.
TEST_F(StatsOverallTest, TheQuiltHasFullRows) {
  const StatsQuiltGroup::Piece one{1, false}, two{2, false}, three{3, false}, longTwo{2, true},
      longThree{3, true};
  const struct {
    std::vector<StatsQuiltGroup::Piece> Pieces;
    float Width;
    std::vector<int> Rows;
  } cases[] = {
      {{three, two, longTwo, longTwo, two, one, two}, 960, {2, 2, 3}},
      {{three, two, longThree, longTwo, two}, 960, {2, 1, 2}},
      {{three, two, longTwo, longTwo, two, one}, 704, {1, 2, 1, 2}},
      {{three, one}, 300, {1, 1}},
      {{}, 960, {}},
  };
  for (const auto& [pieces, width, rows] : cases)
    EXPECT_EQ(StatsQuiltGroup::GetRows(pieces, width), rows) << width << " " << pieces.size();
}

// Lays out a real patch from its template inside a quilt, since where a badge fits depends on
// measured text.
struct StatsQuiltTest : engine::TestScreen {
  // Where the badge of each metric stands.
  std::string Badges() {
    Frame();
    std::string places;
    for (const StatsOverallItem* item : patch.Items()) {
      const engine::Node& value = *item->Owner().Find("_value");
      const engine::Node& badge = *item->Owner().Find("_badge");
      // A value must not shrink to make room for its badge.
      EXPECT_EQ(value.Get<engine::Text>()->FontSize(), 37);
      places += badge.OffsetMin().X >= value.OffsetMax().X   ? "beside "
                : badge.OffsetMin().X == value.OffsetMin().X ? "below "
                                                             : "over it ";
    }
    return places;
  }
  std::string BadgesOf(const std::vector<std::string>& values) {
    StatsOverallFigures figures;
    for (const std::string& value : values)
      figures.Items.push_back({GamesWon, value, "", {ProgressType::up, "13.25%"}});
    // The same order as on the screen: first the figures, then the badges, which are measured by
    // them.
    patch.Setup(figures);
    quilt.PlaceBadges();
    return Badges();
  }

  // Declared before the patch, whose initializer needs the quilt as its parent.
  StatsQuiltGroup& quilt = Place({0, 0, 400, 184}).Add<StatsQuiltGroup>();
  StatsOverallSection& patch = *engine::Template::Named("stats/overall/patch")
                                    ->Instantiate<StatsOverallSection>(&quilt.Owner());
};

TEST_F(StatsQuiltTest, ValuesKeepTheirSizeAndBadgesGiveWayTogether) {
  EXPECT_EQ(BadgesOf({"18", "13"}), "beside beside ");
  // Each item is 200 wide. The longer value has no room for its badge, and the 18 beside it
  // follows suit although it would fit.
  EXPECT_EQ(BadgesOf({"18", "81.25%"}), "below below ");
  // Nothing calls PlaceBadges here; the change of size has to do it.
  quilt.Owner().SetSizeDelta({600, 184});
  EXPECT_EQ(Badges(), "beside beside ");
}

}  // namespace
}  // namespace stats
