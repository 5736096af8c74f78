/*
 * Builds WAV files in memory for the tests: a header of 44 bytes, then 16-bit samples at the
 * mixer's rate.
 */
#pragma once
#include <functional>
#include <string_view>

#include "engine/base/files.h"
#include "engine/sound/mixer.h"

namespace engine {

// A WAV file of one channel.
inline Bytes TestWave(int count, const std::function<int(int)>& sampleAt) {
  Bytes file;
  const auto text = [&](std::string_view letters) {
    for (const char letter : letters) file.push_back(static_cast<std::uint8_t>(letter));
  };
  // Low byte first, as WAV wants it: 44,100 is 0xAC44 and becomes 44 AC 00 00.
  const auto number = [&](std::uint32_t value, int size) {
    for (int i = 0; i < size; ++i) file.push_back(std::uint8_t(value >> (8 * i)));
  };
  // The size leaves out the first 8 bytes: 100 samples give 36 + 200 = 236.
  text("RIFF"), number(36 + count * 2, 4), text("WAVE"), text("fmt "), number(16, 4);
  number(1, 2), number(1, 2), number(SampleRate, 4), number(SampleRate * 2, 4), number(2, 2);
  number(16, 2), text("data"), number(count * 2, 4);
  for (int i = 0; i < count; ++i) number(std::uint16_t(sampleAt(i)), 2);
  return file;
}

// With this many equal samples.
inline Bytes TestWave(int count, std::int16_t sample) {
  return TestWave(count, [=](int) { return sample; });
}

}  // namespace engine
