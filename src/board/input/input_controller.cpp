/*
 * Carries what the player does, as raised in the shared model, to the board, and keeps the chosen
 * number in step with the input type. A view raises an event in _model, a handler here changes the
 * model or raises one of the controller's own events, and the model's properties bring the result
 * back to the view. In fast input a second stream comes in through BoardUpdated, and the chosen
 * number follows it. Initialize has to give a level before hints are counted or fast input can
 * begin with the selected digit.
 */
#include "board/input/input_controller.h"

#include "board/input/input_view_base.h"

namespace board {

// The handlers hang on the model and not on a view, so they stay when SetView changes the layout.
InputController::InputController(IFastModeController* fastMode) : _fastModeController(fastMode) {
  _model.UndoPressed.Add<&InputController::OnUndoPressed>(this);
  _model.ClearPressed.Add<&InputController::OnClearPressed>(this);
  _model.HintPressed.Add<&InputController::OnHintPressed>(this);
  _model.AutocompletePressed.Add<&InputController::OnAutocompletePressed>(this);
  _model.EditsPressed.Add<&InputController::OnEditsPressed>(this);
  _model.FastPressed.Add<&InputController::OnFastPressed>(this);
  _model.NumberClick.Add<&InputController::OnNumberClick>(this);
  _model.NumberPressed.Add<&InputController::OnNumberPressed>(this);
  _model.NumberLongPress.Add<&InputController::OnNumberLongPress>(this);
  _model.NumberTyped.Add<&InputController::Activate>(this);
  _model.ResetLongPress.Add<&InputController::Reset>(this);
  if (fastMode) fastMode->BoardUpdated.Add<&InputController::OnBoardUpdated>(this);
}

// The view keeps a pointer to _model, which dies with this object, so it has to let go first.
InputController::~InputController() { SetView(nullptr); }

void InputController::SetView(InputViewBase* view) {
  // The old view is released before the new one starts. When the same view is set again, the other
  // order would leave it without a model.
  if (_view) _view->Uninitialize();
  _view = view;
  if (view) view->Initialize(_model);
}

InputViewBase* InputController::View() const { return _view.Get(); }

float InputController::BannerHeight() const { return _view ? _view->BannerHeight() : 0; }

void InputController::SetBannerHeight(float height) {
  if (_view) _view->SetBannerHeight(height);
}

// A level's life --------------------------------------------------------------------------------

void InputController::Initialize(puzzle::LevelData& data) {
  // Leaves the former level first, or its hint count would still be written into the model.
  UnInitialize();
  _data = &data;
  data.HintsCountChanged.Add<&InputController::OnHintsCountChanged>(this);
  OnHintsCountChanged(data.HintsCount());
  SetEditsMode(data.EditEnabled);
  // Sets and tells the switch only. The input type stays as it is until SetNumericInputType is
  // called.
  SetFastMode(data.FastMode);
  SetCombinations({});
}

void InputController::UnInitialize() {
  if (_data) _data->HintsCountChanged.Remove<&InputController::OnHintsCountChanged>(this);
  _data = nullptr;
}

void InputController::AddInactivityReason(board::InactivityReason reason) {
  // Reasons are flags: Common twice and then Autocomplete give 6, and removing Common once leaves
  // 4.
  _model.InactivityReason = engine::With(_model.InactivityReason.Value(), reason);
}

void InputController::RemoveInactivityReason(board::InactivityReason reason) {
  _model.InactivityReason = engine::Without(_model.InactivityReason.Value(), reason);
}

// Numbers ---------------------------------------------------------------------------------------

void InputController::SetNumericInputType(board::NumericInputType type) {
  // Without this, setting None again would tell the listeners once more that the number is gone.
  if (type == NumericInputType()) return;
  _model.NumericInputType = type;
  if (type == board::NumericInputType::None) SetNumberFirstInput({});
  if (type == board::NumericInputType::FastMode) ActivateSelectedNumber();
}

void InputController::SetNumberFirstInput(std::optional<int> number) {
  // A press may have set the flag and never become a click. Left set, it would swallow the first
  // tap after the number is put away.
  if (!number) _skipNumberClick = false;
  _model.NumberFirstInput = number;
  NumberFirstInputChanged.Raise(number);
}

void InputController::Reset() {
  if (NumberFirstInput()) SetNumberFirstInput({});
}

void InputController::SetNumberVisible(int number, bool isVisible) {
  // SetNumber replaces the whole state, so the other half is read back and passed along.
  _model.SetNumber(number, {isVisible, _model.GetNumber(number).IsAvailable});
  if (!isVisible && NumberFirstInput() == number) Reset();
}

void InputController::SetNumberAvailable(int number, bool isAvailable) {
  _model.SetNumber(number, {_model.GetNumber(number).IsVisible, isAvailable});
  const bool isArmed = NumericInputType() == board::NumericInputType::NumberFirstInput &&
                       NumberFirstInput() == number;
  // In fast input a used-up number stays active here; the next report from the board decides about
  // it. A hidden one goes in either type.
  if (!isAvailable && isArmed) Reset();
}

bool InputController::NumberIsActive(int number) const {
  // The model answers "available" for a number it has never heard of, so the range check is what
  // rejects 0, an empty cell, and 10 on a board of nine.
  return number >= 1 && number <= MaxNumber() && _model.GetNumber(number).IsAvailable;
}

void InputController::OnNumberClick(int number) {
  if (IsActiveFastMode()) {
    // If the board reports the new selection at once, Activate below finds the number already
    // active and stays quiet.
    if (_fastModeController) _fastModeController->SaveSelectedCell(number);
    return Activate(number);
  }
  if (_skipNumberClick) return Reset();
  NumberClick.Raise(number);
}

// Decided at the press, because a long press can arm a number before the finger is lifted.
void InputController::OnNumberPressed(int) { _skipNumberClick = NumberFirstInput().has_value(); }

void InputController::OnNumberLongPress(int number) {
  // Holding a number while another is armed replaces it, so what the press decided no longer
  // counts.
  _skipNumberClick = false;
  SetNumberFirstInput(number);
}

// Notes -----------------------------------------------------------------------------------------

void InputController::SetEditsMode(bool isOn) {
  _model.EditsMode = isOn;
  EditsPressed.Raise(isOn);
}

void InputController::OnEditsPressed(bool isOn) {
  // Comes first, since OnBoardUpdated below reads the new mode from the model.
  SetEditsMode(isOn);
  if (!IsActiveFastMode() || !_fastModeController) return;
  if (!isOn) {
    const int active = NumberFirstInput().value_or(0);
    // The active number is judged again by the rules for digits: if 6 is active and no 6 is left,
    // it is put away.
    return OnBoardUpdated(active, active, BoardUpdateType::Select);
  }
  const int value = _fastModeController->SelectedCellValue();
  if (value > 0 && !NumberFirstInput()) SetNumberFirstInput(value);
}

// Fast input ------------------------------------------------------------------------------------

void InputController::SetFastMode(std::optional<bool> isOn) {
  _model.FastMode = isOn;
  FastModePressed.Raise(isOn);
}

void InputController::OnFastPressed(bool isOn) {
  // Listeners to FastModePressed are called here and still see the former input type.
  SetFastMode(isOn);
  if (isOn && _fastModeController) _fastModeController->ShowPopupIfNeed();
  SetNumericInputType(isOn ? board::NumericInputType::FastMode : board::NumericInputType::None);
}

void InputController::Activate(int number) {
  // Unlike SetNumberFirstInput, this is quiet for the number that is already active, so its button
  // is not animated again.
  if (NumberFirstInput() == number) return;
  SetNumberFirstInput(number);
  _model.NumberActivated.Raise(number);
}

// It begins with the number of the selected cell, unless that is wrong and would be marked so.
void InputController::ActivateSelectedNumber() {
  if (!_fastModeController || !_data) return;
  const int value = _fastModeController->SelectedCellValue();
  const bool mayBeActive =
      value == _fastModeController->SelectedCellAnswer() ||
      !_data->LocalSettings->GetValue(puzzle::SettingsItemType::HighlightDuplicates);
  // A 3 where 5 is right is passed over while duplicates are highlighted, and taken when they are
  // not. If nothing fits, the number stays as it was.
  if (mayBeActive && NumberIsActive(value)) SetNumberFirstInput(value);
}

void InputController::ActivateFirstAvailableNumber() {
  // With 1 used up this gives 2. If no number is left, the active one stays.
  for (int number = 1; number <= MaxNumber(); ++number)
    if (NumberIsActive(number)) return Activate(number);
}

void InputController::OnBoardUpdated(int value, int answer, BoardUpdateType type) {
  if (!IsActiveFastMode()) return;
  if (_model.EditsMode) {
    // A number that the player has chosen stays until he chooses another one.
    const bool isTapped = type == BoardUpdateType::Select;
    if (value > 0 && (isTapped || !NumberFirstInput())) SetNumberFirstInput(value);
    return;
  }
  // Whoever takes a right number back does not want it there; any other one goes on.
  if (type == BoardUpdateType::Undo) {
    // Taking back a right 4 while 4 is active moves on to the first number left; taking back a
    // wrong digit changes nothing.
    if (value == 0 && NumberFirstInput() == answer) ActivateFirstAvailableNumber();
    return;
  }
  // An empty cell will take the active number.
  if (value == 0 && (NumberFirstInput() || type == BoardUpdateType::SetValue)) return;
  // The answer is not asked here, so a wrong digit becomes active too, as long as that number is
  // still available.
  if (NumberIsActive(value))
    Activate(value);
  else
    SetNumberFirstInput({});
}

}  // namespace board
