/*
 * Checks the painter by what it leaves in small bitmaps: the covered area, the highest alpha and
 * single pixels. Most shapes are drawn half clear, so a gap lowers the area and an overlap raises
 * the alpha. Expected areas are worked out by geometry, or for letters compared with an unscaled
 * drawing. The last test uses a painter directly and reads its vertices, indices and batches after
 * Finish.
 */
#include "engine/draw/painter.h"

#include <gtest/gtest.h>

#include <numbers>

#include "engine/draw/test_picture.h"
#include "engine/draw/text/text_layout.h"

namespace {

using namespace engine;

constexpr float Pi = std::numbers::pi_v<float>;
constexpr Color HalfRed{1, 0, 0, 0.5f};

// The picture needs at least one pixel, since the largest of nothing is undefined.
std::uint8_t MostCovered(const Bitmap& picture) {
  return std::ranges::max(picture.Pixels, {}, &Pixel::A).A;
}

// Half clear shapes show every overlap and every gap between the triangles they are made of.
TEST(Painter, ShapesCoverTheirAreaOnceHoweverTheyAreTurned) {
  const Color ink{0, 0, 0, 0.5f};
  // Centred on the origin, so no turn takes it off the canvas: its corners are 36 from the middle,
  // which has 50 on each side.
  const Rect box{-30, -20, 60, 40};
  const std::vector<Vec2> hook{{-30, -20}, {30, -20}, {30, 20}, {0, 20}};
  const std::vector<Vec2> triangle{{-30, -20}, {30, -20}, {0, 25}};
  // The way around the triangle, 168.2. Its square over four times the area gives the sum by which
  // the strokes overlap in the inner corners.
  const float sides = 60 + 2 * std::hypot(30.0f, 45.0f);
  // Round corners take away (4 - Pi) * r * r, and the pill's radius of 99 ends up as 20. An
  // outline is the outer shape less the inner one, 54 by 34 with radius 7. Each bend of the path
  // counts a square of 9 twice and gains a quarter disc outside. The arc spans 270 degrees, hence
  // 1.5 * Pi.
  const struct {
    const char* What;
    float Area;
    std::function<void(Painter&)> Draw;
  } cases[] = {
      {"fill", 60 * 40, [&](Painter& p) { p.Fill(box, ink); }},
      {"gradient", 60 * 40, [&](Painter& p) { p.Fill(box, Gradient{ink, ink, 30, ink}); }},
      {"rounded", 60 * 40 - (4 - Pi) * 144, [&](Painter& p) { p.RoundedRect(box, 12, ink); }},
      {"pill", 20 * 40 + Pi * 400, [&](Painter& p) { p.RoundedRect(box, 99, ink); }},
      {"ellipse", Pi * 30 * 20, [&](Painter& p) { p.Ellipse(box, ink); }},
      {"outline", 60 * 40 - 54 * 34 - (4 - Pi) * (100 - 49),
       [&](Painter& p) { p.Outline(box, 10, 3, ink); }},
      {"line", 60 * 4, [&](Painter& p) { p.Line({-30, 0}, {30, 0}, 4, ink, ink); }},
      {"round line", 60 * 4 + Pi * 4,
       [&](Painter& p) { p.Line({-30, 0}, {30, 0}, 4, ink, ink, true); }},
      {"path", 130 * 6 + 2 * (Pi * 9 / 4 - 9), [&](Painter& p) { p.Path(hook, 6, ink); }},
      {"closed path", sides * 6 - 9 * (sides * sides / 4 / (60 * 45 / 2)) + 9 * Pi,
       [&](Painter& p) { p.Path(triangle, 6, ink, true); }},
      {"arc", Pi * 25 * 5 * 1.5f, [&](Painter& p) { p.Arc({}, 25, 5, 30, 300, ink); }},
  };
  for (const auto& each : cases)
    for (const float degrees : {0.0f, 90.0f, 33.0f, 201.0f})
      for (const float mirror : {1.0f, -1.0f}) {
        // The turn applies first, then the mirroring, then the move to the middle of the canvas.
        const Bitmap picture = Drawn(100, 100, [&](Painter& painter) {
          painter.PushTransform(Matrix::Move({50, 50}) * Matrix::Scale({mirror, 1}) *
                                Matrix::Turn(degrees));
          each.Draw(painter);
        });
        // Half the area, as the ink is half clear. The plain fill must come to 1200, give or take
        // 26.
        EXPECT_NEAR(CoveredArea(picture), each.Area / 2, each.Area * 0.01 + 2)
            << each.What << " at " << degrees;
        // One layer gives 128, and one step is left for rounding; two layers would give about 192.
        EXPECT_LE(MostCovered(picture), 129) << each.What << " at " << degrees;
      }
}

// Beyond a certain size they are made in another way.
TEST(Painter, VeryLargeShapesAreJustAsRound) {
  // The alpha that 0.5 becomes in a byte. On an ellipse this large, a plain 0.5 would be off by
  // over 1300, far more than the tolerance of 200.
  constexpr double Half = 128 / 255.0;
  const Bitmap ellipse =
      Drawn(1000, 900, [](Painter& painter) { painter.Ellipse({10, 10, 980, 880}, HalfRed); });
  EXPECT_NEAR(CoveredArea(ellipse), Half * Pi * 490 * 440, 200);
  EXPECT_LE(MostCovered(ellipse), 129);
  const Bitmap ring = Drawn(
      1000, 900, [](Painter& painter) { painter.Outline({10, 10, 980, 880}, 440, 6, HalfRed); });
  // Two straight pieces of 100 by 6 remain between the round ends, which together form a ring from
  // radius 434 to 440.
  EXPECT_NEAR(CoveredArea(ring), Half * (2 * 100 * 6 + Pi * (440 * 440 - 434 * 434)), 60);
  EXPECT_LE(MostCovered(ring), 129);
}

TEST(Painter, UprightThingsAreSharpAndTouch) {
  // An odd density, so that no edge falls on a pixel by itself.
  const Bitmap picture = Drawn(
      100, 60,
      [](Painter& painter) {
        // Neighbours share their edge, so both must round it to the same pixel.
        for (int i = 0; i < 9; ++i) painter.Fill({float(i) * 7.3f, 4, 7.3f, 10}, HalfRed);
        painter.Line({1, 20.2f}, {50, 20.2f}, 1.2f, Red, Red);
        painter.Outline({1.1f, 25.2f, 20, 12}, 0, 1, Red);
      },
      1.37f);
  for (int y = 0; y < picture.Height; ++y)
    for (int x = 0; x < picture.Width; ++x) {
      // Clear, half red or full red: any other value would be a soft edge or an overlap.
      const int covered = picture.At(x, y).A;
      EXPECT_TRUE(covered == 0 || covered == 128 || covered == 255) << x << " " << y;
    }
  // Nine strips of 7.3 at density 1.37 reach 90.009 pixels, so the first 90 columns must be
  // covered exactly once.
  for (int x = 0; x < 90; ++x) EXPECT_EQ(picture.At(x, 45).A, 128) << x;
}

TEST(Painter, GradientsRunFromCornerToCorner) {
  const auto at = [](const Gradient& gradient, int x, int y) {
    const Bitmap picture = Drawn(41, 41, [&](Painter& painter) {
      painter.RoundedRect({0, 0, 41, 41}, 20, gradient);
    });
    return picture.At(x, y);
  };
  const Gradient upwards{Red, Blue};
  // Rows count from the top, so 39 is near the lower edge, where the first colour lies.
  EXPECT_GT(at(upwards, 20, 39).R, 240);
  EXPECT_GT(at(upwards, 20, 1).B, 240);
  EXPECT_NEAR(at(upwards, 20, 20).R, 128, 2);

  const Gradient across{Red, Blue, 0, White};
  EXPECT_EQ(at(across, 20, 20), Pixel::Of(White));
  // Pixel 10 has its middle at 10.5 of 41, about halfway from the left edge to the white centre;
  // 30 mirrors it on the other side.
  EXPECT_NEAR(at(across, 10, 20).G, 128, 4);
  EXPECT_NEAR(at(across, 30, 20).G, 128, 4);
  EXPECT_GT(at(across, 39, 20).B, at(across, 39, 20).R);
}

TEST(Painter, OpacityAddsUpAndEnds) {
  const Bitmap picture = Drawn(3, 1, [](Painter& painter) {
    painter.PushOpacity(0.5f);
    painter.PushOpacity(0.5f);
    painter.Fill({0, 0, 1, 1}, White);
    painter.PopOpacity();
    painter.Fill({1, 0, 1, 1}, White);
    painter.PopOpacity();
    painter.Fill({2, 0, 1, 1}, White);
  });
  // Both opacities multiply to 0.25, or 64 of 255. Each pop takes back only its own half.
  EXPECT_EQ(picture.At(0, 0).A, 64);
  EXPECT_EQ(picture.At(1, 0).A, 128);
  EXPECT_EQ(picture.At(2, 0).A, 255);
}

TEST(Painter, ClipsUnderMirroredAndTurnedParents) {
  const auto clipped = [](const Matrix& place) {
    return Drawn(100, 100, [&](Painter& painter) {
      painter.PushTransform(Matrix::Move({50, 50}) * place);
      painter.PushClip({0, 0, 30, 20});
      painter.PushClip({-10, -10, 30, 25});
      painter.Fill({-50, -50, 100, 100}, White);
      painter.PopClip();
      painter.PopClip();
      // Lies outside both clips, so its 25 pixels show up only if the pops have really ended them.
      painter.Fill({-20, -20, 5, 5}, White);
    });
  };
  // The clips have the area from (0, 0) to (20, 15) in common.
  for (const float degrees : {0.0f, 90.0f, 25.0f})
    EXPECT_NEAR(CoveredArea(clipped(Matrix::Turn(degrees))), 20 * 15 + 25, 1.5) << degrees;

  const Bitmap mirrored = clipped(Matrix::Scale({-1, 1}) * Matrix::Turn(25));
  // Takes a point of the turned and mirrored parent to its pixel; the bitmap's rows count from the
  // top.
  const auto at = [&](Vec2 local) {
    const Vec2 place = Matrix::Scale({-1, 1}) * Matrix::Turn(25) * local + Vec2{50, 50};
    return mirrored.At(int(place.X), 99 - int(place.Y)).A;
  };
  // One point just inside the common area, then one past its right, its upper and its left side.
  // The area alone would not notice a clip mirrored the wrong way.
  EXPECT_EQ(at({18, 13}), 255);
  EXPECT_EQ(at({22, 13}), 0);
  EXPECT_EQ(at({18, 17}), 0);
  EXPECT_EQ(at({-2, 2}), 0);
}

TEST(Painter, RoundClipsHaveSmoothEvenEdges) {
  const Bitmap round = Drawn(100, 100, [](Painter& painter) {
    painter.PushEllipseClip({10, 20, 80, 60});
    // The two fills meet in the middle of the ellipse, so the seam is tested along with the edge.
    painter.Fill({0, 0, 50, 100}, HalfRed);
    painter.Fill({50, 0, 50, 100}, HalfRed);
  });
  EXPECT_NEAR(CoveredArea(round), Pi * 40 * 30 / 2, 12);
  EXPECT_LE(MostCovered(round), 128);
}

TEST(Painter, LettersStandOnWholePixels) {
  const TextLayout text("Cage 12", {.Size = 12}, {.PixelsPerUnit = 1});
  const auto drawn = [&](float x) {
    return Drawn(70, 20, [&](Painter& painter) { painter.Text(text, {x, 18.4f}, White); });
  };
  EXPECT_GT(CoveredArea(drawn(3)), 50);
  // A third of a pixel must not change the letters, while a whole pixel has to move them.
  EXPECT_EQ(drawn(3).Pixels, drawn(3.3f).Pixels);
  EXPECT_NE(drawn(3).Pixels, drawn(4).Pixels);
}

TEST(Painter, LettersAreStretchedAndTurnedWithTheirNode) {
  const TextLayout text("Cage 12", {.Size = 24}, {.PixelsPerUnit = 1});
  const auto area = [&](const Matrix& place) {
    return CoveredArea(Drawn(200, 200, [&](Painter& painter) {
      painter.PushTransform(Matrix::Move({100, 100}) * place);
      painter.Text(text, {0, 0}, White);
    }));
  };
  // The unscaled text is the measure for the others, which may differ by a twelfth of it.
  const double whole = area({});
  EXPECT_GT(whole, 200);
  EXPECT_NEAR(area(Matrix::Scale({0.5f, 1})), whole / 2, whole / 12);
  EXPECT_NEAR(area(Matrix::Scale({-0.5f, 0.5f})), whole / 4, whole / 12);
  EXPECT_NEAR(area(Matrix::Turn(70)), whole, whole / 12);
}

// Arabic letters overlap where they join.
TEST(Painter, HalfClearTextsAreEvenlySo) {
  const TextLayout text("العربية تُكتب", {.Size = 40}, {.PixelsPerUnit = 1});
  // Once upright and once turned, as letters must not darken each other in either case.
  for (const float degrees : {0.0f, 20.0f}) {
    const Bitmap picture = Drawn(300, 300, [&](Painter& painter) {
      painter.PushTransform(Matrix::Move({10, 150}) * Matrix::Turn(degrees));
      painter.Text(text, {0, 0}, HalfRed);
    });
    EXPECT_GT(CoveredArea(picture), 500);
    EXPECT_LE(MostCovered(picture), 129) << degrees;
  }
}

// The red part of each rectangle tells when it was drawn.
TEST(Painter, DrawsByOrderWithinScopes) {
  Painter painter;
  painter.Begin({10, 10}, 1);
  const auto draw = [&](int number) {
    // The rectangles all lie on the same spot, so only their order tells them apart; the number
    // comes back as the red byte.
    painter.Fill({0, 0, 1, 1}, Color{float(number) / 255, 0, 0, 1});
  };
  draw(2);
  painter.PushOrder(5);
  draw(7);
  painter.PushScope();       // stands where its surroundings do, at 5
  // Orders inside the scope sort only within it: 8 comes before 9 but stays behind 7, which was
  // drawn at 5 earlier.
  painter.PushOrder(-1);
  draw(8);
  // Outside the scope 9 is higher than 5, so 12 comes last of all although more is drawn later.
  painter.PushOrder(9, true);  // leaves the scope
  draw(12);
  painter.PopOrder();
  painter.PopOrder();
  draw(9);
  painter.PopScope();
  draw(10);
  painter.PopOrder();
  draw(3);
  painter.PushOrder(-2);
  draw(1);
  painter.PopOrder();
  painter.PushOrder(5);
  draw(11);
  // Orders replace each other and do not add up: 0 within 5 is plain 0 again, so 4 follows 3.
  painter.PushOrder(0);
  draw(4);
  painter.Finish();

  std::vector<int> numbers;
  // Each rectangle has six indices for its two triangles, and the first is enough to read its
  // colour.
  for (std::size_t i = 0; i < painter.Indices().size(); i += 6)
    numbers.push_back(painter.Vertices()[painter.Indices()[i]].Color.R);
  EXPECT_EQ(numbers, (std::vector{1, 2, 3, 4, 7, 8, 9, 10, 11, 12}));
  // Sorting must not split what could be drawn in one go.
  EXPECT_EQ(painter.Batches().size(), 1u);
}

}  // namespace
