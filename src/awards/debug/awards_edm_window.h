#pragma once
#include "engine/ui/controls/button.h"
#include "ui/windows/i_windows_manager.h"

namespace awards {

// A button over everything else, for developers: it opens the window where awards can be made.
class AwardsEdmWindow : public engine::Component {
 public:
  static void Make(ui::IWindowsManager& windows);

 private:
  engine::Ref<engine::Button> _openButton;

 public:
  using Described = engine::Fields<&AwardsEdmWindow::_openButton>;
};
inline const bool AwardsEdmWindowKnown = engine::Know<AwardsEdmWindow>();

}  // namespace awards
