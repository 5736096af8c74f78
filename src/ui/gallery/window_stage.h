#pragma once
#include "core/container/scene_context.h"
#include "ui/windows/lockable_windows_manager.h"

namespace ui::gallery {

// Knows all catalogues. A window that is opened with a value gets the example of its class.
class StageWindowsManager : public LockableWindowsManager {
 public:
  // Throws when there is no such window, or it does not open.
  void Show(const std::string& name);
  // The classes that the catalogues name, each once: those of windows and of views.
  std::vector<std::string> AllWindows() const;

  void OnCreate() override;
  using Described = engine::Extends<LockableWindowsManager>;

 private:
  std::vector<std::shared_ptr<UiSceneSettingsBase>> _all;
};
inline const bool StageWindowsManagerKnown = engine::Know<StageWindowsManager>();

// A scene for one window by itself, whichever it is.
class WindowStage : public core::SceneContext {
  void InitContainer() override { Bind<IWindowsManager>(_windowsManager.Get()); }
  engine::Ref<StageWindowsManager> _windowsManager;

 public:
  using Described = engine::Fields<&WindowStage::_windowsManager>;
};
inline const bool WindowStageKnown = engine::Know<WindowStage>();

}  // namespace ui::gallery
