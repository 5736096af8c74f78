#pragma once
#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "engine/scene/world.h"
#include "engine/ui/input/input.h"

namespace engine {

// A screen of 375 by 667 for tests: nodes are placed from its lower left corner, fingers tap and
// drag, and time moves only with them.
class TestScreen : public testing::Test {
 protected:
  TestScreen() {
    Clock::Get().Hold(DateTime::FromParts(2026, 1, 1));
    Clock::Get().NextFrame();
  }
  ~TestScreen() override {
    Input::Get().Cancel();
    Clock::Get().Release();
  }

  Node& Place(const Rect& rect, Node* parent = nullptr) {
    Node& node = parent ? Node::Make("", parent) : Node::MakeRoot();
    node.SetAnchors({0, 0}, {0, 0});
    node.SetSizeDelta(rect.Size());
    node.SetPosition(rect.Center());
    return node;
  }

  void Frame() {
    constexpr double seconds = 1.0 / 60;
    Clock::Get().Advance(seconds);
    Clock::Get().NextFrame();
    world.Update();
    world.EndFrame();
    Input::Get().NextFrame();
  }
  void Frames(int count) {
    for (int i = 0; i < count; ++i) Frame();
  }

  void Tap(Vec2 place) {
    Input::Get().Press(1, place);
    Frame();
    Input::Get().Release(1, place);
    Frame();
  }
  // Moves a finger that is down already, a little each frame.
  void Slide(Vec2 from, Vec2 to, int frames = 10) {
    for (int i = 1; i <= frames; ++i) {
      Input::Get().Move(1, Lerp(from, to, static_cast<float>(i) / static_cast<float>(frames)));
      Frame();
    }
  }

  World world;
};

}  // namespace engine
