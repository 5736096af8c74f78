#pragma once
#include <concepts>

#include "engine/ui/graphics/text_table.h"
#include "ui/controls/base_popup_view.h"
#include "ui/controls/tooltip_manager.h"

namespace ui {

// Shows a bubble at a place, with a text in the player's language. Derive from it for bubbles that
// can do more:
//
//   class StartMessagePopupController : public ui::PopupController<ui::BasePopupView> { ... };
template <std::derived_from<BasePopupView> View>
class PopupController : public engine::Component, public ITooltip {
 public:
  using Action = BasePopupView::Action;

  // `onShown` is for bubbles that go by themselves; `onClosed` comes once, however it is closed.
  // For a look at it, `debugShow` has it stay, and calls neither.
  void Show(engine::Vec2 position, Action onShown, Action onClosed, bool debugShow = false) {
    Close();  // whoever waits for the one before goes on
    if (!debugShow) _onClosed = std::move(onClosed);
    _isShown = true;
    _view->SetPosition(position);
    UpdateText();
    _view->Show(std::move(onShown), debugShow);
  }
  void Close() override { _view->Close(); }
  bool IsShown() const { return _isShown; }

  void OnCreate() override {
    _view->Closed.template Add<&PopupController::OnClose>(this);
    engine::text_table::Changed().template Add<&PopupController::UpdateText>(this);
  }

 protected:
  virtual std::string GetText() const {
    return engine::text_table::Find(_messageLocKey).value_or("");
  }
  virtual void OnClose() {
    _isShown = false;
    if (const Action onClosed = std::exchange(_onClosed, {})) onClosed();
  }

  engine::Ref<View> _view;

 private:
  void UpdateText() { _view->UpdateText(GetText()); }

  std::string _messageLocKey;
  Action _onClosed;
  bool _isShown = false;

 public:
  using Described = engine::Fields<&PopupController::_view, &PopupController::_messageLocKey>;
};

}  // namespace ui
