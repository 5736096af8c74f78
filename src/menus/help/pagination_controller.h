#pragma once
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/toggle.h"
#include "menus/help/tutorial_scroll.h"

namespace menus {

// A row of marks that shows which page is seen. A tap anywhere on it turns one page: to the last
// one, and then back to the first.
//
//   <ToggleGroup/><PaginationController/>
class PaginationController : public engine::Component {
 public:
  int Count() const { return static_cast<int>(_toggles.size()); }
  void SetToggle(int index);

  // From now on it shows the pages of this one.
  void Follow(TutorialScroll& scroll);

 private:
  void OnClick();
  void OnPageChangeEnd(int) { _isPressed = false; }

  std::vector<engine::Ref<engine::Toggle>> _toggles;
  engine::Ref<TutorialScroll> _scroll;
  engine::Ref<engine::Button> _button;
  bool _isPressed = false;  // the page of the last tap is still on its way
  int _currentToggle = 0;
  int _step = 1;

 public:
  using Described = engine::Fields<&PaginationController::_toggles, &PaginationController::_button>;
};
inline const bool PaginationControllerKnown = engine::Know<PaginationController>();

}  // namespace menus
