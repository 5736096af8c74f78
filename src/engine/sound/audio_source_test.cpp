/*
 * Checks sources by the samples the shared mixer makes, without a sound device. Hear mixes frames
 * on demand and returns them, while AdvanceSilently lets time pass unheard. Both move the same
 * sounds forward, so a test has to count the two together to know where a clip stands.
 */
#include "engine/sound/audio_source.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/scene/world.h"
#include "engine/sound/test_wave.h"

namespace {

using namespace engine;

class AudioSourceTest : public testing::Test {
 protected:
  AudioSourceTest() {
    Mixer::Get().Close();  // what still faded
    Mixer::Get().IsSilent = true;
  }

  // What is heard next, of the left side.
  std::vector<float> Hear(std::size_t count) {
    // Left and right samples alternate, so the buffer is twice as long and the left ones have the
    // even places.
    std::vector<float> frames(count * 2), left(count);
    Mixer::Get().Mix(frames.data(), count);
    for (std::size_t i = 0; i < count; ++i) left[i] = frames[i * 2];
    return left;
  }

  // Declared before the source, whose node needs a world to be made in.
  World world;
  AudioSource& source = Node::MakeRoot().Add<AudioSource>();
};

TEST_F(AudioSourceTest, EndsWithItsClipButNotWhilePaused) {
  source.SetClip(Clip::FromFileContent(TestWave(SampleRate, 1000), "second"));
  source.SetPitch(2);
  source.Play(0.25f);
  Mixer::Get().AdvanceSilently(0.5);
  // One second at double speed lasts 0.5; with the delay of 0.25 that is 0.75, of which 0.5 have
  // passed.
  EXPECT_NEAR(source.SecondsLeft(), 0.25, 0.001);
  source.OnPause(true);
  Mixer::Get().AdvanceSilently(10);
  EXPECT_TRUE(source.IsPlaying()) << "a program that is put away holds its sounds";
  source.Pause();
  source.OnPause(false);
  Mixer::Get().AdvanceSilently(10);
  EXPECT_TRUE(source.IsPlaying()) << "what the game paused stays paused when the window comes back";
  source.Resume();
  Mixer::Get().AdvanceSilently(0.26);
  EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioSourceTest, SoundsAddUpAndAreCut) {
  source.SetClip(Clip::FromFileContent(TestWave(2000, 16384), "half"));
  source.SetVolume(0.5f);
  source.Play();
  // 16384 of 32768 is half of full scale, and the volume halves it again.
  EXPECT_NEAR(Hear(100)[25], 0.25f, 0.01f);

  // Four more at 0.5 each bring the sum to 2.25, far above full.
  for (int i = 0; i < 4; ++i) {
    auto& other = Node::MakeRoot().Add<AudioSource>();
    other.SetClip(source.GetClip());
    other.Play();
  }
  EXPECT_EQ(Hear(100)[25], 1) << "louder than full is cut, not wrapped";
}

TEST_F(AudioSourceTest, NothingClicks) {
  const std::pair<const char*, std::function<void()>> cuts[] = {
      {"stop", [&] { source.Stop(); }},
      {"pause", [&] { source.Pause(); }},
      {"mute", [&] { source.SetMuted(true); }},
      {"another clip", [&] { source.SetClip({}); }},
  };
  const Clip clip = Clip::FromFileContent(TestWave(SampleRate, 32767), "loud");
  for (const auto& [name, cut] : cuts) {
    source.SetClip(clip);
    source.SetMuted(false);
    source.Play();
    EXPECT_NEAR(Hear(100)[0], 1, 0.01f) << name << ": a sound begins at once";
    cut();
    std::vector<float> heard = Hear(1000);
    float before = 1, largestStep = 0;
    for (const float sample : heard)
      largestStep = std::max(largestStep, before - std::exchange(before, sample));
    // Falling from 1 in steps below 0.02 takes more than 50 frames, and the next check wants it
    // finished within the 1000 heard.
    EXPECT_LT(largestStep, 0.02f) << name;
    EXPECT_LT(heard.back(), 0.001f) << name;
  }
  source.SetClip(clip);
  source.SetMuted(false);
  source.Play();
  Hear(100);
  source.Pause();
  Hear(1000);
  source.Resume();
  EXPECT_LT(Hear(100)[0], 0.02f) << "nor where it goes on";
}

// Samples that tell where they stand, so that any jump in what was read shows.
TEST_F(AudioSourceTest, LongRecordingsAreReadWhileTheyPlay) {
  // The period stays below 32768, so each value fits a 16-bit sample. Neighbours differ by about
  // 0.00003, so the tolerance of 0.0001 lets a slip of four samples show.
  constexpr int count = 12 * SampleRate, period = 30'000;
  const auto sampleAt = [](int place) { return place % period; };
  const Clip clip = Clip::FromFileContent(TestWave(count, sampleAt), "music");
  EXPECT_TRUE(clip.Samples()->Frames.empty());
  EXPECT_FLOAT_EQ(clip.Seconds(), 12);
  source.SetClip(clip);
  source.SetLooping(true);
  source.Play();
  int place = 0;
  const auto expectOrder = [&](int length) {
    const std::vector<float> heard = Hear(std::size_t(length));
    for (int i = 0; i < length; ++i, ++place)
      ASSERT_NEAR(heard[std::size_t(i)], float(sampleAt(place % (count - 1))) / 32'768, 1e-4f)
          << place;
  };
  // A failed ASSERT leaves only the lambda, so the loop has to ask for itself whether to stop.
  for (int i = 0; i < 20 && !HasFatalFailure(); ++i) expectOrder(1024);
  // Nobody listens for a while; then it goes on where it would be, from the end into the beginning.
  source.SetMuted(true);
  Hear(2000);
  Mixer::Get().AdvanceSilently(11);
  place += 2000 + 11 * SampleRate;
  source.SetMuted(false);
  // These frames are counted but not compared, because the sound fades in again after the mute.
  place += int(Hear(2000).size());
  for (int i = 0; i < 30 && !HasFatalFailure(); ++i) expectOrder(1024);
}

}  // namespace
