/*
 * Runs the goals card, made from its template, on a test screen and checks what a player could
 * read off it. The fixture gives the card a fake provider and language texts; the tests open it,
 * change the goals or the clock, let frames pass and compare texts, check marks and events. Delays
 * are counted in frames, 60 to the second, so checks before and after a step fix when it happens.
 */
#include "todays_goals/screens/todays_goals_widget_controller.h"

#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "engine/ui/test_screen.h"
#include "todays_goals/screens/test_goals.h"
#include "ui/localization/test_languages.h"

namespace todays_goals {
namespace {

using Look = TodaysGoalsWidgetState;

class TodaysGoalsWidgetTest : public engine::TestScreen {
 protected:
  TodaysGoalsWidgetTest() {
    card.SetProvider(goals);
    card.OnShow.Add(&card, [this] { told += "shown "; });
    card.OnHide.Add(&card, [this] { told += "hidden "; });
  }
  void Open() {
    card.Init();
    card.Show();
    card.Subscribe();
    Frame();
  }
  // What can be read now, of the parts with these ids.
  std::string Read(const std::string& id) { return Read(card.Owner(), id); }
  // An inactive node cuts off its whole subtree, so a hidden text reads as "". Each text found is
  // followed by a space: three goals give "0/3 0/90 0/1 ".
  static std::string Read(const engine::Node& node, const std::string& id) {
    if (!node.IsActive()) return "";
    const auto* text = node.Id == id ? node.Get<engine::Text>() : nullptr;
    std::string all = text ? text->GetText() + " " : "";
    for (const engine::Node* child : node.Children()) all += Read(*child, id);
    return all;
  }
  // How long the program may rest now.
  double Sleep() {
    world.TakeRedraw();
    return world.SecondsUntilDue();
  }
  int Ticks() {
    int ticks = 0;
    for (TodaysGoal* goal : card.Owner().GetAllInChildren<TodaysGoal>())
      ticks += goal->Owner().Find("_checkMark")->IsActive();
    return ticks;
  }

  // Members are built in this order, so the texts and goals exist before the card is made, and
  // outlive it.
  ui::TestLocalization languages{
      ui::MakeLanguages({{"en",
                          {"um_tg_banner_timer={0}:{1:00}", "um_tg_banner_timer_minutes={0} min",
                           "um_tg_play=Play", "um_tg_continue=Continue"}}}),
      "en"};
  TestGoals goals;
  TodaysGoalsWidgetController& card = *engine::Template::Named("todays_goals/card")
                                           ->Instantiate<TodaysGoalsWidgetController>(nullptr);
  std::string told;
};

TEST_F(TodaysGoalsWidgetTest, TheLastGoalLeadsToTheSecretLevel) {
  Open();
  EXPECT_EQ(Read("_progress"), "0/3 0/90 0/1 ");
  goals.Count(0, 2);
  // The card changes its text partway through the animation: not yet after 20 frames, but by 40.
  Frames(20);
  EXPECT_EQ(Read("_progress"), "0/3 0/90 0/1 ");
  Frames(20);
  EXPECT_EQ(Read("_progress"), "2/3 0/90 0/1 ");

  goals.Count(1, 90);
  goals.Count(2, 1);
  Frames(120);
  EXPECT_EQ(Ticks(), 2);
  // Goals that are reached stop showing their progress, so only the open one is left to read.
  EXPECT_EQ(Read("_progress"), "2/3 ");

  goals.Count(0, 3);
  Frames(100);
  EXPECT_EQ(Ticks(), 3);
  EXPECT_EQ(Read("_buttonPlayText"), "") << "the goals are seen first";
  Frames(70);
  EXPECT_EQ(Read("_buttonPlayText"), "Play ");
  card.Owner().Find("_buttonPlay")->Get<engine::Button>()->Clicked.Raise();
  EXPECT_EQ(goals.Plays, 1);

  // Back from it, what was reached is no news.
  card.Hide();
  goals.Progress = 0.3f;
  card.Show();
  EXPECT_EQ(Read("_buttonPlayText"), "Continue ");
  goals.Change(Look::Completed);
  EXPECT_EQ(Read("_buttonPlayText"), "");
  EXPECT_TRUE(card.Owner().IsActive());
}

TEST_F(TodaysGoalsWidgetTest, AScreenCanHoldBackWhatMoves) {
  Open();
  card.IsAnimationLocked = true;
  goals.Count(0, 2);
  Frames(60);
  EXPECT_EQ(Read("_progress"), "0/3 0/90 0/1 ");
  card.IsAnimationLocked = false;
  Frames(40);
  EXPECT_EQ(Read("_progress"), "2/3 0/90 0/1 ");

  goals.Count(0, 3);
  goals.Count(1, 90);
  goals.Count(2, 1);
  // The lock falls in the middle of the change. The 180 frames in all would be enough for the
  // button in the test above, so its absence shows that the lock holds it.
  Frames(60);
  card.IsAnimationLocked = true;
  Frames(120);
  EXPECT_EQ(Ticks(), 3) << "what has begun goes on";
  EXPECT_EQ(Read("_buttonPlayText"), "") << "until the secret level would come";
  card.IsAnimationLocked = false;
  Frames(40);
  EXPECT_EQ(Read("_buttonPlayText"), "Play ");
}

TEST_F(TodaysGoalsWidgetTest, ComesAsSoonAsThereAreGoals) {
  goals.AreKnown = false;
  Open();
  EXPECT_FALSE(card.Owner().IsActive());
  goals.AreKnown = true;
  goals.OnInitialized.Raise();
  EXPECT_TRUE(card.Owner().IsActive());
  // The exchange empties the record, so the next check sees only later events.
  EXPECT_EQ(std::exchange(told, ""), "shown ");
  goals.Change(Look::Hidden);
  EXPECT_FALSE(card.Owner().IsActive());
  goals.Change(Look::Goals);
  EXPECT_EQ(std::exchange(told, ""), "hidden shown ");

  // Its screen has gone: nothing brings it back but the screen.
  card.Hide();
  // Unsubscribe has not been called, so it is Hide that must make the card ignore both events.
  goals.Change(Look::Goals);
  goals.OnInitialized.Raise();
  EXPECT_FALSE(card.Owner().IsActive());
}

TEST_F(TodaysGoalsWidgetTest, TheCountdownWakesTheProgramOnceAMinute) {
  engine::Clock::Get().SetWall(engine::DateTime::FromParts(2026, 5, 1, 14, 48, 20));
  Open();
  EXPECT_EQ(Read("_timerText"), "5:11 ");
  Frames(60);
  // From 14:48:20 the text turns after 40 seconds, at the full minute; one second has passed,
  // which leaves 39.
  EXPECT_NEAR(Sleep(), 39, 0.2);
  Frames(60 * 40);
  EXPECT_EQ(Read("_timerText"), "5:10 ");
  EXPECT_GT(Sleep(), 50);
  // Whatever the clock is set to.
  engine::Clock::Get().SetWall(engine::DateTime::FromParts(2026, 5, 1, 23, 0));
  // 61 seconds outlast a sleep of up to a minute begun before the clock was set, so the countdown
  // has woken since.
  Frames(60 * 61);
  EXPECT_EQ(Read("_timerText"), "0 min ");
  EXPECT_GT(Sleep(), 50);
}

}  // namespace
}  // namespace todays_goals
