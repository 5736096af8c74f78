#pragma once

namespace ui::gallery {

// Teaches the driver to show windows by themselves, without the way that a player takes to them:
//
//   window RulesWindow                 opens one; its files are read anew each time
//   pictures all.png                   puts pictures of all side by side
//   pictures two.png WinWindow PauseWindow
void AddWindowCommands();

}  // namespace ui::gallery
