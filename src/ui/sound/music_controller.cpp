/*
 * Keeps one playlist going through the shared mixer: the end of a clip starts the next one. A
 * switch stops or fades the old playlist, then begins the new one at once or from a routine that
 * waits until no music is heard. Every switch or stop first cancels a routine that still waits, so
 * a replaced request cannot begin later.
 */
#include "ui/sound/music_controller.h"

namespace ui {

const AudioClipModel& PlaylistPlayback::Next() {
  std::vector<AudioClipModel>& clips = _playlist.AudioClipModels;
  // Index 0 comes round again after the last clip, so each round gets a new order.
  if (_next == 0 && _playlist.ShuffleClips) Shuffle(clips);
  const AudioClipModel& clip = clips[_next];
  // Three clips give 0, 1, 2, 0. An empty list would divide by zero here, which Begin rules out.
  _next = (_next + 1) % clips.size();
  return clip;
}

void MusicController::UpdateMute(bool isMuted) {
  _isMuted = isMuted;
  MixerController::Instance().SetCategoryMute(AudioCategory::Music, isMuted);
}

void MusicController::PlayPlaylist(const MusicPlaylist& playlist,
                                   SwitchPlaylistsTransitionType transition, float fadeInSeconds,
                                   float fadeOutSeconds) {
  switch (transition) {
    case SwitchPlaylistsTransitionType::Instant:
      StopCurrentMusicPlaylist();
      Begin(playlist, 0);
      break;
    case SwitchPlaylistsTransitionType::Crossfade:
      FadeOutCurrent(fadeOutSeconds);
      Begin(playlist, fadeInSeconds);
      break;
    case SwitchPlaylistsTransitionType::FadeInFadeOut:
      FadeOutCurrent(fadeOutSeconds);
      _waiting = MixerController::Instance().Start(BeginInSilence(this, playlist, fadeInSeconds));
      break;
  }
}

void MusicController::StopCurrentMusicPlaylist() {
  _waiting.Stop();
  _current.reset();
  MixerController::Instance().StopAll(AudioCategory::Music);
}

void MusicController::FadeOutCurrent(float seconds) {
  _waiting.Stop();
  // The fade goes by playlist id, so earlier playlists with other ids keep the fades they already
  // have.
  if (_current) MixerController::Instance().StopAll(_current->Id(), seconds);
  _current.reset();
}

// Takes the playlist by value, since the routine can outlive the call that started it. The
// controller may be gone by the time there is silence, hence the check before Begin.
engine::Routine MusicController::BeginInSilence(engine::Ref<MusicController> music,
                                                MusicPlaylist playlist, float fadeInSeconds) {
  const std::function<bool()> isSilent = [] {
    return !MixerController::Instance().IsPlaying(AudioCategory::Music);
  };
  if (!isSilent()) co_await engine::Until(isSilent);
  if (music) music->Begin(playlist, fadeInSeconds);
}

void MusicController::Begin(const MusicPlaylist& playlist, float fadeInSeconds) {
  if (playlist.AudioClipModels.empty()) return;
  _current.emplace(playlist);
  _fadeInSeconds = fadeInSeconds;
  PlayNext();
}

void MusicController::PlayNext() {
  MixerController::PlayOptions options;
  options.Category = AudioCategory::Music;
  options.IsMuted = _isMuted;
  options.FadeIn = _fadeInSeconds;
  options.OnFinished = [music = engine::Ref(this)] {
    if (music) music->PlayNext();
  };
  MixerController::Instance().Play(_current->Id(), _current->Next(), std::move(options));
}

}  // namespace ui
