#pragma once
#include "ui/controls/toggle_view.h"
#include "ui/windows/windows.h"

namespace ui::gallery {

// A plain window: a title bar, and a list that scrolls. It takes the whole screen, and the window
// before comes back when it goes.
class ListExample : public AbstractWindowViewController {
  std::string ScreenId() const override { return "gallery_list"; }
  void OnSubscribe() override { BackBy(_backButton); }

  engine::Ref<engine::Button> _backButton;

 public:
  using Described = engine::Extends<AbstractWindowViewController, &ListExample::_backButton>;
};
inline const bool ListExampleKnown = engine::Know<ListExample>();

}  // namespace ui::gallery
