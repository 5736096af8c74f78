#pragma once
#include <optional>

#include "ui/sound/mixer_controller.h"

namespace ui {

enum class SwitchPlaylistsTransitionType { Instant, Crossfade, FadeInFadeOut };

// The clips of a playlist in the order they are heard: in theirs, or each once in a random one.
class PlaylistPlayback {
 public:
  explicit PlaylistPlayback(const MusicPlaylist& playlist) : _playlist(playlist) {}
  const std::string& Id() const { return _playlist.Id; }
  const AudioClipModel& Next();

 private:
  MusicPlaylist _playlist;
  std::size_t _next = 0;
};

// Plays one playlist at a time, clip after clip without end. Those that were replaced fade out by
// themselves.
class MusicController : public engine::Trackable {
 public:
  void UpdateMute(bool isMuted);
  void PlayPlaylist(const MusicPlaylist& playlist) {
    PlayPlaylist(playlist, SwitchPlaylistsTransitionType::Instant, 0, 0);
  }
  void PlayPlaylist(const MusicPlaylist& playlist, SwitchPlaylistsTransitionType transition,
                    float fadeInSeconds, float fadeOutSeconds);
  void StopCurrentMusicPlaylist();  // at once, with all that fades or waits

 private:
  void Begin(const MusicPlaylist& playlist, float fadeInSeconds);
  void PlayNext();
  void FadeOutCurrent(float seconds);
  static engine::Routine BeginInSilence(engine::Ref<MusicController> music, MusicPlaylist playlist,
                                        float fadeInSeconds);

  std::optional<PlaylistPlayback> _current;
  float _fadeInSeconds = 0;        // of each of its clips
  engine::RoutineHandle _waiting;  // for silence, to begin the next playlist
  bool _isMuted = false;
};

// Shuffles a list so that every element leaves its place.
template <class T>
void Shuffle(std::vector<T>& list) {
  for (std::size_t i = list.size(); i-- > 1;) std::swap(list[i], list[RandomIndex(i)]);
}

}  // namespace ui
