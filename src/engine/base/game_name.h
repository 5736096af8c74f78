#pragma once
#include <string>

// What the game is called: all that the engine knows of it.
namespace engine {

inline const std::string GameName = "Cage Grid";
// Of its folders: the player's data, what can be made again, and the files of an installed game.
inline const std::string GameFolder = "cagegrid";
// Of its desktop entry, see cmake/install.cmake. By this the desktop knows whose window it is.
inline const std::string DesktopName = "com.orvane.cagegrid";

}  // namespace engine
