/*
 * Feeds libsndfile from bytes in memory and hands out what it decodes as stereo floats. The
 * constructor opens the file; when that fails _sound stays null, which must be checked before
 * reading or seeking. libsndfile keeps `this` for its callbacks and _place is its position in the
 * bytes, so the object must not move.
 */
#include "engine/sound/sound_reader.h"

#include <algorithm>
#include <array>
#include <cstdio>
#include <utility>

namespace engine {

SoundReader::SoundReader(std::shared_ptr<const Bytes> file) : _file(std::move(file)) {
  // Static, so that the callbacks need no capture and convert to plain function pointers.
  static constexpr auto self = [](void* reader) { return static_cast<SoundReader*>(reader); };
  SF_VIRTUAL_IO access{};
  access.get_filelen = [](void* reader) { return sf_count_t(self(reader)->_file->size()); };
  access.tell = [](void* reader) { return self(reader)->_place; };
  access.seek = [](sf_count_t offset, int from, void* reader) {
    const auto size = sf_count_t(self(reader)->_file->size());
    const sf_count_t start = from == SEEK_SET ? 0 : from == SEEK_END ? size : self(reader)->_place;
    return self(reader)->_place = std::clamp<sf_count_t>(start + offset, 0, size);
  };
  access.read = [](void* to, sf_count_t count, void* reader) {
    const Bytes& content = *self(reader)->_file;
    sf_count_t& place = self(reader)->_place;
    count = std::clamp<sf_count_t>(count, 0, sf_count_t(content.size()) - place);
    std::copy_n(content.begin() + place, count, static_cast<std::uint8_t*>(to));
    place += count;
    return count;
  };
  _sound = sf_open_virtual(&access, SFM_READ, &_format, this);
  // The lower limit also keeps out a rate of 0, by which Clip::Seconds would divide.
  const bool isUsable = _format.samplerate >= 8'000 && _format.samplerate <= 192'000;
  if (_sound && !isUsable) sf_close(std::exchange(_sound, nullptr));
}

SoundReader::~SoundReader() {
  if (_sound) sf_close(_sound);
}

std::size_t SoundReader::Read(float* frames, std::size_t count) {
  const auto channels = std::size_t(_format.channels);
  std::array<float, 4096> piece;
  std::size_t done = 0;
  while (done < count) {
    // Whole frames only: 4,096 floats hold 2,048 frames of two channels, or 682 of six.
    const std::size_t wanted = std::min(count - done, piece.size() / channels);
    const sf_count_t read = sf_readf_float(_sound, piece.data(), sf_count_t(wanted));
    if (read <= 0) break;
    for (std::size_t i = 0; i < std::size_t(read); ++i, ++done)
      for (std::size_t side = 0; side < 2; ++side)
        frames[done * 2 + side] = piece[i * channels + std::min(side, channels - 1)];
  }
  return done;
}

}  // namespace engine
