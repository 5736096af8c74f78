/*
 * Turns a list of steps into something that happens on the board and among the words. Play takes
 * them at their times, Finish all at once, and both go through Take, so the page ends up with the
 * same content. Reset clears the board and hides the parts of the words that steps bring in. Play
 * does not reset by itself, so whoever wants a fresh start calls Reset first.
 */
#include "menus/help/tutorial_page_animation.h"

#include <algorithm>

#include "core/container/project_context.h"
#include "engine/ui/graphics/box.h"
#include "ui/themes/i_theme_manager.h"

namespace menus {

using board::CellModifier;

TutorialStep::Area TutorialStep::Corners() const {
  // From 0 to -1 the loops over the area do not run at all. With one cell, front and back are the
  // same; with two, the first must be the upper left corner.
  if (cells.empty()) return {{0, 0}, {-1, -1}};
  const engine::Vec2 from = cells.front(), to = cells.back();
  return {{int(from.X), int(from.Y)}, {int(to.X), int(to.Y)}};
}

// The page does not change back and forth: in another theme it is seen as it ends.
void TutorialPageAnimation::OnCreate() {
  core::Service<ui::IThemeManager>().ThemeChanged.Add(this,
                                                      [this](const ui::IPalette&) { Finish(); });
}

void TutorialPageAnimation::Play() {
  constexpr float Delay = 0.3f;  // after the page has settled
  constexpr float LongestStep = 0.45f;
  Stop();
  _isFinished = false;
  _sequence = engine::Sequence(this);
  float end = 0;
  for (const TutorialStep& step : steps) {
    // Holds a reference into `steps`, so that list must not change while the sequence runs.
    _sequence.CallAt(Delay + step.at, [this, &step] { Take(step, true); });
    // Steps need not be in order of time, hence the maximum. One at 2 seconds ends the page at 0.3
    // + 2 + 0.45 = 2.75.
    end = std::max(end, Delay + step.at + LongestStep);
  }
  _sequence.CallAt(end, [this] { _isFinished = true; });
}

void TutorialPageAnimation::Reset() {
  Stop();
  _isFinished = false;
  _board->Reset();
  for (const TutorialStep& step : steps)
    for (engine::CanvasGroup* part : PartsOf(step)) {
      // A fade still under way would otherwise bring the part back into view.
      engine::KillAll(part);
      part->SetAlpha(0);
    }
}

void TutorialPageAnimation::Finish() {
  // Steps are laid on a clean board, not on one half played. They go in list order here but by
  // time in Play, so the two orders should agree.
  Reset();
  for (const TutorialStep& step : steps) Take(step, false);
  _isFinished = true;
}

void TutorialPageAnimation::Take(const TutorialStep& step, bool isPlayed) {
  constexpr float WashSeconds = 0.3f, TileSeconds = 0.15f;
  if (!step.cages.empty()) _board->SpeakOf(step.cages, isPlayed ? WashSeconds : 0);
  engine::Color ground = engine::Clear;
  const auto [from, to] = step.Corners();
  for (int y = from.y; y <= to.y; ++y)
    for (int x = from.x; x <= to.x; ++x) {
      board::KillerCell& cell = _board->CellAt(x, y);
      // A row goes on behind the selected cell.
      const bool isCovered =
          step.ground == CellModifier::NearSelected && cell.Modifier() == CellModifier::Selected;
      // The last cell coloured gives the ground for the tiles among the words. A wrong digit gets
      // its ground at once, without a fade.
      if (step.ground != CellModifier::None && !isCovered)
        ground = cell.FadeModifier(step.ground, isPlayed && !step.isWrong ? WashSeconds : 0);
      Write(step, cell, isPlayed);
    }
  for (engine::CanvasGroup* part : PartsOf(step)) {
    auto* tile = part->Owner().Get<engine::Box>();
    // Without a ground in this step the tile keeps its own colour.
    if (tile && ground.A > 0) tile->SetColor(ground);
    if (isPlayed)
      engine::FadeTo(*part, 1, TileSeconds);
    else
      part->SetAlpha(1);
  }
}

void TutorialPageAnimation::Write(const TutorialStep& step, board::KillerCell& cell,
                                  bool isPlayed) {
  int notes = 0;
  // One bit for each note: 1 and 3 give 2 + 8 = 10.
  for (const int note : step.notes) notes |= 1 << note;
  if (notes != 0) {
    cell.ChangeEdits(notes);
    cell.HighlightEdits(notes);
  }
  // 0 stands for no digit, so a step can bring notes alone.
  if (step.digit == 0) return;
  cell.SetNumber(step.digit);
  cell.SetState(step.isWrong ? puzzle::CellState::Error : puzzle::CellState::Ok);
  if (isPlayed) cell.AnimateHint();
}

std::vector<engine::CanvasGroup*> TutorialPageAnimation::PartsOf(const TutorialStep& step) const {
  // No id means that the step brings no words. Until SetWords is called there are none to search.
  if (step.shows.empty() || !_words) return {};
  auto parts = _words->GetAllInChildren<engine::CanvasGroup>();
  std::erase_if(parts, [&](const auto* part) { return part->Owner().Id != step.shows; });
  return parts;
}

}  // namespace menus
