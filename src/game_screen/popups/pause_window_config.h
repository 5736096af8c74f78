#pragma once
#include "engine/scene/template.h"

namespace game_screen {

// Something worth knowing that a paused player finds, each time the next one.
struct PauseWindowContentModel {
  engine::TemplateRef Picture;
  std::string HeaderText, DescriptionText;  // keys
  using Described =
      engine::Fields<&PauseWindowContentModel::Picture, &PauseWindowContentModel::HeaderText,
                     &PauseWindowContentModel::DescriptionText>;
};

struct PauseWindowConfig {
  std::vector<PauseWindowContentModel> ContentModels;
  using Described = engine::Fields<&PauseWindowConfig::ContentModels>;
};

}  // namespace game_screen
