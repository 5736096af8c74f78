/*
 * Tests the toast made from its own template: how it comes and goes, what happens when it is
 * called again on its way, what its end callbacks may do to it, and how large its card gets.
 * Callbacks append words to one string, which shows both whether and in what order they ran.
 */
#include "ui/kit/toast_controller.h"

#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "engine/ui/test_screen.h"

namespace {

using namespace ui;

class ToastTest : public engine::TestScreen {
 protected:
  Action Say(const std::string& word) {
    return [this, word] { said += word + " "; };
  }
  float Y() const { return toast.Owner().Find("_content")->Position().Y; }
  float Alpha() const {
    return toast.Owner().Find("_content")->Get<engine::CanvasGroup>()->Alpha();
  }
  engine::Vec2 CardSize() const { return toast.Owner().Find("_background")->Size(); }

  ToastController& toast =
      *engine::Template::Named("kit/toast")->Instantiate<ToastController>(nullptr);
  std::string said;
};

TEST_F(ToastTest, ComesFromAboveAndGoesThere) {
  toast.OnInit({"Title", "Text", Say("cross")});
  toast.PlayShow(Say("shown"), true);
  // Checked before a frame passes, as PlayShow puts the card at its start right away.
  EXPECT_EQ(Y(), 142);
  EXPECT_EQ(Alpha(), 0);
  // Enough frames to outlast the 0.3 seconds of the slide.
  Frames(20);
  EXPECT_EQ(Y(), 0);
  Tap(toast.Owner().Find("_closeButton")->WorldPosition());
  EXPECT_EQ(said, "shown cross ") << "its owner decides what that means";

  // Wanted again before it has gone, it comes anew, and the going is forgotten.
  toast.PlayHide(Say("hidden"), true);
  Frames(5);
  toast.PlayShow({}, true);
  EXPECT_EQ(Y(), 142);
  Frames(20);
  // The word "hidden" is missing because the new showing killed the sequence that would have said
  // it.
  EXPECT_EQ(said, "shown cross ");
  EXPECT_TRUE(toast.Owner().IsActive());

  // Sent away twice, it goes once.
  toast.PlayHide({}, true);
  Frames(10);
  // Taken in the middle of the way out. The second call must go on from here, where a fresh start
  // would make the card jump.
  const float y = Y(), alpha = Alpha();
  toast.PlayHide(Say("hidden"), true);
  Frame();
  EXPECT_GE(Y(), y);
  EXPECT_LE(Alpha(), alpha);
  toast.PlayHide(Say("hidden"), false);
  // Said once although it was asked for twice: the animated call was cut short, and the last one
  // ends before it returns.
  EXPECT_EQ(said, "shown cross hidden ");
  EXPECT_FALSE(toast.Owner().IsActive());
}

TEST_F(ToastTest, ItsOwnEndMayShowOrEndIt) {
  // With animation the callback runs during a later frame, without it while PlayHide is still at
  // work.
  for (const bool needAnimation : {true, false}) {
    toast.PlayShow({}, false);
    // The callback sets the toast to shown again, so the last step of the hiding must leave it
    // active.
    toast.PlayHide([this] { toast.PlayShow({}, false); }, needAnimation);
    Frames(20);
    EXPECT_TRUE(toast.Owner().IsActive());
  }
  // The Ref turns empty when the node is destroyed, but the fixture's plain reference does not, so
  // nothing may use the toast after this.
  const engine::Ref<ToastController> last = &toast;
  toast.PlayHide([this] { toast.Owner().Destroy(); }, true);
  Frames(20);
  EXPECT_FALSE(last);
}

TEST_F(ToastTest, TheCardIsAsHighAsItsTextsAndNoWiderThanNeedBe) {
  const std::string text = "New puzzles will come when you are online again. ";
  // The card is 28 narrower than the small screen, 375 - 28 = 347, and stops at 355 on the wide
  // one. Only a long description makes it higher than 90.
  const struct {
    float Screen;
    std::string Text;
    float Width, LeastHeight, MostHeight;
  } cases[] = {
      {375, "Offline", 347, 90, 90},
      {375, text + text + text, 347, 110, 200},
      {1024, "Offline", 355, 90, 90},
  };
  for (const auto& [screen, description, width, least, most] : cases) {
    world.SetScreen({screen, 700}, 1);
    toast.OnInit({"Title", description});
    toast.PlayShow({}, false);
    Frame();
    EXPECT_FLOAT_EQ(CardSize().X, width) << description;
    EXPECT_GE(CardSize().Y, least) << description;
    EXPECT_LE(CardSize().Y, most) << description;
  }
}

}  // namespace
