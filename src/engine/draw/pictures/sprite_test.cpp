/*
 * Checks sprites mostly by drawing them into a bitmap and looking at single pixels or at the
 * covered area. The fixture points the assets at a folder below its TestFolder and gathers log
 * messages from warnings upwards, so that a test can count complaints. One test goes to SpriteFile
 * directly, since a size that is announced but not kept would not show in a drawing. Two depend on
 * time: one needs costly drawings to be given up, the other draws frame after frame until another
 * thread has finished.
 */
#include "engine/draw/pictures/sprite.h"

#include <gtest/gtest.h>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/device/folders.h"
#include "engine/device/test_folder.h"
#include "engine/draw/pictures/sprite_file.h"
#include "engine/draw/test_picture.h"

namespace {

using namespace engine;

// The left half is white and the right half empty, so a tint shows unchanged and the edge lies in
// the middle at any size.
constexpr std::string_view HalfDrawing =
    R"(<svg xmlns="http://www.w3.org/2000/svg" width="24" height="12" viewBox="0 0 24 12">)"
    R"(<rect width="12" height="12" fill="#fff"/></svg>)";

// Four quarters: red, green, blue, white from the upper left; each 8 pixels wide.
Sprite Quarters() {
  std::vector<std::uint8_t> pixels;
  for (int y = 0; y < 16; ++y)
    for (int x = 0; x < 16; ++x) {
      // Red is on where both comparisons agree, upper left and lower right. The lower right also
      // has green and blue, which makes it white.
      const std::uint8_t r = (x < 8) == (y < 8) ? 255 : 0, g = x >= 8 ? 255 : 0;
      pixels.insert(pixels.end(), {r, g, std::uint8_t(y >= 8 ? 255 : 0), 255});
    }
  // One pixel for a unit, so that borders can be given in pixels.
  return Sprite::FromPixels(16, 16, pixels, 1);
}

class SpriteTest : public testing::Test {
 protected:
  SpriteTest() {
    Folders::Get().Assets = assets;
    listener = AddLogListener([this](LogLevel level, std::string_view text) {
      if (level >= LogLevel::Warning) messages.emplace_back(text);
    });
  }
  // The listener holds a pointer to this fixture and must not outlive it.
  ~SpriteTest() override { RemoveLogListener(listener); }

  TestFolder folder;
  // Stands after the folder because members are initialised in this order, and it needs the
  // folder's path.
  const std::filesystem::path assets = folder.Path / "assets";
  std::vector<std::string> messages;
  int listener;
};

TEST_F(SpriteTest, DrawingsAreMadeForTheSizeTheyAppearIn) {
  WriteWhole(assets / "icons/half.svg", HalfDrawing);
  const Sprite sprite = Sprite::Named("icons/half");
  EXPECT_EQ(sprite, Sprite::Named("icons/half"));
  EXPECT_EQ(sprite.NativeSize(), (Vec2{24, 12}));
  // Smaller than, equal to and larger than the drawing's own width, and square though it is 24 by
  // 12. At 10 the edge lies at 5: pixel 4 is fully red and pixel 5 empty, which a smoothly scaled
  // bitmap would blur.
  for (const int size : {10, 24, 150}) {
    const Bitmap picture = Drawn(size, size, [&](Painter& painter) {
      painter.Picture(sprite, {0, 0, float(size), float(size)}, {1, 0, 0, 1});
    });
    EXPECT_EQ(picture.At(size / 2 - 1, size / 2), (Pixel{255, 0, 0, 255})) << size;
    EXPECT_EQ(picture.At(size / 2, size / 2).A, 0) << size;
  }
}

TEST_F(SpriteTest, WhatCanNotBeReadIsToldOnceAndDrawsNothing) {
  WriteWhole(assets / "text.png", "no picture");
  WriteWhole(assets / "huge.svg", R"(<svg width="9000" height="10"></svg>)");
  // A header that claims 16 by 16 with nothing behind it: it opens, and fails only when it is
  // decoded.
  WriteWhole(assets / "cut.png",
             std::string("\x89PNG\r\n\x1A\n\0\0\0\rIHDR\0\0\0\x10\0\0\0\x10", 24));
  WriteWhole(folder.Path / "outside.svg", HalfDrawing);
  // Each fails in its own way: no known kind, too large, damaged, not there, and there but outside
  // the assets.
  for (const std::string name : {"text", "huge", "cut", "missing", "../outside"}) {
    messages.clear();
    const Sprite sprite = Sprite::Named(name);
    // Drawn in two sizes, so that a second attempt would log a second message.
    const Bitmap picture = Drawn(20, 10, [&](Painter& painter) {
      painter.Picture(sprite, {0, 0, 10, 10});
      painter.Picture(sprite, {0, 0, 20, 10});
    });
    EXPECT_EQ(CoveredArea(picture), 0) << name;
    ASSERT_EQ(messages.size(), 1u) << name;
    EXPECT_NE(messages[0].find(name), std::string::npos) << messages[0];
  }
  EXPECT_FALSE(Sprite::FromFileContent({1, 2, 3}));
  // 10 by 10 pixels need 400 bytes.
  EXPECT_FALSE(Sprite::FromPixels(10, 10, std::vector<std::uint8_t>(399)));
}

// Whoever believes a size makes room for it.
TEST_F(SpriteTest, NoPictureIsLargerThanItSays) {
  const auto open = [](std::string_view content) {
    std::string error;
    return SpriteFile::Open({content.begin(), content.end()}, &error);
  };
  const std::string small = R"(<svg width="8" height="8">)",
                    large = R"(<svg width="5000" height="5000">)";
  const std::string line = R"(<path d="M0 0L9 9" stroke="#fff" )";
  // The outer tag says 8 and the inner one 5000. The outer one counts, so it opens; decoding may
  // fail, but must not give another size than the one asked for.
  const auto drawing = open(small + large + line + "/></svg></svg>");
  ASSERT_TRUE(drawing);
  if (const auto bitmap = drawing->Decode(20, 20)) {
    EXPECT_EQ(bitmap->Width, 20);
    EXPECT_EQ(bitmap->Height, 20);
  }
  // A frame segment of 8 by 8 pixels. The length is given because the text contains zero bytes.
  const std::string frame("\xFF\xC0\0\x11\x08\0\x08\0\x08\x03\x01\x22", 12);
  for (const std::string& content :
       {"<!-- <svg> -->" + small + line + "/></svg>", "\xFF\xD8" + frame})
    EXPECT_TRUE(open(content)) << content;

  // The drawings must be measured by their large tag and refused. In the JPEGs a marker without a
  // length stands at 2; taking the next bytes for a length of 2 would lead straight to the frame
  // at 6. The PNG has a wrong name for its first chunk.
  const std::string contents[] = {
      // Here a small size stands where the library doesn't look.
      "<!-- " + small + " -->" + large + line + "/></svg>",
      R"(<svgs width="8" height="8"/>)" + large + line + "/></svg>",
      std::string("\xFF\xD8\xFF\x01\0\x02", 6) + frame,
      std::string("\xFF\xD8\xFF\xD0\0\x02", 6) + frame,
      std::string("\xFF\xD8\xFF\0\0\x02", 6) + frame,
      std::string("\x89PNG\r\n\x1A\n\0\0\0\x0D"
                  "abCd\0\0\0\x08\0\0\0\x08",
                  24),
  };
  for (const std::string& content : contents) EXPECT_FALSE(open(content)) << content;
}

TEST_F(SpriteTest, PicturesFromElsewhereHaveLittleTimeAndMemory) {
  const auto drawn = [](const std::string& line) {
    const std::string content =
        R"(<svg width="9" height="9"><path stroke="#fff" stroke-linecap="round" )" + line +
        "/></svg>";
    // Opened as a stranger's picture, so it is decoded under the limits.
    const Sprite sprite = Sprite::FromFileContent({content.begin(), content.end()});
    const auto draw = [&](Painter& painter) { painter.Picture(sprite, {0, 0, 9, 9}); };
    return CoveredArea(Drawn(9, 9, draw));
  };
  // An ordinary line of 9 by 1 shows that the limits leave simple drawings alone.
  EXPECT_NEAR(drawn(R"(d="M0 4.5H9")"), 9, 0.5);
  // Dashes and gaps of 1 cut 200000 units into 100000 dashes; the next has 450000, each very wide.
  // Decoding has to end without a bitmap, so nothing is drawn.
  const char* Slow = R"(d="M0 0H200000" stroke-dasharray="1")";
  const char* Large = R"(d="M0 0H900000" stroke-dasharray="1" stroke-width="9999")";
  for (const char* line : {Slow, Large}) EXPECT_EQ(drawn(line), 0) << line;
}

TEST_F(SpriteTest, WhatTakesLongIsMadeMeanwhileAndOnlyWhereItIsSeen) {
  // 1440000 pixels, far above the 65536 that MakeMeanwhile still handles at once.
  constexpr int Side = 1200;
  const Sprite sprite =
      Sprite::FromPixels(Side, Side, std::vector<std::uint8_t>(Side * Side * 4, 255));
  Painter painter;
  const auto draw = [&](bool isHasty, Vec2 place) {
    painter.IsHasty = isHasty;
    painter.Begin({40, 40}, 1);
    painter.Picture(sprite, {place.X, place.Y, 40, 40});
    // SizeFor gives 75 for a width of 40 and 38 for 20, so two bitmaps are wanted, and they are
    // made one after the other.
    painter.Picture(sprite, {place.X, place.Y, 20, 20});  // in two sizes at once
    painter.Finish();
    Bitmap picture(40, 40);
    DrawInMemory(painter, picture);
    return CoveredArea(picture);
  };
  // At 50 it lies outside the canvas of 40.
  EXPECT_EQ(draw(true, {50, 0}), 0);
  EXPECT_EQ(painter.UnfinishedCount(), 0) << "nobody sees it";
  EXPECT_EQ(draw(true, {0, 0}), 0);
  const auto start = std::chrono::steady_clock::now();
  // Each frame can take a finished size and start the next one. The time limit keeps a stuck
  // worker from hanging the test.
  while (painter.UnfinishedCount() > 0 &&
         std::chrono::steady_clock::now() - start < std::chrono::seconds(20))
    draw(true, {0, 0});
  EXPECT_EQ(draw(true, {0, 0}), 1600);
  painter = Painter();
  EXPECT_EQ(draw(false, {0, 0}), 1600) << "who is in no haste gets it at once";
}

// They are cut into their sides, since most of them is air.
TEST_F(SpriteTest, FramesLookAsTheyAre) {
  constexpr int Side = 60, Edge = 5;
  std::vector<std::uint8_t> pixels;
  double area = 0;
  for (int y = 0; y < Side; ++y)
    for (int x = 0; x < Side; ++x) {
      // A border 5 wide with diagonal stripes, 4 filled out of every 7, so that a side which is
      // moved or mirrored wrongly shows.
      const bool isEdge = std::min({x, y, Side - 1 - x, Side - 1 - y}) < Edge && (x + y) % 7 > 2;
      pixels.insert(pixels.end(), {255, 255, 255, std::uint8_t(isEdge ? 128 : 0)});
      area += isEdge ? 128 / 255.0 : 0;
    }
  const Sprite frame = Sprite::FromPixels(Side, Side, pixels, 1);
  const auto drawn = [&](const Matrix& place) {
    return Drawn(100, 100, [&](Painter& painter) {
      // The centre goes to 50, so the frame covers 20 to 79 on both axes; mirrored, column 0 lands
      // on 79.
      painter.PushTransform(Matrix::Move({50, 50}) * place);
      painter.Picture(frame, {-30, -30, 60, 60});
    });
  };
  const Bitmap upright = drawn({}), mirrored = drawn(Matrix::Scale({-1, 1}));
  for (int y = 0; y < Side; ++y)
    for (int x = 0; x < Side; ++x) {
      const int alpha = pixels[(y * Side + x) * 4 + 3];
      ASSERT_EQ(upright.At(20 + x, 20 + y).A, alpha) << x << " " << y;
      ASSERT_EQ(mirrored.At(79 - x, 20 + y).A, alpha) << x << " " << y;
    }
  // Turned edges are smoothed, so only the area is compared. The diagonal of about 85 still fits
  // into 100.
  EXPECT_NEAR(CoveredArea(drawn(Matrix::Turn(33))), area, area / 50);
  // 1.3 times as long on both sides is 1.69 times the area.
  EXPECT_NEAR(CoveredArea(drawn(Matrix::Scale({1.3f, 1.3f}))), area * 1.69, area / 30);
}

TEST_F(SpriteTest, SmallBitmapsShowTheMeanOfTheirPixels) {
  std::vector<std::uint8_t> stripes;
  // The width is even, so this gives upright stripes of opaque white and nothing. Picking single
  // pixels would yield 0 or 255 instead of the mean.
  for (int i = 0; i < 256 * 256; ++i)
    stripes.insert(stripes.end(), 4, std::uint8_t(i % 2 ? 255 : 0));
  const Sprite sprite = Sprite::FromPixels(256, 256, stripes);
  const Bitmap picture = Drawn(20, 20, [&](Painter& painter) {
    painter.Picture(sprite, {0, 0, 20, 20});
  });
  for (const Pixel& pixel : picture.Pixels) EXPECT_NEAR(pixel.R, 128, 3);
}

TEST_F(SpriteTest, SlicedPicturesKeepTheirCorners) {
  Sprite sprite = Quarters();
  sprite.SetBorders({4, 4, 4, 4});
  const auto drawn = [&](float multiplier) {
    return Drawn(64, 32, [&](Painter& painter) {
      painter.Sliced(sprite, {0, 0, 64, 32}, White, multiplier);
    });
  };
  // The colours change in the middle part, wherever that ends.
  const Bitmap whole = drawn(1);
  EXPECT_EQ(whole.At(1, 1), (Pixel{255, 0, 0, 255}));
  EXPECT_EQ(whole.At(62, 1), (Pixel{0, 255, 0, 255}));
  EXPECT_EQ(whole.At(1, 30), (Pixel{0, 0, 255, 255}));
  EXPECT_EQ(whole.At(62, 30), (Pixel{255, 255, 255, 255}));
  // Columns 4 to 12 are stretched over 4 to 60, so the change at 8 lands on 32, and both sides of
  // it must mirror each other.
  EXPECT_NEAR(whole.At(31, 1).R, whole.At(32, 1).G, 20);

  // Twice the pixels for a unit make the border half as wide.
  sprite.SetBorders({8, 0, 0, 0});
  // The border holds the red half, so green starts where it ends: at 8, and with the multiplier at
  // 4.
  EXPECT_EQ(drawn(1).At(6, 1).G, 0);
  EXPECT_GT(drawn(2).At(7, 1).G, 128);
}

TEST_F(SpriteTest, FilledPicturesShowAPart) {
  const Sprite sprite = Quarters();
  using Kind = FillPart::Kind;
  // The radial cases fix where the sweep starts: 0 is the bottom, 1 the right, 2 the top and 3 the
  // left. It runs clockwise unless the last value is false.
  const struct {
    FillPart Part;
    const char* Seen;  // upper left, upper right, lower left, lower right
  } cases[] = {
      {{Kind::Horizontal, 0.5f, 0}, "x.x."}, {{Kind::Horizontal, 0.5f, 1}, ".x.x"},
      {{Kind::Vertical, 0.5f, 0}, "..xx"},   {{Kind::Vertical, 0.5f, 1}, "xx.."},
      {{Kind::Radial, 0.25f, 2}, ".x.."},    {{Kind::Radial, 0.25f, 2, false}, "x..."},
      {{Kind::Radial, 0.25f, 0}, "..x."},    {{Kind::Radial, 0.75f, 1}, "x.xx"},
      {{Kind::Radial, 0.5f, 3}, "xx.."},     {{Kind::Radial, 1, 0}, "xxxx"},
      {{Kind::Radial, 0, 0}, "...."},
  };
  for (const auto& each : cases) {
    const Bitmap picture = Drawn(40, 40, [&](Painter& painter) {
      painter.Filled(sprite, {0, 0, 40, 40}, each.Part, {1, 1, 1, 0.5f});
    });
    std::string seen;
    for (const auto& [x, y] : {std::pair{10, 12}, {30, 12}, {10, 28}, {30, 28}})
      seen += picture.At(x, y).A ? 'x' : '.';
    EXPECT_EQ(seen, each.Seen);
    // 1600 pixels at half opacity count as 800; a quarter of them is 200.
    EXPECT_NEAR(CoveredArea(picture), each.Part.Amount * 800, 8) << each.Seen;
    // Pieces that overlap would blend twice and exceed half opacity.
    EXPECT_LE(std::ranges::max(picture.Pixels, {}, &Pixel::A).A, 128);
  }
}

TEST_F(SpriteTest, PackagesBringNamesOfTheirOwn) {
  const Sprite own = Quarters();
  Sprite::Provide("event/sun", own);
  EXPECT_EQ(Sprite::Named("event/sun"), own);
  EXPECT_EQ(own.ToText(), "event/sun");
  Sprite::Provide("event/sun", {});
  // Once withdrawn, the name stands for an asset again, with a content of its own.
  EXPECT_NE(Sprite::Named("event/sun"), own);
}

}  // namespace
