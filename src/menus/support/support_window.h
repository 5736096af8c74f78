/*
 * Gives a page its ways back by ways::Previous(); a subclass that overrides OnSubscribe has to
 * call this one, or its back buttons stay unwired.
 */
#pragma once
#include "menus/settings/ways.h"
#include "ui/windows/windows.h"

namespace menus {

// A page behind the options.
class SupportWindow : public ui::AbstractWindowViewController {
 protected:
  void OnSubscribe() override {
    BackBy([this] { _manager->Back(ways::Previous()); }, _backButton, _backgroundBackButton);
  }

 private:
  engine::Ref<engine::Button> _backButton;
  // May be missing on a page, unlike _backButton.
  engine::OptionalRef<engine::Button> _backgroundBackButton;

 public:
  using Described = engine::Extends<AbstractWindowViewController, &SupportWindow::_backButton,
                                    &SupportWindow::_backgroundBackButton>;
};

}  // namespace menus
