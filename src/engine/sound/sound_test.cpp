#include "engine/sound/sound.h"

#include <gtest/gtest.h>

#include <cstring>

#include "engine/scene/world.h"
#include "engine/sound/mixer.h"

namespace {

using namespace engine;

// A WAV file of one channel with this many equal samples.
Bytes Wave(int count, std::int16_t sample) {
  Bytes file;
  const auto text = [&](const char* letters) { file.insert(file.end(), letters, letters + 4); };
  const auto number = [&](std::uint32_t value, int size) {
    for (int i = 0; i < size; ++i) file.push_back(std::uint8_t(value >> (8 * i)));
  };
  text("RIFF"), number(36 + count * 2, 4), text("WAVE"), text("fmt "), number(16, 4);
  number(1, 2), number(1, 2), number(SampleRate, 4), number(SampleRate * 2, 4), number(2, 2);
  number(16, 2), text("data"), number(count * 2, 4);
  for (int i = 0; i < count; ++i) number(std::uint16_t(sample), 2);
  return file;
}

class SoundTest : public testing::Test {
 protected:
  SoundTest() { Mixer::Get().IsSilent = true; }
  World world;
  AudioSource& source = Node::MakeRoot().Add<AudioSource>();
};

TEST_F(SoundTest, ASourceEndsWithItsClipButNotWhilePaused) {
  source.SetClip(Clip::FromFileContent(Wave(SampleRate, 1000), "second"));
  source.SetPitch(2);
  source.Play(0.25f);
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
  source.SetClip(Clip::FromFileContent(Wave(2000, 16384), "half"));
  source.SetVolume(0.5f);
  source.Play();
  std::vector<float> frames(200);
  Mixer::Get().Mix(frames.data(), 100);
  EXPECT_NEAR(frames[50], 0.25f, 0.01f);

  std::vector<AudioSource*> others;
  for (int i = 0; i < 4; ++i) {
    others.push_back(&Node::MakeRoot().Add<AudioSource>());
    others.back()->SetClip(source.GetClip());
    others.back()->Play();
  }
  Mixer::Get().Mix(frames.data(), 100);
  EXPECT_EQ(frames[50], 1) << "louder than full is cut, not wrapped";
}

TEST_F(SoundTest, DamagedFilesAreSilent) {
  Bytes cut = Wave(100, 1);
  cut.resize(20);
  EXPECT_FALSE(Clip::FromFileContent(cut, "cut"));
  source.SetClip(Clip());
  source.Play();
  EXPECT_FALSE(source.IsPlaying());
}

}  // namespace
