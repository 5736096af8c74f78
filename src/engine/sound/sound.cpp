/*
 * Loads clips with SDL_mixer and lets an AudioSource play them one at a time. A clip decodes its
 * file to float frames that its copies share. Play builds a Voice around them, hands it to the
 * mixer and keeps a pointer, through which volume, pause and stop reach the running sound. Both
 * sides then hold the voice, so its fields are touched under the mixer's lock.
 */
#include "engine/sound/sound.h"

#include <SDL_mixer.h>

#include <cstring>
#include <map>

#include "engine/base/log.h"
#include "engine/device/folders.h"
#include "engine/sound/mixer.h"

namespace engine {

struct Clip::Content : Samples {
  std::string Name;
};

Clip Clip::Named(const std::string& name) {
  static std::map<std::string, Clip> clips;
  if (const auto known = clips.find(name); known != clips.end()) return known->second;
  Clip clip;
  for (const auto& folder : {Folders::Get().Content, Folders::Get().Assets})
    for (const char* ending : {".ogg", ".wav"})
      if (const auto content = clip ? std::nullopt : ReadBytes(folder / (name + ending)))
        clip = FromFileContent(*content, name);
  if (!clip) LogError("Sound '" + name + "' is missing or damaged");
  // Empty clips are kept too, so a missing name is searched and logged once.
  return clips[name] = clip;
}

Clip Clip::FromFileContent(const Bytes& content, std::string name) {
  // Mix_LoadWAV_RW converts to the format the audio was opened with, so opening comes first.
  Mixer::Get().Open();
  Clip clip;
  SDL_RWops* file = SDL_RWFromConstMem(content.data(), static_cast<int>(content.size()));
  // The 1 has SDL_mixer close `file`, also when loading fails.
  Mix_Chunk* chunk = file ? Mix_LoadWAV_RW(file, 1) : nullptr;
  if (!chunk) return clip;
  const auto samples = std::make_shared<Content>();
  samples->Name = std::move(name);
  // alen counts bytes. Dividing before doubling drops an incomplete frame: 20 bytes give 2 frames,
  // 4 floats.
  samples->Frames.resize(chunk->alen / (2 * sizeof(float)) * 2);
  std::memcpy(samples->Frames.data(), chunk->abuf, samples->Frames.size() * sizeof(float));
  Mix_FreeChunk(chunk);
  clip._content = samples;
  return clip;
}

const std::string& Clip::Name() const {
  static const std::string none;
  return _content ? _content->Name : none;
}

float Clip::Seconds() const {
  return _content ? static_cast<float>(_content->Count()) / SampleRate : 0;
}

AudioSource::~AudioSource() { Stop(); }

void AudioSource::SetClip(const Clip& clip) {
  Stop();
  _clip = clip;
}

void AudioSource::SetVolume(float volume) {
  _volume = volume;
  ApplyVolume();
}

void AudioSource::SetPitch(float pitch) { _pitch = std::clamp(pitch, 0.1f, 10.0f); }

void AudioSource::SetMuted(bool isMuted) {
  _isMuted = isMuted;
  ApplyVolume();
}

void AudioSource::ApplyVolume() {
  if (!_voice) return;
  const auto lock = Mixer::Get().Lock();
  // _volume itself is left alone, so unmuting brings it back.
  _voice->Volume = _isMuted ? 0 : _volume;
}

void AudioSource::Play(float delaySeconds) {
  Stop();
  // Stop has emptied _voice, so without a playable clip IsPlaying stays false.
  if (!_clip || _clip.Samples()->Count() < 2) return;
  // Until Add hands it over, only this source knows the voice, so no lock is needed.
  _voice = std::make_shared<Voice>();
  _voice->Sound = _clip.Samples();
  _voice->Step = _pitch;
  // A delay is a start below 0: half a second at pitch 2 gives -44,100, which steps of 2 cross in
  // 22,050 frames, again half a second.
  _voice->Position = -double{delaySeconds} * SampleRate * _pitch;
  _voice->IsLooping = _isLooping;
  _voice->Volume = _voice->HeardVolume = _isMuted ? 0 : _volume;
  Mixer::Get().Add(_voice);
}

void AudioSource::Stop() {
  if (!_voice) return;
  const auto lock = Mixer::Get().Lock();
  // Dropping the pointer would not end a voice that the mixer still holds.
  _voice->HasEnded = true;
  _voice.reset();
}

void AudioSource::Pause() {
  if (!_voice) return;
  const auto lock = Mixer::Get().Lock();
  _voice->IsPaused = true;
}

void AudioSource::Resume() {
  if (!_voice) return;
  const auto lock = Mixer::Get().Lock();
  _voice->IsPaused = false;
}

bool AudioSource::IsPlaying() const {
  if (!_voice) return false;
  const auto lock = Mixer::Get().Lock();
  return !_voice->HasEnded;
}

void AudioSource::OnPause(bool paused) { paused ? Pause() : Resume(); }

}  // namespace engine
