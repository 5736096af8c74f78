#pragma once
#include <optional>
#include <vector>

namespace core {

// How long to wait before each further try, in seconds:
//
//   Retries retries{{30, 60, 120, 300}};
//   while (!Succeeds()) {
//     const auto delay = retries.Next();
//     if (!delay) co_return;  // enough
//     co_await engine::RealSeconds(*delay);
//   }
class Retries {
 public:
  enum class Then { GiveUp, GoOn };  // with the last delay, again and again

  explicit Retries(std::vector<int> delays, Then then = Then::GiveUp)
      : _delays(std::move(delays)), _then(then) {}

  // After one more failure. Nothing when there have been enough.
  std::optional<int> Next() {
    if (_failures < _delays.size()) return _delays[_failures++];
    return _then == Then::GoOn && !_delays.empty() ? std::optional(_delays.back()) : std::nullopt;
  }
  void Reset() { _failures = 0; }

 private:
  std::vector<int> _delays;
  Then _then;
  std::size_t _failures = 0;
};

}  // namespace core
