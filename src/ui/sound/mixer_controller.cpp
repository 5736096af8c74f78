/*
 * Plays clips through audio sources on one persistent node. Play takes a free source or adds one
 * and lists it as a Voice under its sound id; Stop takes the voice off the list and frees the
 * source. WatchEnd ends voices that don't loop, and fades are tweens bound to the source. Every
 * way to end a voice leads through Stop, so a source is either free or in use.
 */
#include "ui/sound/mixer_controller.h"

#include <algorithm>

#include "engine/scene/tween.h"
#include "engine/scene/world.h"

namespace ui {

MixerController& MixerController::Instance() {
  if (!_instance)
    _instance = &engine::Node::Make("MixerController", &engine::World::Get().Persistent().Root())
                     .Add<MixerController>();
  return *_instance;
}

void MixerController::Play(const std::string& soundId, const AudioClipModel& clip,
                           PlayOptions options) {
  engine::AudioSource* source = nullptr;
  if (_available.empty()) {
    source = &Owner().Add<engine::AudioSource>();
  } else {
    source = _available.back();
    _available.pop_back();
  }
  const auto voice = std::make_shared<Voice>(Voice{source, soundId, options.Category, {}});
  _playing[soundId].push_back(voice);

  // A used source still has the volume, pitch and looping of its last clip, so all of them are set
  // again.
  source->SetClip(engine::Clip::Named(clip.AudioClip));
  source->SetLooping(options.IsLooping);
  source->SetPitch(clip.GetRandomPitchBetweenMinAndMax());
  // Silent from the start if it fades in, or it could be heard at full volume before the tween's
  // first step.
  source->SetVolume(options.FadeIn > 0 ? 0 : clip.VolumeFactor);
  source->SetMuted(options.IsMuted);
  source->Play(options.Delay);
  if (options.FadeIn > 0) Fade(voice, 0, clip.VolumeFactor, options.FadeIn);
  // Moves the options away, so nothing may read them after this. Looping voices get no watcher and
  // never call OnFinished.
  if (!options.IsLooping) voice->Watcher = Start(WatchEnd(voice, std::move(options)));
}

engine::Routine MixerController::WatchEnd(std::shared_ptr<Voice> voice, PlayOptions options) {
  const engine::AudioSource& source = *voice->Source;
  // What can't be read counts as a moment of silence, so that a playlist does not race through it.
  if (!source.IsPlaying()) co_await engine::RealSeconds(options.Delay + 1);
  // Asked again each time, since a sound may have been held up.
  while (source.IsPlaying()) co_await engine::RealSeconds(source.SecondsLeft());
  // Before OnFinished, so that a sound started there can already take this source.
  Stop(voice);
  if (options.OnFinished) options.OnFinished();
}

engine::Tween MixerController::Fade(const std::shared_ptr<Voice>& voice, float from, float to,
                                    float seconds) {
  return engine::Tween::Value(voice->Source, from, to, seconds,
                              [source = voice->Source](float volume) { source->SetVolume(volume); })
      .Ease(engine::Ease::Linear);
}

// Whoever watches or fades a voice lets go of it here: its source may soon play something else.
void MixerController::Stop(const std::shared_ptr<Voice>& voice) {
  Voices& voices = _playing[voice->SoundId];
  // A voice that was stopped before is no longer listed. Going on would free its source twice, and
  // two voices could then share it.
  if (!std::erase(voices, voice)) return;
  voice->Watcher.Stop();
  engine::KillAll(voice->Source);
  voice->Source->Stop();
  voice->Source->SetClip({});
  _available.push_back(voice->Source);
}

void MixerController::StopLast(const std::string& soundId) {
  const Voices& voices = _playing[soundId];
  // Handed over as a copy, since Stop erases the list's own pointer while it still uses its
  // argument.
  if (!voices.empty()) Stop(std::shared_ptr(voices.back()));
}

void MixerController::StopAll(const std::string& soundId) {
  // Walks a copy, because Stop erases from the list itself.
  for (const auto& voice : Voices(_playing[soundId])) Stop(voice);
}

void MixerController::StopAll(const std::string& soundId, float fadeSeconds) {
  for (const auto& voice : Voices(_playing[soundId])) {
    // A second call leaves the running fade alone instead of starting it over.
    if (std::exchange(voice->IsFadingOut, true)) continue;
    voice->Watcher.Stop();
    // Ends a fade-in that is still running, which would pull the volume the other way. The new
    // fade starts from the volume reached so far, and the voice counts as playing until it is
    // done.
    engine::KillAll(voice->Source);
    Fade(voice, voice->Source->Volume(), 0, fadeSeconds).Then([this, voice] { Stop(voice); });
  }
}

void MixerController::StopAll(AudioCategory category) {
  std::vector<std::string> ids;
  for (const auto& [id, voices] : _playing)
    if (std::ranges::any_of(voices, [&](const auto& voice) { return voice->Category == category; }))
      ids.push_back(id);
  // Stopped only after the search, so that no list changes while it is being walked.
  for (const std::string& id : ids) StopAll(id);
}

int MixerController::GetPlayingSounds(const std::string& soundId) const {
  // An id may be unknown or have an empty list left over from earlier; both give 0.
  const auto found = _playing.find(soundId);
  return found == _playing.end() ? 0 : static_cast<int>(found->second.size());
}

bool MixerController::IsPlaying(AudioCategory category) const {
  return std::ranges::any_of(_playing, [&](const auto& sounds) {
    return std::ranges::any_of(sounds.second,
                               [&](const auto& voice) { return voice->Category == category; });
  });
}

void MixerController::SetCategoryMute(AudioCategory category, bool isMuted) {
  // Reaches only voices that are playing now; later ones follow the IsMuted of their options.
  for (const auto& [id, voices] : _playing)
    for (const auto& voice : voices)
      if (voice->Category == category) voice->Source->SetMuted(isMuted);
}

}  // namespace ui
