#pragma once
#include "core/container/scene_context.h"
#include "engine/scene/template_component.h"

namespace app {

// The first scene: waits for the player's consent, then everything else may begin.
class GdprSceneContext : public core::SceneContext {
 protected:
  void InitContainer() override;

 private:
  void OnConsentAccepted(bool isAccepted);

 public:
  using Described = engine::Fields<>;
};
inline const bool GdprSceneContextKnown = engine::Know<GdprSceneContext>();

}  // namespace app
