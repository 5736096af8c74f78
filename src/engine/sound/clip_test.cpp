/*
 * Checks decoding with real files: libsndfile writes a tone, its bytes become a clip, and a Voice
 * plays that without the mixer. Broken headers must give empty clips.
 */
#include "engine/sound/clip.h"

#include <gtest/gtest.h>
#include <sndfile.h>

#include <cmath>
#include <numbers>

#include "engine/device/test_folder.h"
#include "engine/sound/test_wave.h"
#include "engine/sound/voice.h"

namespace {

using namespace engine;

// A second of a tone, written as a file of this kind.
Bytes Tone(int format, int rate, int channels) {
  const TestFolder folder;
  const std::string path = (folder.Path / "tone").string();
  SF_INFO info{};
  info.format = format;
  info.samplerate = rate;
  info.channels = channels;
  std::vector<float> samples;
  for (int i = 0; i < rate; ++i)
    for (int side = 0; side < channels; ++side)
      samples.push_back(0.5f * std::sin(float(2 * std::numbers::pi * 441 * i / rate)));
  SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
  // Counts frames, not samples, so `rate` of them make one second for any number of channels.
  sf_writef_float(file, samples.data(), rate);
  sf_close(file);
  return ReadBytes(path).value();
}

TEST(Clip, ReadsFilesOfAnyRateAndManner) {
  struct Case {
    int Format, Rate, Channels;
  };
  for (const auto& [format, rate, channels] : {Case{SF_FORMAT_OGG | SF_FORMAT_VORBIS, 48'000, 2},
                                               Case{SF_FORMAT_OGG | SF_FORMAT_VORBIS, 44'100, 1},
                                               Case{SF_FORMAT_WAV | SF_FORMAT_PCM_24, 22'050, 1},
                                               Case{SF_FORMAT_WAV | SF_FORMAT_FLOAT, 44'100, 2}}) {
    const Clip clip = Clip::FromFileContent(Tone(format, rate, channels), "tone");
    ASSERT_TRUE(clip) << rate;
    EXPECT_NEAR(clip.Seconds(), 1, 0.01f) << rate;
    // 20,000 frames of two channels, 0.45 seconds at the mixer's rate, so the clip does not end
    // within the comparison.
    std::vector<float> frames(40'000);
    // The first AddTo takes over the volume without a fade, so samples can be compared from frame
    // 0.
    Voice(clip, 1, 0, false).AddTo(frames.data(), frames.size() / 2);
    // The tone repeats after 100 frames.
    for (std::size_t i = 0; i < frames.size() / 2; ++i) {
      const float expected = 0.5f * std::sin(float(2 * std::numbers::pi * double(i) / 100));
      ASSERT_NEAR(frames[i * 2], expected, 0.05f) << rate << " at " << i;
      ASSERT_NEAR(frames[i * 2 + 1], expected, 0.05f) << rate << " at " << i;
    }
  }
}

TEST(Clip, DamagedFilesAreSilent) {
  Bytes cut = TestWave(100, 1);
  // 12 bytes of RIFF header and 8 of the "fmt " chunk's header remain: the file breaks off before
  // the format itself.
  cut.resize(20);
  EXPECT_FALSE(Clip::FromFileContent(cut, "cut"));
  EXPECT_FALSE(Clip::FromFileContent({}, "empty"));
  Bytes slow = TestWave(100, 1);
  // Bytes 24 to 27 hold the sample rate, low byte first. This makes it 1, below the 8,000 that
  // SoundReader accepts.
  slow[24] = 1, slow[25] = slow[26] = slow[27] = 0;
  EXPECT_FALSE(Clip::FromFileContent(slow, "one sample a second"));
}

}  // namespace
