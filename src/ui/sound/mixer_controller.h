#pragma once
#include <functional>
#include <map>
#include <memory>

#include "engine/scene/tween.h"
#include "engine/sound/audio_source.h"
#include "ui/sound/sound_models.h"

namespace ui {

// Plays clips under ids, as many at once as are wanted, through sources that are used again.
class MixerController : public engine::Component {
 public:
  struct PlayOptions {
    AudioCategory Category = AudioCategory::Sound;
    bool IsMuted = false;
    float Delay = 0;              // seconds before it begins
    bool IsLooping = false;
    float FadeIn = 0;
    std::function<void()> OnFinished;  // when it has ended by itself
  };
  void Play(const std::string& soundId, const AudioClipModel& clip, PlayOptions options);

  void StopLast(const std::string& soundId);  // the one started last
  void StopAll(const std::string& soundId);
  void StopAll(const std::string& soundId, float fadeSeconds);  // lets them fade away first
  void StopAll(AudioCategory category);

  int GetPlayingSounds(const std::string& soundId) const;
  bool IsPlaying(AudioCategory category) const;
  void SetCategoryMute(AudioCategory category, bool isMuted);

  // The one there is, made on first use; it survives all scenes.
  static MixerController& Instance();

 private:
  struct Voice {
    engine::AudioSource* Source;
    std::string SoundId;
    AudioCategory Category;
    engine::RoutineHandle Watcher;
    bool IsFadingOut = false;
  };
  using Voices = std::vector<std::shared_ptr<Voice>>;

  engine::Routine WatchEnd(std::shared_ptr<Voice> voice, PlayOptions options);
  void Stop(const std::shared_ptr<Voice>& voice);
  engine::Tween Fade(const std::shared_ptr<Voice>& voice, float from, float to, float seconds);

  std::vector<engine::AudioSource*> _available;
  std::map<std::string, Voices> _playing;
  static inline engine::Ref<MixerController> _instance;
};

}  // namespace ui
