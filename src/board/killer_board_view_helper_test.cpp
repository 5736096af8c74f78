#include "board/killer_board_view_helper.h"

#include <gtest/gtest.h>

#include "board/board_example.h"
#include "board/group_sprites.h"
#include "engine/draw/test_picture.h"

namespace board {
namespace {

using Helper = KillerBoardViewHelper;
using engine::Vec2;

constexpr int Size = 78;  // pixels of a cell

// Draws the seams of a cell alone; its upper left pixel is (0, 0).
engine::Bitmap DrawSeam(const std::vector<PlacedPiece>& pieces) {
  return engine::Drawn(Size, Size, [&](engine::Painter& painter) {
    for (const PlacedPiece& piece : pieces) {
      painter.PushTransform(piece.Around({Size / 2, Size / 2}));
      painter.Picture(GroupSprites::Get(piece.Piece), {0, 0, Size, Size});
      painter.PopTransform();
    }
  });
}

struct Side {
  int Contact;
  Vec2 Start, Along;  // pixels, from the upper left
};
constexpr float Near = 6.5f, Far = Size - 6.5f, Period = Size / 6.0f;
const Side Sides[] = {{Helper::Top, {Near, Near}, {1, 0}},
                      {Helper::Bottom, {Near, Far}, {1, 0}},
                      {Helper::Left, {Near, Near}, {0, 1}},
                      {Helper::Right, {Far, Near}, {0, 1}}};

// Along every side where a cage ends there is a stitch at every sixth of a cell, and a gap between
// two of them; nowhere else is there any thread. So seams meet, whatever shape a cage has.
TEST(KillerBoardViewHelperTest, EveryCageIsSewnUpAllAround) {
  const puzzle::KillerLevelConfig level = BoardExample::Level();
  for (const Helper::GroupInfo& group : Helper::GetGroupsInfo(level)) {
    for (Helper::CellInfo cell : group.CellsInfo) {
      if (cell.SideContact == Helper::All) continue;
      cell.Number = false;  // sums are looked at below
      const engine::Bitmap seam = DrawSeam({Helper::GetGroupItem(cell)});
      for (const Side& side : Sides) {
        const bool isOpen = cell.SideContact & side.Contact;
        for (int i = 1; i < 4; ++i) {
          const Vec2 stitch = side.Start + side.Along * (Period * float(i));
          const Vec2 gap = stitch + side.Along * (Period / 2);
          EXPECT_EQ(seam.At(int(stitch.X), int(stitch.Y)).A, isOpen ? 0 : 255)
              << "cell " << cell.Index << " side " << side.Contact << " stitch " << i;
          EXPECT_LT(seam.At(int(gap.X), int(gap.Y)).A, 30);
        }
      }
    }
  }
}

// A stitch is bent round every corner of a cage, also where the cage goes round another one.
TEST(KillerBoardViewHelperTest, CornersAreBentOutsideAndInside) {
  puzzle::KillerLevelConfig level = BoardExample::Level();
  level.Groups = {{0, 9, 10}};  // an L: the cell to the right of its upper end is another cage's
  const Helper::GroupInfo group = Helper::GetGroupInfo(level, 0);
  const Helper::CellInfo& knee = group.CellsInfo[1];
  ASSERT_EQ(knee.SideContact, Helper::Top | Helper::Right);
  EXPECT_EQ(Helper::GetSmallCorners(level, group, knee),
            (std::vector<PlacedPiece>{{CagePiece::CellSmallCorner, 0, false, true}}));
  EXPECT_TRUE(Helper::GetSmallCorners(level, group, group.CellsInfo[0]).empty());

  const engine::Bitmap seam = DrawSeam(Helper::GetSeam(level, group, knee));
  // The outer corner is in the lower left, the inner one in the upper right.
  for (const auto& [x, y] : {std::pair{6, 69}, {9, 71}, {71, 3}, {74, 6}})
    EXPECT_GT(seam.At(x, y).A, 100) << x << ", " << y;
}

TEST(KillerBoardViewHelperTest, SumsHaveRoomInTheUpperLeft) {
  const int below = Helper::Bottom, right = Helper::Right;
  for (const int contacts : {0, below, right, below | right}) {
    for (const int sum : {7, 17}) {
      if (contacts == 0 && sum > 9) continue;  // a cage of one cell
      const engine::Bitmap seam = DrawSeam({Helper::GetGroupItem({0, true, sum, contacts})});
      const int width = sum > 9 ? 26 : 16, height = 19;
      for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
          ASSERT_EQ(seam.At(x, y).A, 0) << contacts << " " << sum << " at " << x << ", " << y;
      // But the thread begins right behind it.
      EXPECT_GT(seam.At(6, 22).A, 200) << contacts << " " << sum;
      EXPECT_GT(seam.At(sum > 9 ? 32 : 21, 6).A, 200) << contacts << " " << sum;
    }
  }
}

}  // namespace
}  // namespace board
