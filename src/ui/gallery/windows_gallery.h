#pragma once
#include "ui/windows/windows_manager.h"

namespace ui::gallery {

// A scene with a window of each kind, each written as short as it can be: copy from here.
//
//   ./drive --device phone
//   open gallery/windows
//   tap _sheetButton
class WindowsGallery : public engine::Component {
 public:
  void OnStart() override;

 private:
  engine::Ref<WindowsManager> _windowsManager;

 public:
  using Described = engine::Fields<&WindowsGallery::_windowsManager>;
};
inline const bool WindowsGalleryKnown = engine::Know<WindowsGallery>();

}  // namespace ui::gallery
