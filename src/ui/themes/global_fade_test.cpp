/*
 * Steps the curtain through its fades frame by frame, checking how much it covers and in which
 * order the actions run. Each action appends a letter to one string, so a lost, doubled or
 * misplaced call shows in the text.
 */
#include "ui/themes/global_fade.h"

#include "engine/draw/palette.h"
#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "engine/ui/test_screen.h"

namespace {

using ui::GlobalFade;

class GlobalFadeTest : public engine::TestScreen {
 protected:
  GlobalFadeTest() { fade.Init(); }

  GlobalFade::Action Say(char what) {
    return [this, what] { said += what; };
  }
  // How much of the screen can still be seen, from 0 to 1.
  float Cover() const { return image.Owner().IsActive() ? image.Alpha() : 0; }

  GlobalFade& fade =
      *engine::Template::Named("themes/global_fade")->Instantiate<GlobalFade>(nullptr);
  engine::Image& image = *fade.Owner().GetInChildren<engine::Image>();
  std::string said;
};

TEST_F(GlobalFadeTest, CoversTheScreenAndUncoversIt) {
  engine::palette::Set("BackgroundColor", engine::Color::FromRgb(0x101A1C));
  fade.Hide(Say('c'));
  EXPECT_EQ(said, "c") << "there is nothing to lift";
  fade.Show(Say('s'));
  // Eight frames end partway through the fade; the nine after them outlast it.
  Frames(8);
  EXPECT_GT(Cover(), 0.1f);
  EXPECT_EQ(said, "c");
  Frames(9);
  EXPECT_EQ(Cover(), 1);
  EXPECT_EQ(said, "cs");
  EXPECT_EQ(image.CurrentColor(), engine::Color::FromRgb(0x101A1C));
  fade.Hide(Say('h'));
  Frames(17);
  EXPECT_FALSE(image.Owner().IsActive());
  EXPECT_EQ(said, "csh");
}

TEST_F(GlobalFadeTest, ANewFadeTakesOverFromTheRunningOne) {
  fade.Show(Say('s'));
  // Show has only just begun, so its action runs inside this call, before the curtain starts to
  // lift.
  fade.Hide(Say('h'));
  EXPECT_EQ(said, "s");
  Frames(20);
  EXPECT_EQ(Cover(), 0);
  EXPECT_EQ(said, "sh");

  fade.ShowInstant();
  fade.Hide(Say('i'));
  Frames(8);
  const float half = Cover();
  EXPECT_GT(half, 0);
  EXPECT_LT(half, 1);
  // Interrupting the lift runs its action 'i' at once and keeps the alpha reached.
  fade.Show();
  EXPECT_EQ(Cover(), half) << "it goes on from there";
  Frames(60);
  EXPECT_EQ(Cover(), 1);
  EXPECT_EQ(said, "shi");
}

TEST_F(GlobalFadeTest, AnActionMayBeginTheNextFade) {
  // The finished fade gives up its action before running it, so Hide can store its own there.
  fade.Show([this] { fade.Hide(Say('h')); });
  Frames(40);
  EXPECT_EQ(Cover(), 0);
  EXPECT_EQ(said, "h");

  fade.Show([this] { fade.Hide(Say('x')); });
  // Show ends the first fade, whose action begins a Hide. That one is ended in turn and says 'x',
  // and only then does the last fade start, with 's' at its end.
  fade.Show(Say('s'));
  Frames(40);
  EXPECT_EQ(Cover(), 1) << "the last call decides";
  EXPECT_EQ(said, "hxs");
}

}  // namespace
