/*
 * Adds up voices in the buffers SDL asks for, while a thread of the mixer's own opens and closes
 * the device around them. Play and Set change the voices and wake that thread. Mix moves the
 * voices on, drops ended ones and counts silent frames; after a second of silence the thread
 * closes the device. While it is closed, AdvanceSilently moves voices on instead. One lock guards
 * voices and flags, and _changed tells the thread to look at them again.
 */
#include "engine/sound/mixer.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <string>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/sound/voice.h"

namespace engine {
namespace {

// A sound server may be started while the game runs.
constexpr double SecondsUntilNextTry = 5;

// Paused until it is told otherwise; 0 when there is none.
SDL_AudioDeviceID OpenDevice(Mixer* mixer) {
  SDL_AudioSpec wish{};
  wish.freq = SampleRate;
  wish.format = AUDIO_F32SYS;
  wish.channels = 2;
  wish.samples = 1024;  // 23 ms
  wish.userdata = mixer;
  wish.callback = [](void* self, Uint8* buffer, int size) {
    // SDL gives the size in bytes, and a frame is two floats: 8,192 bytes are 1,024 frames.
    static_cast<Mixer*>(self)->Mix(reinterpret_cast<float*>(buffer),
                                   static_cast<std::size_t>(size) / (2 * sizeof(float)));
  };
  // Some versions of SDL switch this off whenever something begins, and EventOrder would go deaf.
  const Uint8 isTold = SDL_EventState(SDL_SYSWMEVENT, SDL_QUERY);
  const bool hasSystem = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
  SDL_EventState(SDL_SYSWMEVENT, isTold);
  // No changes to the wish are allowed, so SDL converts for the device and Mix can count on stereo
  // floats at SampleRate.
  const auto device = hasSystem ? SDL_OpenAudioDevice(nullptr, 0, &wish, nullptr, 0) : 0;
  if (!device) LogWarning(std::string("No sound: ") + SDL_GetError());
  // Each successful start of the subsystem needs one quit. For an opened device CloseDevice does
  // it.
  if (!device && hasSystem) SDL_QuitSubSystem(SDL_INIT_AUDIO);
  return device;
}

void CloseDevice(SDL_AudioDeviceID device) {
  SDL_CloseAudioDevice(device);
  SDL_QuitSubSystem(SDL_INIT_AUDIO);  // which looks for new devices many times a second
}

}  // namespace

Mixer& Mixer::Get() {
  static Mixer mixer;
  return mixer;
}

Mixer::~Mixer() { Close(); }

void Mixer::Play(const std::shared_ptr<Voice>& voice) {
  const std::lock_guard lock(_lock);
  _voices.push_back(voice);
  WakeDevice();
}

void Mixer::Set(Voice& voice, float volume, bool isPaused) {
  const std::lock_guard lock(_lock);
  voice.Volume = volume;
  voice.IsPaused = isPaused;
  WakeDevice();
}

void Mixer::Stop(Voice& voice) {
  const std::lock_guard lock(_lock);
  voice.IsStopped = true;
}

double Mixer::SecondsLeft(const Voice& voice) {
  const std::lock_guard lock(_lock);
  return voice.HasEnded() ? 0 : voice.SecondsLeft();
}

void Mixer::AdvanceSilently(double seconds) {
  const std::lock_guard lock(_lock);
  // An open device moves the voices through Mix; doing it here as well would run them too fast.
  if (_isOpen) return;
  // A voice that would be heard waits while the device is being opened, so that its beginning is
  // not lost.
  for (const auto& voice : _voices)
    if (IsSilent || _isMissing || !voice->IsHeard()) voice->Skip(seconds);
  std::erase_if(_voices, [](const auto& voice) { return voice->HasEnded(); });
}

bool Mixer::IsDeviceOpen() {
  const std::lock_guard lock(_lock);
  return _isOpen;
}

void Mixer::Mix(float* frames, std::size_t count) {
  std::fill_n(frames, count * 2, 0.0f);
  const std::lock_guard lock(_lock);
  if (!_isOpen && !IsSilent) return;  // it is being closed: what begins now waits for the next one
  for (const auto& voice : _voices) {
    if (voice->IsHeard())
      voice->AddTo(frames, count);
    else
      voice->Skip(static_cast<double>(count) / SampleRate);
  }
  std::erase_if(_voices, [](const auto& voice) { return voice->HasEnded(); });
  for (std::size_t i = 0; i < count * 2; ++i) frames[i] = std::clamp(frames[i], -1.0f, 1.0f);

  // With buffers of 1,024 frames, the 44th silent one reaches 45,056, past the 44,100 that let the
  // device close.
  _silentFrames = IsHeard() ? 0 : _silentFrames + count;
  if (_isClosing || _silentFrames >= SampleRate) _changed.notify_all();
}

bool Mixer::IsHeard() const {
  return std::ranges::any_of(_voices, [](const auto& voice) { return voice->IsHeard(); });
}

// Needs _lock to be held. After a failed opening, sounds before _nextTry do not start another.
void Mixer::WakeDevice() {
  if (IsSilent || _isOpen || !IsHeard()) return;
  if (_isMissing && Clock::Get().PlaySeconds() < _nextTry) return;
  _isMissing = false;
  if (!_device.joinable())
    _device = std::thread([this] {
      RunDevice();
      // SDL did not start this thread, so its data for the thread has to be freed by hand.
      SDL_TLSCleanup();
    });
  _changed.notify_all();
}

void Mixer::RunDevice() {
  std::unique_lock lock(_lock);
  while (true) {
    _changed.wait(lock, [this] { return _isClosing || (IsHeard() && !_isMissing); });
    if (_isClosing) return;

    // Opening takes a while, and the game must be able to play and change voices meanwhile.
    lock.unlock();
    const SDL_AudioDeviceID device = OpenDevice(this);
    lock.lock();
    if (!device) {
      _isMissing = true;
      _nextTry = Clock::Get().PlaySeconds() + SecondsUntilNextTry;
      continue;
    }
    _isOpen = true;
    _silentFrames = 0;
    lock.unlock();
    SDL_PauseAudioDevice(device, 0);
    lock.lock();
    _changed.wait(lock, [this] { return _isClosing || _silentFrames >= SampleRate; });
    // What is cut off at the end of the program fades too.
    if (_isClosing)
      _changed.wait_for(lock, std::chrono::milliseconds(100), [this] { return !IsHeard(); });
    _isOpen = false;

    // Closing waits for a running callback, and Mix waits for _lock: holding it here would block
    // both for good.
    lock.unlock();
    CloseDevice(device);
    lock.lock();
  }
}

// Stops the voices before it joins, so that an open device has up to 100 ms to fade them. After
// the join _isClosing is reset, and a later Play can start a new thread.
void Mixer::Close() {
  {
    const std::lock_guard lock(_lock);
    for (const auto& voice : _voices) voice->IsStopped = true;
    _isClosing = true;
  }
  _changed.notify_all();
  if (_device.joinable()) _device.join();
  _voices.clear();
  _isClosing = false;
}

}  // namespace engine
