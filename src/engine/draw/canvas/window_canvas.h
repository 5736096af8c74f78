#pragma once
#include <memory>

struct SDL_Window;

namespace engine {

class Painter;

// Shows pictures in a window: by the graphics card where there is one that can do it, else drawn in
// memory.
class WindowCanvas {
 public:
  explicit WindowCanvas(SDL_Window* window);
  ~WindowCanvas();

  // Waits for the screen, so that pictures are shown at its pace.
  void Show(const Painter& painter);

 private:
  struct Card;
  void ShowFromMemory(const Painter& painter);

  SDL_Window* _window;
  std::unique_ptr<Card> _card;
};

}  // namespace engine
