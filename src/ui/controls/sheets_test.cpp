/*
 * Checks where the animated content stands, how opaque it is and in which order the callbacks run.
 * Make builds a small node tree around the component under test and points `content` at its moving
 * node; the tests then step frames or complete a tween at once. Callbacks from Say add words to
 * `said`, and Said takes them out again.
 */
#include "core/util/screen_utils.h"
#include "engine/device/device_profile.h"
#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "engine/ui/test_screen.h"
#include "ui/controls/base_action_sheet_view.h"
#include "ui/controls/rise_animation.h"
#include "ui/controls/sheet_animation.h"

namespace {

using namespace ui;

struct TestSheet : BaseActionSheetView {};
const bool TestSheetKnown = engine::RegisterComponent<TestSheet>();

class SheetsTest : public engine::TestScreen {
 protected:
  // The chosen profile is shared by the whole process, so it would otherwise carry over into the
  // next test.
  ~SheetsTest() override { engine::DeviceProfile::Choose(profile); }

  template <class T>
  T& Make(const std::string& component) {
    std::string error;
    // One tree serves all components: the sheets use _back, RiseAnimation uses _background, and
    // both move _content.
    const auto made = engine::Template::Parse("<node fill=''>" + component + R"(
          <node id="_back" fill=""><CanvasGroup/><Image color="#000"/></node>
          <node id="_background" fill=""><CanvasGroup/></node>
          <node id="_content" at="bottom-stretch" size="0 300"><CanvasGroup/></node>
        </node>)",
                                              "sheet", &error);
    EXPECT_EQ(error, "");
    T& root = *made->Instantiate<T>(nullptr);
    content = root.Owner().Find("_content");
    return root;
  }
  Action Say(const std::string& word) {
    return [this, word] { said += word + " "; };
  }
  float Alpha() const { return content->Get<engine::CanvasGroup>()->Alpha(); }
  // Empties the record as it reads it, so each check sees only the words since the last one.
  std::string Said() { return std::exchange(said, {}); }

  // Initialised with the fixture, before a test body can choose another profile.
  const engine::DeviceProfile profile = engine::DeviceProfile::Current();
  engine::Node* content = nullptr;
  std::string said;
};

TEST_F(SheetsTest, ASheetSlidesUpAndDown) {
  engine::DeviceProfile::Choose(*engine::DeviceProfile::Named("phone"));
  auto& sheet = Make<TestSheet>("<TestSheet tabletAnimation='true'/>");
  sheet.PlayShow(Say("seen"), Say("shown"));
  // The content is 300 high and starts its own height below its place. On a phone it doesn't fade,
  // even with tabletAnimation set.
  EXPECT_EQ(content->Position(), (engine::Vec2{0, -300}));
  EXPECT_EQ(Alpha(), 1);
  EXPECT_EQ(Said(), "seen ");
  // Enough frames to outlast the 0.3 seconds of the slide.
  Frames(20);
  EXPECT_EQ(content->Position(), engine::Vec2());
  EXPECT_EQ(Said(), "shown ");

  // Whoever can't wait gets all of it at once.
  sheet.PlayHide(Say("gone"), Say("hidden")).Complete();
  // Complete runs the whole chain of callbacks in order, including the step that restores the
  // place.
  EXPECT_EQ(Said(), "gone hidden ");
  EXPECT_EQ(content->Position(), engine::Vec2()) << "ready for the next time";
}

TEST_F(SheetsTest, OnATabletItAppearsOverWhatItBelongsTo) {
  engine::DeviceProfile::Choose(*engine::DeviceProfile::Named("tablet"));
  auto& sheet = Make<TestSheet>("<TestSheet tabletAnimation='true'/>");
  sheet.TargetRect = &Place({100, 400, 60, 40});
  sheet.PlayShow(Say("seen"), Say("shown"));
  // The middle of the target is at 100 + 60 / 2 = 130 and 400 + 40 / 2 = 420; the popover starts
  // 10 below that.
  EXPECT_EQ(content->WorldPosition(), (engine::Vec2{130, 410}));
  EXPECT_EQ(Alpha(), 0);
  Frames(20);
  EXPECT_EQ(content->WorldPosition(), (engine::Vec2{130, 420}));
  EXPECT_EQ(Alpha(), 1);
  sheet.PlayHide(Say("gone"), Say("hidden"));
  Frames(20);
  // Nothing was read after the show, so this covers the order of all four callbacks.
  EXPECT_EQ(Said(), "seen shown gone hidden ");

  // One without a target stands in the middle, whichever window it is.
  auto& animation = Make<SheetAnimation>("<SheetAnimation tabletAnimation='true'/>");
  // Make has built a new tree, so `content` is now the node of this second sheet.
  animation.PlayShow([] {}, {}).Complete();
  EXPECT_EQ(content->WorldBounds().Center(), world.ScreenSize() / 2);
  // 1600 by 800 pixels at a scale of 2 are 800 by 400 units, with the middle at 400, 200. The
  // popover gets there through OnSizeChanged, as its animation is already over.
  world.SetScreen({1600, 800}, 2);
  Frame();
  EXPECT_EQ(content->WorldBounds().Center(), (engine::Vec2{400, 200}));
}

TEST_F(SheetsTest, AWindowRisesAndSinksAway) {
  auto& animation = Make<RiseAnimation>("<RiseAnimation/>");
  animation.PlayShow(Say("seen"), Say("shown"));
  EXPECT_EQ(content->Position(), (engine::Vec2{0, -40}));
  EXPECT_EQ(Alpha(), 0);
  // The show logic runs within PlayShow itself, before any frame has passed.
  EXPECT_EQ(Said(), "seen ");
  Frames(18);
  EXPECT_EQ(content->Position(), engine::Vec2());
  EXPECT_EQ(Alpha(), 1);
  EXPECT_EQ(Said(), "shown ");

  // Looks at the alpha from inside onComplete: "hidden" is recorded only if the content was made
  // opaque again before the call.
  animation.PlayHide(Say("gone"), [this] { said += Alpha() == 1 ? "hidden " : "pale "; });
  // Stops partway through the 0.2 seconds of hiding; the eight frames further down finish it.
  Frames(6);
  EXPECT_LT(content->Position().Y, 0);
  EXPECT_LT(Alpha(), 1);
  Frames(8);
  EXPECT_EQ(Said(), "gone hidden ") << "and ready for the next time";
  EXPECT_EQ(content->Position(), engine::Vec2());
}

}  // namespace
