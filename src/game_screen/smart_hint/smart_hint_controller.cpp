/*
 * Leads a hint from the search to the board: the provider finds a solution, the explainer turns it
 * into steps, the view shows them one by one, and Next on the last page applies the solution and
 * closes. Two states overlap. `_steps` is filled while pages can be turned, and `_isOpen` lasts on
 * until the view has left. A view and a board must both be set before a hint can be activated.
 */
#include "game_screen/smart_hint/smart_hint_controller.h"

#include "board/highlight_params.h"
#include "game_screen/smart_hint/hint_explainer.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/progress/game_helpers.h"
#include "ui/sound/playback_controller.h"

namespace game_screen {

using puzzle::GridPoint;

// The promo only stores the callback here. It must not call it from its constructor, because
// `_view` is declared after `_promo` and does not exist yet.
SmartHintController::SmartHintController(SmartHintSolutionsProvider solutions,
                                         core::IDataProvider& dataProvider,
                                         app::IApplicationFocusObserver& focus)
    : _solutionsProvider(std::move(solutions)),
      _promo(dataProvider, focus, [this] { return TryShowBubble(); }) {}

void SmartHintController::Init(puzzle::IBoardModel& board, board::IBoardView& boardView,
                               puzzle::GameType gameType) {
  // Set before IsAvailable is asked below, which looks at the board's config.
  _board = &board;
  _boardView = &boardView;
  _gameType = gameType;
  // Nobody is invited to what the board does not have.
  if (puzzle::SmartHintSwitches::EnabledPromo() && IsAvailable())
    _promo.Init(board);
  else
    _promo.Disable();
}

bool SmartHintController::IsAvailable() const {
  return puzzle::SmartHintSwitches::Enabled() && _view && _board &&
         SmartHintProvider::Knows(_board->Config());
}

// Showing ---------------------------------------------------------------------------------------

bool SmartHintController::ActivateHint() {
  // `_isOpen` rather than IsShown, so that a new hint can't begin while the last one is still
  // leaving.
  if (!IsAvailable() || _isOpen) return false;
  // Comes before the search: pressing the button ends the invitations even when no step is found.
  _promo.OnPressHint();
  const auto found = _provider.Prepare(*_board).FindSolution(_solutionsProvider.Solutions(false));
  return found && ShowSolution(*found);
}

// Stores nothing until there are steps to show. A solution without any is replaced by the default
// one through a second call, if the provider allows it; otherwise the state stays as it was.
bool SmartHintController::ShowSolution(const SmartHintSolution& solution) {
  std::vector<ExplanationStep> steps = HintExplainer(solution).Steps();
  if (steps.empty()) {
    if (!SmartHintProvider::CanTryDefaultSolution(solution, _solutionsProvider.Solutions(false)))
      return false;
    const auto other = _provider.DefaultSolution();
    return other && ShowSolution(*other);
  }
  _solution = solution;
  _steps = std::move(steps);
  _currStep = 0;
  ActivateView(true);
  return true;
}

void SmartHintController::ActivateView(bool anim) {
  _isOpen = true;
  _view->Owner().SetActive(true);
  _view->Configure(dynamic_cast<board::IBoardViewHighlightable*>(_boardView.Get()),
                   static_cast<int>(_steps.size()), anim);
  ShowStep(_currStep, 0);
}

void SmartHintController::ShowStep(int num, int dir) {
  _boardView->ClearSelection(true);
  _currStep = num;
  _view->ConfigureStep(_steps[num], dir);
  _view->ConfigureNav(num, static_cast<int>(_steps.size()));
}

// Works for the same view too: its handlers are removed before they are added again, so a click is
// not heard twice.
void SmartHintController::SetView(ISmartHintView& view) {
  if (_view) {
    _view->HideBubble();
    _view->Clear();
    _view->OnClickBack.RemoveAll(this);
    _view->OnClickNext.RemoveAll(this);
    _view->OnClickCell.RemoveAll(this);
    _view->Owner().SetActive(false);
  }
  _view = &view;
  view.OnClickBack.Add<&SmartHintController::OnClickBack>(this);
  view.OnClickNext.Add<&SmartHintController::OnClickNext>(this);
  view.OnClickCell.Add<&SmartHintController::OnClickField>(this);
  // A hint that is shown goes on at `_currStep` without motion. One that was leaving is finished
  // here, without waiting for the old view to report the end of its motion.
  if (IsShown())
    ActivateView(false);
  else
    Finish();
}

// Paging ----------------------------------------------------------------------------------------

void SmartHintController::OnClickBack() {
  if (!IsShown()) return;
  ui::PlaybackController::Get().PlaySound(ui::SoundType::Button);
  // On the first page a click is heard but does nothing more.
  if (_currStep == 0) return;
  SendNavi("g_hint_back");
  ShowStep(_currStep - 1, -1);
}

void SmartHintController::OnClickNext() {
  if (!IsShown()) return;
  if (_currStep + 1 < std::ssize(_steps)) {
    SendNavi("g_hint_next");
    ui::PlaybackController::Get().PlaySound(ui::SoundType::Button);
    return ShowStep(_currStep + 1, 1);
  }
  SendNavi("g_hint_apply");
  _view->Clear();
  // Applied before Close, which asks whether the board is solved now to decide about the
  // selection.
  Apply();
  ui::PlaybackController::Get().PlaySound(ui::SoundType::Hint);
  Close();
}

// Of a free cell the player says which one.
void SmartHintController::OnClickField(GridPoint cell) {
  const int index = _board->Index(cell);
  if (!IsShown() || ActiveType() != HintSolution::free_cell ||
      _board->GetCellSate(index) != puzzle::CellState::Empty)
    return;
  // The tap completes the solution, so the answer matches in ApplySolutionNum. From here on it is
  // the same as a click on Next.
  _solution.Cell = cell;
  _solution.Num = _board->GetCellAnswer(index);
  OnClickNext();
}

// The type is asked first because wrong numbers and corrected notes both come in CorrectedEdits,
// yet go to the provider by different methods. With no edits at all, the solution is a digit for a
// cell.
void SmartHintController::Apply() {
  if (_solution.Type == HintSolution::incorrect_numbers)
    _provider.ApplyIncorrectNumbers(_solution.CorrectedEdits);
  else if (!_solution.CorrectedEdits.empty())
    _provider.SetCorrectedEdits(_solution.CorrectedEdits);
  else
    ApplySolutionNum(_solution.Cell, _solution.Num);
}

// Never a wrong one; nor any, when no free cell was chosen.
void SmartHintController::ApplySolutionNum(GridPoint coord, int num) {
  if (_board->GetCellAnswer(_board->Index(coord)) != num) return;
  _board->Data().SelectedCellPosition = coord;
  _board->SetCell(coord, num, true, false);
}

void SmartHintController::SendNavi(const char* event) const {
  puzzle::SudokuAnalytics::SendSmartHintNavi(*_board, _gameType, event,
                                             engine::EnumName(ActiveType()));
}

// Leaving ---------------------------------------------------------------------------------------

void SmartHintController::Close() {
  // Must come before AnimateHide: clicks are ignored from now on, and Finish refuses to act while
  // there are steps.
  _steps.clear();
  // On a board that is solved now, or fills itself, nothing is selected.
  const bool isPlayed =
      _board && !_board->IsResolved() && _board->BoardState() == puzzle::BoardState::None;
  if (isPlayed && _boardView) _boardView->SelectCurrentCell();
  // The motion may end after the controller is gone, so the callback checks its reference before
  // it uses it.
  _view->AnimateHide([self = engine::Ref(this)] {
    if (self) self->Finish();
  });
}

// It may have gone already, with a view that was given up.
void SmartHintController::Finish() {
  // The exchange lets OnClose be raised once for each hint. The test of IsShown keeps a late
  // callback from an old view from closing a hint that has been opened since.
  if (IsShown() || !std::exchange(_isOpen, false)) return;
  _view->Owner().SetActive(false);
  OnClose.Raise();
}

// The bubble ------------------------------------------------------------------------------------

bool SmartHintController::TryShowBubble() {
  // The promo counts an invitation only when this returns true, so a bubble that finds no room is
  // not counted.
  if (!_view || !_view->CanShowTooltip()) return false;
  OnPromoBubbleShow.Raise();
  _view->ShowBubble(true);
  return true;
}

}  // namespace game_screen
