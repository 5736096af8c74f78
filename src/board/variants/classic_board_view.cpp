/*
 * Plays an autocomplete as one timed sequence. Cell by cell, a raised copy is placed under
 * `_fills` and the caller's `fill` writes the digit; then the copies sink together, the completed
 * rows, columns and blocks are animated, and the selection is restored before the caller is told.
 * While the sequence is active, both highlight requests are dropped. Stopping it kills the
 * sequence and removes the copies, which ending a level does too.
 */
#include "board/variants/classic_board_view.h"

#include "board/variants/autocomplete_animation_item.h"

namespace board {

using puzzle::GridPoint;

namespace {

constexpr float FillSeconds = 0.2f;  // for each cell

puzzle::CellChangedMeta::EventType CompletedBy(puzzle::AutocompleteType type) {
  using enum puzzle::CellChangedMeta::EventType;
  switch (type) {
    case puzzle::AutocompleteType::Block:
      return NonetComplete;
    case puzzle::AutocompleteType::Row:
      return HLineComplete;
    case puzzle::AutocompleteType::Column:
      return VLineComplete;
    default:
      return None;
  }
}

}  // namespace

// With three cells the digits come at 0, 0.2 and 0.4 seconds, the copies sink from 0.6 and the
// washes start at 0.8.
void ClassicBoardView::PlayAutocompleteAnimation(const puzzle::AutocompleteSequence& sequence,
                                                 std::function<void(GridPoint)> fill,
                                                 std::function<void()> onComplete) {
  ClearSelection(true);
  _filling = engine::Sequence(this);
  for (const auto& item : sequence.Items())
    _filling
        .Call([this, fill, cell = item.CellPosition] {
          Raise(cell);
          fill(cell);
        })
        .Wait(FillSeconds);
  _filling.Call([this] {
    for (engine::Node* raised : _fills->Children())
      raised->Get<AutocompleteAnimationItem>()->Sink(FillSeconds);
  });
  _filling.Wait(FillSeconds);
  // The items are copied, as `sequence` is a reference that may be gone when this step runs.
  _filling.Call([this, items = sequence.Items()] {
    for (const auto& item : items) Animate({item.CellPosition, CompletedBy(item.Type)});
  });
  _filling.Wait(LongestWash());
  _filling.Then([this, onComplete = std::move(onComplete)] {
    SelectCurrentCell();
    onComplete();
  });
}

void ClassicBoardView::Raise(GridPoint cell) {
  auto* raised = fillTemplate.Get()->Instantiate<AutocompleteAnimationItem>(_fills.Get());
  raised->Owner().SetPosition(CellAt(cell.x, cell.y).Owner().Position());
  raised->Cell().Initialize(Config().MaxNumber, WritingFor(Config().MaxNumber), Palette());
  // Read from the model's answer and not from the cell, since `fill` writes the digit after this.
  raised->Cell().SetNumber(Model().GetCellAnswer(Model().Index(cell)));
  raised->Cell().SetState(puzzle::CellState::Constant);
  raised->Rise(FillSeconds);
}

void ClassicBoardView::PauseAutocompleteAnimation(bool isPaused) {
  isPaused ? _filling.Pause() : _filling.Play();
}

void ClassicBoardView::ImmediatelyStopAutocompleteAnimation() {
  // Comes first, so that no later step raises another cell once the children are destroyed.
  _filling.Kill();
  StopActiveFieldAnimation();
  _fills->DestroyChildren();
}

void ClassicBoardView::HighlightSameNumbers(int x, int y, int number) {
  if (!IsFilling()) ClassicLikeBoardViewBase::HighlightSameNumbers(x, y, number);
}

void ClassicBoardView::HighlightRepeatErrorNumbers(int x, int y, int number) {
  if (!IsFilling()) ClassicLikeBoardViewBase::HighlightRepeatErrorNumbers(x, y, number);
}

void ClassicBoardView::SetPaused(bool isPaused) {
  ClassicLikeBoardViewBase::SetPaused(isPaused);
  _fills->SetActive(!isPaused);
}

void ClassicBoardView::UnInitialize() {
  if (_fills) {
    ImmediatelyStopAutocompleteAnimation();
    // A pause may have left the node inactive, and the next level needs it shown.
    _fills->SetActive(true);
  }
  ClassicLikeBoardViewBase::UnInitialize();
}

}  // namespace board
