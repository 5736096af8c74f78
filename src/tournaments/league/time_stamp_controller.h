#pragma once
#include <cstdint>

#include "engine/base/clock.h"
#include "engine/base/event.h"

namespace tournaments {

// The service's clock, which all times of tournaments are told by: the player's own one may show
// anything. Times are seconds since 1970.
class TimeStampController : public engine::Trackable {
 public:
  engine::Event<> OnTimestamp;  // the service has told its time

  // As far as it was ever told; before, it is the player's own.
  std::int64_t ServerTimeStamp() const { return ApplyServerTimeStamp(LocalTimeStamp()); }
  static std::int64_t LocalTimeStamp() { return engine::Clock::Get().UtcNow().UnixSeconds(); }
  // A time of the player's clock as one of the service's.
  std::int64_t ApplyServerTimeStamp(std::int64_t local) const { return local - _offset; }

  // Whether it was told lately. The player may have set his clock while he was away.
  bool HasServerTimeStamp() const { return _hasServerTimeStamp; }
  void ResetTimeStamp() { _hasServerTimeStamp = false; }
  void UpdateTimeStamp(std::int64_t server) {
    _offset = LocalTimeStamp() - server;
    _hasServerTimeStamp = true;
    OnTimestamp.Raise();
  }

  // How many seconds after its last answer the service wants to be asked again.
  std::int64_t GetNextRequestDelay() const { return _nextRequestDelay; }
  void SetNextRequestDelay(std::int64_t seconds) { _nextRequestDelay = seconds; }
  void UpdateNextUpdateTimeStamp(std::int64_t server) {
    SetNextRequestDelay(server - ServerTimeStamp());
  }

 private:
  std::int64_t _offset = 0;  // of the player's clock
  std::int64_t _nextRequestDelay = 0;
  bool _hasServerTimeStamp = false;
};

}  // namespace tournaments
