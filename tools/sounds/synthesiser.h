#pragma once
#include <string>
#include <vector>

#include "engine/base/files.h"
#include "engine/base/type_info.h"

namespace sounds {

// One touch of a small wooden bar, of a thread, or of a hand over cloth.
struct Stroke {
  std::string Note;     // "D5"; empty for a stroke that is noise alone
  float Start = 0;      // seconds
  float Length = 0.3f;  // until it is hardly heard any more
  float Volume = 0.5f;
  float Wood = 0;       // how much of the bar's own high tone sounds with it
  float Thread = 0;     // how much of a plucked thread's overtones
  float Brush = 0;      // how much of the touch itself is heard
  float Cloth = 700;    // the frequency that the touch lies around
  float Rise = 0.004f;  // seconds until it is loud; sooner would click
  float Glide = 0;      // half tones that it moves by until its end
  using Described = engine::Fields<&Stroke::Note, &Stroke::Start, &Stroke::Length, &Stroke::Volume,
                                   &Stroke::Wood, &Stroke::Thread, &Stroke::Brush, &Stroke::Cloth,
                                   &Stroke::Rise, &Stroke::Glide>;
};

// The game's own keep to D, E, F#, A and B: no two lie a half tone apart, so whatever is heard
// together fits. magic_wind, win, daily_fly and daily_cup follow what is seen, stroke by stroke.
struct Sound {
  std::string Name;
  float Room = 0;  // how much of the room around it is heard
  std::vector<Stroke> Strokes;
  using Described = engine::Fields<&Sound::Name, &Sound::Room, &Sound::Strokes>;
};

// The frequency of a note such as "A4" or "C#5"; 0 when it is none.
double Frequency(const std::string& note);

// What a sound is made of, from -1 to 1, in one channel. The same table gives the same samples.
std::vector<float> Render(const Sound& sound);

// The samples as a WAV file of 16 bits.
engine::Bytes WaveFile(const std::vector<float>& samples);

inline constexpr int SampleRate = 44'100;

}  // namespace sounds
