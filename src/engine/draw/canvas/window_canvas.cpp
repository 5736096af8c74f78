#include "engine/draw/canvas/window_canvas.h"

#include <SDL.h>

#include <filesystem>
#include <map>
#include <utility>

#include "engine/base/log.h"
#include "engine/device/x11/x_window.h"
#include "engine/draw/canvas/atlas.h"
#include "engine/draw/canvas/picture_changes.h"
#include "engine/draw/canvas/software_canvas.h"
#include "engine/draw/painter.h"

namespace engine {

// The graphics card's side: a texture for each page.
struct WindowCanvas::Card {
  SDL_Renderer* Renderer = nullptr;
  struct Texture {
    SDL_Texture* Handle = nullptr;
    int Width = 0, Height = 0;
    long LastUse = 0;
  };
  std::map<int, Texture> Textures;  // by the page's id
  std::vector<float> Places;        // of the vertices in their textures, from 0 to 1
  long Picture = 0;

  ~Card() {
    for (auto& [id, texture] : Textures) SDL_DestroyTexture(texture.Handle);
    if (Renderer) SDL_DestroyRenderer(Renderer);
  }

  // Colours come multiplied with their opacity already.
  static SDL_BlendMode Blending() {
    return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
                                      SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                      SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
  }

  SDL_Texture* MakeTexture(int width, int height) const {
    SDL_Texture* texture = SDL_CreateTexture(Renderer, SDL_PIXELFORMAT_RGBA32,
                                             SDL_TEXTUREACCESS_STATIC, width, height);
    if (!texture) return nullptr;
    SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
    if (SDL_SetTextureBlendMode(texture, Blending()) == 0) return texture;
    SDL_DestroyTexture(texture);
    return nullptr;
  }

  // Without a card, libraries that pretend to be one take long to start and much memory; our own
  // drawing does not.
  static bool IsThere() {
    std::error_code error;
    for (const auto& device : std::filesystem::directory_iterator("/dev/dri", error))
      if (device.path().filename().string().starts_with("render")) return true;
    return false;
  }

  static std::unique_ptr<Card> Open(SDL_Window* window) {
    if (!IsThere()) return nullptr;
    auto card = std::make_unique<Card>();
    card->Renderer =
        SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC);
    SDL_RendererInfo info{};
    if (!card->Renderer || SDL_GetRendererInfo(card->Renderer, &info) != 0) return nullptr;
    const bool isLargeEnough =
        info.max_texture_width == 0 || info.max_texture_width >= Atlas::LargestPage;
    SDL_Texture* trial = isLargeEnough ? card->MakeTexture(8, 8) : nullptr;
    if (!trial) return nullptr;
    SDL_DestroyTexture(trial);
    return card;
  }

  // The texture of a page, brought up to date.
  SDL_Texture* TextureOf(AtlasPage& page) {
    const Bitmap& image = page.Image;
    Texture& texture = Textures[page.Id];
    texture.LastUse = Picture;
    if (texture.Width != image.Width || texture.Height != image.Height) {
      if (texture.Handle) SDL_DestroyTexture(texture.Handle);
      texture.Handle = MakeTexture(image.Width, image.Height);
      texture.Width = image.Width, texture.Height = image.Height;
      page.Changed = {{0, 0, image.Width, image.Height}};
    }
    for (const PixelArea& area : page.Changed) {
      const SDL_Rect rect{area.X, area.Y, area.Width, area.Height};
      SDL_UpdateTexture(texture.Handle, &rect, &image.At(area.X, area.Y),
                        image.Width * int(sizeof(Pixel)));
    }
    page.Changed.clear();
    return texture.Handle;
  }

  void Draw(const Painter& painter, const DrawBatch& batch) {
    const auto vertices = painter.Vertices();
    SDL_RenderGeometryRaw(Renderer, TextureOf(*batch.Page), &vertices[0].Place.X, sizeof(Vertex),
                          reinterpret_cast<const SDL_Color*>(&vertices[0].Color), sizeof(Vertex),
                          Places.data(), 2 * sizeof(float), int(vertices.size()),
                          &painter.Indices()[batch.FirstIndex], batch.IndexCount, sizeof(int));
  }

  int Show(const Painter& painter) {
    ++Picture;
    SDL_SetRenderDrawColor(Renderer, 0, 0, 0, 255);
    SDL_RenderClear(Renderer);
    Places.resize(painter.Vertices().size() * 2);
    for (const DrawBatch& batch : painter.Batches()) {
      // A vertex is used by one page only.
      const auto width = float(batch.Page->Image.Width), height = float(batch.Page->Image.Height);
      for (int i = batch.FirstIndex; i < batch.FirstIndex + batch.IndexCount; ++i) {
        const auto index = std::size_t(painter.Indices()[i]);
        Places[index * 2] = painter.Vertices()[index].Texture.X / width;
        Places[index * 2 + 1] = painter.Vertices()[index].Texture.Y / height;
      }
      Draw(painter, batch);
    }
    SDL_RenderPresent(Renderer);
    DropOldTextures();
    int width = 0, height = 0;
    SDL_GetRendererOutputSize(Renderer, &width, &height);
    return width * height;
  }

  void DropOldTextures() {
    std::erase_if(Textures, [this](const auto& entry) {
      constexpr long Patience = 10;  // pictures
      if (Picture - entry.second.LastUse < Patience) return false;
      SDL_DestroyTexture(entry.second.Handle);
      return true;
    });
  }
};

// What is shown where there is none: a picture in memory, and in it only what changes is painted.
class WindowCanvas::Memory {
 public:
  explicit Memory(SDL_Window* window) : _window(window) {
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    SDL_AddEventWatch(&Memory::Notice, this);
  }
  ~Memory() { SDL_DelEventWatch(&Memory::Notice, this); }

  int Show(const Painter& painter) {
    SDL_Surface* screen = SDL_GetWindowSurface(_window);
    if (!screen) return 0;
    if (screen->w != _picture.Width || screen->h != _picture.Height) {
      _picture = Bitmap(screen->w, screen->h);
      _changes = {};
    }
    std::vector<PixelArea> changed = _changes.Since(painter, _picture);
    int painted = 0;
    for (const PixelArea& area : changed) {
      painted += area.Width * area.Height;
      for (int y = area.Y; y < area.Bottom(); ++y)
        std::fill_n(&_picture.At(area.X, y), area.Width, Pixel{0, 0, 0, 255});
    }
    DrawInMemory(painter, _picture, changed);
    if (std::exchange(_isWindowBare, false)) changed = {_picture.Whole()};
    Copy(changed, *screen);
    return painted;
  }

 private:
  // The window loses what it shows when it is uncovered or gets another size.
  static int Notice(void* self, SDL_Event* event) {
    auto& memory = *static_cast<Memory*>(self);
    const SDL_WindowEvent& notice = event->window;
    if (event->type == SDL_WINDOWEVENT && notice.windowID == SDL_GetWindowID(memory._window))
      if (notice.event == SDL_WINDOWEVENT_EXPOSED || notice.event == SDL_WINDOWEVENT_SIZE_CHANGED)
        memory._isWindowBare = true;
    return 0;
  }

  void Copy(const std::vector<PixelArea>& areas, SDL_Surface& screen) const {
    if (areas.empty()) return;
    std::vector<SDL_Rect> rects;
    for (const PixelArea& area : areas) {
      rects.push_back({area.X, area.Y, area.Width, area.Height});
      auto* to = static_cast<std::uint8_t*>(screen.pixels) + area.Y * screen.pitch +
                 area.X * screen.format->BytesPerPixel;
      SDL_ConvertPixels(area.Width, area.Height, SDL_PIXELFORMAT_RGBA32,
                        &_picture.At(area.X, area.Y), _picture.Width * int(sizeof(Pixel)),
                        screen.format->format, to, screen.pitch);
    }
    if (!_xWindow || !_xWindow->Show(screen, rects))
      SDL_UpdateWindowSurfaceRects(_window, rects.data(), int(rects.size()));
  }

  SDL_Window* _window;
  const std::unique_ptr<XWindow> _xWindow = XWindow::Of(_window);
  Bitmap _picture;
  PictureChanges _changes;
  bool _isWindowBare = true;
};

WindowCanvas::WindowCanvas(SDL_Window* window) : _card(Card::Open(window)) {
  if (_card) return;
  _memory = std::make_unique<Memory>(window);
  LogInfo("no graphics card to draw with; pictures are drawn in memory");
}
WindowCanvas::~WindowCanvas() = default;

int WindowCanvas::Show(const Painter& painter) {
  return _card ? _card->Show(painter) : _memory->Show(painter);
}

}  // namespace engine
