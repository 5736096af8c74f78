#pragma once
#include "core/container/project_context.h"
#include "ui/contract/i_screen.h"
#include "ui/themes/global_fade.h"
#include "ui/windows/i_windows_manager.h"

namespace app {

// The windows of the present scene, and the curtain over them.
class Screen : public ui::IScreen {
 public:
  std::string TopScreenId() const override {
    const auto* windows = core::ProjectContext::GetInstance<ui::IWindowsManager>();
    const ui::IWindowController* top = windows ? windows->GetTop() : nullptr;
    return top ? top->ScreenId() : "";
  }
  void Cover(std::function<void()> onCovered) override {
    // At the start there is nothing yet to be covered.
    if (!engine::World::Get().ActiveScene()) return onCovered();
    ui::GlobalFade::Instance()->Show(std::move(onCovered));
  }
};

}  // namespace app
