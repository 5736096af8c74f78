#include "app/gdpr_scene_context.h"

#include "app/contract/scene_helper.h"
#include "core/container/project_context.h"
#include "services/session/lumo_app_controller.h"

namespace app {

void GdprSceneContext::InitContainer() {
  auto& app = *core::ProjectContext::GetInstance<services::ILumoAppController>();
  app.ConsentAccepted.Add<&GdprSceneContext::OnConsentAccepted>(this);
  app.Initialize();
}

void GdprSceneContext::OnConsentAccepted(bool isAccepted) {
  if (!isAccepted) return;
  core::ProjectContext::GetInstance<services::ILumoAppController>()
      ->ConsentAccepted.Remove<&GdprSceneContext::OnConsentAccepted>(this);
  SceneHelper::LoadScene(ProjectScenes::Bootstrap);
}

}  // namespace app
