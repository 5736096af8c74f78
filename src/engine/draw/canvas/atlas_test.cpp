/*
 * Tests the packer with random takes and returns against a grid of owners, and the atlas by
 * reading back pixels whose value tells which picture they belong to.
 */
#include "engine/draw/canvas/atlas.h"

#include <gtest/gtest.h>

#include <random>

namespace {

using namespace engine;

TEST(ShelfPacker, NeverGivesTheSameRoomTwice) {
  struct Taken {
    int X, Y, Width, Height;
  };
  std::mt19937 random(7);
  ShelfPacker packer(256, 256);
  std::vector<Taken> all;
  // One mark per pixel, in rows of 512 from the start, so that marks stay right when the packer
  // grows from 256 halfway through. What is held then must keep its place.
  std::vector<int> owners(512 * 512, 0);
  const auto mark = [&](const Taken& taken, int from, int to) {
    for (int y = taken.Y; y < taken.Y + taken.Height; ++y)
      for (int x = taken.X; x < taken.X + taken.Width; ++x) {
        ASSERT_EQ(owners[y * 512 + x], from);
        owners[y * 512 + x] = to;
      }
  };
  int refused = 0;
  for (int round = 0; round < 6000; ++round) {
    if (round == 3000) packer.Grow(512, 512);
    if (!all.empty() && random() % 5 < 2) {
      std::swap(all[random() % all.size()], all.back());
      packer.Free({all.back().X, all.back().Y});
      mark(all.back(), 1, 0);
      all.pop_back();
      continue;
    }
    const int width = 1 + int(random() % 40), height = 1 + int(random() % 40);
    const auto spot = packer.Take(width, height);
    if (!spot) {
      ++refused;
      continue;
    }
    ASSERT_LE(spot->X + width, packer.Width());
    ASSERT_LE(spot->Y + height, packer.Height());
    all.push_back({spot->X, spot->Y, width, height});
    mark(all.back(), 0, 1);
  }
  // Without a refusal the packer was not full at any time, and the rounds would have shown little.
  EXPECT_GT(refused, 0);

  // Once all is given back, the whole room is there again.
  for (const Taken& taken : all) packer.Free({taken.X, taken.Y});
  EXPECT_TRUE(packer.Take(512, 512));
}

// The number is in the alpha too, which is what the tests compare.
Bitmap Plain(int side, int number) {
  Bitmap bitmap(side, side);
  std::ranges::fill(bitmap.Pixels, Pixel::Covered(std::uint8_t(number)));
  return bitmap;
}

// Each picture adds four new keys and looks up four lasting ones. The new ones of 300 pictures
// take 1200 places of 52 x 52, about 3.2 of the 4.2 million pixels in 2048 x 2048, so one page
// must do if older ones are forgotten.
TEST(Atlas, ForgetsWhatIsNoLongerSeenBeforeItGrows) {
  Atlas atlas;
  for (int picture = 0; picture < 3000; ++picture) {
    atlas.BeginPicture();
    for (int i = 0; i < 4; ++i) {
      const AtlasKey moving{1, {picture, i, 0, 0}}, lasting{2, {i, 0, 0, 0}};
      const AtlasPlace moved = atlas.Add(moving, Plain(50, picture % 256));
      const AtlasPlace* found = atlas.Find(lasting);
      if (!found) found = &atlas.Add(lasting, Plain(50, i));
      EXPECT_EQ(found->Page->Image.At(found->X + 49, found->Y + 49).A, i);
      EXPECT_EQ(moved.Page->Image.At(moved.X, moved.Y).A, picture % 256);
    }
  }
  EXPECT_EQ(atlas.PageCount(), 1);
  EXPECT_LE(atlas.FirstPage().Image.Height, 2 * Atlas::SmallestPage);
}

TEST(Atlas, KeepsAllThatOnePictureNeeds) {
  Atlas atlas;
  atlas.BeginPicture();
  std::vector<AtlasPlace> places;
  for (int i = 0; i < 30; ++i) places.push_back(atlas.Add({1, {i}}, Plain(900, i)));
  places.push_back(atlas.Add({1, {99}}, Plain(1500, 99)));
  for (int i = 0; i < 31; ++i) {
    const AtlasPlace& place = places[i];
    EXPECT_EQ(place.Page->Image.At(place.X, place.Y).A, i < 30 ? i : 99);
    EXPECT_EQ(place.Page->Image.At(place.X + place.Width - 1, place.Y).A, i < 30 ? i : 99);
  }
  const int pages = atlas.PageCount();
  EXPECT_GE(pages, 3);

  // The large one has a page of its own, which goes when it is not seen for a while.
  for (int i = 0; i < 400; ++i) atlas.BeginPicture();
  EXPECT_EQ(atlas.PageCount(), pages - 1);
  EXPECT_FALSE(atlas.Find({1, {99}}));
}

}  // namespace
