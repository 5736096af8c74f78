#pragma once
#include "core/container/project_context.h"
#include "puzzle/session/cross_scene_data.h"
#include "puzzle/session/level_provider.h"

namespace menus {

// Deals an ordinary level that the next scene opens, whatever kind was played before.
inline void PrepareNewLevel(puzzle::GameMode mode, puzzle::LevelDifficulty difficulty,
                            std::string from) {
  using core::Service;
  auto& next = Service<puzzle::CrossSceneData>();
  next.Data = nullptr;
  next.SetLevelMetaInfo(std::make_shared<puzzle::DefaultLevelMetaInfo>());
  next.Config = Service<puzzle::LevelProviders>().Default.GetLevelData(mode, difficulty,
                                                                       puzzle::GameType::Default);
  next.From = std::move(from);
}

}  // namespace menus
