/*
 * Builds UI components from template text and checks them through simulated input. Open parses the
 * text and puts the nodes under the persistent root; the tests then press, tap or type through the
 * shared Input and read the state back from the components.
 */
#include "engine/ui/components.h"

#include <gtest/gtest.h>

#include "engine/draw/text/text_markup.h"
#include "engine/scene/template.h"
#include "engine/ui/test_screen.h"

namespace {

using namespace engine;

class ComponentsTest : public TestScreen {
 protected:
  // A parse error shows up as a failed expectation with its text, before the result is used.
  Node& Open(std::string_view text) {
    std::string error;
    const auto screen = Template::Parse(text, "test", &error);
    EXPECT_EQ(error, "");
    return *screen->Instantiate(&world.Persistent().Root());
  }
};

// What the headers show as examples.
TEST_F(ComponentsTest, TemplatesNameAllOfThem) {
  Node& screen = Open(R"(
    <node fill="">
      <Canvas order="9" isGlobal="true"/> <CanvasGroup alpha="0.5"/> <TouchReceiver/>
      <Image gradient="#FFF 0%, surface, #FFF 0%, 0"/>
      <node>
        <Box color="surface" radius="20" shadow="shadow 8%" shadowOffset="0 -4" shadowBlur="16"/>
        <Image sprite="frames/ring" type="Filled" fillWay="Radial" fillOrigin="2" fillAmount="0.3"/>
      </node>
      <node>
        <HorizontalGroup padding="16 8" spacing="10" alignment="Left" expandsHeight="true"/>
        <node><LayoutElement preferred="120 -1" flexible="1 0"/> <TouchArea/></node>
      </node>
      <node>
        <GridGroup columns="7" cellSize="0 44" spacing="4"/> <SizeFitter height="Preferred"/>
      </node>
      <node><VerticalGroup/> <AspectFitter ratio="1.5" mode="HeightFromWidth"/></node>
      <node id="button" at="top" size="100 50">
        <Box/> <Button><colors normal="#F00" pressed="#0F0" fadeTime="0"/></Button>
      </node>
      <node><ToggleGroup/>
        <node id="switch"><Toggle isOn="true" mark="track" knob="knob"/>
          <node id="track"><Box/></node>
          <node id="knob" position="-9 0"/>
        </node>
      </node>
      <node><Slider min="12" max="30" isWhole="true" fill="bar" handle="grip"/>
        <node id="bar"/> <node id="grip"/>
      </node>
      <node><InputField text="label"/> <node id="label"><Text/></node></node>
      <node id="list"><ScrollView/> <node id="_content" at="top"/></node>
    </node>)");
  Frame();
  // The template puts the knob at -9; the toggle that is on has moved it to the other side.
  EXPECT_EQ(screen.Find("knob")->Position().X, 9) << "a switch that is on";
  Input::Get().Press(1, screen.Find("button")->WorldBounds().Center());
  // The button's fadeTime is 0, so the pressed colour #0F0 is there at once, without another
  // frame.
  EXPECT_EQ(screen.Find("button")->Get<Box>()->CurrentColor(), (Color{0, 1, 0, 1}));
}

TEST_F(ComponentsTest, AFieldIsTypedInto) {
  Node& screen = Open(R"(
    <node at="bottom-left" size="100 20">
      <InputField text="label"/> <node id="label"><Text/></node>
    </node>)");
  auto& field = *screen.Get<InputField>();
  std::string submitted;
  field.Submitted.Add(&field, [&](const std::string& text) { submitted = text; });
  // The middle of the field, which is 100 by 20 in the bottom left corner. The tap selects it, so
  // that keys and text go there.
  Tap({50, 10});
  Input& input = Input::Get();
  for (const char* letter : {"a", "ö", "c"}) input.Type(letter);
  // From "aöc" with the caret at the end: Left goes before c, Backspace takes the whole ö although
  // it is two bytes, Left goes before a, the next Left stays there, and Delete takes a. That
  // leaves "c" with the caret in front.
  for (const char* key : {"Left", "Backspace", "Left", "Left", "Delete"}) input.Key(key, true);
  input.Type("<b>");
  // What is typed must show as plain characters and not act as markup, so "<b>" is expected in its
  // AsWritten form, followed by the caret.
  EXPECT_EQ(WithoutTags(screen.Find("label")->Get<Text>()->GetText()), AsWritten("<b>") + "|c");
  input.Key("Return", true);
  EXPECT_EQ(submitted, "<b>c");
  // With nothing selected, the typed x must not reach the field.
  input.Select(nullptr);
  input.Type("x");
  EXPECT_EQ(field.Value(), "<b>c");
}

}  // namespace
