#pragma once
#include <cstdint>

#include "engine/base/event.h"

namespace core {

// How far a resource is, in percent. It only grows.
class TOLMRequest : public engine::Trackable {
 public:
  explicit TOLMRequest(std::uint64_t id) : Id(id) {}
  const std::uint64_t Id;

  int Progress() const { return _progress; }
  void SetProgress(int progress) {
    if (progress <= _progress) return;
    _progress = progress;
    OnProgressChanged.Raise(progress);
  }
  engine::Event<int> OnProgressChanged;

 private:
  int _progress = 0;
};

}  // namespace core
