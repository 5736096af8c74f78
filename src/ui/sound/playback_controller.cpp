/*
 * Turns ids into clips and hands them to the mixer or the music controller. The lookup maps are
 * copies made from the registered settings, rebuilt whenever a source is added or removed. Each
 * category keeps a set of mute reasons, and its event, raised only when the set stops or starts
 * being empty, passes the state on to the mixer.
 */
#include "ui/sound/playback_controller.h"

#include <algorithm>

#include "engine/ui/controls/selectable.h"

namespace ui {

PlaybackController& PlaybackController::Get() {
  static PlaybackController controller;
  return controller;
}

PlaybackController::PlaybackController() {
  engine::Selectable::SoundPlayer = [this](const std::string& sound) { PlaySound(sound); };
  _sound.Changed.Add(this, [](bool isMuted) {
    MixerController::Instance().SetCategoryMute(AudioCategory::Sound, isMuted);
  });
  _music.Changed.Add(this, [this](bool isMuted) { _musicController.UpdateMute(isMuted); });
}

void PlaybackController::AddSettings(std::shared_ptr<const SoundEngineSettings> settings) {
  // Compares pointers, not contents: two equal but separate settings objects are two sources.
  if (std::ranges::count(_settings, settings)) return;
  _settings.push_back(std::move(settings));
  Rebuild();
}

void PlaybackController::RemoveSettings(const std::shared_ptr<const SoundEngineSettings>& settings) {
  if (std::erase(_settings, settings)) Rebuild();
}

void PlaybackController::Rebuild() {
  // Ascending order lets later sources overwrite earlier ones in the maps: with priorities 127 and
  // 200, the sound from 200 stays. The sort is stable, so among equals the one added last wins.
  std::ranges::stable_sort(_settings, {}, [](const auto& settings) { return settings->Priority; });
  _soundModels.clear();
  _playlists.clear();
  for (const auto& settings : _settings) {
    for (const SoundModel& sound : settings->SoundsModels) _soundModels[sound.Id] = sound;
    for (const MusicPlaylist& playlist : settings->Playlists) _playlists[playlist.Id] = playlist;
  }
}

void PlaybackController::AddReason(Muting& muting, const std::string& reason) {
  // Only a new reason that is also the first raises the event; a repeated one fails to insert.
  if (muting.Reasons.insert(reason).second && muting.Reasons.size() == 1)
    muting.Changed.Raise(true);
}

void PlaybackController::RemoveReason(Muting& muting, const std::string& reason) {
  // Erasing an unknown reason yields 0, so an unmuted category does not report being unmuted
  // again.
  if (muting.Reasons.erase(reason) && muting.Reasons.empty()) muting.Changed.Raise(false);
}

void PlaybackController::PlaySound(const std::string& id, float firstPlayDelaySeconds,
                                   unsigned repeatTime, std::function<void()> onPlaySoundFinished) {
  const auto found = _soundModels.find(id);
  if (found == _soundModels.end() || found->second.AudioClipModels.empty()) return;
  const SoundModel& model = found->second;
  const auto playing = static_cast<float>(GetPlayingSounds(id));
  // With a limit of 2 the third call returns here, and its callback is never run.
  if (model.MaxCountSameTime != 0 && playing >= model.MaxCountSameTime) return;

  MixerController::PlayOptions options;
  options.IsMuted = SoundMute();
  options.Delay = firstPlayDelaySeconds;
  // Any count other than 0 plays once; the number itself is not used further.
  options.IsLooping = repeatTime == 0;
  options.OnFinished = std::move(onPlaySoundFinished);
  MixerController::Instance().Play(
      id, model.AudioClipModels[RandomIndex(model.AudioClipModels.size())], std::move(options));
}

void PlaybackController::PlayPlaylist(const std::string& id) {
  const auto found = _playlists.find(id);
  if (found != _playlists.end()) _musicController.PlayPlaylist(found->second);
}

}  // namespace ui
