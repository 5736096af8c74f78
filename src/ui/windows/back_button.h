#pragma once
#include <vector>

#include "engine/base/event.h"
#include "engine/scene/template_component.h"
#include "engine/ui/input/pointer.h"
#include "ui/windows/i_windows_manager.h"

namespace ui {

// The back key is Escape. A press belongs to one manager: of all that have a window open, the one
// in front. What stands beside the manager says what happens then:
//
//   BackButtonHandler          what the top window has in OnEscape
//   DefaultBackButtonListener  the same, but a window without an OnEscape goes back

// What a manager asks for on its own node.
class IBackButtonListener {
 public:
  virtual ~IBackButtonListener() = default;
  Action BackClick;
};

// Somebody who wants the back key when nobody in front of him does.
class IBackButtonHandler {
 public:
  virtual ~IBackButtonHandler();  // is not asked any more
  virtual IWindowsManager* WindowsManager() const = 0;  // the one it stands for, or null
  virtual bool IsActive() const = 0;
  virtual int Order() const = 0;  // higher ones are in front
  virtual void Handle() = 0;
};

// Hears the key for all handlers, and lives as long as the game.
class BackButtonListener : public engine::Component {
 public:
  static BackButtonListener& Instance();

  // Of equals, the one registered last is in front.
  void RegisterHandler(IBackButtonHandler* handler);
  void UnregisterHandler(IBackButtonHandler* handler);

  void OnCreate() override;

 private:
  friend class IBackButtonHandler;
  void OnKey(const engine::KeyPress& key);
  static inline engine::Ref<BackButtonListener> _instance;
  std::vector<IBackButtonHandler*> _handlers;  // the latest first
};

// Stands beside a windows manager, on its canvas.
class BackButtonHandler : public engine::Component, public IBackButtonHandler {
 public:
  IWindowsManager* WindowsManager() const override { return _windowsManager.Get(); }
  bool IsActive() const override;
  int Order() const override;
  void Handle() override;
  void OnCreate() override;

 private:
  engine::Ref<IWindowsManager> _windowsManager;
};
inline const bool BackButtonHandlerKnown = engine::Know<BackButtonHandler>();

class DefaultBackButtonListener : public BackButtonHandler, public IBackButtonListener {
 public:
  void Handle() override {
    if (const Action click = BackClick) click();
  }
};
inline const bool DefaultBackButtonListenerKnown = engine::Know<DefaultBackButtonListener>();

// Takes the key whenever no window does.
class BlanketBackButtonHandler : public IBackButtonHandler {
 public:
  engine::Event<> OnHandle;
  IWindowsManager* WindowsManager() const override { return nullptr; }
  bool IsActive() const override { return true; }
  int Order() const override { return 0; }
  void Handle() override { OnHandle.Raise(); }
};

}  // namespace ui
