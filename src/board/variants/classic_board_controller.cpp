/*
 * Runs the filling of cells that the board completes by itself. Starting it locks the input and
 * sets a board state; the view then asks for one cell after another and reports the end, which
 * unlocks the input and shows the streak. Only Finish removes the state. Skipping or losing focus
 * stops the animation and fills the rest at once.
 */
#include "board/variants/classic_board_controller.h"

#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/progress/game_constants.h"

namespace board {

using puzzle::BoardState;
using puzzle::GridPoint;
using puzzle::SudokuAnalytics;

// The board fills itself --------------------------------------------------------------------------

void ClassicBoardController::PlayAutocompleteAnimation(
    const puzzle::AutocompleteSequence& sequence) {
  // Kept as a copy, since skipping, losing focus and finishing need it after this call.
  _sequence = sequence;
  _isFilledUnseen = false;
  Rules().AddBoardState(BoardState::AutocompleteAnimation);
  InputController().AddInactivityReason(InactivityReason::Autocomplete);
  SetInteractive(false);
  LevelGui().UpdateAutocompleteInteractions();
  // Only the end of a level can be skipped, and only if it has more than one cell.
  if (sequence.IsLast && sequence.Count() > 1) {
    SudokuAnalytics::SendScreen("autocomplete_skip", puzzle::WindowsId::GameWindow);
    SetSkipAutocompleteButton(true, [this] { Skip(); });
  }
  FillingView().PlayAutocompleteAnimation(
      sequence, [this](GridPoint cell) { Fill(cell); }, [this] { OnFilled(); });
}

void ClassicBoardController::Fill(GridPoint cell) {
  Rules().SetCell(cell, Rules().GetCellAnswer(Rules().Index(cell)), false, true);
}

void ClassicBoardController::OnFilled() {
  UnlockGui();
  // One cell makes no streak, so there is nothing to wait for.
  if (_sequence->Count() < 2) return Finish();
  SudokuAnalytics::SendScreen("streak", puzzle::WindowsId::GameWindow);
  LevelGui().ShowAutocompleteStreak(_sequence->Count(), [self = engine::Ref(this)] {
    // The player may have gone on meanwhile, so that further cells fill themselves.
    if (self && self->IsFilling() && !self->FillingView().IsFilling()) self->Finish();
  });
}

void ClassicBoardController::Skip() {
  // The stopped animation does not get to OnFilled, so no streak is shown and Finish must be
  // called here.
  FillAtOnce();
  Finish();
  SudokuAnalytics::SendScreenAction("autocomplete_skip", "button");
}

void ClassicBoardController::FillAtOnce() {
  FillingView().ImmediatelyStopAutocompleteAnimation();
  for (const auto& item : _sequence->Items()) {
    const int index = Rules().Index(item.CellPosition);
    // Cells that the animation has already filled hold their answer and are not set again.
    if (Rules().GetCell(index) != Rules().GetCellAnswer(index)) Fill(item.CellPosition);
  }
  UnlockGui();
}

void ClassicBoardController::UnlockGui() {
  InputController().RemoveInactivityReason(InactivityReason::Autocomplete);
  SetInteractive(true);
  SetSkipAutocompleteButton(false, {});
}

// What waited for the last cell goes on, such as the praise for a solved board.
void ClassicBoardController::Finish() {
  const puzzle::LevelConfig& config = Rules().Config();
  // The middle cell: {4, 4} on a board of 9 by 9.
  if (_sequence->IsLast) AnimateFullBoard({config.Width / 2, config.Height / 2});
  Rules().RemoveBoardState(BoardState::AutocompleteAnimation);
  LevelGui().UpdateAutocompleteInteractions();
}

// Interruptions -----------------------------------------------------------------------------------

bool ClassicBoardController::IsFilling() {
  return Rules().BoardState() == BoardState::AutocompleteAnimation;
}

void ClassicBoardController::Pause() {
  ModeBoardController::Pause();
  FillingView().PauseAutocompleteAnimation(true);
}

void ClassicBoardController::Resume() {
  ModeBoardController::Resume();
  FillingView().PauseAutocompleteAnimation(false);
  if (_isFilledUnseen) ComeBack();
}

void ClassicBoardController::OnFocus(bool isFocused) {
  // The input is unlocked, but the board state stays until the player is back to see the end.
  if (!isFocused && FillingView().IsFilling()) {
    FillAtOnce();
    _isFilledUnseen = true;
  }
  // During a pause the flag is left alone, and Resume does the rest.
  if (isFocused && _isFilledUnseen && !InputController().Paused()) ComeBack();
}

void ClassicBoardController::ComeBack() {
  _isFilledUnseen = false;
  if (!IsFilling()) return;  // that was another level
  View().SelectCurrentCell();
  Finish();
}

}  // namespace board
