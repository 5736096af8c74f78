/*
 * Builds small worlds, renders them in memory and checks the pixels. The fixture's screen is 20 by
 * 10 at one pixel per unit; Seen prepares a picture, reads it back and reduces its middle row to
 * ten letters, which can be worked out by hand from the rectangles. Further tests compare pictures
 * that take over old parts with ones drawn afresh, and look at the atlas, a window and motion
 * between pixels. Tests that hold the clock release it at their end, since it outlives the
 * fixture.
 */
#include "engine/draw/renderer.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <array>
#include <functional>
#include <random>

#include "engine/base/clock.h"
#include "engine/device/test_folder.h"
#include "engine/draw/board_example.h"
#include "engine/draw/canvas/atlas.h"
#include "engine/draw/clip_area.h"
#include "engine/draw/pictures/sprite_file.h"
#include "engine/draw/shape_mask.h"
#include "engine/draw/sort_order.h"
#include "engine/draw/test_picture.h"

namespace {

using namespace engine;

// Runs whatever function a test puts in. It must be set before a picture is prepared, as an empty
// std::function throws when called.
struct Drawing : Component {
  std::function<void(Painter&)> Draw;
  void OnDraw(Painter& painter) override { Draw(painter); }
};

class RendererTest : public testing::Test {
 protected:
  RendererTest() { world.SetScreen({20, 10}, 1); }

  Node& AddFill(const Rect& place, const Color& color, Node* parent = nullptr) {
    Node& node = example::AddNode(parent ? *parent : world.Persistent().Root(), place);
    node.Add<SpriteRenderer>().SetColor(color);
    return node;
  }
  // The colours from left to right in the middle row, one letter for every second pixel.
  std::string Seen() {
    renderer.Prepare();
    return Letters(renderer.Read());
  }
  static std::string Letters(const Image8& image) {
    std::string letters;
    for (int x = 0; x < image.Width; x += 2) {
      const auto* pixel = &image.Rgba[(image.Height / 2 * image.Width + x) * 4];
      letters += pixel[0] > 128 ? 'r' : pixel[1] > 128 ? 'g' : pixel[2] > 128 ? 'b' : '.';
    }
    return letters;
  }

  World world;
  Renderer renderer;
};

TEST_F(RendererTest, DrawsTheTreeInOrderUnlessAnOrderLiftsANode) {
  Node& low = AddFill({0, 0, 12, 10}, Red);
  AddFill({2, 0, 4, 10}, Green, &low);
  Node& scope = AddFill({8, 0, 12, 10}, Blue);
  EXPECT_EQ(Seen(), "rggrbbbbbb");

  auto& order = low.Add<SortOrder>();
  order.SetOrder(1);
  EXPECT_EQ(Seen(), "rggrrrbbbb");

  // Within a scope an order counts among its neighbours only, a global one everywhere.
  scope.Add<DrawScope>();
  Node& inner = AddFill({0, 0, 2, 10}, Green, &scope);
  auto& innerOrder = inner.Add<SortOrder>();
  innerOrder.SetOrder(5);
  EXPECT_EQ(Seen(), "rggrrrbbbb");
  // Now the 5 is held against the 1 of the red node outside the scope, so green shows from 8 to
  // 10.
  innerOrder.SetGlobal(true);
  EXPECT_EQ(Seen(), "rggrgrbbbb");
  inner.SetActive(false);
  low.SetActive(false);
  EXPECT_EQ(Seen(), "....bbbbbb");
}

TEST_F(RendererTest, CutsWhatIsBelowAClip) {
  Node& area = example::AddNode(world.Persistent().Root(), {4, 0, 8, 10});
  area.Add<ClipArea>();
  AddFill({-4, 0, 40, 10}, Red, &area);
  AddFill({16, 0, 2, 10}, Blue);
  EXPECT_EQ(Seen(), "..rrrr..b.");

  area.Get<ClipArea>()->SetEnabled(false);
  auto& mask = area.Add<ShapeMask>();
  EXPECT_EQ(Seen(), "..rrrr..b.");
  // Half of 8 by 10 about the middle leaves x from 2 to 6 in the node, which is 6 to 10 on the
  // screen. Hence 5 is shown and 1 is not.
  mask.SetGrowth(0.5f);
  EXPECT_EQ(Seen(), "...rr...b.");
  EXPECT_TRUE(mask.Shows({5, 5}));
  EXPECT_FALSE(mask.Shows({1, 5}));
  mask.SetGrowth(0);
  EXPECT_EQ(Seen(), "........b.");
}

TEST_F(RendererTest, OnlyWhatIsSnappedMovesFromPixelToPixel) {
  Node& scrolled = example::AddNode(world.Persistent().Root(), {0, 0, 20, 10});
  AddFill({3, 0, 4, 10}, Red, &scrolled);
  // Steps of 0.3 put edges between pixels, and a blended edge gives a channel other than 0 or 255.
  // The second call goes on from where the first one stopped.
  const auto isSharp = [&] {
    bool isWhole = true;
    for (int frame = 0; frame < 6; ++frame) {
      Clock::Get().NextFrame();
      scrolled.SetX(scrolled.Position().X + 0.3f);
      renderer.Prepare();
      for (const std::uint8_t part : renderer.Read().Rgba) isWhole &= part == 0 || part == 255;
    }
    return isWhole;
  };
  EXPECT_FALSE(isSharp());
  scrolled.SetSnapped(true);
  EXPECT_TRUE(isSharp());
}

TEST_F(RendererTest, AFailureStaysWhereItHappens) {
  Node& broken = AddFill({0, 0, 4, 10}, Red);
  // The clip and the opacity are still pushed when it throws. If they were not taken back, the
  // green child and the blue sibling would vanish.
  broken.Add<Drawing>().Draw = [](Painter& painter) {
    painter.PushClip({0, 0, 1, 1});
    painter.PushOpacity(0);
    throw std::runtime_error("on purpose");
  };
  AddFill({4, 0, 4, 10}, Green, &broken);
  AddFill({8, 0, 4, 10}, Blue);
  EXPECT_EQ(Seen(), "rrggbb....");
}

TEST_F(RendererTest, DrawsANodeByItself) {
  AddFill({0, 0, 20, 10}, Red);
  renderer.Prepare();
  Node& hidden = AddFill({3, 3, 10, 10}, {0, 1, 0, 0.5f});
  // The rotation must not show, since DrawPixels undoes the node's way to the world. Its 10 units
  // fill 20 pixels, so the child at 6 to 10 covers 12 to 20, the last four letters.
  hidden.SetRotation(40);
  AddFill({6, 0, 4, 10}, Blue, &hidden);
  hidden.SetActive(false);
  const Image8 image = renderer.Draw(hidden, 20, 20);
  EXPECT_EQ(Letters(image), "ggggggbbbb");
  EXPECT_EQ(std::vector(image.Rgba.begin(), image.Rgba.begin() + 4),
            (std::vector<std::uint8_t>{0, 255, 0, 128}));
  EXPECT_EQ(Letters(renderer.Read()), "rrrrrrrrrr") << "what was prepared stays";

  const TestFolder folder;
  ASSERT_TRUE(WritePng(image, folder.Path / "node.png"));
  std::string error;
  const auto file = SpriteFile::Open(ReadBytes(folder.Path / "node.png").value(), &error);
  // Read back as a Pixel, the colour is multiplied by its alpha: 255 * 128 / 255 = 128.
  EXPECT_EQ(file.value().Decode().value().At(0, 0), (Pixel{0, 128, 0, 128}));
  EXPECT_FALSE(WritePng(image, folder.Path / "missing/node.png"));
}

// What has not changed is taken over from the picture before, whatever happens around it.
TEST_F(RendererTest, APictureThatIsPartlyOldIsLikeANewOne) {
  world.SetScreen({200, 200}, 1);
  std::mt19937 dice(5);
  const auto random = [&](int count) { return int(dice() % count); };
  const auto place = [&] {
    return Rect{float(random(800)) / 4, float(random(800)) / 4, float(random(60)),
                float(random(60))};
  };
  std::vector<Ref<Node>> nodes;
  const auto any = [&]() -> Node& {
    std::erase_if(nodes, [](const Ref<Node>& node) { return !node; });
    return nodes.empty() ? world.Persistent().Root() : *nodes[random(int(nodes.size()))];
  };
  const auto large = Sprite::FromPixels(1200, 20, std::vector<std::uint8_t>(1200 * 20 * 4, 99), 1);
  Node& moving = AddFill(place(), Blue);
  Clock::Get().Hold(DateTime::FromParts(2026, 1, 1));
  for (int round = 0; round < 4000; ++round) {
    // Moves for 20 rounds and rests for 20, so the change from motion to rest is met too, with
    // whatever hangs below.
    if (round % 40 < 20) moving.SetX(float(round % 40) * 0.3f);
    Node& node = any();
    Node& other = any();
    const bool isRoot = !node.Parent();
    // The root only gets children. Below 99 nodes the choice ends at 13 and nothing is destroyed;
    // from then on 14 and 15 destroy.
    switch (isRoot ? 0 : random(nodes.size() < 99 ? 14 : 16)) {
      case 0:
      case 1:
      case 2:
        // The fourth pointer is null, which AddFill takes as the persistent root: two in four go
        // below the picked node, one below the moving one, one to the root.
        nodes.emplace_back(&AddFill(place(), Color::FromRgb(random(1 << 24)),
                                    std::array<Node*, 4>{&node, &node, &moving}[random(4)]));
        if (random(9) == 0) nodes.back()->Get<SpriteRenderer>()->SetSprite(large);
        break;
      case 3:
      case 4:
      case 5:
        if (auto* fill = node.Get<SpriteRenderer>()) fill->SetColor(random(2) ? Red : Green);
        break;
      case 6:
        node.SetPosition(place().Min());
        break;
      case 7:
        node.SetSizeDelta(place().Size());
        break;
      case 8:
        node.SetRotation(float(random(4) * 30));
        break;
      case 9:
        node.SetActive(random(4) > 0);
        break;
      case 10:
        // Hanging a node below one of its own descendants would close a ring.
        if (!other.IsBelow(node)) node.SetParent(&other);
        break;
      case 11:
        node.SetSiblingIndex(random(3));
        break;
      case 12:
        if (auto* clip = node.Get<ClipArea>())
          clip->SetMargins({float(random(9)), 0, 0, 0});
        else if (random(4) == 0)
          node.Add<ClipArea>();
        break;
      case 13:
        if (auto* order = node.Get<SortOrder>())
          order->SetOrder(random(3));
        else if (random(4) == 0)
          random(2) ? void(node.Add<SortOrder>()) : void(node.Add<DrawScope>());
        break;
      default:
        node.Destroy();
    }
    // A third of the rounds go without a picture, so several changes can gather before the next
    // one.
    if (random(3) == 0) continue;
    Clock::Get().NextFrame();
    world.Update();
    world.EndFrame();
    // FindOutdated prepares twice, the second time with nothing to take over. The plain calls in
    // between let pictures build on each other.
    if (random(3) == 0)
      ASSERT_EQ(renderer.FindOutdated(), nullptr) << "in round " << round;
    else
      renderer.Prepare();
  }
  Clock::Get().Release();
}

// So many large pictures fill the atlas in each round.
TEST_F(RendererTest, WhatIsTakenOverKeepsItsPlaceInTheAtlas) {
  constexpr int Side = Atlas::LargestShared, Count = 15;
  const auto sprite = [](Pixel color) {
    std::vector<std::uint8_t> bytes;
    for (int i = 0; i < Side * Side; ++i)
      bytes.insert(bytes.end(), {color.R, color.G, color.B, color.A});
    return Sprite::FromPixels(Side, Side, bytes, 1);
  };
  AddFill({-590, 0, 600, 600}, White).Get<SpriteRenderer>()->SetSprite(sprite(Pixel::Of(Red)));
  Node& changing = AddFill({0, 0, 0, 0}, White);
  // Makes 15 new sprites at each drawing, while the red one, seen from 0 to 10, is taken over. If
  // its place in the atlas were given away, the left half would no longer be red.
  changing.Add<Drawing>().Draw = [&](Painter& painter) {
    for (int i = 0; i < Count; ++i) painter.Picture(sprite(Pixel::Of(Green)), {10, 0, 600, 600});
  };
  for (int round = 0; round < 3; ++round) {
    changing.Redraw();
    EXPECT_EQ(Seen(), "rrrrrggggg") << "in round " << round;
  }
}

TEST_F(RendererTest, WhoeverChangesInSilenceIsFound) {
  Node& node = AddFill({0, 0, 4, 10}, Red);
  Color color = Red;
  node.Add<Drawing>().Draw = [&](Painter& painter) { painter.Fill({0, 0, 4, 4}, color); };
  EXPECT_EQ(renderer.FindOutdated(), nullptr);
  // The lambda sees the new colour by reference, but the node is not told: the first picture
  // repeats red, the second draws blue.
  color = Blue;
  EXPECT_EQ(renderer.FindOutdated(), &node);
  color = Red;
  // Without this the blue left by the last call would be taken over and differ from the red drawn
  // afresh.
  node.Redraw();
  EXPECT_EQ(renderer.FindOutdated(), nullptr);
}

TEST_F(RendererTest, AWindowShowsTheSame) {
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  ASSERT_EQ(SDL_Init(SDL_INIT_VIDEO), 0) << SDL_GetError();
  SDL_Window* window = SDL_CreateWindow("", 0, 0, 20, 10, 0);
  {
    AddFill({0, 0, 6, 10}, Red);
    AddFill({6, 0, 6, 10}, Blue);
    // Ends with the block, before its window is destroyed.
    Renderer shown(window);
    shown.Prepare();
    shown.Present();
    const auto seen = [&] {
      const SDL_Surface* surface = SDL_GetWindowSurface(window);
      Image8 image{surface->w, surface->h, std::vector<std::uint8_t>(surface->w * surface->h * 4)};
      SDL_ConvertPixels(surface->w, surface->h, surface->format->format, surface->pixels,
                        surface->pitch, SDL_PIXELFORMAT_RGBA32, image.Rgba.data(), surface->w * 4);
      return Letters(image);
    };
    EXPECT_EQ(seen(), "rrrbbb....");

    // Nothing changes, but another window stood before this one.
    SDL_FillRect(SDL_GetWindowSurface(window), nullptr, 0);
    shown.Present();
    EXPECT_EQ(seen(), "..........") << "it is still there, so nothing need be done";
    // Exposed tells that the window's content was lost, so the next Present must paint although
    // the picture is the same.
    SDL_Event notice{};
    notice.type = SDL_WINDOWEVENT;
    notice.window.windowID = SDL_GetWindowID(window);
    notice.window.event = SDL_WINDOWEVENT_EXPOSED;
    SDL_PushEvent(&notice);
    shown.Present();
    EXPECT_EQ(seen(), "rrrbbb....");
  }
  SDL_DestroyWindow(window);
  SDL_Quit();
}

// A slow tween goes from pixel to pixel without a jerk, and ends on a whole one.
TEST_F(RendererTest, WhatMovesStandsBetweenPixelsUntilItRests) {
  Node& node = AddFill({2, 2, 6, 6}, White);
  MoveXTo(node, 4.4f, 1).Ease(Ease::Linear);
  const auto middle = [&] {
    renderer.Prepare();
    const Image8 image = renderer.Read();
    double sum = 0, weighted = 0;
    // The mean x of the light in row 5, weighted by brightness, so a partly covered edge pixel
    // shifts it by a fraction.
    for (int x = 0; x < image.Width; ++x) {
      const int light = image.Rgba[(5 * image.Width + x) * 4];
      sum += light, weighted += light * (x + 0.5);
    }
    return weighted / sum;
  };
  Clock::Get().Hold(DateTime::FromParts(2026, 1, 1));
  double last = 0;
  for (int frame = 0; frame <= 62; ++frame) {
    Clock::Get().Advance(1.0 / 60);
    Clock::Get().NextFrame();
    world.Update();
    // Clears what the update asked for, so the check below sees only the redraw that Prepare wants
    // for a node in motion.
    world.TakeRedraw();
    const double now = middle();
    // Start and end are left out. In between, 2.4 units in 60 frames are 0.04 a frame.
    if (frame > 4 && frame < 58) {
      EXPECT_NEAR(now - last, 2.4 / 60, 0.01) << frame;
      EXPECT_TRUE(world.TakeRedraw()) << "it may rest in the next frame";
    }
    last = now;
  }
  // The end at 4.4 is drawn on the whole pixel 4; with half the width of 6 the middle is 7.
  EXPECT_EQ(last, 7);
  EXPECT_FALSE(world.TakeRedraw());
  Clock::Get().Release();
}

TEST_F(RendererTest, AFullBoardTakesFewDrawCalls) {
  example::MakeBoard(world);
  world.Update();
  renderer.Prepare();
  EXPECT_GT(world.NodeCount(), 1500);
  EXPECT_GT(renderer.Last().Quads, 3000);
  EXPECT_LE(renderer.Last().DrawCalls, 10);
}

TEST_F(RendererTest, SpritesAndLinesAreTurnedAndMeasured) {
  auto& sprite = AddFill({4, 0, 8, 10}, White).Add<SpriteRenderer>();
  sprite.SetSprite(Sprite::FromPixels(2, 1, {255, 0, 0, 255, 0, 0, 255, 255}));
  EXPECT_EQ(Seen(), "..rrbb....");
  sprite.SetFlip(true, false);
  EXPECT_EQ(Seen(), "..bbrr....");
  sprite.SetDrawnSize({4, 10});
  EXPECT_EQ(sprite.WorldBounds(), (Rect{6, 0, 4, 10}));
  sprite.Owner().SetActive(false);

  auto& line = example::AddNode(world.Persistent().Root(), {0, 0, 20, 10}).Add<LineRenderer>();
  line.SetPoints({7, 0}, {7, 10});
  line.SetPaints(Green, Green);
  line.SetStartWidth(1.5f);
  // The widths multiply: 1.5 * 4.2 = 6.3 about x = 7 reaches from 3.85 to 10.15. The pixel at 10
  // is covered by only 0.15, too little for a letter.
  line.SetWidthMultiplier(4.2f);
  EXPECT_EQ(line.StartWidth(), 1.5f);
  EXPECT_EQ(line.WidthMultiplier(), 4.2f);
  EXPECT_EQ(Seen(), "..ggg.....");
  ColorsTo(line, Red, Blue, 1).Complete();
  EXPECT_EQ(line.StartPaint(), Paint(Red));
  EXPECT_EQ(line.EndPaint(), Paint(Blue));
}

}  // namespace
