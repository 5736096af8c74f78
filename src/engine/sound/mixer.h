#pragma once
#include <atomic>
#include <condition_variable>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {

class Voice;

inline constexpr int SampleRate = 44'100;

// Adds up all voices and hands the sum to the sound device. That is open only while something is
// heard: an open device wakes the processor hundreds of times a second, also when SDL calls it
// paused.
class Mixer {
 public:
  static Mixer& Get();
  ~Mixer();

  void Play(const std::shared_ptr<Voice>& voice);
  void Set(Voice& voice, float volume, bool isPaused);
  void Stop(Voice& voice);
  double SecondsLeft(const Voice& voice);  // 0 when it has ended

  // Time passes for what no device plays. Every frame.
  void AdvanceSilently(double seconds);

  // Ends all sounds and closes the device. Before SDL ends.
  void Close();

  // Nothing is heard, and sounds end all the same. Runs without a window ask for it before the
  // first sound.
  std::atomic<bool> IsSilent = false;
  bool IsDeviceOpen();

  // Fills a buffer of two-channel frames; called by the device's thread, and by tests.
  void Mix(float* frames, std::size_t count);

 private:
  void RunDevice();
  void WakeDevice();
  bool IsHeard() const;

  std::mutex _lock;  // guards all below, and the voices
  std::vector<std::shared_ptr<Voice>> _voices;
  std::condition_variable _changed;
  std::thread _device;  // opens and closes it, since that takes a while
  bool _isOpen = false;
  bool _isMissing = false;  // as if silent, until a later sound tries again
  double _nextTry = 0;      // by the clock's play time
  bool _isClosing = false;
  std::size_t _silentFrames = 0;  // since something was heard
};

}  // namespace engine
