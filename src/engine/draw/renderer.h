#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/math.h"

struct SDL_Window;

namespace engine {

class Node;
class Painter;
class WindowCanvas;
struct Bitmap;

// A finished picture in plain colours, four bytes a pixel, rows from the top.
struct Image8 {
  int Width = 0;
  int Height = 0;
  std::vector<std::uint8_t> Rgba;
};

// Turns trees of nodes into pictures, in a window or in memory.
class Renderer {
 public:
  // Draws into a window, or into memory without one.
  explicit Renderer(SDL_Window* window = nullptr);
  ~Renderer();

  // Prepares the whole world: walks the nodes, collects their triangles. No drawing yet.
  void Prepare();
  // Draws what was prepared and shows it in the window.
  void Present();
  // What was prepared, as a picture.
  Image8 Read();

  // One node and all below it by itself, filling the picture; also a node that is not active in the
  // world. The picture stays as it is when the node changes.
  Image8 Draw(Node& node, int width, int height);
  Bitmap DrawPixels(Node& node, int width, int height);  // the same, to be drawn again

  struct Statistics {
    int DrawCalls = 0;
    int Quads = 0;
    int AtlasPages = 0;
    int PaintedPixels = 0;  // in the window, by Present
  };
  const Statistics& Last() const { return _last; }

  // For tests: prepares a picture in both ways, with what can be taken over from the one before and
  // without. Returns a node that has changed and did not say so; null when both are the same.
  const Node* FindOutdated();

 private:
  class Walk;
  struct Part;
  std::unique_ptr<Painter> _painter;
  std::vector<Part> _parts;  // of the picture that was prepared, which has this number
  long _picture = 0;
  std::unique_ptr<WindowCanvas> _canvas;
  Vec2 _pixels;
  Statistics _last;
};

// False, and a line in the log, when it can't be written.
bool WritePng(const Image8& image, const std::string& path);

}  // namespace engine
