/*
 * Makes segmented controls from their templates and checks what a player would see: which tabs are
 * written as chosen, where lines stand and where the marker lies. Look and Marked read this from
 * the scene and not from the control's own state. Both go through Tabs, which leaves hidden tabs
 * out, so their positions differ from the control's indices once a tab is hidden. Most checks on
 * places follow a Frame, which lets the layout settle.
 */
#include "ui/kit/segmented_controls.h"

#include "engine/ui/components.h"
#include "engine/ui/test_screen.h"

namespace {

using namespace ui;

class SegmentedControlsTest : public engine::TestScreen {
 protected:
  SegmentedControls& Make(const char* name) {
    controls = engine::Template::Named(name)->Instantiate<SegmentedControls>(nullptr);
    controls->Clicked.Add(controls, [this](int tab) { clicked = tab; });
    return *controls;
  }
  std::vector<SegmentedControlsItem*> Tabs() const {
    auto tabs = controls->Owner().GetAllInChildren<SegmentedControlsItem>();
    std::erase_if(tabs, [](const auto* tab) { return !tab->Owner().IsActive(); });
    return tabs;
  }
  // Which tabs are written as chosen ones, and where there are lines: "A B|C" for the third of
  // them.
  std::string Look() const {
    std::string look;
    for (const SegmentedControlsItem* tab : Tabs()) {
      const auto isSeen = [tab](const char* part) {
        // Asks for full alpha, so whatever is still fading counts as not seen.
        return tab->Owner().Find(part)->Get<engine::Graphic>()->Alpha() == 1;
      };
      // Two characters for a tab: a line or a space, then X if it is chosen. Tab 1 of four chosen
      // gives " - X -|-".
      look += isSeen("_separator") ? "|" : " ";
      look += isSeen("_selectedText") ? "X" : "-";
    }
    return look;
  }
  // The tab that the marker lies under; -1 where it lies between two.
  int Marked() const {
    const float x = controls->Owner().Find("_selection")->WorldBounds().Center().X;
    for (int i = 0; i < static_cast<int>(Tabs().size()); ++i)
      if (std::abs(Tabs()[i]->Owner().WorldBounds().Center().X - x) < 0.1f) return i;
    return -1;
  }

  SegmentedControls* controls = nullptr;
  int clicked = -1;
};

TEST_F(SegmentedControlsTest, ThereIsNoLineBesideTheChosenTab) {
  for (const char* name : {"kit/segmented_controls", "kit/segmented_controls_v2"}) {
    Make(name).Init({{"A"}, {"B"}, {"C"}, {"D"}});
    Frame();
    EXPECT_EQ(Look(), " -|-|-|-");
    EXPECT_FALSE(controls->Owner().Find("_selection")->IsActive());
    // 9 and -1 are no tabs; the choice of 0 made before them has to stay.
    const std::pair<int, const char*> choices[] = {
        {1, " - X -|-"}, {2, " -|- X -"}, {0, " X -|-|-"}, {9, " X -|-|-"}, {-1, " X -|-|-"}};
    for (const auto& [tab, look] : choices) {
      controls->SelectControl(tab, false);
      EXPECT_EQ(Look(), look) << tab;
      EXPECT_EQ(Marked(), controls->SelectedIndex());
    }
  }
}

TEST_F(SegmentedControlsTest, TheMarkerSlidesToWhatIsTapped) {
  Make("kit/segmented_controls").Init({{"A"}, {"B"}, {"C"}}, 0);
  Frame();
  Tap(Tabs()[2]->Owner().WorldPosition());
  EXPECT_EQ(clicked, 2);
  EXPECT_EQ(Marked(), 0) << "a tap chooses nothing by itself";
  controls->SelectControl(2, true);
  // Nine frames are half of the 0.3 seconds. Neither of the two tabs shows its chosen text in
  // full, and the line before the third is already fading.
  Frames(9);
  EXPECT_EQ(Look(), " - - -") << "half way";
  // Another choice meanwhile.
  controls->SelectControl(1, true);
  // Long enough for the second slide, which starts from wherever the first one was cut off.
  Frames(20);
  EXPECT_EQ(Look(), " - X -");
  EXPECT_EQ(Marked(), 1);
}

TEST_F(SegmentedControlsTest, ItIsFilledAnewWhetherItIsSeenOrNot) {
  Make("kit/segmented_controls_v2").Init({{"A"}, {"B"}, {"C"}, {"D"}, {"E"}}, 4);
  Frame();
  controls->Owner().SetActive(false);
  // Three of the five tabs are left over now, and the old choice of 4 no longer exists.
  controls->Init({{"Cups"}, {"Events", "2"}}, 1);
  controls->Owner().SetActive(true);
  Frame();
  EXPECT_EQ(Look(), " - X");
  EXPECT_EQ(Marked(), 1);
  controls->Owner().SetSize({600, 46});
  Frame();
  EXPECT_EQ(Marked(), 1) << "also when the screen is turned";

  const auto badge = [this](int tab) { return Tabs()[tab]->Owner().Find("_badge")->IsActive(); };
  EXPECT_TRUE(!badge(0) && badge(1));
  controls->SetControlsItemCount(0, 5);
  controls->SetControlsItemCount(1, 0);
  // A third tab still exists from the first Init, but it is beyond the present count and must not
  // be touched.
  controls->SetControlBadge(2, "1");
  EXPECT_TRUE(badge(0) && !badge(1));

  controls->Init({});
  EXPECT_TRUE(Tabs().empty());
}

TEST_F(SegmentedControlsTest, ATabIsHiddenWithItsLine) {
  Make("kit/segmented_controls").Init({{"A"}, {"B"}, {"C"}, {"D"}}, 0);
  controls->SetControlsItemState(1, false);
  // There is no fifth tab, so this changes nothing.
  controls->SetControlsItemState(4, false);
  Frame();
  // B takes its line with it, and C has none either, because the tab seen before it is now the
  // chosen A.
  EXPECT_EQ(Look(), " X -|-");
  EXPECT_EQ(Marked(), 0);
  // Hiding the chosen tab keeps it as the selection but takes the marker away.
  controls->SetControlsItemState(0, false);
  EXPECT_EQ(Look(), " -|-");
  EXPECT_FALSE(controls->Owner().Find("_selection")->IsActive());
  Frame();
  controls->SelectControl(3, true);
  EXPECT_EQ(Look(), " - X") << "at once, as there was nothing to slide from";
  // D is tab 3 for the control, but the second of those that are seen.
  EXPECT_EQ(Marked(), 1);
  controls->SetControlsItemState(0, true);
  controls->SetControlsItemState(1, true);
  Frame();
  EXPECT_EQ(Look(), " -|-|- X");
  EXPECT_EQ(Marked(), 3);
}

TEST_F(SegmentedControlsTest, TabsMayHaveWidthsAndColoursOfTheirOwn) {
  std::string error;
  const auto made = engine::Template::Parse(
      "<use template='kit/segmented_controls_v2'>"
      "<SegmentedControls itemTemplate='kit/segment_of_text'>"
      "<colorSetup textSelected='#FF0000' badge='#00FF00'/></SegmentedControls></use>",
      "filter", &error);
  ASSERT_EQ(error, "");
  controls = made->Instantiate<SegmentedControls>(nullptr);
  controls->Init({{"Day"}, {"The last six months"}, {"All"}}, 2);
  Frame();
  const auto colorOf = [this](const char* part) {
    // Tab 1 is not the chosen one: colours are set on both of its texts, whichever of them is
    // seen.
    return Tabs()[1]->Owner().Find(part)->Get<engine::Graphic>()->GetPaint().ToText();
  };
  EXPECT_EQ(colorOf("_selectedText") + colorOf("_badge"), "#FF0000#00FF00");
  // The setup names no colour for this text, so the template's own remains.
  EXPECT_EQ(colorOf("_deselectedText"), "segmented_controls_deselect_text");

  const auto width = [this](int tab) { return Tabs()[tab]->Owner().Size().X; };
  EXPECT_GT(width(1), width(0) + 50);
  EXPECT_NEAR(width(0) + width(1) + width(2), 347, 0.1f);
  EXPECT_EQ(Marked(), 2);
  // The chosen tab moves, and the marker with it.
  controls->SetControlBadge(0, "12");
  Frame();
  // The number widens the first tab and pushes the others along. Nothing was selected anew; the
  // marker follows through Resized.
  EXPECT_EQ(Marked(), 2);
}

}  // namespace
