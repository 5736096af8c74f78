/*
 * Runs the mixer's own thread against SDL's dummy driver, or a driver that does not exist, and
 * checks when the device opens and closes and how sounds end without one. The mixer outlives a
 * test, so the fixture closes it before and after.
 */
#include "engine/sound/mixer.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <chrono>
#include <functional>

#include "engine/base/clock.h"
#include "engine/scene/world.h"
#include "engine/sound/audio_source.h"
#include "engine/sound/test_wave.h"

namespace {

using namespace engine;

class MixerTest : public testing::Test {
 protected:
  MixerTest() {
    Mixer::Get().Close();
    Mixer::Get().IsSilent = false;
  }
  ~MixerTest() override {
    // The mixer's thread still uses SDL, so it has to end first.
    Mixer::Get().Close();
    SDL_Quit();
  }
  void Play(const char* driver) {
    // SDL reads this when its audio starts, which the mixer does anew for each opening.
    setenv("SDL_AUDIODRIVER", driver, 1);
    source.SetClip(Clip::FromFileContent(TestWave(SampleRate / 10, 1), "short"));
    source.Play();
  }
  // Seconds until it was so; a failure when it takes too long.
  static double Await(const std::function<bool()>& isSo) {
    const auto start = std::chrono::steady_clock::now();
    const auto passed = [&] {
      return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    };
    while (!isSo() && passed() < 10) SDL_Delay(1);
    EXPECT_TRUE(isSo());
    return passed();
  }
  static bool IsOpen() { return Mixer::Get().IsDeviceOpen(); }

  World world;
  AudioSource& source = Node::MakeRoot().Add<AudioSource>();
};

TEST_F(MixerTest, TheDeviceIsOpenOnlyAroundSounds) {
  source.SetMuted(true);
  Play("dummy");
  SDL_Delay(50);
  EXPECT_FALSE(IsOpen()) << "nobody hears it";
  // A muted voice opens no device, so its time is moved by hand: 0.2 seconds are more than the
  // clip's 0.1.
  Mixer::Get().AdvanceSilently(0.2);
  EXPECT_FALSE(source.IsPlaying());

  source.SetMuted(false);
  // Twice, to see the device open again after it was closed.
  for (int i = 0; i < 2; ++i) {
    Play("dummy");
    Await(IsOpen);
    EXPECT_GT(Await([] { return !IsOpen(); }), 1) << "not between two touches";
    EXPECT_FALSE(source.IsPlaying());
  }
}

TEST_F(MixerTest, TheWindowHearsAsMuchAsBefore) {
  SDL_Init(SDL_INIT_EVENTS);
  SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);
  Play("dummy");
  Await(IsOpen);
  EXPECT_EQ(SDL_EventState(SDL_SYSWMEVENT, SDL_QUERY), SDL_ENABLE);
}

TEST_F(MixerTest, WithoutADeviceSoundsEndAllTheSameUntilThereIsOne) {
  Clock::Get().Hold({});
  const auto hasEnded = [&] {
    Mixer::Get().AdvanceSilently(0.2);
    return !source.IsPlaying();
  };
  Play("missing");
  // Asked repeatedly, since the voice is skipped only once the mixer's thread has found no device.
  Await(hasEnded);
  Play("dummy");
  EXPECT_TRUE(hasEnded()) << "it was tried a moment ago";
  // As long as the mixer waits after a failed opening, so the next Play may try again.
  Clock::Get().Advance(5);
  Play("dummy");
  Await(IsOpen);
  Clock::Get().Release();
}

}  // namespace
