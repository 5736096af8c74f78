/*
 * Tests the paged pop-up through taps, keys, swipes and the back button. The window under test
 * writes its sounds, escapes and steps into the Diary, and the tests compare those words with the
 * offset of the strip and the label of the button. Open waits out the arrival, and the helpers let
 * frames pass so that a turn can settle before anything is checked.
 */
#include "ui/kit/slided_pop_up_vc.h"

#include "engine/ui/components.h"
#include "engine/ui/graphics/text_table.h"
#include "ui/windows/back_button.h"
#include "ui/windows/test_windows.h"

namespace {

using namespace ui;

// Steps are written with the old page first, so "1>2" goes from the first page to the second,
// although the arguments come the other way round.
struct PagesWindow : SlidedPopUpVc<PagesSettings> {
  std::string ScreenId() const override { return "pages"; }
  void RequestButtonSound() override { Diary::Say("click"); }
  void OnFirstPageEscape() override { Diary::Say("escape"); }
  void SendOnBoardingStep(int step, int from) override {
    Diary::Say(std::to_string(from) + ">" + std::to_string(step));
  }
};
// The template in the fixture names PagesWindow as a tag, so the type has to be known before a
// test parses it.
const bool PagesWindowKnown = engine::RegisterComponent<PagesWindow>();

class SlidedPopUpTest : public WindowsTest {
 protected:
  SlidedPopUpTest() {
    // Each key is its own text, so the label reads "next" or "ok" whatever the language tables
    // hold.
    engine::text_table::SetFinder([](const std::string& key) { return key; });
    manager->Owner().Add<BackButtonHandler>();
    std::string error;
    std::shared_ptr<const engine::Template> window = engine::Template::Parse(
        "<use template='kit/slided_pop_up'><PagesWindow nextTextKey='next' okTextKey='ok'/></use>",
        "pages", &error);
    EXPECT_EQ(error, "");
    Initialize({{}, {ViewData("PagesWindow", window)}, {}});
  }
  // The finder is set outside the fixture and would otherwise stay for the tests that follow.
  ~SlidedPopUpTest() override { engine::text_table::SetFinder({}); }

  void Open(std::initializer_list<int> ids, int page = 0) {
    PagesSettings settings{.CurrentPage = page};
    for (const int id : ids)
      settings.Pages.push_back({id, engine::TemplateRef("gallery/kit/page_" + std::to_string(id))});
    popup = manager->Open<PagesWindow>(settings, true)->GetView();
    Frames(30);
  }
  void Press() {
    Tap(popup->Find("_activeButton")->WorldBounds().Center());
    Frames(45);
  }
  void PressTwice() {
    Tap(popup->Find("_activeButton")->WorldBounds().Center());
    // Short enough that the second tap still meets HasJustTurned and is ignored.
    Frames(15);
    Press();
  }
  void Swipe(engine::Vec2 way) {
    const engine::Vec2 start = popup->Find("_pager")->WorldBounds().Center();
    engine::Input::Get().Press(1, start);
    Slide(start, start + way);
    engine::Input::Get().Release(1, start + way);
    Frames(30);
  }
  static void Key(const std::string& name) {
    engine::Input::Get().Key(name, true);
    engine::Input::Get().Key(name, false);
  }
  engine::Node& Strip() { return *popup->Find("_slides"); }

  engine::Node* popup = nullptr;
};

TEST_F(SlidedPopUpTest, PagesTurnByButtonKeyAndFinger) {
  Open({1, 2, 3});
  const float width = Strip().Children().front()->Size().X;
  const auto label = [this] {
    return popup->Find("_activeButton")->GetInChildren<engine::Text>()->GetText();
  };
  // Each step starts from the page that the one before ended on, so their order matters. Swiping
  // right on the first page and left on the last turn nothing, and so does the right key on the
  // last. Fifteen units to the left are already enough to turn.
  const struct {
    std::function<void()> Do;
    const char* Said;
    int Page;
  } steps[] = {
      {[&] { PressBack(); }, "escape", 0},     {[&] { Swipe({80, 0}); }, "", 0},
      {[&] { PressTwice(); }, "click 1>2", 1}, {[&] { Swipe({-15, 0}); }, "click 2>3", 2},
      {[&] { Swipe({-80, 0}); }, "", 2},       {[&] { PressBack(); }, "click 3>2", 1},
      {[&] { Press(); }, "click 2>3", 2},      {[&] { Key("Right"); }, "", 2},
      {[&] { Key("Left"); }, "click 3>2", 1},  {[&] { Key("Right"); }, "click 2>3", 2},
  };
  for (std::size_t i = 0; i < std::size(steps); ++i) {
    steps[i].Do();
    Frames(45);
    EXPECT_EQ(Diary::Take(), steps[i].Said) << i;
    // The strip moves left by one page width for each place, so place 2 stands at minus two
    // widths.
    EXPECT_NEAR(Strip().Position().X, -width * static_cast<float>(steps[i].Page), 0.01f) << i;
    EXPECT_EQ(label(), steps[i].Page == 2 ? "ok" : "next") << i;
  }
  Press();
  // Closing clicks but reports no step, since no page turns.
  EXPECT_EQ(Diary::Take(), "click");
  EXPECT_EQ(manager->GetTop(), nullptr);
}

TEST_F(SlidedPopUpTest, AFingerThatStopsAPageLetsItGoOn) {
  Open({1, 2});
  Tap(popup->Find("_activeButton")->WorldBounds().Center());
  // Only a few frames into the turn, so the finger lands on a moving strip. It then moves just up
  // or down, which must not keep the second page from arriving.
  Frames(5);
  Swipe({0, 50});
  EXPECT_NEAR(Strip().Position().X, -Strip().Children().front()->Size().X, 0.01f);
}

TEST_F(SlidedPopUpTest, ItOpensAgainWithOtherPages) {
  Open({1, 2, 3});
  Press();
  // Addresses of the nodes, so that the check below can tell a kept page from one made anew.
  const std::vector<engine::Node*> before = Strip().Children();
  manager->Back();
  Frames(20);
  Open({3, 1});
  EXPECT_EQ(Strip().Children(), (std::vector{before[2], before[0]})) << "kept, in the new order";
  EXPECT_EQ(Strip().Position().X, 0);
  // With two pages the first press turns and the second closes.
  Press();
  Press();
  EXPECT_EQ(manager->GetTop(), nullptr) << "there is no third page any more";
  Frames(20);

  Open({1, 2, 3}, 1);
  EXPECT_EQ(Strip().Position().X, -Strip().Children().front()->Size().X);
  // Starting at place 1 of three, one press reaches the last page and the next closes.
  Press();
  Press();
  EXPECT_EQ(manager->GetTop(), nullptr) << "it began with the second page";
  Frames(20);

  // Page 9 yields no template, so its Ref stays empty and a single page is left: the dots hide and
  // the first press closes.
  Open({2, 9});
  EXPECT_FALSE(popup->Find("_dots")->IsActive()) << "the second one can't be read";
  // Empties the diary of what the earlier openings wrote.
  Diary::Take();
  Press();
  EXPECT_EQ(Diary::Take(), "click");
}

}  // namespace
