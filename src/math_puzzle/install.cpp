/*
 * Binds the puzzle's progress and then its controller, which is made from that progress.
 */
#include "math_puzzle/install.h"

#include "core/container/project_context.h"
#include "engine/base/files.h"
#include "engine/device/folders.h"
#include "math_puzzle/window/math_puzzle_controller.h"

namespace math_puzzle {

void Install(core::ProjectContext& game) {
  const auto levels = engine::Folders::Get().Assets / "math_puzzle/levels.txt";
  // A level file that can't be read becomes empty text, which MathPuzzleProgress reports as
  // broken.
  auto& progress = game.Bind<MathPuzzleProgress>(std::make_unique<MathPuzzleProgress>(
      core::Service<core::IDataProvider>(), engine::ReadText(levels).value_or("")));
  game.Bind<IMathPuzzleController>(std::make_unique<MathPuzzleController>(progress));
}

}  // namespace math_puzzle
