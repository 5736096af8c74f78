/*
 * Drives two sheets and a plain menu through opening, covering and replacing, and looks at places,
 * darkness and masks between frames. Open and Back stand in for the windows manager: they activate
 * the target, run a transition and hide what has to go when it completes. The tests build on 20
 * frames being enough for a transition to end, and on fewer to catch it under way.
 */
#include "ui/kit/modal_window_transition.h"

#include "engine/device/device_profile.h"
#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "engine/ui/test_screen.h"

namespace {

using namespace ui;
using enum LumoTransitionType;
using enum ModalOpenType;

class ModalWindowTransitionTest : public engine::TestScreen {
 protected:
  ModalWindowTransitionTest() { menu.Fill(); }
  // Tests choose a device for the whole process, so the one found at the start is put back for
  // those that follow.
  ~ModalWindowTransitionTest() override { engine::DeviceProfile::Choose(profile); }

  static engine::Node& MakeSheet() {
    engine::Node& sheet = *engine::Template::Named("kit/modal")->Instantiate(nullptr);
    sheet.SetActive(false);
    return sheet;
  }
  // As the windows manager does it: both are there until the change is done.
  void Open(engine::Node& from, engine::Node& to, ModalOpenType type) {
    to.SetActive(true);
    to.MoveLast();
    ModalWindowTransition(Forward, type).Transition(&from, &to, [&from, type] {
      if (type == Change) from.SetActive(false);
    });
  }
  // Needs no MoveLast, unlike Open: on the way back Transition itself lifts the leaving window.
  // That window is hidden at the end whatever the type, while Open hides the old one just for a
  // change.
  void Back(engine::Node& from, engine::Node& to, ModalOpenType type) {
    to.SetActive(true);
    ModalWindowTransition(LumoTransitionType::Back, type).Transition(&from, &to, [&from] {
      from.SetActive(false);
    });
  }
  static engine::Node& ContentOf(const engine::Node& sheet) { return *sheet.Find("_contentRect"); }
  static float Top(const engine::Node& sheet) { return ContentOf(sheet).WorldBounds().Top(); }
  // How dark it is behind all sheets, and on a sheet that is covered.
  float Dimming() const {
    // The sum tells one ground from two: if both sheets showed a full background at once, it would
    // be 2 and not 1.
    float sum = 0;
    for (const engine::Node* sheet : {&options, &settings}) sum += Seen(*sheet, "_background");
    return sum;
  }
  // A layer that is switched off counts as 0, whatever alpha it has kept.
  static float Seen(const engine::Node& sheet, const char* layer) {
    const engine::Node& node = *sheet.Find(layer);
    return node.IsActive() ? node.Get<engine::Graphic>()->Alpha() : 0;
  }

  const engine::DeviceProfile profile = engine::DeviceProfile::Current();
  engine::Node& menu = engine::Node::MakeRoot();
  engine::Node &options = MakeSheet(), &settings = MakeSheet();
};

TEST_F(ModalWindowTransitionTest, ASheetRisesOverADarkGround) {
  for (const char* device : {"phone", "tablet"}) {
    engine::DeviceProfile::Choose(*engine::DeviceProfile::Named(device));
    const float height = world.ScreenSize().Y;
    Open(menu, options, New);
    EXPECT_EQ(Top(options), 0);
    EXPECT_EQ(Dimming(), 0);
    Frames(20);
    EXPECT_EQ(Top(options), height);
    EXPECT_EQ(Dimming(), device == std::string("tablet") ? 1 : 0) << "nobody sees it on a phone";

    // The way back begins fully dark on the phone too, although nothing was dark there while the
    // sheet stood open.
    Back(options, menu, New);
    EXPECT_EQ(Dimming(), 1);
    Frames(10);
    EXPECT_LT(Top(options), height);
    EXPECT_LT(Dimming(), 1);
    Frames(10);
    EXPECT_FALSE(options.IsActive());
  }
}

TEST_F(ModalWindowTransitionTest, ACoveredSheetStepsBackAndComesAgain) {
  engine::DeviceProfile::Choose(*engine::DeviceProfile::Named("tablet"));
  Open(menu, options, New);
  Frames(20);
  const float top = Top(options);
  // The second time the player does not wait for its end.
  for (const int frames : {20, 5}) {
    // In the second round the step back is cut off after 5 frames. StepBack completes what still
    // runs before it starts the return, so the sheet must come to rest in the same place.
    Open(options, settings, New);
    EXPECT_EQ(Dimming(), 1) << "one ground for both";
    Frames(frames);
    if (frames == 20) {
      // 12 / 0.95 is 12.63; the height of the sheet has dropped out of the result.
      EXPECT_NEAR(Top(options), top + 12.63f, 0.01f);
      EXPECT_FLOAT_EQ(ContentOf(options).Scale().X, 0.95f);
      EXPECT_EQ(Seen(options, "_modalFullBlackout"), 1);
    }
    Back(settings, options, New);
    Frames(20);
    EXPECT_EQ(Top(options), top);
    EXPECT_EQ(ContentOf(options).Scale().X, 1);
    EXPECT_EQ(Seen(options, "_modalFullBlackout"), 0);
    EXPECT_EQ(Dimming(), 1);
  }
}

TEST_F(ModalWindowTransitionTest, WhatFollowsInASheetComesFromTheSideWithinIt) {
  engine::DeviceProfile::Choose(*engine::DeviceProfile::Named("tablet"));
  Open(menu, options, New);
  Frames(20);
  const auto isMasked = [this] {
    return settings.Find("_sheet")->Get<engine::ClipArea>()->IsEnabled();
  };
  Open(options, settings, Change);
  EXPECT_EQ(ContentOf(settings).Position().X, world.ScreenSize().X);
  EXPECT_TRUE(isMasked());
  for (int i = 0; i < 20; ++i) {
    EXPECT_EQ(Dimming(), 1) << "the ground does not flicker";
    Frame();
  }
  EXPECT_FALSE(isMasked() || options.IsActive());

  Back(settings, options, Change);
  EXPECT_TRUE(isMasked());
  for (int i = 0; i < 20; ++i) {
    EXPECT_EQ(Dimming(), 1);
    Frame();
  }
  EXPECT_FALSE(isMasked() || settings.IsActive());
  // The slide left the content a full width to the side. It is back at zero because hiding the
  // sheet ran OnDisable, and the next opening relies on that.
  EXPECT_EQ(ContentOf(settings).Position(), engine::Vec2());
}

}  // namespace
