/*
 * Makes the name of a key from its symbol, or from its place on the keyboard where the symbol
 * would not do, and puts the held Ctrl and Shift in front.
 */
#include "engine/app/key_name.h"

#include <SDL.h>

namespace engine {

std::string KeyName(const SDL_Keysym& key) {
  if (key.mod & (KMOD_ALT | KMOD_GUI)) return {};
  if (key.scancode == SDL_SCANCODE_KP_ENTER) return "Return";
  // SDL numbers this row from 1 to 9 with 0 behind them, so 0 is the upper end. The place decides
  // here, because a French keyboard gives a quotation mark for the 3.
  const bool isDigit = key.scancode >= SDL_SCANCODE_1 && key.scancode <= SDL_SCANCODE_0;
  // Keys without a character, such as the arrows, carry the mask bit and keep their own name. The
  // Cyrillic 0x442 has neither property and is named by its place, "N".
  const bool isLabelled = key.sym < 128 || (key.sym & SDLK_SCANCODE_MASK);
  std::string name =
      isLabelled && !isDigit ? SDL_GetKeyName(key.sym) : SDL_GetScancodeName(key.scancode);
  if (name.empty() || !(key.mod & KMOD_CTRL)) return name;
  return (key.mod & KMOD_SHIFT ? "Ctrl+Shift+" : "Ctrl+") + name;
}

}  // namespace engine
