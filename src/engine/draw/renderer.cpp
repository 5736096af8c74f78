#include "engine/draw/renderer.h"

#include <SDL_image.h>

#include <algorithm>
#include <span>
#include <utility>

#include "engine/base/log.h"
#include "engine/draw/canvas/atlas.h"
#include "engine/draw/canvas/software_canvas.h"
#include "engine/draw/canvas/window_canvas.h"
#include "engine/draw/painter.h"
#include "engine/scene/world.h"

namespace engine {

// What a node and all below it have drawn. The parts of those below follow its own.
struct Renderer::Part {
  const Node* Of;
  int Count = 1;              // of parts, with those below
  Painter::Stretch Own, All;  // what the node draws itself; with those below
};

// Goes through a tree and lets its components draw. Where nothing has changed since the picture
// before, it takes over what that one has.
class Renderer::Walk {
 public:
  // `toPixels` leads from the world's canvas units to the picture. In a still one nothing moves.
  Walk(Painter& painter, const Matrix& toPixels, bool isStill = false)
      : _painter(painter), _toPixels(toPixels), _isStill(isStill) {}

  void StartFrom(std::vector<Part> before, long picture) {
    _before = std::move(before);
    _beforePicture = picture;
    _siblings = _before;
    Parts.reserve(_before.size() + 100);
  }
  void Draw(Node& node) { Draw(node, {}, _siblings); }

  std::vector<Part> Parts;
  // They will look different in the next picture, though nothing may change: moving things are
  // drawn on whole pixels when they rest, what was left out when it is ready.
  std::vector<Node*> Unsettled;

 private:
  using Siblings = std::span<const Part>;  // those in the picture before that are still to come

  void Draw(Node& node, Motion outer, Siblings& siblings) {
    const Part* before = node.HasChangedSince(_beforePicture) ? nullptr : Take(node, siblings);
    if (before && !node.HasChangedBelowSince(_beforePicture) && Repeat(*before)) return;
    const Motion motion = _isStill || node.IsSnapped() ? Motion{} : outer | node.Moves();
    const std::size_t part = Parts.size();
    Parts.push_back({&node});
    const Painter::Moment begin = _painter.Now();

    // Step 1: what stands around it. A node may be seen by itself while the world is without it, so
    // its own switches count and not those above.
    const Painter::Depths outside = _painter.Present();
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
      const Painter::Moment ownBegin = _painter.Now();
      if (!before || !_painter.Repeat(before->Own)) DrawOwn(node, motion);
      Parts[part].Own = _painter.Since(ownBegin);
      Siblings below;
      if (before) below = {before + 1, std::size_t(before->Count - 1)};
      for (Node* child : node.Children())
        if (child->IsActiveSelf()) Draw(*child, motion, below);
    }

    // Step 3: the ends, innermost first.
    while (begun-- > 0) {
      Component& component = *components[begun];
      if (component.Has(CostlyCallbacks::DrawAround) && IsOn(component))
        Guard("OnDrawEnd", [&] { component.OnDrawEnd(_painter); });
    }
    _painter.Restore(outside);
    Parts[part].All = _painter.Since(begin);
    Parts[part].Count = int(Parts.size() - part);
  }

  void DrawOwn(Node& node, Motion motion) {
    const Painter::Depths inside = _painter.Present();
    const int unfinished = _painter.UnfinishedCount();
    bool isAny = false;
    for (const auto& component : node.Components()) {
      if (!component->Has(CostlyCallbacks::Draw) || !IsOn(*component)) continue;
      _painter.SetTransform(_toPixels * node.ToWorld());
      _painter.SetMotion(motion);
      isAny = true;
      if (!Guard("OnDraw", [&] { component->OnDraw(_painter); })) _painter.Restore(inside);
    }
    if (_painter.UnfinishedCount() > unfinished || (isAny && motion)) Unsettled.push_back(&node);
  }

  // The part of a node in the picture before, null when it had none.
  static const Part* Take(const Node& node, Siblings& siblings) {
    for (Siblings rest = siblings; !rest.empty();) {
      const Part& part = rest.front();
      rest = rest.subspan(part.Count);
      if (part.Of != &node) continue;
      siblings = rest;
      return &part;
    }
    return nullptr;
  }

  bool Repeat(const Part& before) {
    const DrawnPlace moved = _painter.Now().Place - before.All.Begin;
    if (!_painter.Repeat(before.All)) return false;
    const std::size_t first = Parts.size();
    Parts.insert(Parts.end(), &before, &before + before.Count);
    if (moved == DrawnPlace{}) return true;
    for (Part& part : std::span(Parts).subspan(first))
      for (Painter::Stretch* stretch : {&part.Own, &part.All}) {
        stretch->Begin = stretch->Begin + moved;
        stretch->End = stretch->End + moved;
      }
    return true;
  }

  static bool IsOn(const Component& component) {
    return component.IsEnabled() && !component.IsGone();
  }

  Painter& _painter;
  const Matrix _toPixels;
  const bool _isStill;
  std::vector<Part> _before;
  long _beforePicture = 0;
  Siblings _siblings;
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
  const long picture = World::BeginPicture();
  _pixels = world.ScreenPixels();
  _painter->GetAtlas()->BeginPicture();
  _painter->Begin(_pixels, world.PixelsPerUnit());
  Walk walk(*_painter, _painter->Transform());
  walk.StartFrom(std::move(_parts), std::exchange(_picture, picture));
  for (const auto& scene : world.Scenes()) walk.Draw(scene->Root());
  walk.Draw(world.Persistent().Root());
  _painter->Finish();
  _painter->GetAtlas()->EndPicture();
  _parts = std::move(walk.Parts);
  for (Node* node : walk.Unsettled) node->Redraw();
  _last = {int(_painter->Batches().size()), int(_painter->Indices().size() / 6),
           _painter->GetAtlas()->PageCount(), 0};
}

const Node* Renderer::FindOutdated() {
  Prepare();
  const auto copy = [](const auto& all) { return std::vector(all.begin(), all.end()); };
  const std::vector<Vertex> drawn = copy(_painter->Vertices());
  const std::vector<int> order = copy(_painter->Indices());
  const std::vector<Part> parts = std::exchange(_parts, {});
  Prepare();
  const auto own = [](const Part& part, std::span<const Vertex> all) {
    return all.subspan(part.Own.Begin.Vertex, part.Own.End.Vertex - part.Own.Begin.Vertex);
  };
  for (std::size_t i = 0; i < _parts.size(); ++i)
    if (i >= parts.size() || parts[i].Of != _parts[i].Of ||
        !std::ranges::equal(own(parts[i], drawn), own(_parts[i], _painter->Vertices())))
      return _parts[i].Of;
  return std::ranges::equal(order, _painter->Indices()) ? nullptr : _parts[0].Of;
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
