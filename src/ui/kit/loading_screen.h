#pragma once
#include "engine/ui/controls/button.h"
#include "ui/windows/windows.h"

namespace ui {

// What is seen while something is prepared. The player may leave it; whoever opened it hears of the
// end, however that came:
//
//   _manager->Open<ui::LoadingScreen>(ui::Action([this] { _download.Stop(); }));
class LoadingScreen : public AbstractWindowViewController, public IOpen<Action> {
 public:
  void Open(Action screenClosed) override { _screenClosed = std::move(screenClosed); }

 protected:
  std::string ScreenId() const override { return "loading_screen"; }
  void OnSubscribe() override { BackBy(_backButton); }
  void HideLogic(Action onComplete) override {
    if (const Action closed = std::exchange(_screenClosed, {})) closed();
    AbstractWindowViewController::HideLogic(std::move(onComplete));
  }

 private:
  engine::Ref<engine::Button> _backButton;
  Action _screenClosed;

 public:
  using Described = engine::Extends<AbstractWindowViewController, &LoadingScreen::_backButton>;
};
inline const bool LoadingScreenKnown = engine::Know<LoadingScreen>();

}  // namespace ui
