#pragma once
#include <algorithm>
#include <cctype>
#include <string>

#include "puzzle/contract/puzzle_types.h"

namespace puzzle {

// A difficulty as it is called in keys and file names: "expert".
inline std::string LowerCaseName(LevelDifficulty difficulty) {
  std::string name = engine::EnumName(difficulty);
  std::ranges::transform(name, name.begin(),
                         [](unsigned char letter) { return std::tolower(letter); });
  return name;
}

}  // namespace puzzle
