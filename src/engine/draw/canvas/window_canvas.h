#pragma once
#include <memory>

struct SDL_Window;

namespace engine {

class Painter;

// Shows pictures in a window: by the graphics card where there is one that can do it. Without one
// they are drawn in memory, and only where they differ from what the window shows.
class WindowCanvas {
 public:
  explicit WindowCanvas(SDL_Window* window);
  ~WindowCanvas();

  // Waits for the screen, so that pictures are shown at its pace. Returns how many pixels had to be
  // painted.
  int Show(const Painter& painter);

 private:
  struct Card;
  class Memory;
  std::unique_ptr<Card> _card;
  std::unique_ptr<Memory> _memory;  // where there is no card
};

}  // namespace engine
