#pragma once
#include <string>

#include "core/util/text_extensions.h"
#include "puzzle/contract/puzzle_types.h"

namespace puzzle {

// A difficulty as it is called in keys and file names: "expert".
inline std::string LowerCaseName(LevelDifficulty difficulty) {
  return core::ToLower(engine::EnumName(difficulty));
}

}  // namespace puzzle
