#pragma once
#include <memory>
#include <string>

#include "engine/base/files.h"
#include "engine/scene/template.h"

namespace engine {

// A recorded sound, ready to be played. Copies share it.
class Clip {
 public:
  Clip() = default;  // silence: plays for no time at all

  // "sounds/digit" of the content or the assets (.ogg or .wav), read once and kept. A missing one is logged and silent.
  static Clip Named(const std::string& name);
  // From the content of an OGG or WAV file; empty when it is damaged.
  static Clip FromFileContent(const Bytes& content, std::string name);

  const std::string& Name() const;
  float Seconds() const;
  explicit operator bool() const { return _content != nullptr; }

  struct Content;
  const std::shared_ptr<const Content>& Samples() const { return _content; }

 private:
  std::shared_ptr<const Content> _content;
};

struct Voice;

// Something that plays one clip at a time. Without a sound device everything works the same, unheard.
class AudioSource : public Component {
 public:
  ~AudioSource() override;

  void SetClip(const Clip& clip);
  const Clip& GetClip() const { return _clip; }
  void SetVolume(float volume);  // 0 to 1
  float Volume() const { return _volume; }
  void SetPitch(float pitch);    // 2 is an octave higher and twice as fast; for the next Play
  void SetMuted(bool isMuted);
  void SetLooping(bool isLooping) { _isLooping = isLooping; }  // for the next Play

  void Play(float delaySeconds = 0);  // from the start
  void Stop();
  void Pause();
  void Resume();
  // Also while it is paused or has yet to begin: a sound that stops with the program has not ended.
  bool IsPlaying() const;

  void OnPause(bool paused) override;
  void OnDestroy() override { Stop(); }

  using Described = Fields<>;

 private:
  void ApplyVolume();

  Clip _clip;
  float _volume = 1;
  float _pitch = 1;
  bool _isMuted = false;
  bool _isLooping = false;
  std::shared_ptr<Voice> _voice;
};
inline const bool AudioSourceKnown = Know<AudioSource>();

}  // namespace engine
