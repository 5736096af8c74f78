#pragma once
#include <memory>
#include <vector>

#include "engine/sound/clip.h"
#include "engine/sound/sound_reader.h"

namespace engine {

// One sound that is being played. From the moment the mixer has it, it is guarded by the mixer's
// lock.
class Voice {
 public:
  Voice(const Clip& clip, float pitch, float delaySeconds, bool isLooping);

  float Volume = 1;
  bool IsPaused = false;
  bool IsStopped = false;  // before its end

  // Adds its next frames to these. Changes of volume, pauses and stops take some milliseconds, so
  // that nothing clicks.
  void AddTo(float* frames, std::size_t count);
  // The same time, unheard.
  void Skip(double seconds);

  bool IsHeard() const;
  bool HasEnded() const { return _hasEnded; }
  double SecondsLeft() const;

 private:
  const float* FindFrames();

  std::shared_ptr<const Clip::Content> _sound;
  std::unique_ptr<SoundReader> _reader;  // of a long recording, with the piece that is at hand
  std::vector<float> _piece;
  std::size_t _pieceStart = 0;
  double _step;             // frames of the recording in one of the mixer's
  double _position;         // in frames of the recording; below 0 while it waits to begin
  float _heardVolume = -1;  // follows Volume; below 0 until the first frame
  bool _isLooping;
  bool _hasEnded = false;
};

}  // namespace engine
