#include <deque>

#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "engine/ui/test_screen.h"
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
  timer.StartTimer(engine::Clock::Get().Now().AddSeconds(2 * 3600 + 30), [&] { ++ended; });
  Frame();
  EXPECT_TRUE(layout.IsActive());
  const std::string before(text.GetText());
  EXPECT_TRUE(before.starts_with("2")) << before;
  EXPECT_NEAR(timer.SecondsUntilDue(), 30, 1);
  engine::Clock::Get().Advance(3600);
  Frame();
  EXPECT_TRUE(text.GetText().starts_with("1"));
  engine::Clock::Get().Advance(3600);
  Frame();
  EXPECT_LE(timer.SecondsUntilDue(), 1);
  engine::Clock::Get().Advance(40);
  Frame();
  Frame();
  EXPECT_EQ(ended, 1);
  EXPECT_FALSE(layout.IsActive());
  EXPECT_FALSE(timer.Owner().Find("_timerObjects")->IsActive());
}

TEST_F(LumoWidgetsTest, TheDotOfThePageInSightMovesAlong) {
  auto& pages = Make<LumoPaginator>(R"(<node><LumoPaginator dotTemplate="dot"/></node>)");
  const auto dots = [&] {
    std::string row;
    for (const engine::Node* dot : pages.Owner().Children())
      row += dot->Get<engine::Graphic>()->CurrentColor() == engine::White ? '*' : '.';
    return row;
  };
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
  pages.SetInactiveColor(engine::White);
  EXPECT_EQ(dots(), "***");
}

}  // namespace
}  // namespace liveops
