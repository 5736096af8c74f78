#pragma once
#include <functional>

#include "engine/base/math.h"

namespace engine {
class Painter;
}
namespace puzzle {
struct LevelConfig;
}

namespace board {

// Draws into a cell of any size, as opaque as the last value says.
using CellMark = std::function<void(engine::Painter&, const engine::Rect&, float)>;

// What a mode has in a cell besides its digit, if anything: for a solved board, which has no cells
// of that mode any more, but still looks as if.
CellMark MarkOf(const puzzle::LevelConfig& level, int index);

}  // namespace board
