/*
 * Tests three small widgets, each made from a short template text on a test screen. The timer is
 * driven by moving the clock on and running frames, the banner's line by values whose text and
 * width are compared, and the dots by reading their colours back in row order. The tables of steps
 * run on one widget, so a step begins with what the one before it left.
 */
#include <deque>

#include "core/util/text_format.h"
#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "engine/ui/graphics/text_table.h"
#include "engine/ui/test_screen.h"
#include "liveops/screens/banner/liveops_banner_progress_bar.h"
#include "liveops/screens/lumo_paginator.h"
#include "liveops/screens/lumo_timer.h"

namespace liveops {
namespace {

class LumoWidgetsTest : public engine::TestScreen {
 protected:
  template <class Widget>
  Widget& Make(const std::string& text) {
    return *Parse(text)->Instantiate<Widget>(nullptr);
  }

 private:
  const engine::Template* Parse(const std::string& text) {
    std::string error;
    // Whatever they name is a dot.
    auto made = engine::Template::Parse(text, "test", &error, [this](const std::string&) {
      return Parse("<node size='8'><Box/></node>");
    });
    EXPECT_EQ(error, "");
    return _templates.emplace_back(std::move(made)).get();
  }
  std::deque<std::unique_ptr<const engine::Template>> _templates;
};

TEST_F(LumoWidgetsTest, ACountdownMovesWithItsText) {
  auto& timer = Make<LumoTimer>(R"(<node><LumoTimer/><node id="timerLayout" active="false">
      <node id="remainingTimeText"><Text/></node></node><node id="_timerObjects"/></node>)");
  const engine::Node& layout = *timer.Owner().Find("timerLayout");
  const auto& text = *layout.GetInChildren<engine::Text>();
  EXPECT_EQ(timer.SecondsUntilDue(), engine::Never);
  int ended = 0;
  // Thirty seconds past two full hours: the text begins with 2 and is next due when those 30 are
  // gone.
  timer.StartTimer(engine::Clock::Get().Now().AddSeconds(2 * 3600 + 30), [&] { ++ended; });
  Frame();
  EXPECT_TRUE(layout.IsActive());
  const std::string before(text.GetText());
  EXPECT_TRUE(before.starts_with("2")) << before;
  EXPECT_NEAR(timer.SecondsUntilDue(), 30, 1);
  engine::Clock::Get().Advance(3600);
  Frame();
  EXPECT_TRUE(text.GetText().starts_with("1"));
  // Now 30 seconds are left, less than an hour, so the text is due at each full second.
  engine::Clock::Get().Advance(3600);
  Frame();
  EXPECT_LE(timer.SecondsUntilDue(), 1);
  // Ten seconds past the end; the second frame shows that the callback isn't made again.
  engine::Clock::Get().Advance(40);
  Frame();
  Frame();
  EXPECT_EQ(ended, 1);
  EXPECT_FALSE(layout.IsActive());
  EXPECT_FALSE(timer.Owner().Find("_timerObjects")->IsActive());
}

TEST_F(LumoWidgetsTest, ABannersLineGrowsWithWhatIsDone) {
  auto& bar = Make<LiveopsBannerProgressBar>(R"(<node size="200 12"><LiveopsBannerProgressBar/>
      <node id="_progressLine" at="left" size="0 12" active="false"/>
      <node id="_progressText"><Text/></node></node>)");
  const engine::Node& line = *bar.Owner().Find("_progressLine");
  const auto& text = *bar.Owner().GetInChildren<engine::Text>();
  std::string translation;
  engine::text_table::SetFinder(
      [&](const std::string&) { return translation; },
      [](const std::string& pattern, const std::vector<engine::TextValue>& values) {
        return core::FillPlaceholders(pattern, values, [](const auto& value, std::string_view how) {
          return core::WriteValue(value, how, {});
        });
      });
  // The whole line is 200 wide: 1 of 4 gives 50, 7 of 5 is held at 5 of 5 and 200, and 0 of 0
  // gives 0. A translation that asks for {2}, which has no value, falls back to 2/4.
  const struct {
    int Current, Target;
    const char *Translation, *Text;
    float Width;
  } steps[] = {{1, 4, "{0} of {1}", "1 of 4", 50},
               {7, 5, "{0} of {1}", "5 of 5", 200},
               {2, 4, "{0} of {2}", "2/4", 100},
               {0, 0, "{0} of {1}", "0 of 0", 0}};
  for (const auto& [current, target, words, said, width] : steps) {
    translation = words;
    bar.UpdateValue(current, target);
    EXPECT_EQ(text.GetText(), said);
    EXPECT_EQ(line.Size().X, width) << said;
  }
  EXPECT_TRUE(line.IsActive());
  // The finder refers to a local of this test, so it must not outlive it.
  engine::text_table::SetFinder({});
}

TEST_F(LumoWidgetsTest, TheDotOfThePageInSightMovesAlong) {
  auto& pages = Make<LumoPaginator>(R"(<node><LumoPaginator dotTemplate="dot"/></node>)");
  const auto dots = [&] {
    std::string row;
    for (const engine::Node* dot : pages.Owner().Children())
      row += dot->Get<engine::Graphic>()->CurrentColor() == engine::White ? '*' : '.';
    return row;
  };
  // The hash decides, not the count: three dots asked for with hash 2 leave the four, and index 3
  // is the last of them. Hash 3 then makes a row of three.
  const struct {
    int Count, Hash, Active;
    const char* Row;
  } steps[] = {{1, 1, 0, ""},     {4, 2, 0, "*..."}, {4, 2, 2, "..*."},
               {3, 2, 3, "...*"}, {4, 2, 0, "*..."}, {3, 3, 1, ".*."}};
  for (const auto& [count, hash, active, row] : steps) {
    pages.Initialize(count, hash);
    pages.SetActiveDot(active);
    EXPECT_EQ(dots(), row) << count << " " << hash;
  }
  // The row is painted again without Initialize; both colours are white now, so all three dots
  // read as active.
  pages.SetInactiveColor(engine::White);
  EXPECT_EQ(dots(), "***");
}

}  // namespace
}  // namespace liveops
