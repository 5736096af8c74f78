#pragma once
#include "engine/ui/canvas_group.h"
#include "ui/windows/window_root.h"

namespace ui {

// Base of views: what is seen of a window whose controller is an object of its own. It stands on
// the root of a template, and its fields are set from there.
class AbstractWindowView : public WindowRoot {
 public:
  LumoUiMultiTouch MultiTouch() const { return _multiTouch; }
  bool IsStatusBar() const { return _isStatusBar; }
  StatusBarStyle StatusBar() const { return _statusBarStyle; }
  bool IsOneOff() const { return _isOneOff; }
  SafeAreaBase* SafeArea() const { return _safeArea.Get(); }

  // What the template is for, as its catalogue says.
  LumoScreenOrientation Orientation() const { return _orientation; }
  void SetOrientation(LumoScreenOrientation orientation) { _orientation = orientation; }

  // For the controller and the manager ---------------------------------------------------------
  virtual void Init();  // once it is made

  void Show(bool playAnimation, Action onComplete);
  void Hide(bool playAnimation, Action onComplete);
  void Subscribe() { TakeInput(true); }
  void Unsubscribe();
  virtual void OnOrientationChanged(LumoScreenOrientation orientation) {
    RotateSafeArea(orientation);
  }
  using WindowRoot::ArabicTransformFix;

  // Runs when the view is freed.
  void SetFinalizeCallback(Action callback) { _finalizeCallback = std::move(callback); }
  void Unload();

  void OnDestroy() override;  // an override calls this one too

 protected:
  virtual void OnUnsubscribe() {}
  virtual void OnUnload() {}

  // What makes it seen and unseen; onComplete comes after. With a canvas group on the node the view
  // stays active while it is hidden.
  virtual void ShowLogic(Action onComplete);
  virtual void HideLogic(Action onComplete);

 private:
  void SetVisible(bool isVisible);

  LumoScreenOrientation _orientation = LumoScreenOrientation::Everything;
  engine::Ref<engine::CanvasGroup> _canvasGroup;
  Action _finalizeCallback;
};

}  // namespace ui
