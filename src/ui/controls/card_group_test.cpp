/*
 * Checks the corners and lines of a card while rows are added, hidden, shown and moved. Rows()
 * writes the card as text from the first letters of Around, Top, None and Bottom, so three rows
 * read "T-N-B".
 */
#include "ui/controls/card_group.h"

#include "engine/scene/template.h"
#include "engine/ui/test_screen.h"
#include "ui/controls/lumo_rounded_ui_element.h"

namespace {

using namespace ui;

class CardGroupTest : public engine::TestScreen {
 protected:
  // A letter for each row that is seen, and "-" for each line between two.
  std::string Rows() {
    // The corners are set during layout, so a frame must pass before they are read.
    Frame();
    std::string rows;
    for (engine::Node* child : card.Children()) {
      const auto* row = child->Get<LumoRoundedUiElement>();
      if (!child->IsActive()) continue;
      rows += row ? engine::EnumName(row->Rounding())[0] : '.';
      if (row && child->Find("_separator")->IsActive()) rows += '-';
    }
    return rows;
  }
  engine::Node& Add() { return *engine::Template::Named("controls/row")->Instantiate(&card); }

  engine::Node& card = *engine::Template::Named("controls/card")->Instantiate(nullptr);
};

TEST_F(CardGroupTest, RowsKnowWhetherTheyAreTheFirstAndTheLast) {
  engine::Node& first = Add();
  EXPECT_EQ(Rows(), "A");
  engine::Node& second = Add();
  EXPECT_EQ(Rows(), "T-B");
  Add();
  engine::Node& last = Add();
  EXPECT_EQ(Rows(), "T-N-N-B");
  last.SetActive(false);
  EXPECT_EQ(Rows(), "T-N-B");
  first.SetActive(false);
  EXPECT_EQ(Rows(), "T-B");
  // Another of the same height.
  second.SetActive(false);
  // One row goes and another comes within the same frame. The third row was the last and is now
  // the first, though there are still two.
  last.SetActive(true);
  EXPECT_EQ(Rows(), "T-B");
  first.SetActive(true);
  first.MoveLast();
  EXPECT_EQ(Rows(), "T-N-B");
}

}  // namespace
