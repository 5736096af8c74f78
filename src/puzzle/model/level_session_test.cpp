/*
 * Tests what a level keeps while it is played: its view of the settings, its play time, and the
 * check of its stored boards. The fixture holds the clock and Frame advances it by hand, so the
 * seconds in these tests are simulated, not waited for.
 */
#include "puzzle/model/level_fixture.h"
#include "puzzle/model/timer.h"

namespace puzzle {
namespace {

struct LiveOpsMeta : ILevelMetaInfo {
  puzzle::GameType GameType() const override { return puzzle::GameType::LiveOps; }
};

class LevelSessionTest : public LevelFixture {};

TEST_F(LevelSessionTest, TheMistakesLimitIsFixedWhenALevelBegins) {
  Settings().SetValue(SettingsItemType::MistakesLimit, true);
  const KillerLevelConfig config = Killer();
  const auto data = NewData(config);
  const auto limit = [&] { return data->LocalSettings->GetValue(SettingsItemType::MistakesLimit); };
  EXPECT_TRUE(limit());
  Settings().SetValue(SettingsItemType::MistakesLimit, false);
  EXPECT_FALSE(limit());
  Settings().SetValue(SettingsItemType::MistakesLimit, true);
  EXPECT_FALSE(limit()) << "switched on again, it waits for the next level";
  // Connecting the level anew must not bring the limit back.
  data->OnDeserialized();
  EXPECT_FALSE(limit());

  const LiveOpsMeta event;
  const auto eventData = NewData(config, &event);
  // The switch is off for the whole game; the event's level still answers true, the other passes
  // the game's answer on.
  Settings().SetValue(SettingsItemType::AutoCheckMistakes, false);
  EXPECT_TRUE(eventData->LocalSettings->GetValue(SettingsItemType::AutoCheckMistakes));
  EXPECT_FALSE(data->LocalSettings->GetValue(SettingsItemType::AutoCheckMistakes));
}

TEST_F(LevelSessionTest, PlayTimeCountsOnlyWhatIsPlayed) {
  Timer timer([](TimerFreezeFactors factors) { return factors != TimerFreezeFactors::None; }, 1);
  std::string ticks;
  timer.Tick.Add(&timer,
                 [&](float time) { ticks += std::to_string(std::lround(time * 10)) + " "; });
  const auto play = [&](double seconds) {
    // Stopping at half a step absorbs rounding: 2.5 seconds give 25 frames, not 24 or 26.
    for (; seconds > 0.05; seconds -= 0.1) Frame(0.1);
  };
  timer.SetFreezeFactors(TimerFreezeFactors::AdsShown);
  timer.Start();
  play(5);
  EXPECT_EQ(timer.Time, 0) << "frozen before it began";
  timer.SetFreezeFactors(TimerFreezeFactors::None);
  timer.Start();
  play(2.5);
  timer.SetFreezeFactors(TimerFreezeFactors::None);
  // A jump of the wall clock must not reach the play time.
  engine::Clock::Get().SetWall(engine::DateTime::FromParts(2030, 1, 1));
  timer.SetFreezeFactors(TimerFreezeFactors::ApplicationPaused);
  EXPECT_NEAR(timer.Time, 2.5, 0.01) << "a release that changes nothing loses nothing";
  play(10);
  timer.Pause();
  EXPECT_NEAR(timer.Time, 2.5, 0.01) << "frozen time does not count when the clock is stopped";
  // Ending the freeze must not restart a paused timer.
  timer.SetFreezeFactors(TimerFreezeFactors::None);
  play(1);
  EXPECT_NEAR(timer.Time, 2.5, 0.01);
  timer.Reset();
  EXPECT_EQ(timer.Time, 0);
  EXPECT_THROW(Timer({}, 0), std::invalid_argument);
}

TEST_F(LevelSessionTest, WhoHearsATickMayStopTheClock) {
  Timer timer([](TimerFreezeFactors factors) { return factors != TimerFreezeFactors::None; }, 1);
  timer.Tick.Add(&timer, [&](float time) {
    if (time > 1.5) timer.Pause();
  });
  timer.Start();
  // Five seconds of frames, so a clock that ignored Pause from within its own Tick would end near
  // 5, not 2.
  for (int i = 0; i < 50; ++i) Frame(0.1);
  EXPECT_NEAR(timer.Time, 2, 0.2);
}

TEST_F(LevelSessionTest, ADamagedBoardIsRefused) {
  const KillerLevelConfig config = Killer();
  const auto data = NewData(config);
  // The current board fits, but this one has no notes where 81 are due: one bad board in the
  // history is enough.
  data->History.Push({data->Cells, {}, {0, 0}});
  EXPECT_THROW(KillerBoardModel(*data, config), std::invalid_argument);
}

}  // namespace
}  // namespace puzzle
