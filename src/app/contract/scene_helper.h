#pragma once
#include "engine/base/type_info.h"
#include "engine/device/folders.h"
#include "engine/scene/world.h"

namespace app {

// The scenes that take each other's place. A level's board comes on top of Game.
enum class ProjectScenes { GDPR, Bootstrap, Menu, Game = 7 };

// Changes between them. Draw the curtain first: SceneHelper::LoadScene(ProjectScenes::Game).
struct SceneHelper {
  // The last chance for everything in the present scene.
  static inline engine::Event<> BeforeSceneUnloaded;

  // Whether the game has it.
  static bool Exists(ProjectScenes scene) {
    std::error_code error;
    const std::string file = engine::EnumName(scene) + ".xml";
    return std::filesystem::exists(engine::Folders::Get().Assets / "scenes" / file, error);
  }

  static void LoadScene(ProjectScenes scene) {
    BeforeSceneUnloaded.Raise();
    engine::World::Get().Load(engine::EnumName(scene));
  }
};

}  // namespace app
