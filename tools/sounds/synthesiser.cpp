#include "synthesiser.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace sounds {
namespace {

constexpr double Turn = 2 * std::numbers::pi;

// Noise that is the same every time.
class Noise {
 public:
  float Next() {
    _state = _state * 1'664'525 + 1'013'904'223;
    return static_cast<float>(_state >> 8) / 8'388'608.0f - 1;
  }

 private:
  std::uint32_t _state = 1;
};

void Add(const Stroke& stroke, std::vector<float>& samples) {
  constexpr double attack = 0.003;   // seconds; sooner would click
  constexpr double highTone = 3.93;  // how a marimba's bar is tuned above its note
  const double frequency = Frequency(stroke.Note);
  const auto start = static_cast<std::size_t>(stroke.Start * SampleRate);
  const auto count = static_cast<std::size_t>(stroke.Length * SampleRate);
  Noise noise;
  double phase = 0, soft = 0;
  for (std::size_t i = 0; i < count; ++i) {
    const double time = static_cast<double>(i) / SampleRate;
    const double part = time / stroke.Length;
    const double rise = std::min(1.0, time / attack);
    const double fade = 1 - part;  // down to nothing, whatever is left of the ringing
    phase += Turn * frequency * std::exp2(stroke.Glide * part / 12) / SampleRate;
    const double ring = std::exp(-5 * part) * std::sin(phase);
    const double wood = stroke.Wood * std::exp(-22 * part) * std::sin(phase * highTone);
    // Cloth is noise without its highs.
    soft += (noise.Next() - soft) * 0.18;
    const double touch = frequency > 0 ? std::exp(-time / 0.008) : std::sin(std::numbers::pi * part);
    const double tone = frequency > 0 ? ring + wood : 0;
    samples[start + i] +=
        static_cast<float>(stroke.Volume * rise * fade * (tone + stroke.Brush * 6 * touch * soft));
  }
}

}  // namespace

double Frequency(const std::string& note) {
  static constexpr int steps[] = {9, 11, 0, 2, 4, 5, 7};  // of A to G above C
  if (note.size() < 2 || note[0] < 'A' || note[0] > 'G') return 0;
  const bool isSharp = note[1] == '#';
  const int octave = note.back() - '0';
  const int key = steps[note[0] - 'A'] + isSharp + 12 * (octave - 4);
  return 440 * std::exp2((key - 9) / 12.0);
}

std::vector<float> Render(const Sound& sound) {
  float length = 0;
  for (const Stroke& stroke : sound.Strokes) length = std::max(length, stroke.Start + stroke.Length);
  std::vector<float> samples(static_cast<std::size_t>(length * SampleRate) + 2);
  for (const Stroke& stroke : sound.Strokes) Add(stroke, samples);
  return samples;
}

engine::Bytes WaveFile(const std::vector<float>& samples) {
  engine::Bytes file;
  const auto text = [&](const char* letters) {
    for (; *letters; ++letters) file.push_back(static_cast<std::uint8_t>(*letters));
  };
  const auto number = [&](std::uint32_t value, int size) {
    for (int i = 0; i < size; ++i) file.push_back(static_cast<std::uint8_t>(value >> (8 * i)));
  };
  const auto size = static_cast<std::uint32_t>(samples.size() * 2);
  text("RIFF"), number(36 + size, 4), text("WAVEfmt "), number(16, 4);
  number(1, 2), number(1, 2);                            // plain numbers, one channel
  number(SampleRate, 4), number(SampleRate * 2, 4);      // samples and bytes a second
  number(2, 2), number(16, 2), text("data"), number(size, 4);
  for (const float sample : samples)
    number(static_cast<std::uint16_t>(std::lround(std::clamp(sample, -1.0f, 1.0f) * 32'767)), 2);
  return file;
}

}  // namespace sounds
