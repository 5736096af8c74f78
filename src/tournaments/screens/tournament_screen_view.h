#pragma once
#include "engine/ui/controls/button.h"
#include "ui/windows/windows.h"

namespace tournaments {

// What the screens of a tournament have in common: the way back, one to its explanation, and mostly
// a button that starts a game for it.
class TournamentScreenView : public ui::AbstractWindowView {
 public:
  const engine::Ref<engine::Button>& BackButton() const { return _backBtn; }
  engine::Button& HelpButton() const { return *_helpBtn; }
  engine::Button* ActionButton() const { return _actionBtn.Get(); }  // may be missing

 protected:
  void ShowLogic(ui::Action onComplete) override;

 private:
  engine::Ref<engine::Button> _backBtn, _helpBtn;
  engine::OptionalRef<engine::Button> _actionBtn;

 public:
  using Described =
      engine::Extends<AbstractWindowView, &TournamentScreenView::_backBtn,
                      &TournamentScreenView::_helpBtn, &TournamentScreenView::_actionBtn>;
};

}  // namespace tournaments
