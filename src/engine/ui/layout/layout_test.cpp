/*
 * Checks the layout from outside: tests build small trees of nodes, let the world update and
 * compare the places of children, written as text, with expected ones. The first tests go through
 * the arithmetic of rows and grids, the next through fitters and nested groups and how often
 * layout runs, and the later ones through code that reads or changes sizes while a change is being
 * reported. The fixture makes nodes and fills in components by field name; Wrapper and Reader
 * stand in for content that has wishes or listens to sizes.
 */
#include "engine/ui/layout/layout.h"

#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "engine/ui/layout/aspect_fitter.h"
#include "engine/ui/layout/grid_group.h"
#include "engine/ui/layout/layout_element.h"
#include "engine/ui/layout/line_group.h"
#include "engine/ui/layout/size_fitter.h"

namespace {

using namespace engine;

// Distances of a node's edges from the upper left corner of its parent: "x y width height".
std::string PlaceOf(const Node& node) {
  // LocalRect counts from the node's own pivot, so the pivot is first brought into the parent's
  // coordinates. Heights count upwards there, so the distance from the top is the parent's top
  // less the node's.
  const Rect outer = node.Parent()->LocalRect(), own = node.LocalRect();
  const Vec2 pivot = node.Parent()->ToLocal(node.WorldPosition());
  // Rounds to hundredths so that float noise does not fail a comparison; adding 0 turns a negative
  // zero into a plain one, which would otherwise be written differently.
  const auto write = [](float length) { return NumberText(std::round(length * 100) / 100 + 0.0f); };
  return write(pivot.X + own.X - outer.X) + " " + write(outer.Top() - pivot.Y - own.Top()) + " " +
         write(own.Width) + " " + write(own.Height);
}

std::string PlacesIn(const Node& parent) {
  std::string places;
  for (const Node* child : parent.Children())
    places += (places.empty() ? "" : ", ") + PlaceOf(*child);
  return places;
}

// Wants as much height as its width has, like a text that wraps.
struct Wrapper : Component {
  float Area = 1000;
  // Counts only the questions for the width. A group that decides widths asks once per pass, so
  // this tells how often the group was laid out.
  int Asked = 0;
  Wish WidthWish() override { return ++Asked, Wish{0, 100, 0}; }
  // Right only once the width is set: 1000 by a width of 100 gives 10. This is why widths must be
  // finished before heights.
  Wish HeightWish() override { return {0, Area / Owner().Size().X, 0}; }
  void SetArea(float area) {
    Area = area;
    Relayout();
  }
};

class LayoutTest : public testing::Test {
 protected:
  Node& MakeBox(Vec2 size, Node* parent = nullptr) {
    Node& node = parent ? Node::Make("", parent) : Node::MakeRoot();
    node.SetSizeDelta(size);
    return node;
  }
  // The size of 10 by 10 shows only where a group leaves children their sizes; otherwise the
  // wishes decide.
  Node& MakeChild(Node& parent, Vec2 min, Vec2 preferred, Vec2 flexible) {
    Node& node = MakeBox({10, 10}, &parent);
    auto& element = node.Add<LayoutElement>();
    element.SetMin(min);
    element.SetPreferred(preferred);
    element.SetFlexible(flexible);
    return node;
  }
  // Sets fields as a template does.
  template <class T>
  T& AddWith(Node& node, std::vector<std::pair<std::string, std::string>> fields) {
    // The fields are written before the component joins the node, so it starts with them in place.
    // Going by field descriptions also reaches members that are not public, such as the padding of
    // a grid.
    auto component = MakeComponent<T>();
    for (const auto& [name, text] : fields) {
      const FieldInfo* field = FindComponentType(*component)->FindField(name);
      const TypeInfo& type = field->Type();
      void* value = AddressIn(*component, *field);
      if (type.Kind == Kind::Literal)
        EXPECT_TRUE(type.Literal->Parse(value, text));
      else if (type.Kind == Kind::Real)
        type.SetReal(value, std::stod(text));
      else if (type.Kind == Kind::Integer)
        EXPECT_TRUE(type.SetInteger(value, std::stoi(text)));
      else if (type.Kind == Kind::Boolean)
        *static_cast<bool*>(value) = text == "true";
      else
        EXPECT_TRUE(type.SetInteger(value, type.MemberValue(text).value()));
    }
    return static_cast<T&>(node.Add(std::move(component)));
  }

  // Belongs to the fixture, so every test starts with a world of its own.
  World world;
};

TEST_F(LayoutTest, ARowSharesItsRoom) {
  struct Case {
    const char* What;
    float Width;
    std::vector<std::pair<std::string, std::string>> Fields;
    std::string Expected;
  };
  // Three children: 20 to 60 wide; 40 to 40; 10 to 30 with two shares of what is left (the second
  // has one). Heights 10, 20, and 0 but flexible.
  const std::vector<Case> cases{
      {"less than the least", 50, {}, "0 0 20 10, 20 0 40 20, 60 0 10 50"},
      {"half way from the least to the preferred", 100, {}, "0 0 40 10, 40 0 40 20, 80 0 20 50"},
      {"the rest goes by shares", 190, {}, "0 0 60 10, 60 0 60 20, 120 0 70 50"},
      {"padding and gaps come off first",
       230,
       {{"padding", "8 5 12 15"}, {"spacing", "10"}},
       "8 5 60 10, 78 5 60 20, 148 5 70 30"},
      {"in the other order", 190, {{"isReversed", "true"}}, "130 0 60 10, 70 0 60 20, 0 0 70 50"},
      {"low and in the middle",
       190,
       {{"alignment", "Bottom"}},
       "0 40 60 10, 60 30 60 20, 120 0 70 50"},
      {"all are flexible",
       190,
       {{"expandsWidth", "true"}, {"expandsHeight", "true"}},
       "0 0 75 50, 75 0 55 50, 130 0 60 50"},
      {"children keep their sizes",
       190,
       {{"controlsWidth", "false"}, {"controlsHeight", "false"}, {"alignment", "Right"}},
       "160 20 10 10, 170 20 10 10, 180 20 10 10"},
  };
  for (const Case& test : cases) {
    Node& row = MakeBox({test.Width, 50});
    MakeChild(row, {20, 10}, {60, 10}, {0, 0});
    MakeChild(row, {40, 20}, {40, 20}, {1, 0});
    MakeChild(row, {10, 0}, {30, 0}, {2, 1});
    AddWith<HorizontalGroup>(row, test.Fields);
    // Children and fields are in place by now, so a single update must bring the final result.
    world.Update();
    EXPECT_EQ(PlacesIn(row), test.Expected) << test.What;
  }
}

TEST_F(LayoutTest, AGridFillsItsRows) {
  struct Case {
    Vec2 Size;
    std::vector<std::pair<std::string, std::string>> Fields;
    std::string Expected;
  };
  // Five children each time. In the first case (100 + 10) / (45 + 10) gives exactly two columns,
  // since the last gap is not needed. In the second, two columns of 45 leave 9 of 99, half of it
  // on the left: 4.5. With a start corner at the right or bottom the order turns round within the
  // room the cells take, while the grid as a whole stays where its alignment puts it.
  const std::vector<Case> cases{
      {{100, 90},
       {{"cellSize", "45 20"}, {"spacing", "10 5"}},
       "0 0 45 20, 55 0 45 20, 0 25 45 20, 55 25 45 20, 0 50 45 20"},
      {{99, 90},
       {{"cellSize", "45 10"}, {"alignment", "Bottom"}},
       "4.5 60 45 10, 49.5 60 45 10, 4.5 70 45 10, 49.5 70 45 10, 4.5 80 45 10"},
      // Four columns that share the width.
      {{110, 90},
       {{"cellSize", "0 20"}, {"spacing", "10 5"}, {"columns", "4"}},
       "0 0 20 20, 30 0 20 20, 60 0 20 20, 90 0 20 20, 0 25 20 20"},
      {{50, 90},
       {{"cellSize", "10 20"}, {"columns", "3"}, {"startCorner", "BottomRight"}},
       "20 20 10 20, 10 20 10 20, 0 20 10 20, 20 0 10 20, 10 0 10 20"},
      {{50, 90},
       {{"cellSize", "10 20"}, {"rows", "2"}},
       "0 0 10 20, 10 0 10 20, 20 0 10 20, 0 20 10 20, 10 20 10 20"},
      {{50, 45},
       {{"cellSize", "10 20"}, {"startAxis", "Vertical"}, {"startCorner", "TopRight"}},
       "20 0 10 20, 20 20 10 20, 10 0 10 20, 10 20 10 20, 0 0 10 20"},
  };
  for (const Case& test : cases) {
    Node& grid = MakeBox(test.Size);
    for (int i = 0; i < 5; ++i) MakeBox({10, 10}, &grid);
    AddWith<GridGroup>(grid, test.Fields);
    world.Update();
    EXPECT_EQ(PlacesIn(grid), test.Expected);
  }

  // How many stand in a column shows when the group above has decided the height.
  Node& outer = MakeBox({50, 40});
  AddWith<HorizontalGroup>(outer, {{"expandsWidth", "true"}, {"expandsHeight", "true"}});
  // In the horizontal round the grid is still 1 high, which allows one cell per column. Once it is
  // 40 high, two cells of 20 fit, and the vertical Place has to do the places across again.
  Node& grid = MakeBox({1, 1}, &outer);
  for (int i = 0; i < 3; ++i) MakeBox({10, 10}, &grid);
  AddWith<GridGroup>(grid, {{"cellSize", "10 20"}, {"startAxis", "Vertical"}});
  world.Update();
  EXPECT_EQ(PlacesIn(grid), "0 0 10 20, 0 20 10 20, 10 0 10 20");
}

// A card as high as its texts, in a list as high as its cards, beside a picture that keeps its
// shape.
TEST_F(LayoutTest, FittersWithinFittersAreRightAtOnce) {
  Node& list = MakeBox({220, 1});
  list.Add<VerticalGroup>().SetSpacing(10);
  list.Add<SizeFitter>().SetFit(SizeFitter::Fit::Free, SizeFitter::Fit::Preferred);
  Node& card = MakeBox({5, 5}, &list);
  AddWith<HorizontalGroup>(card, {{"padding", "10"}, {"controlsHeight", "true"}});
  Node& text = MakeBox({5, 5}, &card);
  auto& wrapper = text.Add<Wrapper>();
  Node& picture = MakeChild(card, {50, -1}, {50, -1}, {0, -1});
  // The picture has no wish for its height but that of the fitter: 50 / 2 = 25. It is higher than
  // the text with 1000 / 100 = 10, so the card is 25 and twice the padding of 10, that is 45.
  picture.Add<AspectFitter>().SetRatio(2);
  Node& footer = MakeBox({30, 30}, &list);

  // Asks from the innermost node; the climb has to reach the list for all the sizes below to be
  // right at once.
  Layout::RebuildNow(text);
  EXPECT_EQ(PlacesIn(card), "10 10 100 10, 110 10 50 25");
  EXPECT_EQ(PlacesIn(list), "0 0 170 45, 0 55 30 30") << "without wishes the footer keeps its size";
  // 45 for the card, 10 for the gap and 30 for the footer.
  EXPECT_EQ(list.Size().Y, 85);

  // Now the text is the higher one: 5000 / 100 = 50, and 70 with the padding.
  wrapper.SetArea(5000);
  world.Update();
  EXPECT_EQ(PlacesIn(list), "0 0 170 70, 0 80 30 30");
  footer.SetActive(false);
  world.Update();
  EXPECT_EQ(list.Size().Y, 70) << "what is not active takes no room";
  footer.SetActive(true);
  footer.Add<LayoutElement>().SetIgnoresLayout(true);
  // The card now comes after the footer, yet stands at the top, because an ignored node leaves
  // neither room nor a gap.
  card.SetSiblingIndex(1);
  world.Update();
  EXPECT_EQ(PlaceOf(card), "0 0 170 70");
}

// The inner group hangs in a plain node, so only its new size tells that it must place its
// children.
TEST_F(LayoutTest, AGroupFollowsTheRoomItIsGiven) {
  Node& outer = MakeBox({100, 20});
  AddWith<HorizontalGroup>(outer, {{"expandsWidth", "true"}, {"expandsHeight", "true"}});
  Node& plain = MakeBox({1, 1}, &outer);
  Node& inner = MakeBox({1, 1}, &plain);
  // Stretches the inner node over the plain one. The plain node has no group, so the climb from
  // the leaf ends at the inner node and the outer group is not asked.
  inner.Fill();
  AddWith<HorizontalGroup>(inner, {{"expandsWidth", "true"}, {"expandsHeight", "true"}});
  Node& leaf = MakeBox({1, 1}, &inner);
  auto& wrapper = leaf.Add<Wrapper>();
  world.Update();
  EXPECT_EQ(PlaceOf(leaf), "0 0 100 20");
  outer.SetWidth(60);
  world.Update();
  EXPECT_EQ(PlaceOf(leaf), "0 0 60 20") << "nobody holds on to a length it was stretched to";

  const int asked = wrapper.Asked;
  world.Update();
  world.Update();
  EXPECT_EQ(wrapper.Asked, asked) << "nothing is laid out when nothing changed";
  wrapper.SetArea(2000);
  world.Update();
  // A second question would mean that the changed leaf had caused more than one pass.
  EXPECT_EQ(wrapper.Asked, asked + 1) << "each group is laid out once";
}

// Reads sizes that depend on its own, as soon as that has changed.
struct Reader : Component {
  // Must be set before the node's size changes, since calling an empty function throws.
  std::function<void()> Read;
  void OnSizeChanged() override { Read(); }
};

TEST_F(LayoutTest, SizesCanBeReadWhereverTheyAreNeeded) {
  Node& outer = MakeBox({100, 20});
  std::vector<Node*> leaving;
  for (int i = 0; i < 20; ++i) {
    Node& row = MakeBox({0, 10}, &outer);
    // Anchored to both sides with a SizeDelta of 0, the row is as wide as the outer node, so one
    // SetWidth reaches all the rows.
    row.SetAnchors({0, 0}, {1, 0});
    AddWith<HorizontalGroup>(row, {{"expandsWidth", "true"}});
    Node& half = MakeBox({10, 10}, &row);
    MakeBox({10, 10}, &row);
    row.Add<Reader>().Read = [&] {
      // Takes a row away while sizes are still being reported, so whoever goes through the rows
      // must cope with some of them disappearing.
      if (!leaving.empty()) leaving.back()->Destroy(), leaving.pop_back();
      // Starts a layout from within a report of a size; the halves must be right as soon as it
      // returns.
      Layout::RebuildNow(row);
      EXPECT_EQ(half.Size().X, row.Size().X / 2);
    };
    if (i % 2) leaving.push_back(&row);
  }
  world.Update();
  outer.SetWidth(60);
  world.Update();
  // Every second row of the 20 was put on the list, and all ten of those are gone.
  EXPECT_EQ(outer.Children().size(), 10);
}

TEST_F(LayoutTest, WhoHearsOfASizeFirstCanReadWhatOthersMakeOfIt) {
  Node& outer = MakeBox({100, 20});
  // Added after the outer node has its size, so the first width it hears of is 60.
  auto& reader = outer.Add<Reader>();
  Node& row = MakeBox({0, 0}, &outer);
  row.Fill();
  AddWith<HorizontalGroup>(row, {{"expandsWidth", "true"}});
  Node& half = MakeBox({10, 10}, &row);
  MakeBox({10, 10}, &row);
  std::string seen;
  reader.Read = [&] {
    world.LayOutNow();
    seen += PlaceOf(half) + "; ";
  };
  world.Update();
  outer.SetWidth(60);
  world.Update();
  // A single entry shows that the reader was told once, and that the row below already had its new
  // width: 60 shared by two.
  EXPECT_EQ(seen, "0 0 30 10; ");
}

TEST_F(LayoutTest, SizesThatChangeEachOtherEndSomewhere) {
  Node& outer = MakeBox({100, 20});
  Node& inner = MakeBox({0, 0}, &outer);
  inner.Fill();
  int changes = 0;
  outer.Add<Reader>().Read = [&] { world.LayOutNow(); };
  // The inner node fills the outer one, so each new width comes back here and asks for yet
  // another: 1, 2, 3 and so on. These never agree by themselves, so the world has to stop at some
  // point.
  inner.Add<Reader>().Read = [&] { outer.SetWidth(float(++changes)); };
  outer.SetWidth(60);
  world.Update();
  EXPECT_LT(changes, 100);
}

TEST_F(LayoutTest, APictureCoversItsParent) {
  Node& frame = MakeBox({100, 50});
  Node& picture = MakeBox({1, 1}, &frame);
  AddWith<AspectFitter>(picture, {{"ratio", "1"}, {"mode", "FillParent"}});
  world.Update();
  // The frame is wider than the ratio asks, so the picture takes its width of 100 and is 100 high;
  // the 50 too many are split between top and bottom.
  EXPECT_EQ(PlaceOf(picture), "0 -25 100 100");
  frame.SetSizeDelta({20, 60});
  world.Update();
  // In a frame of 20 by 60 the height decides: 60 by 60, with 20 too many on either side.
  EXPECT_EQ(PlaceOf(picture), "-20 0 60 60");
}

TEST_F(LayoutTest, AWidthMayFollowFromAHeight) {
  Node& row = MakeBox({200, 50});
  AddWith<HorizontalGroup>(row, {{"expandsHeight", "true"}});
  // The first round knows only the height of 1 and wishes for a width of 2. When the height
  // becomes 50, the fitter sees that 2 is not 100 and asks for another round, which also moves the
  // box beside it. One update must cover both rounds.
  AddWith<AspectFitter>(MakeBox({1, 1}, &row), {{"ratio", "2"}, {"mode", "WidthFromHeight"}});
  MakeBox({30, 1}, &row);
  world.Update();
  EXPECT_EQ(PlacesIn(row), "0 0 100 50, 100 0 30 50");
}

}  // namespace
