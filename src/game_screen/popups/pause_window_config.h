#pragma once
#include "engine/scene/template.h"
#include "puzzle/contract/puzzle_types.h"

namespace game_screen {

// Something worth knowing that a paused player finds, each time the next one.
struct PauseWindowContentModel {
  engine::TemplateRef Picture;
  std::string HeaderText, DescriptionText;    // keys
  std::vector<puzzle::GameMode> OtherBoards;  // on which it holds, though they have no cages
  using Described =
      engine::Fields<&PauseWindowContentModel::Picture, &PauseWindowContentModel::HeaderText,
                     &PauseWindowContentModel::DescriptionText,
                     &PauseWindowContentModel::OtherBoards>;
};

struct PauseWindowConfig {
  std::vector<PauseWindowContentModel> ContentModels;
  using Described = engine::Fields<&PauseWindowConfig::ContentModels>;
};

}  // namespace game_screen
