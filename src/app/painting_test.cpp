/*
 * Checks that painting just the changed parts of a window gives the same picture as painting it
 * whole. The fixture runs the game on SDL's dummy video driver and paints it through a renderer of
 * its own. A test plays commands, calls Paint to bring the window up to date, and may then call
 * Wrong, which compares the window with what the renderer reads back.
 */
#include <SDL.h>
#include <gtest/gtest.h>

#include <random>

#include "app/test_game.h"
#include "engine/draw/renderer.h"

namespace app {
namespace {

// The game in a window without a graphics card, which is painted only where it changes.
class PaintingTest : public testing::Test, protected TestGame {
 protected:
  static constexpr int Width = 1024, Height = 768;

  PaintingTest() {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    SDL_Init(SDL_INIT_VIDEO);
    _window = SDL_CreateWindow("", 0, 0, Width, Height, 0);
    Start("tablet", {"--level", "killer:easy:1"});
    engine::World::Get().SetScreen({Width, Height}, 1);
    Play("wait 1");
    _renderer.emplace(_window);
  }
  ~PaintingTest() override {
    // The renderer was made on this window, so it goes first. Left to the member's own destructor,
    // it would outlive both the window and SDL.
    _renderer.reset();
    SDL_DestroyWindow(_window);
    SDL_Quit();
  }

  // The part of the window that had to be painted.
  double Paint() {
    _renderer->Prepare();
    _renderer->Present();
    return double(_renderer->Last().PaintedPixels) / (Width * Height);
  }
  // How many pixels of the window are not what a whole painting gives.
  int Wrong() {
    const SDL_Surface* shown = SDL_GetWindowSurface(_window);
    std::vector<std::uint8_t> pixels(Width * Height * 4);
    SDL_ConvertPixels(Width, Height, shown->format->format, shown->pixels, shown->pitch,
                      SDL_PIXELFORMAT_RGBA32, pixels.data(), Width * 4);
    const engine::Image8 whole = _renderer->Read();
    int wrong = 0;
    // Four bytes make a pixel, and the first three are compared; alpha is left out.
    for (std::size_t i = 0; i < pixels.size(); i += 4)
      wrong += !std::equal(&pixels[i], &pixels[i + 3], &whole.Rgba[i]);
    return wrong;
  }

 private:
  SDL_Window* _window = nullptr;
  std::optional<engine::Renderer> _renderer;
};

TEST_F(PaintingTest, WhatChangesIsPaintedAsInAWholePicture) {
  // The fixed seed gives the same rounds in each run, so a failing one can be repeated.
  std::mt19937 dice(7);
  const auto random = [&](int count) { return int(dice() % count); };
  auto& themes = core::Service<ui::IThemeManager>();
  int x = 0, y = 0;
  for (int round = 0; round < 80; ++round) {
    std::string command = "wait 0.1";
    const int kind = random(8);
    if (kind < 3)
      x = random(9), y = random(9), command = "tap " + Cell(x, y);
    else if (kind < 5)
      command = "key " + std::to_string(Answer(x, y));
    else if (kind == 5)
      command = "tap _editsToggle";
    else if (kind == 6)
      command = "tap _undoButton";
    else if (random(3) == 0)
      themes.SetTheme(static_cast<ui::ThemeState>(random(4)));
    Play(command);
    // One look right after the command, another 0.1 seconds later, when something may still be
    // moving.
    for (int frame = 0; frame < 2; ++frame) {
      Paint();
      ASSERT_EQ(Wrong(), 0) << command << " in round " << round;
      Play("wait 0.1");
    }
  }
}

TEST_F(PaintingTest, ALittleChangeTakesLittlePainting) {
  EXPECT_EQ(Paint(), 1);
  Play("tap _editsToggle");
  Play("tap " + Cell(4, 0));
  Play("wait 1");
  Paint();
  EXPECT_EQ(Paint(), 0);
  Play("key 5");
  const double part = Paint();
  EXPECT_GT(part, 0);
  // The window has 786,432 pixels, so one note may cost 7,864 of them at most.
  EXPECT_LT(part, 0.01);
}

}  // namespace
}  // namespace app
