/*
 * Runs the App's own loop on SDL's dummy video driver and in real time, to see when frames come,
 * when the loop rests and what ends a rest. Each test has a fresh App with a Witness in its
 * persistent scene, which tells the loop whether a frame is due and reports each update. Run
 * blocks the test, so a tween, a coroutine or a second thread has to end it. The remaining tests
 * look at key names, the remembered window size and a missing template.
 */
#include "engine/app/app.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <thread>

#include "engine/base/clock.h"
#include "engine/device/test_folder.h"
#include "engine/device/wake_up.h"
#include "engine/scene/template.h"
#include "engine/scene/tween.h"
#include "engine/ui/input/input.h"

namespace {

using namespace engine;
using namespace std::chrono_literals;

// Something on the screen that moves in every frame, or waits for the player.
struct Witness : Component {
  // Busy means that a frame is due at once, so the loop keeps going. Otherwise the witness asks
  // for none, and the loop may rest.
  bool IsBusy = false;
  std::function<void()> OnFrame = [] {};
  void OnUpdate() override { OnFrame(); }
  double SecondsUntilDue() const override { return IsBusy ? 0 : Never; }
};

// The program in a window that nobody sees, in real time.
class AppTest : public testing::Test {
 protected:
  AppTest() {
    // SDL chooses its driver when its video starts, so this has to come before the App is made.
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    Start();
  }
  void Start() {
    // The old App is gone before the next one begins, so there are no two at once. The folder
    // stays, so the new one finds what the old one stored, and the witness is made anew in the new
    // world.
    app.reset();
    app.emplace(AppOptions{.Device = "phone", .Data = folder.Path, .Rest = {}});
    witness = &Node::Make("witness", &app->World().Persistent().Root()).Add<Witness>();
    Clock::Get().Release();  // its frames begin anew
  }

  static double Now() { return Clock::Get().PlaySeconds(); }
  static void Push(SDL_Event event) { SDL_PushEvent(&event); }

  // Declared before the App, and so destroyed after it: the folder is there for as long as the App
  // may write to it.
  TestFolder folder;
  std::optional<App> app;
  Witness* witness = nullptr;
};

TEST_F(AppTest, FramesComeHoweverMuchTheMouseMoves) {
  // Begins above the limit so that the loop is entered. The first run with no gap above 0.2 s ends
  // it, and five slow runs in a row fail the test.
  double longest = 1;
  // Another program may hold up one run, or two.
  for (int run = 0; run < 5 && longest > 0.2; ++run) {
    Start();
    longest = 0;
    double last = Now();
    witness->IsBusy = true;
    witness->OnFrame = [&] {
      const double now = Now();
      // The exchange stores this frame's time and hands back the one before, so the difference is
      // the gap between two frames.
      longest = std::max(longest, now - std::exchange(last, now));
    };
    // 300 events with a pause of 1 ms behind each take at least 0.3 s. The loop runs for 0.6 s, so
    // a stream of events that held up the frames would show as one long gap.
    std::thread mouse([] {
      SDL_Event event{.type = SDL_MOUSEMOTION};
      for (event.motion.x = 0; event.motion.x < 300; ++event.motion.x) {
        SDL_PushEvent(&event);
        std::this_thread::sleep_for(1ms);
      }
    });
    Tween::Call(witness, 0.6f, [&] { app->Quit(); });
    app->Run();
    mouse.join();
  }
  EXPECT_LT(longest, 0.2) << "the mouse moves for 0.3 s";
}

TEST_F(AppTest, RestsUntilSomethingIsDue) {
  // Below zero means that the tween has not made a step yet.
  float firstStep = -1;
  const auto wait = [&]() -> Routine {
    // Half a second of rest and then 0.3 s of movement make 0.8 s in all; the test asks for 0.75
    // and so leaves some room. At 60 frames a second the movement needs about 18 frames, the whole
    // time would need 48.
    co_await RealSeconds(0.5f);
    Tween::Value(witness, 0, 1, 0.3f, [&](float part) {
      if (firstStep < 0) firstStep = part;
    }).Then([&] { app->Quit(); });
  };
  const double begun = Now();
  witness->Start(wait());
  app->Run();
  EXPECT_GE(Now() - begun, 0.75);
  EXPECT_LT(app->Counted().Frames, 30) << "only what moves needs them";
  // A first step that took in the half second of rest would already be past the tween's 0.3 s, and
  // the part would be 1.
  EXPECT_LT(firstStep, 0.7f) << "the rest before it does not count for it";
}

TEST_F(AppTest, WhateverHappensEndsTheRest) {
  const struct {
    const char* What;
    std::function<void()> Do;
  } cases[] = {{"a key", [] { Push({.type = SDL_KEYDOWN}); }},
               {"word from a worker", [] { WakeUp(); }},
               {"the window's end", [] { Push({.type = SDL_QUIT}); }}};
  for (const auto& [what, happen] : cases) {
    SCOPED_TRACE(what);
    Start();
    std::atomic<bool> hasHappened = false;
    witness->OnFrame = [&] {
      if (hasHappened) app->Quit();
    };
    // The way out if nothing wakes the loop: after five seconds the test fails instead of hanging.
    Tween::Call(witness, 5, [&] {
      ADD_FAILURE() << "it slept on";
      app->Quit();
    });
    std::thread outside([&] {
      std::this_thread::sleep_for(100ms);
      // Set before the event is sent, so that the frame which the event brings already sees it and
      // quits.
      hasHappened = true;
      happen();
    });
    app->Run();
    // The thread uses variables of this round, so it has to end before they do.
    outside.join();
  }
}

TEST_F(AppTest, OutOfSightEverythingStandsStill) {
  witness->IsBusy = true;
  int frames = 0;
  witness->OnFrame = [&] { ++frames; };
  SDL_Event minimised{.window = {.type = SDL_WINDOWEVENT}};
  minimised.window.event = SDL_WINDOWEVENT_MINIMIZED;
  // Waits in SDL's queue until Run reads it, so the loop is minimised from its start, although the
  // busy witness asks for frames.
  Push(minimised);
  std::thread outside([&] {
    std::this_thread::sleep_for(300ms);
    Push({.type = SDL_QUIT});
  });
  app->Run();
  outside.join();
  app->Frame();  // a message to the player is due
  // Covers Run and the single Frame behind it. A loop that went on for those 0.3 s would have
  // counted many more.
  EXPECT_LE(frames, 1);
}

TEST_F(AppTest, WhereWindowsStayInSightTheGameGoesOn) {
  app->Minimise();
  app->Frame();
  EXPECT_FALSE(app->IsMinimised());
}

TEST_F(AppTest, KeysAreKnownByTheirLabels) {
  // An empty name marks a key that must not be reported at all, here the digit 3 with the right
  // Alt or the left GUI key.
  const struct {
    const char* Name;
    SDL_Keysym Key;
  } cases[] = {
      {"3", {SDL_SCANCODE_3, SDLK_3, KMOD_NUM | KMOD_CAPS, 0}},
      {"3", {SDL_SCANCODE_3, SDLK_QUOTEDBL, KMOD_LSHIFT, 0}},  // on a French keyboard
      {"Z", {SDL_SCANCODE_W, SDLK_z, KMOD_NONE, 0}},
      {"N", {SDL_SCANCODE_N, 0x442, KMOD_NONE, 0}},  // on a Russian one
      {"Ctrl+Z", {SDL_SCANCODE_Z, SDLK_z, KMOD_LCTRL, 0}},
      {"Ctrl+Shift+Z", {SDL_SCANCODE_Z, SDLK_z, KMOD_LCTRL | KMOD_LSHIFT, 0}},
      {"", {SDL_SCANCODE_3, SDLK_3, KMOD_RALT, 0}},
      {"", {SDL_SCANCODE_3, SDLK_3, KMOD_LGUI, 0}},
      {"Left", {SDL_SCANCODE_LEFT, SDLK_LEFT, KMOD_NONE, 0}},
      {"Keypad 4", {SDL_SCANCODE_KP_4, SDLK_KP_4, KMOD_NUM, 0}},
      {"Return", {SDL_SCANCODE_KP_ENTER, SDLK_KP_ENTER, KMOD_NONE, 0}},
  };
  std::string heard, names;
  Input::Get().KeyPressed.Add(witness, [&](const KeyPress& key) { heard += key.Name + " "; });
  for (const auto& [name, key] : cases) {
    // Each key goes down and up again but is expected once, so a release must not be reported.
    for (const Uint32 type : {SDL_KEYDOWN, SDL_KEYUP}) {
      SDL_Event event{.type = type};
      event.key.keysym = key;
      Push(event);
    }
    if (*name) names += std::string(name) + " ";
  }
  Tween::Call(witness, 0.05f, [&] { app->Quit(); });
  app->Run();
  // Comparing one joined text checks the order and the number of the reports together with the
  // names.
  EXPECT_EQ(heard, names);
}

TEST_F(AppTest, TheScreenMaySleepWhileItIsOpen) { EXPECT_TRUE(SDL_IsScreenSaverEnabled()); }

TEST_F(AppTest, ItsWindowComesBackAsItWas) {
  Tween::Call(witness, 0.1f, [&] { app->Resize({500, 700}); });
  Tween::Call(witness, 0.2f, [&] { app->Quit(); });
  app->Run();
  // The second App gets the same folder but no size, so 500 by 700 can come only from what the
  // first one left behind.
  Start();
  EXPECT_EQ(app->World().ScreenPixels(), (Vec2{500, 700}));
}

TEST_F(AppTest, WithoutOneOfItsFilesTheProgramEndsAndNamesIt) {
  // The lookup fails for "gone", and Parse has to answer that with false. The same failure in a
  // running game, below, has to leave Run as an exception with the template's name in it.
  const auto findNothing = [](const std::string& name) { return Template::Named(name); };
  std::string error;
  EXPECT_FALSE(
      Template::Parse(R"(<node><use template="gone"/></node>)", "download", &error, findNothing))
      << "a download that names what is not there ends nothing";
  witness->OnFrame = [] { Template::Named("menus/not_there"); };
  try {
    app->Run();
    FAIL() << "it played on";
  } catch (const std::exception& failure) {
    EXPECT_NE(std::string(failure.what()).find("menus/not_there"), std::string::npos);
  }
}

}  // namespace
