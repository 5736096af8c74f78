#pragma once
#include "core/util/screen_utils.h"

namespace core {

// Tells modules what kind of device they run on.
class IDeviceTypeProvider {
 public:
  virtual ~IDeviceTypeProvider() = default;
  virtual bool IsTablet() = 0;
};

class DeviceTypeProvider : public IDeviceTypeProvider {
 public:
  bool IsTablet() override { return ScreenUtils::IsTablet(); }
};

}  // namespace core
