#include "puzzle/session/mode_level_controllers.h"

#include "core/container/project_context.h"
#include "puzzle/model/kakuro_board_model.h"
#include "puzzle/session/autocomplete_manager.h"

namespace puzzle {

void KakuroLevelController::InitializeInternal() { (void)dynamic_cast<KakuroBoardModel&>(Model()); }

void ClassicLevelController::OnCreate() {
  LevelControllerBase::OnCreate();
  _autocompleteManager = core::ProjectContext::GetInstance<AutocompleteManager>();
}

void ClassicLevelController::InitializeInternal() {
  // Whoever has made room for a new level has cleared what was saved: what there is, is this one.
  const auto saved = Kind().Load(Model().Config(), SaveManager());
  if (auto* player = dynamic_cast<board::IAutocompletePlayer*>(&BoardController()))
    _autocompleteManager->Initialize(dynamic_cast<ClassicBoardModel&>(Model()), *player,
                                     saved.has_value(), saved ? saved->Version : "");
}

}  // namespace puzzle
