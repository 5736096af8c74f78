/*
 * Builds the looks of cells and clues as plain values, and blends one into another. Hole and
 * Entered start from Given, and Selected from Hole, while Right and Wrong alter a copy of the look
 * they are called on; whatever such a look does not set carries over, so a change to Given reaches
 * the others too. InTray and Held are built from nothing but their own values.
 */
#include "math_puzzle/board/math_look.h"

#include "engine/base/math.h"

namespace math_puzzle {

using engine::Lerp;
using engine::Paint;

namespace {

constexpr float Gap = 0.062f;  // between cells, as a share of their distance
constexpr float TextShare = 0.48f;

}  // namespace

// Each cell is inset by half the gap, so two neighbours leave 0.031 + 0.031 = 0.062 between them.
MathLook MathLook::Given() {
  return {.Ground = Paint::Named("MathPuzzle_DefaultCell"),
          .Edge = Paint::Named("tileEdge"),
          .Text = Paint::Named("Board_NumberColors_Const"),
          .Inset = {Gap / 2},
          .Radius = {0.155f},
          .TextSize = {TextShare}};
}

MathLook MathLook::Hole() {
  MathLook look = Given();
  // Only the seam is left to see; inset, radius and text size stay those of a given cell.
  look.Ground = look.Edge = look.Text = engine::Clear;
  look.Seam = Paint::Named("Board_KillerCageColors_CageColor");
  look.SeamInset = 0.04f;
  look.SeamWidth = 0.025f;
  return look;
}

MathLook MathLook::Entered() {
  MathLook look = Given();
  look.Text = Paint::Named("Board_NumberColors_Ok");
  look.IsBold = true;
  return look;
}

// The text keeps its colour here, whereas Wrong replaces it as well.
MathLook MathLook::Right() const {
  MathLook look = *this;
  look.Ground = Paint::Named("Board_CellsColors_Selected");
  look.Edge = Paint::Named("rightEdge");
  return look;
}

MathLook MathLook::Wrong() const {
  MathLook look = *this;
  look.Ground = Paint::Named("Board_CellsColors_Error");
  look.Edge = Paint::Named("wrongEdge");
  look.Text = Paint::Named("Board_NumberColors_Error");
  return look;
}

// Radius and text size are in units with a share of 0, so they do not depend on the size of the
// clue as those of a cell do.
MathLook MathLook::InTray(float textSize, bool isLit) {
  return {.Ground = Paint::Named(isLit ? "sunkLit" : "MathPuzzle_Clue"),
          .Text = Paint::Named("Board_NumberColors_Ok"),
          .Radius = {0, 12},
          .TextSize = {0, textSize}};
}

MathLook MathLook::Held() {
  return {.Ground = Paint::Named("surface"),
          .Seam = Paint::Named("accent"),
          .Text = Paint::Named("Board_NumberColors_Ok"),
          .Shadow = Paint::Named("MathPuzzle_ClueShadow"),
          .Radius = {0.13f},
          .TextSize = {0.51f},
          .IsBold = true,
          .SeamInset = 0.055f,
          .SeamWidth = 0.028f};
}

MathLook MathLook::Selected(bool isEmpty) {
  MathLook look = Hole();
  // When a clue lies in the hole the ground stays clear, and only the frame tells that it is
  // selected.
  if (isEmpty) look.Ground = Paint::Named("accentSoft");
  look.Seam = Paint::Named("accent");
  // Comes on top of the share of 0.031 that Hole has taken over from Given.
  look.Inset.Units = 0.75f;
  look.SeamInset = 0.01f;
  look.SeamWidth = 0.045f;
  return look;
}

// Share and units are blended apart, so a text can pass from one measure to the other: from a
// share of 0.48 to 20 units, a part of 0.25 gives a share of 0.36 and 5 units.
MathLook MathLook::Between(const MathLook& from, const MathLook& to, float part) {
  const auto paint = [&](Paint MathLook::*member) {
    return Paint(engine::Blend((from.*member).Get(), (to.*member).Get(), part));
  };
  const auto length = [&](Length MathLook::*member) {
    return Length{Lerp((from.*member).Share, (to.*member).Share, part),
                  Lerp((from.*member).Units, (to.*member).Units, part)};
  };
  // Boldness has no middle, so it is that of the target from the first moment, even at part 0.
  return {.Ground = paint(&MathLook::Ground),
          .Edge = paint(&MathLook::Edge),
          .Seam = paint(&MathLook::Seam),
          .Text = paint(&MathLook::Text),
          .Shadow = paint(&MathLook::Shadow),
          .Inset = length(&MathLook::Inset),
          .Radius = length(&MathLook::Radius),
          .TextSize = length(&MathLook::TextSize),
          .IsBold = to.IsBold,
          .SeamInset = Lerp(from.SeamInset, to.SeamInset, part),
          .SeamWidth = Lerp(from.SeamWidth, to.SeamWidth, part)};
}

}  // namespace math_puzzle
