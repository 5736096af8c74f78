#pragma once
#include "engine/ui/graphics/text.h"
#include "ui/controls/base_window_view.h"
#include "ui/localization/localized.h"
#include "ui/windows/windows.h"

namespace ui::gallery {

class TurningExampleView : public BaseWindowView {
 public:
  engine::Ref<engine::Button> _backButton, _moreButton;
  void ShowScore(int score) { _score->SetText(Localized(score)); }

 private:
  engine::Ref<engine::Text> _score;

 public:
  using Described = engine::Extends<BaseWindowView, &TurningExampleView::_backButton,
                                    &TurningExampleView::_moreButton, &TurningExampleView::_score>;
};
inline const bool TurningExampleViewKnown = engine::Know<TurningExampleView>();

// A window that has a template for each way the screen is held. When it is turned, the view is
// another one; what the window knows stays here.
class TurningExample : public AbstractWindowController<TurningExampleView> {
  std::string ScreenId() const override { return "gallery_turning"; }
  void AfterShow() override { _view->ShowScore(_score); }
  void OnSubscribe() override {
    BackBy(_view->_backButton);
    _view->_moreButton->Clicked.Add(WhileSubscribed(), [this] { _view->ShowScore(_score += 120); });
  }

  int _score = 6480;
};

}  // namespace ui::gallery
