#pragma once

namespace core {
class ProjectContext;
}

namespace math_puzzle {

// Makes the math puzzle, and binds what leads to it.
void Install(core::ProjectContext& game);

}  // namespace math_puzzle
