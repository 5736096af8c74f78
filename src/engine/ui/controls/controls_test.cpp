/*
 * Plays touches, mouse moves and keys into a test screen and checks what buttons, toggles, sliders
 * and input fields make of them. Each test places its own nodes, sends input to the shared Input
 * object and reads back colours, values or what listeners have noted. Fades run over frames, so
 * the tests let frames pass before they look at a faded colour, while clicks and changes are
 * checked right after the input.
 */
#include <gtest/gtest.h>

#include "engine/scene/template.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/input_field.h"
#include "engine/ui/controls/slider.h"
#include "engine/ui/controls/toggle.h"
#include "engine/ui/controls/toggle_group.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/test_screen.h"

namespace {

using namespace engine;

class ControlsTest : public TestScreen {
 protected:
  Input& input = Input::Get();
};

// In the test it sits on a node of its own, so it outlives the button it listens to. OnClickOnce
// and OnClickDestroy go through Source, which has to be set before a click reaches them.
struct Counter : Component {
  int Heard = 0;
  Button* Source = nullptr;
  void OnClick() { ++Heard; }
  void OnClickOnce() {
    ++Heard;
    Source->Clicked.Remove<&Counter::OnClickOnce>(this);
  }
  void OnClickDestroy() { Source->Owner().Destroy(); }
};

TEST_F(ControlsTest, AClickIsHeardByAllWhoeverLeavesMeanwhile) {
  Node& node = Place({0, 0, 100, 100});
  auto& button = node.Add<Button>();
  auto& counter = Place({200, 0, 10, 10}).Add<Counter>();
  counter.Source = &button;
  button.Clicked.Add<&Counter::OnClickOnce>(&counter);
  button.Clicked.Add<&Counter::OnClick>(&counter);
  Tap({50, 50});
  // Both listeners count the first tap, which gives 2; only OnClick is left for the second, which
  // gives 3.
  EXPECT_EQ(counter.Heard, 2);
  Tap({50, 50});
  EXPECT_EQ(counter.Heard, 3);
  input.Select(&node);
  input.Key("Return", true);
  input.Key("Return", true);
  EXPECT_EQ(counter.Heard, 4) << "a held key taps once";
  input.Key("Return", false);

  button.Clicked.Clear();
  button.Clicked.Add<&Counter::OnClickDestroy>(&counter);
  button.Clicked.Add<&Counter::OnClick>(&counter);
  Tap({50, 50});
  EXPECT_EQ(counter.Heard, 5) << "also when the first one destroys the button";
  input.Key("Return", true);
  EXPECT_EQ(counter.Heard, 5);
}

TEST_F(ControlsTest, AControlShowsItsStateInColour) {
  Node& window = Place({0, 0, 200, 100});
  auto& group = window.Add<CanvasGroup>();
  Node& node = Place({0, 0, 100, 100}, &window);
  auto& image = node.Add<Image>();
  auto& button = node.Add<Button>();
  const auto gray = [](float part) { return Color{part, part, part, 1}; };
  ColorBlock colors{.normal = gray(1), .highlighted = gray(0.5f), .pressed = gray(0.25f),
                    .selected = gray(0.75f), .disabled = gray(0), .fadeTime = 0.1f};
  button.SetColors(colors, true);
  EXPECT_EQ(image.CurrentColor(), gray(1));

  input.Press(1, {50, 50});
  // Three frames are half of the fade of 0.1 seconds: 1 + (0.25 - 1) * 0.5 = 0.625. Seven frames
  // are enough for a whole fade.
  Frames(3);
  EXPECT_NEAR(image.CurrentColor().R, 0.625f, 0.01f) << "half way after half the time";
  Frames(4);
  EXPECT_EQ(image.CurrentColor(), gray(0.25f));
  input.Move(1, {150, 50});
  Frames(7);
  EXPECT_EQ(image.CurrentColor(), gray(1)) << "letting go there is no click";
  input.Release(1, {150, 50});
  input.Select(&node);
  Frames(7);
  EXPECT_EQ(image.CurrentColor(), gray(0.75f));
  input.Select(nullptr);
  Frames(7);
  EXPECT_EQ(image.CurrentColor(), gray(1));
  input.Move(0, {50, 50});
  Frames(8);
  EXPECT_EQ(image.CurrentColor(), gray(0.5f));

  group.SetInteractable(false);
  Frames(7);
  EXPECT_EQ(image.CurrentColor(), gray(0)) << "the group switches off all that is in it";
  button.Clicked.Add(&node, [] { FAIL() << "a disabled button was clicked"; });
  Tap({50, 50});
  group.SetInteractable(true);

  image.SetAlpha(0.5f);
  colors = {.normal = gray(0.3f), .multiplier = 2};
  button.SetColors(colors, true);
  EXPECT_EQ(image.CurrentColor(), gray(0.6f).WithAlpha(0.5f))
      << "what animations do to the graphic stays";
}

TEST_F(ControlsTest, ReturnTapsTheMainButtonInReach) {
  std::string tapped;
  const auto add = [&](const char* name, float x, const char* isMain) -> Button& {
    std::string error;
    const auto made = Template::Parse(
        "<node at='bottom-left' size='100'><Button isMain='" + std::string(isMain) + "'/></node>",
        name, &error);
    auto& button = *made->Instantiate<Button>(nullptr);
    button.Owner().SetX(x);
    button.Clicked.Add(&button, [&tapped, name] { tapped += name; });
    return button;
  };
  const auto press = [&] {
    for (const bool isDown : {true, true, false}) input.Key("Return", isDown);
    return std::exchange(tapped, {});
  };
  add("other", 0, "false");
  Button& first = add("first", 100, "true");
  add("second", 200, "true");
  EXPECT_EQ(press(), "first");
  Tap({50, 50});
  EXPECT_EQ(std::exchange(tapped, {}), "other");
  EXPECT_EQ(press(), "first") << "whatever was tapped before";
  // Not a main button itself, but it lies on the centre of the first one, so Return has to go on
  // to the second.
  Button& cover = add("cover", 100, "false");
  EXPECT_EQ(press(), "second");
  cover.Owner().Destroy();
  first.SetInteractable(false);
  EXPECT_EQ(press(), "second");

  // A field without a listener for Submitted turns Return down, and it reaches the main button.
  // With one it keeps the key, the repeat too, and tells its listener once.
  auto& field = Place({0, 100, 100, 100}).Add<InputField>();
  input.Select(&field.Owner());
  EXPECT_EQ(press(), "second") << "nobody waits for what is typed";
  field.Submitted.Add(&field, [&](const std::string&) { tapped += "typed"; });
  EXPECT_EQ(press(), "typed");
}

TEST_F(ControlsTest, OnlyWhatIsUnderTheMouseIsLit) {
  Node& node = Place({0, 0, 100, 100});
  auto& image = node.Add<Image>();
  // No highlighted colour is given; the lit one is expected to be the pressed one at alpha 0.6.
  // Without a fade one frame shows it.
  node.Add<Button>().SetColors(
      {.normal = Color{1, 1, 1, 0}, .pressed = Color{0, 0, 0, 1}, .fadeTime = 0}, true);
  const auto seen = [&] {
    Frame();
    return image.CurrentColor();
  };
  // Moving the button comes last, as after that it no longer lies under {50, 50}, where each case
  // starts with the mouse.
  const struct {
    const char* What;
    std::function<void()> Happens;
  } cases[] = {{"the mouse goes on", [&] { input.Move(0, {150, 50}); }},
               {"it leaves the window", [&] { input.Leave(); }},
               {"a finger is used instead", [&] { input.Press(1, {150, 50}); }},
               {"the button moves away", [&] { node.SetX(250); }}};
  for (const auto& [what, happens] : cases) {
    input.Move(0, {50, 50});
    EXPECT_EQ(seen(), (Color{0, 0, 0, 0.6f})) << "less than when it is pressed";
    happens();
    EXPECT_EQ(seen().A, 0) << what;
    input.Release(1, {150, 50});
  }
  input.Leave();
}

TEST_F(ControlsTest, OneToggleOfAGroupIsOn) {
  Node& row = Place({0, 0, 300, 100});
  auto& group = row.Add<ToggleGroup>();
  std::string heard;
  const auto add = [&](float x, const char* name) -> Toggle& {
    auto& toggle = Place({x, 0, 100, 100}, &row).Add<Toggle>();
    toggle.Changed.Add(&toggle, [&heard, name](bool isOn) {
      heard += name;
      heard += isOn ? "+ " : "- ";
    });
    return toggle;
  };
  Toggle& a = add(0, "a");
  Toggle& b = add(100, "b");
  const auto take = [&] { return std::exchange(heard, {}); };

  a.SetOnSilently(true);
  EXPECT_EQ(take(), "");
  Tap({150, 50});
  // The toggle that was tapped tells its change before the one it switches off.
  EXPECT_EQ(take(), "b+ a- ");
  EXPECT_EQ(group.Chosen(), &b);
  Tap({150, 50});
  EXPECT_EQ(take(), "") << "one must be on";
  EXPECT_TRUE(b.IsOn());
  group.SetAllowsNone(true);
  Tap({150, 50});
  EXPECT_EQ(take(), "b- ");
  EXPECT_EQ(group.Chosen(), nullptr);
}

TEST_F(ControlsTest, ASliderFollowsTheFinger) {
  Node& track = Place({100, 0, 200, 20});
  auto& slider = track.Add<Slider>();
  slider.SetRange(10, 20);
  std::vector<float> heard;
  slider.Changed.Add(&slider, [&](float value) { heard.push_back(value); });
  input.Press(1, {150, 10});
  input.Move(1, {200, 300});
  input.Move(1, {900, 10});
  input.Release(1, {900, 10});
  // The track runs from x 100 to 300 for values 10 to 20: x 150 is a quarter of the way, 12.5, x
  // 200 the middle, 15, and x 900 is held at the end, 20. The height of the finger makes no
  // difference.
  EXPECT_EQ(heard, (std::vector<float>{12.5f, 15, 20}));
  track.SetScale({-1, 1});
  Tap({150, 10});
  // Mirrored, the track begins at x 300, so x 150 is three quarters along: 10 + 0.75 * 10 = 17.5.
  EXPECT_EQ(slider.Value(), 17.5f);
}

}  // namespace
