#include "ui/sound/music_controller.h"

namespace ui {

PlaylistPlayback::PlaylistPlayback(const MusicPlaylist& playlist)
    : _models(playlist.AudioClipModels), _isShuffled(playlist.ShuffleClips) {}

const AudioClipModel& PlaylistPlayback::Next() {
  if (_next == 0 && _isShuffled) Shuffle(_models);
  const AudioClipModel& clip = _models[_next];
  _next = (_next + 1) % _models.size();
  return clip;
}

void MusicController::UpdateMute(bool isMuted) {
  _isMuted = isMuted;
  MixerController::Instance().SetCategoryMute(AudioCategory::Music, isMuted);
}

engine::Routine MusicController::Run(MusicPlaylist playlist, float fadeInSeconds) {
  PlaylistPlayback playback(playlist);
  while (true) {
    const auto isEnded = std::make_shared<bool>(false);
    MixerController::PlayOptions options;
    options.Category = AudioCategory::Music;
    options.IsMuted = _isMuted;
    options.FadeIn = fadeInSeconds;
    options.OnFinished = [isEnded] { *isEnded = true; };
    MixerController::Instance().Play(playlist.Id, playback.Next(), std::move(options));
    const std::function<bool()> hasEnded = [isEnded] { return *isEnded; };
    co_await engine::Until(hasEnded);
  }
}

void MusicController::SetCurrent(const MusicPlaylist& playlist, float fadeInSeconds) {
  if (playlist.AudioClipModels.empty()) return;
  _currentId = playlist.Id;
  _currentRoutine = MixerController::Instance().Start(Run(playlist, fadeInSeconds));
}

void MusicController::StopCurrentMusicPlaylist() {
  if (_currentId.empty()) return;
  _currentRoutine.Stop();
  MixerController::Instance().StopAll(std::exchange(_currentId, {}));
}

void MusicController::FadeOutCurrent(float seconds, std::function<void()> callback) {
  _afterFadeOut = std::move(callback);
  if (_isFadingOut) return;  // the running one ends with the latest wish
  const auto finish = [this] {
    _isFadingOut = false;
    if (const auto next = std::exchange(_afterFadeOut, {})) next();
  };
  if (_currentId.empty()) return finish();
  _isFadingOut = true;
  _currentRoutine.Stop();
  MixerController::Instance().StopAll(std::exchange(_currentId, {}), seconds,
                                      [self = engine::Ref(this), finish] {
                                        if (self) finish();
                                      });
}

void MusicController::PlayPlaylist(const MusicPlaylist& playlist,
                                   SwitchPlaylistsTransitionType transition, float fadeInSeconds,
                                   float fadeOutSeconds) {
  switch (transition) {
    case SwitchPlaylistsTransitionType::Instant:
      _afterFadeOut = {};
      StopCurrentMusicPlaylist();
      SetCurrent(playlist, 0);
      break;
    case SwitchPlaylistsTransitionType::Crossfade:
      FadeOutCurrent(fadeOutSeconds, {});
      SetCurrent(playlist, fadeInSeconds);
      break;
    case SwitchPlaylistsTransitionType::FadeInFadeOut:
      FadeOutCurrent(fadeOutSeconds, [=, this] { SetCurrent(playlist, fadeInSeconds); });
      break;
  }
}

}  // namespace ui
