/*
 * Drives the switch with touches, a scrolled list and silent calls, and compares where the knob
 * rests and which changes were told.
 */
#include "ui/controls/lumo_toggle.h"

#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "engine/ui/test_screen.h"

namespace {

class LumoToggleTest : public engine::TestScreen {
 protected:
  LumoToggleTest() {
    toggle.Changed.Add(&toggle, [this](bool isOn) { said += isOn ? "on " : "off "; });
  }
  void Touch() { Tap(toggle.Owner().WorldPosition()); }
  float Knob() const { return toggle.Owner().Find("_knob")->Position().X; }

  ui::LumoToggle& toggle =
      *engine::Template::Named("controls/switch")->Instantiate<ui::LumoToggle>(nullptr);
  // The switch starts off, with its knob on one side of the middle, so the opposite value is its
  // place when on. It must be declared after the toggle it reads.
  float reach = -Knob();
  std::string said;
};

TEST_F(LumoToggleTest, TakesNoTouchWhileItsKnobSlides) {
  Touch();
  // Comes while the knob still slides and is dropped, so only one change is told.
  Touch();
  EXPECT_EQ(said, "on ");
  Frames(14);
  EXPECT_EQ(Knob(), reach);
  Touch();
  Frames(14);
  EXPECT_EQ(said, "on off ");
  EXPECT_EQ(Knob(), -reach);

  toggle.SetInteractable(false);
  Touch();
  EXPECT_EQ(said, "on off ");
}

TEST_F(LumoToggleTest, AListThatIsScrolledLeavesItAsItIs) {
  engine::Node& list = Place({0, 0, 300, 300});
  auto& view = list.Add<engine::ScrollView>();
  engine::Node& rows = Place({0, -300, 300, 600}, &list);
  view.SetContent(rows);
  // The finger goes down on the switch, but its way of 100 scrolls the list, so the release is no
  // tap.
  toggle.Owner().SetParent(&rows, engine::Node::Keep::WorldPlace);
  toggle.Owner().SetWorldPosition({150, 100});
  engine::Input::Get().Press(1, {150, 100});
  Frame();
  EXPECT_EQ(said, "");
  Slide({150, 100}, {150, 200});
  engine::Input::Get().Release(1, {150, 200});
  Frame();
  EXPECT_NE(toggle.Owner().WorldPosition().Y, 100);
  EXPECT_EQ(said, "");
}

TEST_F(LumoToggleTest, SetWhileItSlidesItStillComesToRestInItsPlace) {
  toggle.SetOnSilently(true);
  Frames(5);
  // Turns round before the knob has arrived. The last call alone decides where it rests.
  toggle.SetOnSilently(false);
  Frames(5);
  toggle.SetOnSilently(true);
  Frames(14);
  EXPECT_EQ(Knob(), reach);
  EXPECT_EQ(said, "");
}

}  // namespace
