#pragma once
#include <memory>

#include "ui/windows/abstract_window_view.h"
#include "ui/windows/window_input.h"

namespace ui {

// What all controllers with a view do, whatever their view is. Derive from
// AbstractWindowController.
class ViewedWindowController : public engine::Trackable,
                               public WindowInput,
                               public IWindowController,
                               public std::enable_shared_from_this<ViewedWindowController> {
 public:
  LumoUiMultiTouch MultiTouch() const override;
  bool IsStatusBar() const override;
  ui::StatusBarStyle StatusBar() const override;
  bool IsOneOff() const override;
  SafeAreaBase* SafeArea() const override;
  bool IsSubscribed() const override { return TakesInput(); }
  bool IsShown() const override { return _isShown; }
  engine::Node* GetView() const override;
  // The orientation that the window last adapted to.
  LumoScreenOrientation ActualWindowOrientation() const { return _orientation; }

  void Init(IWindowsManager& manager, AbstractWindowView* view,
            ILocalizationListener* localization) override;
  void Subscribe() override;
  void Unsubscribe() override;
  void Show(bool playAnimation, Action onComplete) override;
  void Hide(bool beforePopup, bool playAnimation, Action onComplete) override;
  void FinishAnimation() override;
  void Unload() override;

 protected:
  // In the order of a window's life. What fails in one of these is logged, and the window goes on;
  // only one that fails in OnInit, or as it gets its value, does not open.
  virtual void OnInit() {}  // the view is there
  virtual void OnLanguageChanged(const std::string& /*code*/) {}  // also whenever it is shown
  virtual void OnShow(bool playAnimation, Action onComplete);
  virtual void AfterShow() {}      // also when the pop-up over it goes
  virtual void OnSubscribe() = 0;  // takes input: says BackBy, and hears its controls
  virtual void OnUnsubscribe() {}
  virtual void OnHide(bool playAnimation, Action onComplete);
  virtual void AfterHide() {}   // also when a pop-up comes over it
  virtual void OnUnload() {}    // for the last time with a view
  virtual void OnFinalize() {}  // without it
  // The screen was turned; a window that is hidden then hears of it when it is shown.
  virtual void OnOrientationChanged(LumoScreenOrientation /*orientation*/) {}
  // Mirrors the window if need be, and tells OnLanguageChanged.
  virtual void ApplyLocalization(const std::string& languageCode);

 private:
  virtual AbstractWindowView* CurrentView() const = 0;
  virtual void SetView(AbstractWindowView& view) = 0;
  virtual void TellViewChange(AbstractWindowView& newView) = 0;

  void FollowLanguage(const std::string& languageCode);
  void FollowOrientation(LumoScreenOrientation orientation);
  void ChangeView(AbstractWindowView& newView);

  LumoScreenOrientation _orientation = LumoScreenOrientation::Nothing;
  bool _isShown = false;
  bool _isUnloaded = false;
};

// A window whose logic is an object of its own, with a view that may be another one when the screen
// is turned. See windows.h for an example.
template <std::derived_from<AbstractWindowView> View>
class AbstractWindowController : public ViewedWindowController {
 public:
  using ViewClass = View;
  const std::type_info& ViewType() const override { return typeid(View); }

 protected:
  // The screen was turned, and there is another template for it.
  virtual void OnViewChange(View& /*oldView*/, View& /*newView*/) {}

  engine::Ref<View> _view;

 private:
  AbstractWindowView* CurrentView() const override { return _view.Get(); }
  void SetView(AbstractWindowView& view) override { _view = &static_cast<View&>(view); }
  void TellViewChange(AbstractWindowView& newView) override {
    OnViewChange(*_view, static_cast<View&>(newView));
  }
};

}  // namespace ui
