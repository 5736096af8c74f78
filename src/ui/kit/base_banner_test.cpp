/*
 * Checks the order in which a banner reports its states, its subscription and its animations. The
 * test banner writes a word for each hook and callback, and Take hands out what was written and
 * starts afresh. Frames moves time on, so a test can look in the middle of an animation as well as
 * after it.
 */
#include "ui/kit/base_banner.h"

#include "engine/ui/test_screen.h"

namespace {

using namespace ui;

struct Offer : BaseBanner {
  void UpdateBannerState() override { Set(BannerState::Active); }
  void OnStateUpdated() override { Said += "updated "; }
  void OnBecomeVisible() override { Said += "visible "; }
  void OnSubscribe() override { Said += "on "; }
  void OnUnsubscribe() override { Said += "off "; }
  void OnFocused() override { Said += "focused "; }
  void Set(BannerState state) {
    // The state is captured by value, since the callback may run many frames after this call has
    // returned.
    SetBannerState(state, true, [=, this] { Said += engine::EnumName(state) + " "; });
  }
  std::string Take() { return std::exchange(Said, {}); }
  std::string Said;
};

class BannerTest : public engine::TestScreen {
 protected:
  BannerTest() {
    // Switched off before anything is shown, so the first Active has to enable the node, which is
    // where the word visible comes from.
    banner.Owner().SetActive(false);
    banner.Initialize();
  }
  bool IsSeen() const { return banner.Owner().IsActive() && group.Alpha() > 0; }

  engine::Node& screen = engine::Node::MakeRoot();
  Offer& banner = engine::Node::Make("", &screen).Add<Offer>();
  engine::CanvasGroup& group = banner.Owner().Add<engine::CanvasGroup>();
};

TEST_F(BannerTest, EveryStateIsShownOnce) {
  // All steps play on one banner, so each starts from the state the last one left. Visible comes
  // again after Hidden because only Hide, not the state, ends being shown. The last step says no
  // Hidden, as Hide passes no callback.
  const struct {
    std::function<void()> Do;
    const char* Said;  // until it has come to rest
    bool IsSeen;
  } steps[] = {
      {[&] { banner.Show(); }, "visible updated Active ", true},
      {[&] { banner.Set(BannerState::Active); }, "", true},
      {[&] { banner.Set(BannerState::Loading); }, "updated ", true},
      {[&] { banner.Set(BannerState::ActiveStub); }, "ActiveStub updated ", true},
      {[&] { banner.Set(BannerState::Hidden); }, "updated Hidden ", false},
      {[&] { banner.Set(BannerState::Active); }, "visible updated Active ", true},
      {[&] { banner.Hide(); }, "updated ", false},
  };
  for (std::size_t i = 0; i < std::size(steps); ++i) {
    steps[i].Do();
    // Enough frames for a coming or going to finish, so its callback is in the words that are
    // compared.
    Frames(55);
    EXPECT_EQ(banner.Take(), steps[i].Said) << i;
    EXPECT_EQ(IsSeen(), steps[i].IsSeen) << i;
  }
  // None is only what a banner starts with; nobody may set it.
  EXPECT_THROW(banner.Set(BannerState::None), std::invalid_argument);
}

TEST_F(BannerTest, HiddenWhileItComesItStaysHidden) {
  // Show was not called, so visible is missing from the words here.
  banner.Set(BannerState::Active);
  Frames(10);
  // Ten frames in, the banner is larger than its full size and takes no input yet.
  EXPECT_GT(banner.Owner().Scale().X, 1);
  EXPECT_FALSE(group.IsInteractable());
  banner.Take();
  banner.Set(BannerState::Hidden);
  // Hiding first completes the coming: Active is said and the scale is back at 1 before the
  // update. Hidden follows only when the fading is over.
  EXPECT_EQ(banner.Take(), "Active updated ") << "what was running comes to its end first";
  EXPECT_EQ(banner.Owner().Scale().X, 1);
  Frames(55);
  EXPECT_EQ(banner.Take(), "Hidden ");
  EXPECT_FALSE(IsSeen());
  // Input is given back even though the banner is hidden, so it is ready for its next coming.
  EXPECT_TRUE(group.IsInteractable());
}

TEST_F(BannerTest, HearsOfTheWorldAsLongAsItsScreenWantsIt) {
  world.Focus(true);
  banner.Subscribe();
  // The second call must do nothing, as must the second Unsubscribe below: a single off is
  // expected.
  banner.Subscribe();
  banner.Show();
  Frames(55);
  banner.Take();
  world.Focus(false);
  world.Focus(true);
  // Switching the screen off and on enables the banner again, and as it is shown, it says visible.
  screen.SetActive(false);
  screen.SetActive(true);
  banner.Unsubscribe();
  banner.Unsubscribe();
  world.Focus(true);
  EXPECT_EQ(banner.Take(), "focused visible off ");
}

TEST_F(BannerTest, OneViewFadesIntoAnother) {
  DefaultBannerAnimation animation(banner.Owner());
  engine::Node &from = engine::Node::Make("", &banner.Owner()),
               &to = engine::Node::Make("", &banner.Owner());
  banner.Owner().SetActive(true);
  to.SetActive(false);
  std::string said;
  const auto say = [&](const char* word) { return [&said, word] { said += word; }; };
  animation.ChangeView(from, to, say("changed "), say("done "));
  // The views change places between frames 45 and 55: until then the old one stays, and the two
  // are not active together at either look.
  Frames(45);
  EXPECT_TRUE(from.IsActive() && !to.IsActive());
  Frames(10);
  EXPECT_TRUE(!from.IsActive() && to.IsActive());
  EXPECT_EQ(said, "changed ");
  Frames(45);
  EXPECT_EQ(group.Alpha(), 1);
  // A new change ends the one before, so done is said by now. With the wanted view already there,
  // the second one says only its last word, without waiting for a frame.
  animation.ChangeView(from, to, say("changed "), say("at once "));
  EXPECT_EQ(said, "changed done at once ");
}

}  // namespace
