#pragma once

namespace ui {

// Stands beside a windows manager and decides how large a canvas unit is.
class ICanvasScaler {
 public:
  virtual ~ICanvasScaler() = default;
  // For the device as it is held now.
  virtual void ApplyDefaultReferenceResolution() = 0;
};

}  // namespace ui
