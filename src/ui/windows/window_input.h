#pragma once
#include <memory>

#include "engine/base/log.h"
#include "engine/base/type_info.h"
#include "engine/ui/controls/button.h"
#include "ui/windows/i_windows_manager.h"

namespace ui {

// What windows have around them, and what they do while they take input, whatever they are derived
// from.
class WindowInput {
 public:
  virtual ~WindowInput() = default;

 protected:
  // For OnSubscribe ----------------------------------------------------------------------------
  // Escape and these buttons take the player back, with a click, as long as the window takes input.
  // Some of them may be missing.
  //
  //   void OnSubscribe() override { BackBy(_backButton); }
  //   void OnSubscribe() override { BackBy([this] { Cancel(); }, _closeButton, _cancelButton); }
  template <std::convertible_to<engine::Ref<engine::Button>>... Buttons>
  void BackBy(const Buttons&... buttons) {
    SetBack([this] { _manager->Back(); }, {buttons...});
  }
  template <std::invocable Way, std::convertible_to<engine::Ref<engine::Button>>... Buttons>
  void BackBy(Way way, const Buttons&... buttons) {
    SetBack(std::move(way), {buttons...});
  }
  // What is added to an event with this owner ends when the window takes no more input.
  engine::Trackable* WhileSubscribed() const { return _subscription.get(); }

  IWindowsManager* _manager = nullptr;
  ILocalizationListener* _localization = nullptr;  // null without languages

  // For the bases of windows -------------------------------------------------------------------
  // What fails in a window's own code must not stop the change of windows that it is part of.
  template <class Hook>
  bool RunHook(const char* name, Hook hook) const {
    try {
      hook();
      return true;
    } catch (...) {
      engine::LogCurrentException(engine::ShortName(typeid(*this)) + "::" + name);
      return false;
    }
  }
  // The same for a step that says when it has finished: what comes then comes once, and always.
  void RunStep(const char* name, const std::function<void(Action onComplete)>& step,
               Action onComplete) const;

  bool TakesInput() const { return _subscription != nullptr; }
  // With the window's own part of it.
  void BeginInput(LumoUiMultiTouch multiTouch, const Action& onSubscribe);
  void EndInput(LumoUiMultiTouch multiTouch, const Action& onUnsubscribe);

 private:
  void SetBack(Action way, std::initializer_list<engine::Ref<engine::Button>> buttons);

  std::unique_ptr<engine::Trackable> _subscription;
  MultiTouchPolicy _multiTouchPolicy;
};

}  // namespace ui
