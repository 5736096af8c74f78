/*
 * Plays one recording into the mixer's frames, blending neighbouring frames where its position
 * falls between them. AddTo moves the position on while the voice is heard, Skip while it is not.
 * Volume, pause and stop are wishes that _heardVolume follows, so a stopped voice ends only after
 * its fade. FindFrames hides whether frames are held whole or decoded piece by piece.
 */
#include "engine/sound/voice.h"

#include <cmath>
#include <limits>

#include "engine/sound/mixer.h"

namespace engine {
namespace {

constexpr float Silence = 0.001f;

}  // namespace

// The clip must not be empty, as its rate is read here. At pitch 1 a recording of 22,050 frames a
// second gets a step of 0.5.
Voice::Voice(const Clip& clip, float pitch, float delaySeconds, bool isLooping)
    : _sound(clip.Samples()),
      _step(double{pitch} * _sound->Rate / SampleRate),
      _position(-double{delaySeconds} * SampleRate * _step),
      _isLooping(isLooping) {
  if (_sound->File) _reader = std::make_unique<SoundReader>(_sound->File);
}

void Voice::AddTo(float* frames, std::size_t count) {
  const float volume = IsPaused || IsStopped ? 0 : Volume;
  if (_heardVolume < 0) _heardVolume = volume;
  for (std::size_t i = 0; i < count; ++i, _position += _step) {
    // Closes a hundredth of the gap each frame; after 441 frames, 10 ms, about 1.2% of it is left.
    _heardVolume += (volume - _heardVolume) * 0.01f;
    if (_position < 0) continue;
    const float* found = FindFrames();
    if (!found) {
      _hasEnded = true;
      return;
    }
    const auto part = static_cast<float>(_position - std::floor(_position));
    for (std::size_t side = 0; side < 2; ++side)
      frames[i * 2 + side] += _heardVolume * (found[side] * (1 - part) + found[side + 2] * part);
  }
  if (IsStopped && _heardVolume < Silence) _hasEnded = true;
}

void Voice::Skip(double seconds) {
  if (IsStopped) _hasEnded = true;
  if (IsPaused) return;
  _heardVolume = 0;
  _position += seconds * SampleRate * _step;
  if (!_isLooping && SecondsLeft() <= 0) _hasEnded = true;
}

bool Voice::IsHeard() const {
  const bool isWanted = Volume > 0 && !IsPaused && !IsStopped;
  return !_hasEnded && (isWanted || _heardVolume > Silence);
}

double Voice::SecondsLeft() const {
  if (_isLooping) return std::numeric_limits<double>::infinity();
  return (static_cast<double>(_sound->Count) - 1 - _position) / (SampleRate * _step);
}

// The frame at its position and the one after it; nothing at the end.
const float* Voice::FindFrames() {
  const double last = static_cast<double>(_sound->Count) - 1;
  if (_position >= last) {
    if (!_isLooping) return nullptr;
    // Wraps one frame early so that a next frame exists: of 5 frames, position 4.5 becomes 0.5.
    _position = std::fmod(_position, last);
  }
  const auto at = static_cast<std::size_t>(_position);
  if (!_reader) return &_sound->Frames[at * 2];

  const std::size_t pieceEnd = _pieceStart + _piece.size() / 2;
  // Blending needs frame at + 1 too. With frames 0 to 4,095 at hand and `at` 4,095, that last one
  // is kept and reading goes on behind it without a seek.
  if (at < _pieceStart || at + 1 >= pieceEnd) {
    if (at < _pieceStart || at > pieceEnd) {
      _reader->GoTo(at);
      _piece.clear();
    } else {
      _piece.erase(_piece.begin(), _piece.begin() + std::ptrdiff_t(at - _pieceStart) * 2);
    }
    constexpr std::size_t length = 4096;
    const std::size_t kept = _piece.size();
    _piece.resize(kept + length * 2);  // silence, where the recording is shorter than it said
    _reader->Read(&_piece[kept], length);
    _pieceStart = at;
  }
  return &_piece[(at - _pieceStart) * 2];
}

}  // namespace engine
