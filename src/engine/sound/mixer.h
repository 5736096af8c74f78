#pragma once
#include <cstdint>
#include <memory>
#include <mutex>
#include <vector>

namespace engine {

inline constexpr int SampleRate = 44'100;

// Two channels of samples in the mixer's own rate.
struct Samples {
  std::vector<float> Frames;  // left, right, left, right ...
  std::size_t Count() const { return Frames.size() / 2; }
};

// One sound that is being played. Everything is guarded by the mixer's lock.
struct Voice {
  std::shared_ptr<const Samples> Sound;
  double Position = 0;       // in frames; below 0 while it waits to begin
  double Step = 1;           // the pitch
  float Volume = 1;
  float HeardVolume = 0;     // follows Volume within some milliseconds, so that nothing clicks
  bool IsLooping = false;
  bool IsPaused = false;
  bool HasEnded = false;
};

// Adds up all voices and hands the sum to the sound device.
class Mixer {
 public:
  static Mixer& Get();

  // Opens the device, once. Sound files can be read from then on, also when there is no device.
  void Open();

  void Add(const std::shared_ptr<Voice>& voice);
  std::unique_lock<std::mutex> Lock() { return std::unique_lock(_lock); }

  // Fills a buffer of two-channel frames; called by the device's thread, and by tests.
  void Mix(float* frames, std::size_t count);

  // Nothing is heard, and time is told by AdvanceSilently, so that sounds end all the same. So it is
  // without a device; runs without a window ask for it before the first sound.
  bool IsSilent = false;
  void AdvanceSilently(double seconds);

 private:
  std::mutex _lock;
  std::vector<std::shared_ptr<Voice>> _voices;
  bool _isOpen = false;
};

}  // namespace engine
