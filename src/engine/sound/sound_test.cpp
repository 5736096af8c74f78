/*
 * Plays sources through a silent mixer, so no device is opened and time passes only through
 * AdvanceSilently and Mix. That makes ends and sums exact enough to check.
 */
#include "engine/sound/sound.h"

#include <gtest/gtest.h>

#include "engine/scene/world.h"
#include "engine/sound/mixer.h"
#include "engine/sound/test_wave.h"

namespace {

using namespace engine;

class SoundTest : public testing::Test {
 protected:
  SoundTest() { Mixer::Get().IsSilent = true; }
  World world;
  AudioSource& source = Node::MakeRoot().Add<AudioSource>();
};

TEST_F(SoundTest, ASourceEndsWithItsClipButNotWhilePaused) {
  source.SetClip(Clip::FromFileContent(TestWave(SampleRate, 1000), "second"));
  source.SetPitch(2);
  source.Play(0.25f);
  // At pitch 2 the clip lasts 0.5 seconds. Of this step 0.25 go to the delay and 0.25 to its first
  // half, so 0.25 are left, and the 0.26 after the pause end it.
  Mixer::Get().AdvanceSilently(0.5);
  EXPECT_TRUE(source.IsPlaying());
  source.OnPause(true);
  Mixer::Get().AdvanceSilently(10);
  EXPECT_TRUE(source.IsPlaying()) << "a program that is put away holds its sounds";
  source.OnPause(false);
  Mixer::Get().AdvanceSilently(0.26);
  EXPECT_FALSE(source.IsPlaying());
}

TEST_F(SoundTest, VoicesAddUpAndAreCut) {
  source.SetClip(Clip::FromFileContent(TestWave(2000, 16384), "half"));
  source.SetVolume(0.5f);
  source.Play();
  std::vector<float> frames(200);
  Mixer::Get().Mix(frames.data(), 100);
  // 16384 of 32768 is 0.5, halved by the volume.
  EXPECT_NEAR(frames[50], 0.25f, 0.01f);

  std::vector<AudioSource*> others;
  for (int i = 0; i < 4; ++i) {
    others.push_back(&Node::MakeRoot().Add<AudioSource>());
    others.back()->SetClip(source.GetClip());
    others.back()->Play();
  }
  // 0.25 and four times 0.5 add up to 2.25.
  Mixer::Get().Mix(frames.data(), 100);
  EXPECT_EQ(frames[50], 1) << "louder than full is cut, not wrapped";
}

TEST_F(SoundTest, DamagedFilesAreSilent) {
  Bytes cut = TestWave(100, 1);
  cut.resize(20);
  EXPECT_FALSE(Clip::FromFileContent(cut, "cut"));
  source.SetClip(Clip());
  source.Play();
  EXPECT_FALSE(source.IsPlaying());
}

}  // namespace
