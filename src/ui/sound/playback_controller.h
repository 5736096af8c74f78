#pragma once
#include <functional>
#include <memory>
#include <set>

#include "engine/base/event.h"
#include "ui/sound/music_controller.h"

namespace ui {

// Sounds and music for the whole game, by id:
//
//   PlaybackController::Get().PlaySound(SoundType::EditValue);
//
// Ids that nobody has defined are silent.
class PlaybackController : public engine::Trackable {
 public:
  static PlaybackController& Get();

  // A source of sounds; added twice it counts once.
  void AddSettings(std::shared_ptr<const SoundEngineSettings> settings);
  void RemoveSettings(const std::shared_ptr<const SoundEngineSettings>& settings);

  // A category is muted while there is a reason; each reason counts once, however often it is added.
  void AddSoundMuteReason(const std::string& reason) { AddReason(_sound, reason); }
  void RemoveSoundMuteReason(const std::string& reason) { RemoveReason(_sound, reason); }
  void AddMusicMuteReason(const std::string& reason) { AddReason(_music, reason); }
  void RemoveMusicMuteReason(const std::string& reason) { RemoveReason(_music, reason); }
  bool SoundMute() const { return !_sound.Reasons.empty(); }
  bool MusicMute() const { return !_music.Reasons.empty(); }
  engine::Event<bool>& OnSoundMuteChanged() { return _sound.Changed; }
  engine::Event<bool>& OnMusicMuteChanged() { return _music.Changed; }

  // After a delay; with `repeatTime` 0 over and over, otherwise once, and the callback follows its end.
  void PlaySound(const std::string& id, float firstPlayDelaySeconds = 0, unsigned repeatTime = 1,
                 std::function<void()> onPlaySoundFinished = {});
  void PlaySound(SoundType sound) { PlaySound(engine::EnumName(sound)); }
  void StopLastSound(const std::string& id) { MixerController::Instance().StopLast(id); }
  void StopAllSounds(const std::string& id) { MixerController::Instance().StopAll(id); }
  void StopAllSounds() { MixerController::Instance().StopAll(AudioCategory::Sound); }
  int GetPlayingSounds(const std::string& id) const {
    return MixerController::Instance().GetPlayingSounds(id);
  }

  void PlayPlaylist(const std::string& id);
  void StopCurrentMusicPlaylist() { _musicController.StopCurrentMusicPlaylist(); }

 private:
  struct Muting {
    std::set<std::string> Reasons;
    engine::Event<bool> Changed;
  };
  static void AddReason(Muting& muting, const std::string& reason);
  static void RemoveReason(Muting& muting, const std::string& reason);
  PlaybackController();
  void Rebuild();

  Muting _sound, _music;
  std::vector<std::shared_ptr<const SoundEngineSettings>> _settings;
  std::map<std::string, SoundModel> _soundModels;
  std::map<std::string, MusicPlaylist> _playlists;
  MusicController _musicController;
};

}  // namespace ui
