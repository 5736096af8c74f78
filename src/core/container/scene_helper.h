#pragma once
#include <functional>

#include "engine/base/type_info.h"
#include "engine/scene/world.h"

namespace core {

// The scenes that take each other's place. A level's board comes on top of Game.
enum class ProjectScenes { GDPR, Bootstrap, Menu, Game = 7 };

// Changes between them. Draw the curtain first: SceneHelper::LoadScene(ProjectScenes::Game).
struct SceneHelper {
  // The one that was asked for last.
  static inline ProjectScenes CurrentScene = ProjectScenes::GDPR;
  // The last chance for everything in the present scene.
  static inline engine::Event<> BeforeSceneUnloaded;

  // The action runs once the scene is there; not when another one was asked for meanwhile.
  static void LoadScene(ProjectScenes scene, std::function<void()> onLoaded = {}) {
    CurrentScene = scene;
    BeforeSceneUnloaded.Raise();
    engine::World& world = engine::World::Get();
    const auto load = world.Load(engine::EnumName(scene));
    _latest = load;
    if (onLoaded)
      load->Done.Add(&world, [onLoaded, load = std::weak_ptr(load)](engine::Scene*) {
        if (load.lock() == _latest.lock()) onLoaded();
      });
  }

 private:
  static inline std::weak_ptr<engine::SceneOperation> _latest;
};

}  // namespace core
