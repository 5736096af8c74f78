#pragma once
#include "core/container/scene_context.h"
#include "engine/scene/template_component.h"
#include "menus/start/loading_view.h"

namespace app {

// Shows the game's picture, and makes the game behind it.
class BootstrapSceneContext : public core::SceneContext {
 public:
  void OnStart() override;

 protected:
  void InitContainer() override {}

 private:
  engine::Routine StartUp();

  engine::Ref<menus::LoadingView> _loadingView;

 public:
  using Described = engine::Fields<&BootstrapSceneContext::_loadingView>;
};
inline const bool BootstrapSceneContextKnown = engine::Know<BootstrapSceneContext>();

}  // namespace app
