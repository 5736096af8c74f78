#pragma once
#include "engine/scene/template.h"
#include "engine/sound/clip.h"

namespace engine {

class Voice;

// Something that plays one clip at a time. Without a sound device everything works the same,
// unheard.
class AudioSource : public Component {
 public:
  ~AudioSource() override;

  void SetClip(const Clip& clip);
  const Clip& GetClip() const { return _clip; }
  void SetVolume(float volume);  // 0 to 1
  float Volume() const { return _volume; }
  void SetPitch(float pitch);  // 2 is an octave higher and twice as fast; for the next Play
  void SetMuted(bool isMuted);
  void SetLooping(bool isLooping) { _isLooping = isLooping; }  // for the next Play

  void Play(float delaySeconds = 0);  // from the start
  void Stop();
  void Pause();
  void Resume();
  // Until the clip ends, if nothing holds it up; without end for a loop.
  double SecondsLeft() const;
  // Also while it is paused or has yet to begin: a sound that stops with the program has not ended.
  bool IsPlaying() const { return SecondsLeft() > 0; }

  void OnPause(bool paused) override;
  void OnDestroy() override { Stop(); }

  using Described = Fields<>;

 private:
  void TellMixer();

  Clip _clip;
  float _volume = 1;
  float _pitch = 1;
  bool _isMuted = false;
  bool _isLooping = false;
  bool _isPaused = false;  // by the game
  bool _isHeld = false;    // with the whole program
  std::shared_ptr<Voice> _voice;
};
inline const bool AudioSourceKnown = Know<AudioSource>();

}  // namespace engine
