#include "puzzle/session/mode_level_controllers.h"

#include "core/container/project_context.h"
#include "puzzle/model/kakuro_board_model.h"
#include "puzzle/session/autocomplete_manager.h"

namespace puzzle {

void KakuroLevelController::InitializeInternal() { (void)dynamic_cast<KakuroBoardModel&>(Model()); }

void ClassicLevelController::InitializeInternal() {
  // For a new level there is nothing, or what an earlier edition has saved of another one.
  auto saved = Kind().Load(Model().Config(), SaveManager());
  if (saved && saved->Level->LevelId != Model().Config().LevelId) saved.reset();
  if (auto* player = dynamic_cast<board::IAutocompletePlayer*>(&BoardController()))
    core::Service<AutocompleteManager>().Initialize(dynamic_cast<ClassicBoardModel&>(Model()),
                                                    *player, saved.has_value(),
                                                    saved ? saved->Version : "");
}

}  // namespace puzzle
