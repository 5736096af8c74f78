// level_packs FROM TO: packs the levels of a folder for the game.
#include <iostream>

#include "packing.h"

int main(int count, char** arguments) {
  if (count != 3) {
    std::cerr << "level_packs FROM TO\n";
    return 2;
  }
  try {
    level_packs::PackAll(arguments[1], arguments[2]);
  } catch (const std::exception& error) {
    std::cerr << "level_packs: " << error.what() << "\n";
    return 1;
  }
  return 0;
}
