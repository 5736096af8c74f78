/*
 * Drives the real controls by simulated fingers and keys and checks what the controller reports.
 * Its events each append to one string: the digits of a number, x for clear, s for skipping
 * autocomplete, u for undo and h for a hint. Said() hands that string over and empties it, so an
 * expectation covers what came since the one before. Settings go the other way, from the
 * controller through its model to whichever view was given to it last. Where a change moves or
 * rebuilds keys, the tests run a frame before they measure them.
 */
#include "board/input/input_controller.h"
#include "board/input/landscape_input_view.h"
#include "board/input/portrait_input_view.h"
#include "engine/scene/template.h"
#include "engine/ui/test_screen.h"
#include "ui/controls/stitches.h"
#include "ui/localization/localized_scene_object.h"
#include "ui/themes/theme_colors.h"

namespace {

using namespace board;

// The controls of a phone, touched by a finger.
class InputViewTest : public engine::TestScreen {
 protected:
  // The handlers are in place before the view is joined and the level begins, so an event raised
  // by the setup would be recorded too. The first test expects its own letters and nothing more,
  // therefore the setup has to stay silent.
  InputViewTest() {
    world.SetScreen({750, 1624}, 2);
    ui::ThemeColors::Load()[0].Show();
    input.NumberClick.Add(&input, [this](int number) { said += std::to_string(number); });
    input.ClearPressed.Add(&input, [this] { said += "x"; });
    input.AutocompletePressed.Add(&input, [this] { said += "s"; });
    input.UndoPressed.Add(&input, [this] { said += "u"; });
    input.HintPressed.Add(&input, [this](bool) { said += "h"; });
    input.SetView(&view);
    input.Initialize(data);
    input.SetMaxNumber(9);
    Frame();
  }
  // Input is shared by all tests, and some end with a finger still down. Without this the next
  // test would begin with that touch.
  ~InputViewTest() override { engine::Input::Get().Cancel(); }

  engine::Node& Find(const std::string& id) { return *view.Owner().Find(id); }
  // Searches the phone view even after another view was given to the controller. A missing number
  // throws, so that a test fails there and not on a null pointer.
  NumberButton& Number(int number) {
    for (NumberButton* button : view.Owner().GetAllInChildren<NumberButton>())
      if (button->Number() == number) return *button;
    throw std::out_of_range("number");
  }
  void Touch(engine::Node& node) { Tap(node.WorldBounds().Center()); }
  // Down comes twice before up, as from a key that is held and repeats. One letter for each call
  // then also shows that the repeat presses nothing.
  void Key(const std::string& key) {
    for (const bool isDown : {true, true, false}) engine::Input::Get().Key(key, isDown);
  }
  // 0 is a number in full opacity; the more transparent its text, the nearer to 1.
  float Paleness(int number) {
    return 1 - Number(number).Owner().Find("_numberText")->Get<engine::Text>()->Multiplier().A;
  }
  std::string Said() { return std::exchange(said, {}); }

  // Members are built before the constructor's body runs, so the view is already there for
  // SetView.
  InputViewBase& view =
      *engine::Template::Named("board/input/phone")->Instantiate<InputViewBase>(nullptr);
  puzzle::LevelData data;
  InputController input;
  std::string said;
};

TEST_F(InputViewTest, TouchesAndKeysPressTheSameButtons) {
  Touch(Number(7).Owner());
  Key("3");
  Key("Keypad 4");
  Touch(Find("_clearButton"));
  Key("Backspace");
  Key("Delete");
  Key("Ctrl+Z");
  Key("H");
  // 7 comes from the finger, 3 and 4 from the keys. The three x are the touch on the button,
  // Backspace and Delete.
  EXPECT_EQ(Said(), "734xxxuh");
  Key("N");
  EXPECT_TRUE(input.Model().EditsMode);
  // Notes are off again, so that the last expectation of this test can tell that a later N did
  // nothing.
  Key("N");

  // A number is refused for either reason, used up or hidden, by key and by touch alike. Of the
  // four attempts below just the 5 gets through.
  input.SetNumberAvailable(3, false);
  input.SetNumberVisible(4, false);
  Key("3");
  Key("4");
  Touch(Number(3).Owner());
  Touch(Number(5).Owner());
  EXPECT_EQ(Said(), "5");
  input.AddInactivityReason(InactivityReason::Common);
  Key("5");
  for (const char* key : {"Delete", "Ctrl+Z", "H", "N"}) Key(key);
  Touch(Number(5).Owner());
  EXPECT_EQ(Said(), "") << "another window is open";
  EXPECT_FALSE(input.Model().EditsMode);
}

TEST_F(InputViewTest, APressedNumberIsSeenAboveTheFinger) {
  const engine::Node& popover = *Number(5).Owner().Find("_zoomPopover");
  const engine::Vec2 place = Number(5).Owner().WorldBounds().Center();
  // Leaves the finger down, so each use needs a release before the next.
  const auto touch = [&] {
    engine::Input::Get().Press(1, place);
    Frame();
    return popover.IsActive();
  };
  EXPECT_TRUE(touch());
  // 200 below the middle is off the key, whose exit handler refreshes it and so closes the
  // popover. Coming back doesn't revive the press, and the release there reports nothing.
  Slide(place, place + engine::Vec2{0, 200});
  EXPECT_FALSE(popover.IsActive());
  Slide(place + engine::Vec2{0, 200}, place);
  engine::Input::Get().Release(1, place);
  EXPECT_EQ(Said(), "") << "sliding off is thinking better of it";

  input.SetNumericInputType(NumericInputType::NumberFirstInput);
  EXPECT_TRUE(touch());
  engine::Input::Get().Release(1, place);
  Frame();
  EXPECT_FALSE(popover.IsActive());
  // Fast mode keeps the popover shut although the key is pressed: the active number is marked by
  // its ground instead.
  input.SetNumericInputType(NumericInputType::FastMode);
  EXPECT_FALSE(touch());
}

TEST_F(InputViewTest, ALevelWithFastInputHasItsSwitchInTheErasersPlace) {
  EXPECT_TRUE(Find("_clearButton").IsActive());
  EXPECT_FALSE(Find("_fastToggle").IsActive());
  // Even false brings the switch, which then stands at off until it is touched.
  data.FastMode = false;
  input.Initialize(data);
  Frame();
  EXPECT_FALSE(Find("_clearButton").IsActive());
  Touch(Find("_fastToggle"));
  EXPECT_TRUE(input.IsActiveFastMode());
  Touch(Number(6).Owner());
  // In fast mode a ground is drawn for the active number alone, here 6; the eight others show bare
  // digits.
  for (int number = 1; number <= 9; ++number) {
    const engine::Node& ground = *Number(number).Owner().Find("_backgroundImage");
    EXPECT_EQ(ground.Get<engine::Graphic>()->IsEnabled(), number == 6) << number;
  }
}

TEST_F(InputViewTest, WhatCantBeUsedIsPale) {
  auto& tools = *Find("_buttonsCanvasGroup").Get<engine::CanvasGroup>();
  auto& skip = *Find("_skipAutocompleteButton").Get<engine::Button>();
  input.SetPaused(true);
  // A pause dims both parts by different means: the tools by the alpha of their group, the numbers
  // by the tint of each text.
  EXPECT_FLOAT_EQ(tools.Alpha(), 0.4f);
  EXPECT_GT(Paleness(5), 0);
  input.SetPaused(false);
  EXPECT_FLOAT_EQ(tools.Alpha(), 1);
  EXPECT_EQ(Paleness(5), 0);

  // While the board fills itself only that can be stopped, once.
  input.SetSkipAutocompleteButtonActive(true);
  // This reason blocks the numbers without dimming the tools. The 5 is lost, the first click on
  // skip counts and the second doesn't, which leaves a single s.
  input.AddInactivityReason(InactivityReason::Autocomplete);
  EXPECT_FLOAT_EQ(tools.Alpha(), 1);
  Key("5");
  skip.Click();
  skip.Click();
  EXPECT_EQ(Said(), "s");
  input.RemoveInactivityReason(InactivityReason::Autocomplete);

  // An animation of its own rules how the controls look, not whether they can be used.
  input.SetPlayGameInter(true);
  input.AddInactivityReason(InactivityReason::Common);
  EXPECT_FLOAT_EQ(tools.Alpha(), 1);
  // Full brightness above and a dead key here show that looks and use are decided apart.
  EXPECT_FALSE(Number(5).IsInteractable());
}

TEST_F(InputViewTest, AnArmedNumberStandsOutInEveryLayout) {
  input.SetNumericInputType(NumericInputType::NumberFirstInput);
  engine::Input::Get().Press(1, Number(5).Owner().WorldBounds().Center());
  // 65 frames are long enough for a hold to arm the number. The rest of the test builds on that,
  // hence the ASSERT.
  Frames(65);
  engine::Input::Get().Release(1, Number(5).Owner().WorldBounds().Center());
  ASSERT_EQ(input.NumberFirstInput(), 5);
  input.SetNumberVisible(2, false);

  // This view is made after 5 was armed and 2 hidden, so it has to take both from the model when
  // it is joined, not from events.
  auto& other =
      *engine::Template::Named("board/input/tablet_landscape")->Instantiate<InputViewBase>(nullptr);
  input.SetView(&other);
  for (const NumberButton* button : other.Owner().GetAllInChildren<NumberButton>()) {
    const int number = button->Number();
    const engine::Node& node = button->Owner();
    EXPECT_EQ(node.Find("_dotImage")->Get<engine::Graphic>()->IsEnabled(), number == 5);
    EXPECT_EQ(node.Find("_numberText")->Get<engine::Text>()->IsEnabled(), number != 2);
    // Every number but the armed one is pale, also the hidden 2, whose text is tinted though it
    // isn't drawn.
    EXPECT_EQ(node.Find("_numberText")->Get<engine::Text>()->Multiplier().A < 1, number != 5);
  }
  input.SetMaxNumber(6);
  Frame();
  // Number() looks in the phone view, which was replaced. Its key keeps its size although the
  // maximum fell to 6.
  EXPECT_EQ(Number(5).Owner().WorldBounds().Size(), (engine::Vec2{36, 100}))
      << "the old layout hears no more";
}

TEST_F(InputViewTest, ANumberHeldIntoAPauseIsNotArmed) {
  input.SetNumericInputType(NumericInputType::NumberFirstInput);
  const engine::Vec2 place = Number(5).Owner().WorldBounds().Center();
  engine::Input::Get().Press(1, place);
  Frame();
  // The pause falls between the press and the end of the hold. The same 65 frames that arm a
  // number elsewhere arm nothing here.
  input.SetPaused(true);
  Frames(65);
  engine::Input::Get().Release(1, place);
  EXPECT_FALSE(input.NumberFirstInput());
}

TEST_F(InputViewTest, MoreThanNineNumbersHavePages) {
  const engine::Node& dots = Find("_pagination");
  EXPECT_FALSE(dots.IsActive());
  input.SetMaxNumber(16);
  Frame();
  EXPECT_TRUE(dots.IsActive());
  input.SetNumericInputType(NumericInputType::NumberFirstInput);
  // Arms 5 directly, without a hold, to see below which swipe disarms it.
  input.Model().NumberLongPress.Raise(5);

  // Returns the page that is shown once the swipe has had 60 frames to settle. A positive way
  // moves the finger to the right, towards earlier pages.
  const auto swipe = [&](int number, float way) {
    const engine::Vec2 place = Number(number).Owner().WorldBounds().Center();
    engine::Input::Get().Press(1, place);
    Slide(place, place + engine::Vec2{way, 0});
    engine::Input::Get().Release(1, place + engine::Vec2{way, 0});
    Frames(60);
    return view.Owner().GetInChildren<ui::Pagination>()->Index();
  };
  EXPECT_EQ(swipe(3, 200), 0) << "there is no page before the first";
  EXPECT_EQ(input.NumberFirstInput(), 5);
  EXPECT_EQ(swipe(8, -250), 1);
  EXPECT_FALSE(input.NumberFirstInput()) << "the pages have moved";
  // 16 stands on the second page, so its right edge is on the screen once that page has come in.
  EXPECT_TRUE(world.ScreenSize().X > Number(16).Owner().WorldBounds().Right());
  EXPECT_EQ(Said(), "") << "a swipe is no tap";

  // From many to few and back, every number is there in its place.
  for (const int count : {6, 9, 16}) {
    input.SetMaxNumber(count);
    Frame();
    // Number() throws for a missing key, so this also shows that keys above the count are kept,
    // merely inactive: with 6, those from 7 to 16.
    for (int number = 1; number <= 16; ++number)
      EXPECT_EQ(Number(number).Owner().IsActive(), number <= count) << number << " of " << count;
    // Compares within the first page, which holds nine at most.
    for (int number = 2; number <= std::min(count, 9); ++number)
      EXPECT_GT(Number(number).Owner().WorldPosition().X,
                Number(number - 1).Owner().WorldPosition().X);
  }
}

TEST_F(InputViewTest, BesideTheBoardNumbersStandInASquare) {
  auto& square =
      *engine::Template::Named("board/input/tablet_landscape")->Instantiate<InputViewBase>(nullptr);
  input.SetView(&square);
  // The side is the root of the count, rounded up: 6 has a root of about 2.45 and gets 3 columns
  // in two rows. Going from 16 back to 9 and 6 checks that keys used before are placed anew.
  const std::pair<int, int> cases[] = {{9, 3}, {16, 4}, {9, 3}, {6, 3}};
  for (const auto& [count, columns] : cases) {
    input.SetMaxNumber(count);
    Frame();
    std::vector<NumberButton*> buttons = square.Owner().GetAllInChildren<NumberButton>();
    // Puts number i + 1 at index i, whatever the order in the tree. Keys beyond the count may
    // follow and aren't looked at.
    std::ranges::sort(buttons, {}, &NumberButton::Number);
    const engine::Vec2 first = buttons[0]->Owner().WorldPosition();
    // One step of the grid is a key and a gap of 8.
    const engine::Vec2 size = buttons[0]->Owner().Size() + engine::Vec2{8, 8};
    for (int i = 0; i < count; ++i) {
      // Y grows upwards, so lower rows are negative. The sixth number, i = 5 in 3 columns, stands
      // two steps to the right and one down.
      const engine::Vec2 way = buttons[i]->Owner().WorldPosition() - first;
      EXPECT_NEAR(way.X, size.X * static_cast<float>(i % columns), 0.01f)
          << i + 1 << " of " << count;
      EXPECT_NEAR(way.Y, -size.Y * static_cast<float>(i / columns), 0.01f);
    }
  }
}

TEST_F(InputViewTest, TheSeamMakesWayForCombinations) {
  // Also checks that exactly one of the two is active, never both or neither.
  const auto isPlain = [&] {
    EXPECT_NE(Find("_seam").IsActive(), Find("_runs").IsActive());
    return Find("_seam").IsActive();
  };
  EXPECT_TRUE(isPlain());
  input.SetCombinations(RunCombinations{"12 34", "12345 12346 12347 12348 12349"});
  EXPECT_FALSE(isPlain());
  std::vector<engine::Text*> values;
  for (engine::Text* text : Find("_runs").GetAllInChildren<engine::Text>())
    if (text->Owner().Id == "_values") values.push_back(text);
  ASSERT_EQ(values.size(), 2);
  // The long text decides the size for both, and it must still fit into its own width.
  EXPECT_EQ(values[0]->FontSize(), values[1]->FontSize());
  EXPECT_LE(values[1]->TextSize().X, values[1]->Owner().Size().X);

  input.SetPaused(true);
  EXPECT_TRUE(isPlain()) << "nobody may go on thinking";
  input.SetPaused(false);
  EXPECT_FALSE(isPlain());
  input.Initialize(data);
  EXPECT_TRUE(isPlain()) << "the next level may be of another board";
}

TEST_F(InputViewTest, StandsAboveABanner) {
  // The template's own height, taken before it is overwritten, to compare with what a negative
  // height restores.
  const float bottom = view.BannerHeight();
  input.SetBannerHeight(50);
  EXPECT_EQ(view.Owner().WorldBounds().Y, 50);
  input.SetBannerHeight(-1);
  EXPECT_EQ(input.BannerHeight(), bottom);
}

}  // namespace
