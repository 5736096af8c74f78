/*
 * Runs a table of cases against SecondsUntilDue. Each case gets a fresh World with one Host,
 * starts something on it and lets eight frames of 0.0125 seconds pass on the held clock. What the
 * world then reports must be the time that remains after this tenth of a second.
 */
#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "engine/scene/tween.h"
#include "engine/scene/world.h"

namespace {

using namespace engine;

// The program sleeps for as long as the world says: too long, and something comes late; too short,
// and the machine does not rest.
TEST(Due, TheWorldKnowsWhenSomethingWillMove) {
  struct Host : Component {
    Tween Held;
  };
  const auto wait = [](Wait what) -> Routine { co_await what; };
  const auto move = [](Host& host) { return Tween::Value(&host, 0, 1, 1, [](float) {}); };
  const auto nothing = [] {};
  const struct {
    const char* What;
    std::function<void(Host&)> Begin;
    double Due;  // a tenth of a second later
  } cases[] = {
      {"nothing", [](Host&) {}, Never},
      {"a wait", [&](Host& host) { host.Start(wait(Seconds(2))); }, 1.9},
      {"a wait in slow motion",
       [&](Host& host) {
         // Two seconds of game time take four at half speed; a tenth of a second has passed, so
         // 3.9 remain.
         Clock::Get().TimeScale = 0.5f;
         host.Start(wait(Seconds(2)));
       },
       3.9},
      {"a wait while game time stands still",
       [&](Host& host) {
         Clock::Get().TimeScale = 0;
         host.Start(wait(Seconds(2)));
       },
       Never},
      {"a condition", [&](Host& host) { host.Start(wait(Until([] { return false; }))); }, 0},
      {"a tween", [&](Host& host) { move(host); }, 0},
      {"a tween with a delay", [&](Host& host) { move(host).Delay(0.5f); }, 0.4},
      {"a tween that is held", [&](Host& host) { (host.Held = move(host)).Pause(); }, Never},
      {"a call", [&](Host& host) { Tween::Call(&host, 3, nothing); }, 2.9},
      {"a clock's ticks", [&](Host& host) { Sequence(&host).Wait(1).Call(nothing).Loops(-1); },
       0.9},
      {"ticks of a sixteenth, the second of them",
       [&](Host& host) { Sequence(&host).Wait(0.0625f).Call(nothing).Loops(-1); }, 0.025},
      {"the pause in a sequence",
       [&](Host& host) { Sequence(&host).Insert(0.5f, move(host).Delay(0.25f)).Wait(1); }, 0.65},
      {"the movement in a sequence", [&](Host& host) { Sequence(&host).Append(move(host)); }, 0},
  };
  // The sixteenths tick at 0.0625 and 0.125, so 0.025 remain after 0.1 seconds. The delayed tween
  // inserted at 0.5 begins to move at 0.75, so 0.65 remain.
  for (const auto& [what, begin, due] : cases) {
    Clock::Get().Hold(DateTime::FromParts(2026, 1, 1));
    Clock::Get().NextFrame();
    World world;
    begin(Node::Make("", &world.Persistent().Root()).Add<Host>());
    for (int frame = 0; frame < 8; ++frame) {
      Clock::Get().Advance(0.0125);
      Clock::Get().NextFrame();
      world.Update();
      world.TakeRedraw();
      world.EndFrame();
    }
    // Both sides are capped at 100 because EXPECT_NEAR takes a difference, and two infinite values
    // have none.
    EXPECT_NEAR(std::min(world.SecondsUntilDue(), 100.0), std::min(due, 100.0), 0.001) << what;
    // The clock outlives the case, so a time scale left behind would slow or stop the next one.
    Clock::Get().TimeScale = 1;
    Clock::Get().Release();
  }
}

}  // namespace
