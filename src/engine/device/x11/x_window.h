#pragma once
#include <memory>
#include <span>

struct SDL_Rect;
struct SDL_Surface;
struct SDL_Window;

namespace engine {

// A window as the X server knows it. SDL waits for the server with each picture, which wakes the
// program a second time for every tick of a clock; here small changes go their way without.
class XWindow {
 public:
  // Null where the desktop has another kind of windows.
  static std::unique_ptr<XWindow> Of(SDL_Window* window);
  ~XWindow();

  // For screens without a window manager; where there is one, it decides.
  void MoveUnmanaged(const SDL_Rect& place) const;

  // Shows parts of the window's surface. False when that is left to SDL.
  bool Show(const SDL_Surface& surface, std::span<const SDL_Rect> areas);

 private:
  struct Handles;
  explicit XWindow(std::unique_ptr<Handles> handles);
  std::unique_ptr<Handles> _handles;
};

}  // namespace engine
