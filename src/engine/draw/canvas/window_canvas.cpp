#include "engine/draw/canvas/window_canvas.h"

#include <SDL.h>

#include <filesystem>
#include <map>

#include "engine/base/log.h"
#include "engine/draw/canvas/atlas.h"
#include "engine/draw/painter.h"
#include "engine/draw/canvas/software_canvas.h"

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
    for (const AtlasPage::Area& area : page.Changed) {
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

  void Show(const Painter& painter) {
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

WindowCanvas::WindowCanvas(SDL_Window* window) : _window(window), _card(Card::Open(window)) {
  if (_card) return;
  SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
  LogInfo("no graphics card to draw with; pictures are drawn in memory");
}
WindowCanvas::~WindowCanvas() = default;

void WindowCanvas::Show(const Painter& painter) {
  if (_card)
    _card->Show(painter);
  else
    ShowFromMemory(painter);
}

void WindowCanvas::ShowFromMemory(const Painter& painter) {
  SDL_Surface* screen = SDL_GetWindowSurface(_window);
  if (!screen) return;
  Bitmap picture(screen->w, screen->h);
  std::ranges::fill(picture.Pixels, Pixel{0, 0, 0, 255});
  DrawInMemory(painter, picture);
  SDL_ConvertPixels(screen->w, screen->h, SDL_PIXELFORMAT_RGBA32, picture.Pixels.data(),
                    screen->w * int(sizeof(Pixel)), screen->format->format, screen->pixels,
                    screen->pitch);
  SDL_UpdateWindowSurface(_window);
}

}  // namespace engine
