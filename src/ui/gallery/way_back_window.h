/*
 * Windows that leave by a transition chosen when they were opened. Whoever opens one passes the
 * way back as its value, and the back button hands that to the manager. The modal example shows
 * both halves: it opens the next sheet with a forward transition and gives it the matching
 * backward one to keep.
 */
#pragma once
#include "engine/ui/controls/button.h"
#include "ui/kit/lumo_transition.h"
#include "ui/kit/modal_window_transition.h"
#include "ui/windows/windows.h"

namespace ui::gallery {

// How a window goes: as it came, the other way round.
struct WayBack {
  WindowTransition Transition;
};

class WayBackWindow : public AbstractWindowViewController, public IOpen<WayBack> {
 public:
  void Open(WayBack wayBack) override { _wayBack = std::move(wayBack.Transition); }

 protected:
  void OnSubscribe() override {
    // The transition is read when the window is left, not when the handler is added, so a later
    // Open still counts.
    BackBy([this] { _manager->Back(_wayBack); }, _backButton);
  }

 private:
  // Comes from Open and not from the template, so it is not among the Described fields.
  WindowTransition _wayBack;
  engine::Ref<engine::Button> _backButton;

 public:
  using Described = engine::Extends<AbstractWindowViewController, &WayBackWindow::_backButton>;
};

// A window of its own, from the side or from below.
class PushedExample : public WayBackWindow {
  std::string ScreenId() const override { return "gallery_pushed"; }
};
inline const bool PushedExampleKnown = engine::Know<PushedExample>();

// What follows in a sheet.
class ModalNextExample : public WayBackWindow {
  std::string ScreenId() const override { return "gallery_modal_next"; }
};
inline const bool ModalNextExampleKnown = engine::Know<ModalNextExample>();

// A sheet.
class ModalExample : public WayBackWindow {
  std::string ScreenId() const override { return "gallery_modal"; }
  void OnSubscribe() override {
    // The base adds the way back; without this call the back button of the sheet would do nothing.
    WayBackWindow::OnSubscribe();
    _changeButton->Clicked.Add(WhileSubscribed(), [this] { OpenNext(ModalOpenType::Change); });
    _coverButton->Clicked.Add(WhileSubscribed(), [this] { OpenNext(ModalOpenType::New); });
  }
  // Both directions are made with the same type, so a sheet that came by Change also leaves by
  // Change, and one that came by New leaves by New.
  void OpenNext(ModalOpenType type) {
    const auto way = [type](LumoTransitionType direction) {
      return std::make_shared<ModalWindowTransition>(direction, type);
    };
    // The backward transition travels inside the value and waits in the new window; the forward
    // one is for its coming now.
    _manager->Open<ModalNextExample>(WayBack{way(LumoTransitionType::Back)},
                                     way(LumoTransitionType::Forward), true);
  }

  engine::Ref<engine::Button> _changeButton, _coverButton;

 public:
  using Described =
      engine::Extends<WayBackWindow, &ModalExample::_changeButton, &ModalExample::_coverButton>;
};
inline const bool ModalExampleKnown = engine::Know<ModalExample>();

}  // namespace ui::gallery
