#pragma once
#include <sndfile.h>

#include <memory>

#include "engine/base/files.h"

namespace engine {

// Decodes a sound file piece by piece into frames of two channels: left, right, left, right ...
class SoundReader {
 public:
  explicit SoundReader(std::shared_ptr<const Bytes> file);
  ~SoundReader();
  SoundReader(const SoundReader&) = delete;
  SoundReader& operator=(const SoundReader&) = delete;

  explicit operator bool() const { return _sound != nullptr; }  // false: it is no sound
  std::size_t Count() const { return std::size_t(_format.frames); }
  int Rate() const { return _format.samplerate; }  // frames a second

  // The next frames; less than `count` at the end.
  std::size_t Read(float* frames, std::size_t count);
  void GoTo(std::size_t frame) { sf_seek(_sound, sf_count_t(frame), SEEK_SET); }

 private:
  std::shared_ptr<const Bytes> _file;
  sf_count_t _place = 0;  // in the file
  SF_INFO _format{};
  SNDFILE* _sound = nullptr;
};

}  // namespace engine
