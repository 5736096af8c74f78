#pragma once
#include <algorithm>
#include <cstdint>

#include "services/device/lumo_utils.h"

namespace services {

// Tells modules whether there is room for what they want to download.
class IStorageInfoProvider {
 public:
  virtual ~IStorageInfoProvider() = default;
  virtual std::uint64_t GetAvailableSpace() const = 0;  // bytes
};

class SudokuStorageInfoProvider : public IStorageInfoProvider {
 public:
  explicit SudokuStorageInfoProvider(const LumoUtils& utils) : _utils(utils) {}
  std::uint64_t GetAvailableSpace() const override {
    return static_cast<std::uint64_t>(
        std::max<std::int64_t>(0, _utils.GetAvailableDiskMemoryBytes()));
  }

 private:
  const LumoUtils& _utils;
};

// For trying out what happens on a full disk.
class DevStorageInfoDecorator : public IStorageInfoProvider {
 public:
  static inline bool IsDiskFull = false;

  explicit DevStorageInfoDecorator(const IStorageInfoProvider& provider) : _provider(provider) {}
  std::uint64_t GetAvailableSpace() const override {
    return IsDiskFull ? 0 : _provider.GetAvailableSpace();
  }

 private:
  const IStorageInfoProvider& _provider;
};

}  // namespace services
