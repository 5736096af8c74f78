#include "app/bootstrap_scene_context.h"

#include "app/boot_road.h"
#include "app/notice.h"
#include "app/sudoku_project_context.h"
#include "core/container/scene_helper.h"
#include "engine/base/log.h"

namespace app {

void BootstrapSceneContext::OnStart() { Start(StartUp()); }

// The first picture comes before the work; the rest of its animation hides what that takes.
engine::Routine BootstrapSceneContext::StartUp() {
  bool isShown = false;
  _loadingView->Open([&isShown] { isShown = true; });
  co_await engine::EndOfFrame();
  auto& project = static_cast<SudokuProjectContext&>(core::ProjectContext::Instance());
  if (!project.IsReady()) project.OnGdprAccepted();
  while (!isShown || !project.IsReady()) co_await engine::NextFrame();
  Notice::Make();
  if (!engine::Guard("finding the first screen", LoadNextScene))
    core::SceneHelper::LoadScene(core::ProjectScenes::Menu);
}

}  // namespace app
