/*
 * Puts a copy of the button's template under the persistent root and connects it.
 */
#include "awards/debug/awards_edm_window.h"

#include "awards/debug/awards_edm_create_event_award.h"
#include "engine/scene/template.h"

namespace awards {

void AwardsEdmWindow::Make(ui::IWindowsManager& windows) {
  auto* made = engine::Template::Named("awards/debug/button")
                   ->Instantiate<AwardsEdmWindow>(&engine::World::Get().Persistent().Root());
  // The manager is captured by reference, so it must outlive the button.
  made->_openButton->Clicked.Add(made,
                                 [&windows] { windows.Open<AwardsEdmCreateEventAward>(true); });
}

}  // namespace awards
