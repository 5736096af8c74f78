/*
 * Checks the sizes, places and scales that three layout components give to nodes. Each test writes
 * a small scene as text, has it built and laid out by Make, and reads the results from the nodes.
 * The expected numbers follow from the sizes in the text.
 */
#include "engine/scene/template.h"
#include "engine/ui/layout/layout_element.h"
#include "engine/ui/test_screen.h"
#include "game_screen/game_window_layout_tablet_landscape.h"
#include "game_screen/percent_of_parent_layout_element.h"
#include "game_screen/scale_fitter.h"

namespace game_screen {
namespace {

using engine::Node;

class LayoutComponentsTest : public engine::TestScreen {
 protected:
  Node& Make(const std::string& text) {
    std::string error;
    const auto made = engine::Template::Parse(text, "test", &error);
    EXPECT_EQ(error, "");
    Node& node = *made->Instantiate(&engine::World::Get().Persistent().Root());
    // Lays out at once, so that sizes can be read as soon as Make returns.
    world.LayOutNow();
    return node;
  }
  // Rounds each width and puts a space after it, which is why the expected texts end in a space.
  static std::string WidthsIn(const Node& row) {
    std::string widths;
    for (const Node* child : row.Children())
      widths += engine::NumberText(std::round(child->Size().X)) + " ";
    return widths;
  }
};

TEST_F(LayoutComponentsTest, ABoardIsNoWiderThanHigh) {
  const struct {
    const char* Size;
    const char* Growing;  // what takes the spare room
    const char* Widths;
    float Left;  // of the board
  } cases[] = {
      {"1024 768", "", "676 238 ", 46},
      {"1324 768", "", "676 238 ", 196},  // the whole row in the middle
      {"1324 768", "expandElements='panel'", "676 538 ", 46},
      {"824 768", "", "476 238 ", 46},  // too narrow: the board gives way
      {"1024 400", "", "308 238 ", 230},
  };
  // At 1024 by 768 the height less 46 above and below leaves a board of 676. With the gap of 32
  // and the panel of 238 the row is 946 wide, which fills the 1024 less margins of 46 and 32. At
  // 1324 there are 300 to spare: half of it moves the board from 46 to 196, or the panel grows to
  // 538. At 824 only 476 remain for the board.
  for (const auto& [size, growing, widths, left] : cases) {
    SCOPED_TRACE(size);
    Node& row = Make(std::string("<node size='") + size + R"('>
        <GameWindowLayoutTabletLandscape padding="46 46 32 46" spacing="32" alignment="Center"
                                         board="board" )" +
                     growing + R"(/>
        <node id="board"><LayoutElement preferred="2000 2000"/></node>
        <node id="panel"><LayoutElement min="238 0" preferred="238 2000"/></node>
      </node>)");
    EXPECT_EQ(WidthsIn(row), widths);
    const Node& board = *row.Find("board");
    // The position is that of the pivot, so the pivot's share of the width is taken off to get the
    // left edge.
    EXPECT_NEAR(board.Position().X - board.Size().X * board.Pivot().X, left, 0.5f);
  }
}

TEST_F(LayoutComponentsTest, AnElementTakesAPartOfItsParent) {
  Node& column = Make(R"(
      <node size="100 800"><VerticalGroup/>
        <node><PercentOfParentLayoutElement useVertical="true" percentOfParentVertical="25"
                                            offsets="0 10"/></node>
        <node><PercentOfParentLayoutElement percentOfParentVertical="25"/></node>
      </node>)");
  // A quarter of 800 is 200, less the offset of 10. The second node doesn't set `useVertical`, so
  // its percentage has no effect.
  EXPECT_EQ(column.Children()[0]->Size().Y, 190);
  EXPECT_EQ(column.Children()[1]->Size().Y, 0);
}

TEST_F(LayoutComponentsTest, AScaledNodeFitsItsParent) {
  const struct {
    const char* Fits;
    const char* Size;
    float Scale;
  } cases[] = {
      {"fitHorizontal='true' fitVertical='true'", "100 50", 2},
      {"fitVertical='true'", "100 50", 6},
      {"fitHorizontal='true'", "100 50", 2},
      {"", "100 50", 1},
      {"fitHorizontal='true' fitVertical='true'", "0 50", 1},
  };
  // The width allows 200 / 100 = 2 and the height 300 / 50 = 6; with both set the smaller wins, so
  // nothing sticks out. A width of 0 gives no ratio, and the scale stays 1.
  for (const auto& [fits, size, scale] : cases) {
    Node& parent = Make(std::string("<node size='200 300'><node size='") + size +
                        "'><ScaleFitter " + fits + "/></node></node>");
    EXPECT_EQ(parent.Children()[0]->Scale().X, scale) << fits << " " << size;
  }
}

}  // namespace
}  // namespace game_screen
