#pragma once
#include "ui/windows/window_input.h"
#include "ui/windows/window_root.h"

namespace ui {

// A window in one piece: a component on the root of its template that is controller and view at
// once. See windows.h for an example.
class AbstractWindowViewController : public WindowRoot,
                                     public WindowInput,
                                     public IWindowViewController {
 public:
  LumoUiMultiTouch MultiTouch() const override { return _multiTouch; }
  bool IsStatusBar() const override { return _isStatusBar; }
  ui::StatusBarStyle StatusBar() const override { return _statusBarStyle; }
  bool IsOneOff() const override { return _isOneOff; }
  SafeAreaBase* SafeArea() const override { return _safeArea.Get(); }
  bool IsSubscribed() const override { return TakesInput(); }
  bool IsShown() const override { return _isShown; }
  engine::Node* GetView() const override { return &Owner(); }
  const std::type_info& ViewType() const override { return typeid(*this); }
  // The orientation that the window last adapted to.
  LumoScreenOrientation ActualWindowOrientation() const { return _orientation; }

  void Init(IWindowsManager& manager, AbstractWindowView* view,
            ILocalizationListener* localization) override;
  void Subscribe() override;
  void Unsubscribe() override;
  void Show(bool playAnimation, Action onComplete) override;
  void Hide(bool beforePopup, bool playAnimation, Action onComplete) override;
  void FinishAnimation() override { WindowRoot::FinishAnimation(); }
  void Unload() override;

 protected:
  // In the order of a window's life. What fails in one of these is logged, and the window goes on;
  // only one that fails in OnInit, or as it gets its value, does not open.
  virtual void InitShowHideAnimations() { FindParts(); }
  virtual void OnInit() {}
  // What makes it seen; onComplete comes after.
  virtual void ShowLogic(Action onComplete);
  // Sets its texts. An override calls this one too, which mirrors the window if need be.
  virtual void ApplyLocalization(const std::string& languageCode);
  virtual void AfterShow() {}      // also when the pop-up over it goes
  virtual void OnSubscribe() {}    // takes input: says BackBy, and hears its controls
  virtual void OnUnsubscribe() {}
  virtual void HideLogic(Action onComplete);
  virtual void AfterHide() {}      // also when a pop-up comes over it
  virtual void OnUnload() {}
  // The screen was turned; a window that is hidden then hears of it when it is shown. An override
  // calls this one too.
  virtual void OnOrientationChanged(LumoScreenOrientation orientation);

 private:
  void FollowLanguage(const std::string& languageCode);
  void FollowOrientation(LumoScreenOrientation orientation);

  LumoScreenOrientation _orientation = LumoScreenOrientation::Nothing;
  bool _isShown = false;
};

}  // namespace ui
