/*
 * Drives the one shared Input with presses, moves and keys and checks what came of them. Witness
 * and Dragger components write down the calls they hear as words, so that a comparison of strings
 * checks their order as well; other tests count button clicks or ask NodeAt directly. Input
 * outlives a single test, so a switch that a test turns off has to be turned on again. Presses
 * take effect at once, while the hover of the mouse needs a frame.
 */
#include "engine/ui/input/input.h"

#include <random>

#include "engine/draw/clip_area.h"
#include "engine/draw/renderer.h"
#include "engine/draw/shape_mask.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/input/touch_area.h"
#include "engine/ui/input/touch_receiver.h"
#include "engine/ui/layout/line_group.h"
#include "engine/ui/test_screen.h"

namespace {

using namespace engine;

// Writes down what it hears.
struct Witness : Component,
                 PointerDownListener,
                 PointerUpListener,
                 PointerClickListener,
                 PointerEnterListener,
                 PointerExitListener {
  std::string Diary;
  // Becomes null when the touch ends, which shows how long the record lives.
  Ref<Pointer> Kept;
  void OnPointerDown(Pointer& pointer) override {
    Diary += "down ";
    Kept = &pointer;
  }
  void OnPointerUp(Pointer&) override { Diary += "up "; }
  void OnPointerClick(Pointer&) override { Diary += "click "; }
  void OnPointerEnter(Pointer&) override { Diary += "enter "; }
  void OnPointerExit(Pointer&) override { Diary += "exit "; }
  // Empties the diary as well, so the next check sees only what came since.
  std::string Take() { return std::exchange(Diary, {}); }
};

struct Dragger : Component, DragListener {
  std::string Diary;
  void OnBeginDrag(Pointer&) override { Diary += "begin "; }
  void OnDrag(Pointer& pointer) override { Diary += NumberText(pointer.Delta.X) + " "; }
  void OnEndDrag(Pointer&) override { Diary += "end "; }
};

class PointerTest : public TestScreen {
 protected:
  Witness& AddWitness(const Rect& rect, Node* parent = nullptr) {
    Node& node = Place(rect, parent);
    // Witness only listens; the TouchArea is what can be hit.
    node.Add<TouchArea>();
    return node.Add<Witness>();
  }
  Input& input = Input::Get();
};

TEST_F(PointerTest, APressBelongsToWhoTookIt) {
  Witness& left = AddWitness({0, 0, 100, 100});
  Witness& right = AddWitness({100, 0, 100, 100});
  Tap({50, 50});
  EXPECT_EQ(left.Take(), "enter down up click exit ");

  // Slides off, is let go elsewhere.
  input.Press(1, {50, 50});
  ASSERT_TRUE(left.Kept);
  input.Move(1, {150, 50});
  EXPECT_EQ(left.Kept->Position.X, 150) << "the record follows the finger";
  EXPECT_EQ(left.Take(), "enter down exit ");
  input.Release(1, {150, 50});
  EXPECT_EQ(left.Take(), "up ");
  EXPECT_FALSE(left.Kept);
  EXPECT_EQ(right.Take(), "");

  // Slides off and back.
  input.Press(1, {50, 50});
  input.Move(1, {150, 50});
  // The release first moves the finger back inside, hence enter before up. It still clicks after
  // 100 units of way, because no DragListener is there to begin a drag.
  input.Release(1, {60, 50});
  EXPECT_EQ(left.Take(), "enter down exit enter up click exit ");

  // Loses the window.
  input.Press(1, {50, 50});
  input.Cancel();
  EXPECT_EQ(left.Take(), "enter down up exit ");
  input.Release(1, {50, 50});
  EXPECT_EQ(left.Take(), "");
}

TEST_F(PointerTest, ADragTakesTheFingerFromTheButtonInIt) {
  Node& list = Place({0, 0, 300, 100});
  auto& dragger = list.Add<Dragger>();
  Witness& button = AddWitness({0, 0, 100, 100}, &list);
  input.Press(1, {50, 50});
  input.Move(1, {59, 50});
  EXPECT_EQ(dragger.Diary, "") << "a finger is never quite still";
  // 12 units from the press, past the threshold of 10: begin, then a step of 3 from 59 to 62. The
  // way back gives -12, and the release at the same place adds no step.
  input.Move(1, {62, 50});
  EXPECT_EQ(button.Take(), "enter down up exit ");
  input.Move(1, {50, 50});
  input.Release(1, {50, 50});
  EXPECT_EQ(button.Take(), "") << "no click, though it ends where it began";
  EXPECT_EQ(dragger.Diary, "begin 3 -12 end ");
}

TEST_F(PointerTest, OnlyWhatIsSeenOnTopIsHit) {
  Node& window = Place({0, 0, 200, 200});
  Witness& below = AddWitness({0, 0, 100, 100}, &window);
  Node& cover = Place({50, 0, 100, 100}, &window);
  auto& picture = cover.Add<Image>();
  // Lies in both below (0 to 100) and cover (50 to 150), so each change decides which of the two
  // is found.
  const Vec2 place{75, 50};
  const auto hit = [&] { return input.NodeAt(place); };

  EXPECT_EQ(hit(), &below.Owner()) << "a picture does not stop touches";
  picture.SetTouchable(true);
  EXPECT_EQ(hit(), &cover);
  cover.MoveFirst();
  EXPECT_EQ(hit(), &below.Owner());
  cover.MoveLast();
  auto& group = cover.Add<CanvasGroup>();
  group.SetBlocksTouches(false);
  EXPECT_EQ(hit(), &below.Owner());
  group.SetBlocksTouches(true);
  picture.SetEnabled(false);
  EXPECT_EQ(hit(), &below.Owner());
  picture.SetEnabled(true);
  auto& clip = cover.Add<ClipArea>();
  EXPECT_EQ(hit(), &cover);
  // Cover and its clip go far to the left, while its new child is placed so that it comes back
  // under the point.
  cover.SetX(-1000);
  Node& outside = Place({1100, 0, 100, 100}, &cover);
  outside.Add<TouchArea>();
  EXPECT_EQ(hit(), &below.Owner()) << "what is cut off can't be touched";
  clip.SetEnabled(false);
  EXPECT_EQ(hit(), &outside);
  cover.SetActive(false);
  EXPECT_EQ(hit(), &below.Owner());

  auto& receiver = window.Add<TouchReceiver>();
  // A receiver that is switched off doesn't let touches fall through: its node is still the
  // topmost, but the answer is null.
  receiver.SetEnabled(false);
  EXPECT_EQ(hit(), nullptr);
  receiver.SetEnabled(true);
  EXPECT_EQ(hit(), &below.Owner());

  Node& rising = Place({0, 0, 1000, 1000});
  rising.Add<TouchReceiver>().SetEnabled(false);
  EXPECT_EQ(hit(), &below.Owner()) << "there is nothing in it yet";
  rising.Add<TouchArea>();
  EXPECT_EQ(hit(), nullptr) << "it covers what is below";
}

TEST_F(PointerTest, ASecondClickIsNotMeantForTheWindowThatTheFirstHasOpened) {
  Node& below = Place({0, 0, 300, 300});
  below.Add<TouchReceiver>();
  AddWitness({0, 0, 300, 300}, &below);
  Node& window = Place({0, 0, 300, 300});
  auto& receiver = window.Add<TouchReceiver>();
  Witness& inside = AddWitness({0, 0, 300, 300}, &window);
  // Opens the window between a tap on what lies below and a tap at the given place, that many
  // frames later. True when the second tap reached the window.
  const auto takes = [&](Vec2 place, int frames) {
    window.SetActive(false);
    Frames(60);
    Tap({100, 100});
    window.SetActive(true);
    Frames(frames);
    inside.Take();
    Tap(place);
    return !inside.Take().empty();
  };
  EXPECT_FALSE(takes({100, 100}, 1));
  // About 12.8 units from the first tap, within the reach of 24; the next case is 30 away and
  // outside it.
  EXPECT_FALSE(takes({110, 92}, 24)) << "a hand is never quite still";
  EXPECT_TRUE(takes({130, 100}, 1)) << "who aims is quick";
  EXPECT_TRUE(takes({100, 100}, 31));
  // The last tap already went to this window, and a press is held back only when the two windows
  // differ.
  receiver.TellOpened();
  Tap({100, 100});
  EXPECT_FALSE(inside.Take().empty()) << "the click before was meant for it, too";

  window.SetActive(false);
  Tap({100, 100});
  // A key clears the remembered click, so the tap that follows has nothing to be compared with.
  input.Key("Return", true);
  window.SetActive(true);
  Tap({100, 100});
  EXPECT_FALSE(inside.Take().empty()) << "it was opened by a key";
}

// Whatever stands over whatever: the node that is hit is the one whose colour is seen.
TEST_F(PointerTest, HitsFollowTheDrawingOrder) {
  world.SetScreen({4, 4}, 1);
  Renderer renderer;
  std::mt19937 random(7);
  const auto roll = [&](int sides) { return static_cast<int>(random() % sides); };
  for (int round = 0; round < 300; ++round) {
    // The first node has no image and keeps index 0, so a red of 0 means that nothing is hit.
    std::vector<Node*> nodes{&Place({0, 0, 4, 4})};
    while (nodes.size() < 10) {
      Node& node = Place({0, 0, 4, 4}, nodes[roll(static_cast<int>(nodes.size()))]);
      // The colour carries the index: node 3 gets 60, and 60 / 20 gives 3 again. The last one, 9,
      // gets 180, which still fits a byte. The images are opaque, so that the top one isn't mixed
      // with those behind.
      const int red = static_cast<int>(nodes.size()) * 20;
      auto& image = node.Add<Image>();
      image.SetColor({static_cast<float>(red) / 255, 0, 0, 1});
      image.SetTouchable(true);
      const int kind = roll(6);
      if (kind == 0) node.Add<DrawScope>();
      if (kind == 1 || kind == 2) {
        auto& order = kind == 1 ? node.Add<SortOrder>() : node.Add<Canvas>();
        order.SetOrder(roll(5) - 2);
        order.SetGlobal(roll(3) == 0);
      }
      if (kind == 2) node.Get<Canvas>()->SetShown(roll(4) > 0);
      if (kind == 3) node.Add<CanvasGroup>().SetAlpha(1);
      if (kind == 4) node.Add<ShapeMask>().SetGrowth(roll(2) ? 0.1f : 3);
      nodes.push_back(&node);
    }
    renderer.Prepare();
    const int seen = renderer.Read().Rgba[0] / 20;
    // Has to be the centre of the pixel whose bytes come first in what was read.
    const Node* hit = input.NodeAt({0.5f, 3.5f});
    ASSERT_EQ(hit, seen > 0 ? nodes[seen] : nullptr) << "round " << round;
    // Takes the whole tree away, or the next round would still have this one's images on the
    // screen.
    nodes[0]->Destroy();
  }
}

// A window for a language that runs from right to left is mirrored as a whole.
TEST_F(PointerTest, TouchesFollowMirroredAndTurnedWindows) {
  Node& window = Place({0, 0, 300, 100});
  Node& button = Place({0, 0, 60, 100}, &window);
  int clicks = 0;
  button.Add<Button>().Clicked.Add(&button, [&] { ++clicks; });
  window.SetScale({-1, 1});
  Tap({30, 50});
  EXPECT_EQ(clicks, 0);
  // Mirrored about the centre at x = 150, the button's 0 to 60 is seen at 240 to 300.
  Tap({270, 50});
  EXPECT_EQ(clicks, 1);
  window.SetScale({1, 1});
  window.SetRotation(90);  // the button's end is down now
  // This is 140 below the window's centre (150, 50). Turned back by 90 degrees it is 140 to the
  // left of it, at x = 10, inside the button.
  Tap({150, -90});
  EXPECT_EQ(clicks, 2);
}

TEST_F(PointerTest, FingersDoNotDisturbEachOther) {
  Witness& left = AddWitness({0, 0, 100, 100});
  Witness& right = AddWitness({100, 0, 100, 100});
  input.Press(1, {50, 50});
  input.Press(2, {150, 50});
  EXPECT_EQ(input.TouchCount(), 2);
  input.Release(1, {50, 50});
  EXPECT_EQ(left.Take(), "enter down up click exit ");
  EXPECT_EQ(right.Take(), "enter down ");
  input.IsMultiTouchAllowed = false;
  // Finger 2 is still down, so this press isn't even listed and its release finds nothing.
  input.Press(1, {50, 50});
  input.Release(1, {50, 50});
  EXPECT_EQ(left.Take(), "") << "one finger is down already";
  input.IsMultiTouchAllowed = true;

  input.IsEnabled = false;
  input.Press(1, {50, 50});
  input.Release(2, {150, 50});
  EXPECT_EQ(left.Take(), "");
  EXPECT_EQ(right.Take(), "up click exit ") << "what is held is still released";
  input.IsEnabled = true;
}

TEST_F(PointerTest, TheMouseIsOverTheTopmostThing) {
  Witness& left = AddWitness({0, 0, 100, 100});
  Witness& right = AddWitness({100, 0, 100, 100});
  input.Move(0, {50, 50});
  Frame();
  EXPECT_EQ(left.Take(), "enter ");
  input.Press(0, {50, 50});
  input.Release(0, {50, 50});
  // No enter, since the mouse was over it already. The release brings exit, and the next frame
  // finds the hover anew.
  EXPECT_EQ(left.Take(), "down up click exit ");
  Frame();
  EXPECT_EQ(left.Take(), "enter ") << "it is still there after a click";
  input.Move(0, {150, 50});
  Frame();
  EXPECT_EQ(left.Take() + right.Take(), "exit enter ");
}

TEST_F(PointerTest, AHeldKeyIsHeardAgain) {
  std::string heard;
  input.KeyPressed.Add(&world.Persistent(), [&](const KeyPress& key) {
    heard += key.Name + (key.IsRepeat ? "* " : " ");
  });
  input.Key("Ctrl+Z", true);
  input.Key("Ctrl+Z", true);
  EXPECT_TRUE(input.IsAnythingHeld());
  // Ends the held Ctrl+Z too, so the next press is no repeat.
  input.Key("Z", false);
  EXPECT_FALSE(input.IsAnythingHeld()) << "the other key was let go first";
  input.Key("Ctrl+Z", true);
  EXPECT_EQ(heard, "Ctrl+Z Ctrl+Z* Ctrl+Z ");
}

TEST_F(PointerTest, APressFindsWhatTheOneBeforeHasMoved) {
  Node& row = Place({0, 0, 300, 100});
  row.Add<HorizontalGroup>();
  std::string tapped;
  for (const char* name : {"a", "b", "c"}) {
    Node& node = Node::Make(name, &row);
    node.SetSizeDelta({100, 100});
    node.Add<Button>().Clicked.Add(&node, [&tapped, &node, name] {
      tapped += name;
      // The group then moves the next button under the same point. No frame is needed in between,
      // because NodeAt has the world laid out before it looks.
      node.SetActive(false);
    });
  }
  Frame();
  for (int i = 0; i < 3; ++i) {
    input.Press(0, {50, 50});
    input.Release(0, {50, 50});
  }
  EXPECT_EQ(tapped, "abc");
}

}  // namespace
