/*
 * Keeps at most one voice and passes changes of volume, mute and pause on to the mixer that plays
 * it. Play always builds a new voice, which is why pitch and looping count only from then on.
 */
#include "engine/sound/audio_source.h"

#include <algorithm>
#include <utility>

#include "engine/sound/mixer.h"
#include "engine/sound/voice.h"

namespace engine {

AudioSource::~AudioSource() { Stop(); }

void AudioSource::SetClip(const Clip& clip) {
  Stop();
  _clip = clip;
}

void AudioSource::SetVolume(float volume) {
  _volume = volume;
  TellMixer();
}

void AudioSource::SetPitch(float pitch) { _pitch = std::clamp(pitch, 0.1f, 10.0f); }

void AudioSource::SetMuted(bool isMuted) {
  _isMuted = isMuted;
  TellMixer();
}

void AudioSource::Play(float delaySeconds) {
  Stop();
  if (!_clip || _clip.Samples()->Count < 2) return;
  _isPaused = false;
  _voice = std::make_shared<Voice>(_clip, _pitch, delaySeconds, _isLooping);
  _voice->Volume = _isMuted ? 0 : _volume;
  // Unlike the game's own pause, this one is not cleared by Play: a sound begun while the program
  // is held waits for OnPause(false).
  _voice->IsPaused = _isHeld;
  Mixer::Get().Play(_voice);
}

void AudioSource::TellMixer() {
  if (_voice) Mixer::Get().Set(*_voice, _isMuted ? 0 : _volume, _isPaused || _isHeld);
}

void AudioSource::Stop() {
  // Emptied in the same step, so stopping again, as the destructor does after OnDestroy, finds
  // nothing to do.
  if (_voice) Mixer::Get().Stop(*std::exchange(_voice, nullptr));
}

void AudioSource::Pause() {
  _isPaused = true;
  TellMixer();
}

void AudioSource::Resume() {
  _isPaused = false;
  TellMixer();
}

double AudioSource::SecondsLeft() const { return _voice ? Mixer::Get().SecondsLeft(*_voice) : 0; }

void AudioSource::OnPause(bool paused) {
  _isHeld = paused;
  TellMixer();
}

}  // namespace engine
