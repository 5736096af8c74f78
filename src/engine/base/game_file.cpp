#include "engine/base/game_file.h"

#include <utility>

#include "engine/base/log.h"

namespace engine {

void ReportBrokenGameFile(const std::string& what) {
  // Once is enough: the program ends, and may still ask for others meanwhile.
  if (std::exchange(AreAllGameFilesNeeded, false))
    throw BrokenGameFile("One of the game's files is missing or damaged:\n" + what +
                         "\nInstalling the game again brings it back.");
  LogError(what);
}

}  // namespace engine
