/*
 * Waits for the player's consent and then moves on to the Bootstrap scene.
 */
#include "app/gdpr_scene_context.h"

#include "core/container/project_context.h"
#include "core/container/scene_helper.h"
#include "services/session/lumo_app_controller.h"

namespace app {

void GdprSceneContext::InitContainer() {
  auto& app = core::Service<services::ILumoAppController>();
  // Added before Initialize, so that an answer given during it is heard.
  app.ConsentAccepted.Add<&GdprSceneContext::OnConsentAccepted>(this);
  app.Initialize();
}

void GdprSceneContext::OnConsentAccepted(bool isAccepted) {
  // After a refusal the listener stays, so a later consent still counts.
  if (!isAccepted) return;
  core::Service<services::ILumoAppController>()
      .ConsentAccepted.Remove<&GdprSceneContext::OnConsentAccepted>(this);
  core::SceneHelper::LoadScene(core::ProjectScenes::Bootstrap);
}

}  // namespace app
