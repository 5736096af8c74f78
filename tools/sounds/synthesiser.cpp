/*
 * Turns descriptions of sounds into samples and samples into WAV files. Render sizes one buffer
 * for the longest reach of the strokes, lets Add mix each stroke into it, and finally lets AddRoom
 * lengthen it with echoes. The strokes of a sound share one Noise seeded by its name, so the same
 * table gives the same sounds, but reordering strokes changes their noise. Samples may pass 1 on
 * the way; WaveFile clamps them.
 */
#include "synthesiser.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace sounds {
namespace {

constexpr double Turn = 2 * std::numbers::pi;

// Noise that is the same every time, and another for each name.
class Noise {
 public:
  explicit Noise(const std::string& name) {
    for (const char letter : name) _state = _state * 31 + static_cast<std::uint8_t>(letter);
  }
  float Next() {
    // Wraps round at 32 bits, which is well defined for unsigned numbers and part of the sequence.
    _state = _state * 1'664'525 + 1'013'904'223;
    // The upper 24 bits fit a float exactly, and give values from -1 to just below 1.
    return static_cast<float>(_state >> 8) / 8'388'608.0f - 1;
  }

 private:
  std::uint32_t _state = 1;
};

// Lets through what lies around a frequency.
class BandPass {
 public:
  double Next(double in, double frequency) {
    const double step = 2 * std::sin(std::numbers::pi * frequency / SampleRate);
    // The low part moves first, by the band's last value, and the band then uses the new low part.
    // Both carry over between samples, so each stroke needs filters of its own.
    _low += step * _band;
    return _band += step * (in - _low - _band);
  }

 private:
  double _low = 0, _band = 0;
};

void Add(const Stroke& stroke, Noise& noise, std::vector<float>& samples) {
  constexpr double highTone = 3.93;  // how a marimba's bar is tuned above its note
  const double frequency = Frequency(stroke.Note);
  // Nothing checks the range below: the buffer must already reach to the stroke's end, which
  // Render sees to.
  const auto start = static_cast<std::size_t>(stroke.Start * SampleRate);
  const auto count = static_cast<std::size_t>(stroke.Length * SampleRate);
  BandPass outer, inner;
  double phase = 0;
  for (std::size_t i = 0; i < count; ++i) {
    const double time = static_cast<double>(i) / SampleRate;
    const double part = time / stroke.Length;
    // Half a cosine wave, from 0 over 0.5 at half the rise to 1, so that the stroke doesn't start
    // with a click.
    const double rise = 0.5 - 0.5 * std::cos(std::numbers::pi * std::min(1.0, time / stroke.Rise));
    const double fade = 1 - part;  // down to nothing, whatever is left of the ringing
    // Glide counts semitones over the whole stroke: 12 ends an octave higher, and is at 1.41 times
    // the frequency halfway.
    const double glide = std::exp2(stroke.Glide * part / 12);
    const double cloth = stroke.Cloth * glide;
    // Two filters in a row narrow the band further. Noise is drawn for each sample, even when
    // Brush is 0, so changing Brush leaves later strokes as they were.
    const double soft = inner.Next(outer.Next(noise.Next(), cloth), cloth);
    double touch = 0, tone = 0;
    // Strokes without a note have a frequency of 0 and are only brushed; their touch is strongest
    // after a quarter of the length, where the root is a half.
    if (frequency > 0) {
      // Adds up small steps, so the wave stays unbroken while the glide changes its frequency.
      phase += Turn * frequency * glide / SampleRate;
      touch = std::exp(-time / 0.012);
      tone = std::exp(-5 * part) * std::sin(phase) +
             stroke.Wood * std::exp(-22 * part) * std::sin(phase * highTone);
      // The higher, the weaker and the sooner gone.
      for (int k = 2; k <= 6; ++k)
        tone += stroke.Thread * std::exp(-5 * k * part) * std::sin(k * phase) / (k * k);
    } else {
      // A hand is quick at first, then slow.
      touch = std::pow(std::sin(std::numbers::pi * std::sqrt(part)), 2);
    }
    samples[start + i] +=
        static_cast<float>(stroke.Volume * rise * fade * (tone + stroke.Brush * 6 * touch * soft));
  }
}

// Four echoes that feed each other, duller each time.
void AddRoom(float loudness, std::vector<float>& samples) {
  // Two fifths of a second for the echoes to die away after the sound.
  constexpr std::size_t tail = SampleRate * 2 / 5;
  struct Echo {
    std::vector<double> Samples;
    double Heard = 0;
  };
  std::vector<Echo> echoes;
  // Lengths without a common factor, so that the echoes seldom fall together and ring as one tone.
  for (const std::size_t length : {601, 797, 1051, 1327})
    echoes.push_back({std::vector<double>(length)});

  const std::size_t end = samples.size();
  samples.resize(end + tail);
  for (std::size_t i = 0; i < samples.size(); ++i) {
    double sum = 0;
    // The slot still holds what was stored one echo length ago, because it is overwritten only in
    // the next loop. Moving just 0.4 of the way towards it takes off the high tones.
    for (Echo& echo : echoes)
      sum += echo.Heard += 0.4 * (echo.Samples[i % echo.Samples.size()] - echo.Heard);
    // Needs the sum of all four, hence the second loop. Taking off half the sum spreads the sound
    // without making it louder: 1, 0, 0, 0 becomes 0.5, -0.5, -0.5, -0.5, whose squares still add
    // up to 1. The factor 0.8 then lets it die away.
    for (Echo& echo : echoes)
      echo.Samples[i % echo.Samples.size()] = samples[i] + 0.8 * (echo.Heard - sum / 2);
    // Is 1 until the added tail begins, then falls evenly, so the end isn't cut off.
    const double fade = std::min(1.0, static_cast<double>(samples.size() - i) / tail);
    samples[i] += static_cast<float>(loudness * fade * sum / 2);
  }
}

}  // namespace

double Frequency(const std::string& note) {
  static constexpr int steps[] = {9, 11, 0, 2, 4, 5, 7};  // of A to G above C
  // Anything that isn't a note gives 0, which Add takes as a stroke without a tone.
  if (note.size() < 2 || note[0] < 'A' || note[0] > 'G') return 0;
  const bool isSharp = note[1] == '#';
  const int octave = note.back() - '0';
  // Semitones above C4, with the octave in the last character. "A4" is 9 and gives 440; "C#5" is 0
  // + 1 + 12 = 13, four above A4, and gives about 554.4.
  const int key = steps[note[0] - 'A'] + isSharp + 12 * (octave - 4);
  return 440 * std::exp2((key - 9) / 12.0);
}

std::vector<float> Render(const Sound& sound) {
  float length = 0;
  for (const Stroke& stroke : sound.Strokes)
    length = std::max(length, stroke.Start + stroke.Length);
  // The two spare samples make up for rounding in Add's start and count, and keep a sound without
  // strokes from being empty.
  std::vector<float> samples(static_cast<std::size_t>(length * SampleRate) + 2);
  Noise noise(sound.Name);
  for (const Stroke& stroke : sound.Strokes) Add(stroke, noise, samples);
  if (sound.Room > 0) AddRoom(sound.Room, samples);
  return samples;
}

engine::Bytes WaveFile(const std::vector<float>& samples) {
  engine::Bytes file;
  const auto text = [&](const char* letters) {
    for (; *letters; ++letters) file.push_back(static_cast<std::uint8_t>(*letters));
  };
  // Lowest byte first, as WAV wants it: 16 in four bytes is 16, 0, 0, 0.
  const auto number = [&](std::uint32_t value, int size) {
    for (int i = 0; i < size; ++i) file.push_back(static_cast<std::uint8_t>(value >> (8 * i)));
  };
  const auto size = static_cast<std::uint32_t>(samples.size() * 2);
  // The first size leaves out the 8 bytes up to and including itself, so it is the other 36 of the
  // 44 header bytes and the samples.
  text("RIFF"), number(36 + size, 4), text("WAVEfmt "), number(16, 4);
  number(1, 2), number(1, 2);                        // plain numbers, one channel
  number(SampleRate, 4), number(SampleRate * 2, 4);  // samples and bytes a second
  number(2, 2), number(16, 2), text("data"), number(size, 4);
  // Negative values wrap into 16 bits as two's complement: -1 becomes -32,767 and is stored as
  // 0x8001.
  for (const float sample : samples)
    number(static_cast<std::uint16_t>(std::lround(std::clamp(sample, -1.0f, 1.0f) * 32'767)), 2);
  return file;
}

}  // namespace sounds
