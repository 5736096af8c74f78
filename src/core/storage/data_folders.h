#pragma once
#include <filesystem>

namespace core {

// The folders for the game's own files; each is made when something is first written there.
std::filesystem::path SaveDirectory();     // what the player did
std::filesystem::path OpsSaveDirectory();  // what the player did in events
std::filesystem::path GameResources();     // downloaded content
std::filesystem::path OpsResources();      // downloaded content of events

}  // namespace core
