#include "engine/draw/renderer.h"

#include <SDL_image.h>

#include <algorithm>

#include "engine/base/log.h"
#include "engine/draw/canvas/atlas.h"
#include "engine/draw/canvas/software_canvas.h"
#include "engine/draw/canvas/window_canvas.h"
#include "engine/draw/painter.h"
#include "engine/scene/world.h"

namespace engine {

// Goes through a tree and lets its components draw.
class Renderer::Walk {
 public:
  // `toPixels` leads from the world's canvas units to the picture. In a still one nothing moves.
  Walk(Painter& painter, const Matrix& toPixels, bool isStill = false)
      : _painter(painter), _toPixels(toPixels), _isStill(isStill) {}

  // Whether something was drawn between the pixels since it was moving.
  bool HasMotion() const { return _hasMotion; }

  void Draw(const Node& node, Motion outer = {}) {
    const Motion motion = _isStill ? Motion{} : outer | node.Moves();
    // Step 1: what stands around it. A node may be seen by itself while the world is without it, so
    // its own switches count and not those above.
    const Painter::Depths before = _painter.Present();
    const auto& components = node.Components();
    std::size_t begun = 0;
    bool isSeen = true;
    for (; begun < components.size() && isSeen; ++begun) {
      Component& component = *components[begun];
      if (!component.Has(CostlyCallbacks::DrawAround) || !IsOn(component)) continue;
      _painter.SetTransform(_toPixels * node.ToWorld());
      _painter.SetMotion(motion);
      isSeen &= Guard("OnDrawBegin", [&] { isSeen = component.OnDrawBegin(_painter); });
    }
    if (!isSeen) --begun;  // the one that said no, or failed, wants no end

    // Step 2: the node itself, then its children.
    if (isSeen) {
      const Painter::Depths inside = _painter.Present();
      for (const auto& component : components) {
        if (!component->Has(CostlyCallbacks::Draw) || !IsOn(*component)) continue;
        _painter.SetTransform(_toPixels * node.ToWorld());
        _painter.SetMotion(motion);
        _hasMotion |= bool(motion);
        if (!Guard("OnDraw", [&] { component->OnDraw(_painter); })) _painter.Restore(inside);
      }
      for (const Node* child : node.Children())
        if (child->IsActiveSelf()) Draw(*child, motion);
    }

    // Step 3: the ends, innermost first.
    while (begun-- > 0) {
      Component& component = *components[begun];
      if (component.Has(CostlyCallbacks::DrawAround) && IsOn(component))
        Guard("OnDrawEnd", [&] { component.OnDrawEnd(_painter); });
    }
    _painter.Restore(before);
  }

 private:
  static bool IsOn(const Component& component) {
    return component.IsEnabled() && !component.IsGone();
  }

  Painter& _painter;
  const Matrix _toPixels;
  const bool _isStill;
  bool _hasMotion = false;
};

namespace {

Image8 ToImage(const Bitmap& bitmap) {
  Image8 image{bitmap.Width, bitmap.Height, {}};
  image.Rgba.resize(bitmap.Pixels.size() * sizeof(Pixel));
  std::uint8_t* byte = image.Rgba.data();
  for (const Pixel& pixel : bitmap.Pixels) {
    const Pixel plain = pixel.ToPlain();
    *byte++ = plain.R, *byte++ = plain.G, *byte++ = plain.B, *byte++ = plain.A;
  }
  return image;
}

}  // namespace

Renderer::Renderer(SDL_Window* window)
    : _painter(std::make_unique<Painter>()),
      _canvas(window ? std::make_unique<WindowCanvas>(window) : nullptr) {
  _painter->IsHasty = window != nullptr;
}
Renderer::~Renderer() = default;

void Renderer::Prepare() {
  World& world = World::Get();
  _pixels = world.ScreenPixels();
  _painter->GetAtlas()->BeginPicture();
  _painter->Begin(_pixels, world.PixelsPerUnit());
  Walk walk(*_painter, _painter->Transform());
  for (const auto& scene : world.Scenes()) walk.Draw(scene->Root());
  walk.Draw(world.Persistent().Root());
  _painter->Finish();
  // What moves will be drawn on whole pixels when it rests, what was left out when it is ready.
  if (walk.HasMotion() || _painter->IsUnfinished()) world.Redraw();
  _last = {int(_painter->Batches().size()), int(_painter->Indices().size() / 6),
           _painter->GetAtlas()->PageCount(), 0};
}

void Renderer::Present() {
  if (_canvas) _last.PaintedPixels = _canvas->Show(*_painter);
}

Image8 Renderer::Read() {
  Bitmap picture(int(_pixels.X), int(_pixels.Y));
  std::ranges::fill(picture.Pixels, Pixel{0, 0, 0, 255});
  DrawInMemory(*_painter, picture);
  return ToImage(picture);
}

Image8 Renderer::Draw(Node& node, int width, int height) {
  return ToImage(DrawPixels(node, width, height));
}

Bitmap Renderer::DrawPixels(Node& node, int width, int height) {
  const Rect rect = node.LocalRect();
  if (width <= 0 || height <= 0 || rect.Width <= 0 || rect.Height <= 0) return {};
  Painter painter(_painter->GetAtlas());
  painter.Begin({float(width), float(height)}, 1);
  const Matrix fill = Matrix::Scale({float(width) / rect.Width, float(height) / rect.Height}) *
                      Matrix::Move(-rect.Min());
  Walk(painter, painter.Transform() * fill * node.ToWorld().Inverse(), true).Draw(node);
  painter.Finish();
  Bitmap picture(width, height);
  DrawInMemory(painter, picture);
  return picture;
}

bool WritePng(const Image8& image, const std::string& path) {
  SDL_Surface* surface =
      SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint8_t*>(image.Rgba.data()), image.Width,
                                         image.Height, 32, image.Width * 4, SDL_PIXELFORMAT_RGBA32);
  const bool isWritten = surface && IMG_SavePNG(surface, path.c_str()) == 0;
  if (!isWritten) LogError("can't write " + path + ": " + SDL_GetError());
  SDL_FreeSurface(surface);
  return isWritten;
}

}  // namespace engine
