#pragma once

#include "ui/sound/mixer_controller.h"

namespace ui {

enum class SwitchPlaylistsTransitionType { Instant, Crossfade, FadeInFadeOut };

// Plays one playlist at a time, clip after clip without end.
class MusicController : public engine::Trackable {
 public:
  void UpdateMute(bool isMuted);
  void PlayPlaylist(const MusicPlaylist& playlist) {
    PlayPlaylist(playlist, SwitchPlaylistsTransitionType::Instant, 0, 0);
  }
  void PlayPlaylist(const MusicPlaylist& playlist, SwitchPlaylistsTransitionType transition,
                    float fadeInSeconds, float fadeOutSeconds);
  void StopCurrentMusicPlaylist();

 private:
  engine::Routine Run(MusicPlaylist playlist, float fadeInSeconds);
  void SetCurrent(const MusicPlaylist& playlist, float fadeInSeconds);
  void FadeOutCurrent(float seconds, std::function<void()> callback);

  std::string _currentId;                // empty: silence
  engine::RoutineHandle _currentRoutine;
  std::function<void()> _afterFadeOut;   // the switch that waits; the latest one counts
  bool _isFadingOut = false;
  bool _isMuted = false;
};

// The clips of a playlist in the order they are heard: in theirs, or each once in a new random order.
class PlaylistPlayback {
 public:
  explicit PlaylistPlayback(const MusicPlaylist& playlist);
  const AudioClipModel& Next();

 private:
  std::vector<AudioClipModel> _models;
  bool _isShuffled;
  std::size_t _next = 0;
};

// Shuffles a list so that every element leaves its place.
template <class T>
void Shuffle(std::vector<T>& list) {
  for (std::size_t i = list.size(); i-- > 1;) std::swap(list[i], list[RandomIndex(i)]);
}

}  // namespace ui
