#include "engine/sound/mixer.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/log.h"

namespace engine {

Mixer& Mixer::Get() {
  static Mixer mixer;
  return mixer;
}

void Mixer::Open() {
  if (std::exchange(_isOpen, true)) return;
  const auto open = [] {
    constexpr int frames = 512;  // 12 ms: a touch is heard at once
    return SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 &&
           Mix_OpenAudioDevice(SampleRate, AUDIO_F32SYS, 2, frames, nullptr, 0) == 0;
  };
  if (IsSilent || !open()) {
    if (!IsSilent) LogWarning(std::string("No sound: ") + Mix_GetError());
    // Files are decoded for an open device; this one is always there and plays nothing.
    IsSilent = true;
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy");
    if (!open()) LogWarning(std::string("Sounds can't be read: ") + Mix_GetError());
    return;
  }
  Mix_SetPostMix(
      [](void* mixer, Uint8* buffer, int size) {
        static_cast<Mixer*>(mixer)->Mix(reinterpret_cast<float*>(buffer),
                                        static_cast<std::size_t>(size) / (2 * sizeof(float)));
      },
      this);
}

void Mixer::Add(const std::shared_ptr<Voice>& voice) {
  const auto lock = Lock();
  _voices.push_back(voice);
}

void Mixer::Mix(float* frames, std::size_t count) {
  std::fill_n(frames, count * 2, 0.0f);
  const auto lock = Lock();
  for (const auto& voice : _voices) {
    if (voice->IsPaused || voice->HasEnded) continue;
    const std::vector<float>& sound = voice->Sound->Frames;
    const double length = static_cast<double>(voice->Sound->Count());
    for (std::size_t i = 0; i < count; ++i, voice->Position += voice->Step) {
      if (voice->Position < 0) continue;
      if (voice->Position >= length - 1) {
        if (!voice->IsLooping || length < 2) {
          voice->HasEnded = true;
          break;
        }
        voice->Position = std::fmod(voice->Position, length - 1);
      }
      const auto at = static_cast<std::size_t>(voice->Position);
      const float part = static_cast<float>(voice->Position - static_cast<double>(at));
      voice->HeardVolume += (voice->Volume - voice->HeardVolume) * 0.01f;
      for (std::size_t side = 0; side < 2; ++side)
        frames[i * 2 + side] += voice->HeardVolume * (sound[at * 2 + side] * (1 - part) +
                                                      sound[at * 2 + 2 + side] * part);
    }
  }
  std::erase_if(_voices, [](const auto& voice) { return voice->HasEnded; });
  for (std::size_t i = 0; i < count * 2; ++i) frames[i] = std::clamp(frames[i], -1.0f, 1.0f);
}

void Mixer::AdvanceSilently(double seconds) {
  const auto lock = Lock();
  for (const auto& voice : _voices) {
    if (voice->IsPaused) continue;
    voice->Position += seconds * SampleRate * voice->Step;
    const double length = static_cast<double>(voice->Sound->Count());
    if (!voice->IsLooping && voice->Position >= length - 1) voice->HasEnded = true;
  }
  std::erase_if(_voices, [](const auto& voice) { return voice->HasEnded; });
}

}  // namespace engine
