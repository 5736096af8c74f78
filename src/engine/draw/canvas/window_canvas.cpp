#include "engine/draw/canvas/window_canvas.h"

#include <SDL.h>
#include <SDL_opengl.h>
#include <malloc.h>

#include <filesystem>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

#include "engine/base/game_name.h"
#include "engine/base/log.h"
#include "engine/device/x11/x_window.h"
#include "engine/draw/canvas/atlas.h"
#include "engine/draw/canvas/picture_changes.h"
#include "engine/draw/canvas/software_canvas.h"
#include "engine/draw/painter.h"

namespace engine {
namespace {

// X11 shows pictures from memory. Elsewhere OpenGL must, whoever does its work.
bool IsOpenGlNeeded() {
  const std::string_view desktop = SDL_GetCurrentVideoDriver();
  return desktop == "wayland" || desktop == "KMSDRM";
}

}  // namespace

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
    if (!IsThere() && !IsOpenGlNeeded()) return nullptr;
    auto card = std::make_unique<Card>();
    card->Renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED);
    SDL_RendererInfo info{};
    if (!card->Renderer || SDL_GetRendererInfo(card->Renderer, &info) != 0) return nullptr;
    const bool isLargeEnough =
        info.max_texture_width == 0 || info.max_texture_width >= Atlas::LargestPage;
    SDL_Texture* trial = isLargeEnough ? card->MakeTexture(8, 8) : nullptr;
    if (!trial) return nullptr;
    SDL_DestroyTexture(trial);
    return card;
  }

  // Also where there is a card, as in a virtual machine, the processor may do its work.
  static bool IsProcessor() {
    const auto tell =
        reinterpret_cast<decltype(&glGetString)>(SDL_GL_GetProcAddress("glGetString"));
    const GLubyte* const name = tell ? tell(GL_RENDERER) : nullptr;
    if (!name) return false;
    const std::string_view painter = reinterpret_cast<const char*>(name);
    return painter.find("llvmpipe") != painter.npos || painter.find("softpipe") != painter.npos;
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
    // The screen sets the pace from the second one on: on Wayland the first would wait in vain.
    if (++Picture == 2) SDL_RenderSetVSync(Renderer, 1);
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

  // Shows a picture that was drawn in memory.
  void Show(AtlasPage& picture) {
    SDL_RenderCopy(Renderer, TextureOf(picture), nullptr, nullptr);
    SDL_RenderPresent(Renderer);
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
  // `openGl` shows the picture, where it is needed for that.
  Memory(SDL_Window* window, std::unique_ptr<Card> openGl)
      : _window(window), _openGl(std::move(openGl)) {
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    SDL_AddEventWatch(&Memory::Notice, this);
  }
  ~Memory() { SDL_DelEventWatch(&Memory::Notice, this); }

  int Show(const Painter& painter) {
    SDL_Surface* const screen = _openGl ? nullptr : SDL_GetWindowSurface(_window);
    int width = 0, height = 0;
    if (screen) {
      width = screen->w, height = screen->h;
    } else if (_openGl) {
      SDL_GetWindowSizeInPixels(_window, &width, &height);
    } else {
      if (_picture.Width > 0) return 0;  // the next one may be seen again
      throw std::runtime_error(GameName + " can't draw in its window: " + SDL_GetError());
    }
    if (width != _picture.Width || height != _picture.Height) {
      _picture = Bitmap(width, height);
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
    if (changed.empty()) return painted;
    if (screen) {
      Copy(changed, *screen);
    } else {
      _page.Changed = std::move(changed);
      _openGl->Show(_page);
    }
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
  const std::unique_ptr<Card> _openGl;
  const std::unique_ptr<XWindow> _xWindow = XWindow::Of(_window);
  AtlasPage _page;  // OpenGL has textures for pages
  Bitmap& _picture = _page.Image;
  PictureChanges _changes;
  bool _isWindowBare = true;
};

WindowCanvas::WindowCanvas(SDL_Window* window) : _card(Card::Open(window)) {
  if (_card && !Card::IsProcessor()) return;
  if (_card && !IsOpenGlNeeded()) {
    _card.reset();
    malloc_trim(0);  // OpenGL leaves much behind
  }
  _memory = std::make_unique<Memory>(window, std::move(_card));
  LogInfo("no graphics card to draw with; pictures are drawn in memory");
}
WindowCanvas::~WindowCanvas() = default;

int WindowCanvas::Show(const Painter& painter) {
  return _card ? _card->Show(painter) : _memory->Show(painter);
}

}  // namespace engine
