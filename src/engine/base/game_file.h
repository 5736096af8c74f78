#pragma once
#include <stdexcept>
#include <string>

namespace engine {

// One of the files that come with the game is missing or damaged; the text names it. It ends the
// program: whoever guards against failures lets this one through.
struct BrokenGameFile : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Throws it where all files are needed; else the log says so.
void ReportBrokenGameFile(const std::string& what);

// So it is in the program that players start: half a game is none. Developers go on without.
inline bool AreAllGameFilesNeeded = false;

}  // namespace engine
