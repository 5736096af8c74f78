#include "ui/controls/press_button.h"

#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/test_screen.h"

namespace {

// Writes down what the button says.
class PressButtonTest : public engine::TestScreen {
 protected:
  PressButtonTest() {
    using Event = engine::Event<>;
    for (auto& [event, word] :
         std::vector<std::pair<Event*, std::string>>{{&button.Pressed, "pressed "},
                                                     {&button.LongPress, "long "},
                                                     {&button.Released, "released "},
                                                     {&button.Click, "click "}})
      event->Add(&button, [this, word = word] { said += word; });
  }
  void Press(engine::Vec2 place = {50, 50}) { engine::Input::Get().Press(1, place); }
  void Release(engine::Vec2 place = {50, 50}) { engine::Input::Get().Release(1, place); }
  std::string Said() { return std::exchange(said, {}); }

  ui::PressButton& button = Place({0, 0, 100, 100}).Add<ui::PressButton>();
  std::string said;
};

TEST_F(PressButtonTest, TellsShortTouchesFromLongOnes) {
  Press();
  Frames(24);
  Release();
  EXPECT_EQ(Said(), "pressed released click ");

  // What is left of a long touch does not spoil the next short one.
  Press();
  Frames(62);
  EXPECT_EQ(Said(), "pressed long ");
  Release();
  Press();
  Frames(2);
  Release();
  EXPECT_EQ(Said(), "released pressed released click ");

  // Two touches, together longer than a long one.
  for (int i = 0; i < 2; ++i) {
    Press();
    Frames(40);
    Release();
  }
  EXPECT_EQ(Said(), "pressed released click pressed released click ");

  button.SetLongPressEnabled(false);
  Press();
  Frames(62);
  Release();
  EXPECT_EQ(Said(), "released click ");
}

TEST_F(PressButtonTest, ClicksOnlyWhileItCanBeUsed) {
  Press();
  button.SetInteractable(false);
  Release();
  button.Tap();
  EXPECT_EQ(Said(), "pressed released ");
  button.SetInteractable(true);
  button.Tap();
  EXPECT_EQ(Said(), "pressed released click ");
  // Its window goes while it is held.
  Press();
  button.Owner().SetActive(false);
  Frames(62);
  Release();
  EXPECT_EQ(Said(), "pressed ");
  button.Owner().SetActive(true);
  // Another program takes the screen while it is held.
  Press();
  engine::Input::Get().Cancel();
  EXPECT_EQ(Said(), "pressed released ");
}

TEST_F(PressButtonTest, AFingerThatSlidesOffClicksUnlessItDragsAList) {
  Press();
  Slide({50, 50}, {250, 50});
  Release({250, 50});
  EXPECT_EQ(Said(), "pressed released click ");

  engine::Node& window = Place({0, 200, 100, 100});
  engine::Node& row = Place({0, 0, 400, 100}, &window);
  row.SetPosition({200, 50});
  auto& list = window.Add<engine::ScrollView>();
  list.SetContent(row);
  list.SetDirections(true, false);
  button.DragTarget = &list;

  Press();
  Slide({50, 50}, {70, 50});
  EXPECT_EQ(list.ContentPosition().X, 200) << "the finger is still on the button";
  Slide({70, 50}, {-80, 50});
  EXPECT_LT(list.ContentPosition().X, 120);
  Release({-80, 50});
  EXPECT_FALSE(list.IsDragged());
  EXPECT_EQ(Said(), "pressed released ");
}

}  // namespace
