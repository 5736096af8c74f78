/*
 * Carries a player's input to the model and the result back to the screen. The input controller,
 * the view and the keyboard raise signals; the handlers here check them, change the model or the
 * level's data, and bring pad, selection and zoom up to date. The model answers with CellChanged,
 * which reaches the view first and OnCellChanged after it. Selected cell, notes mode and fast mode
 * live in the level's data, so a handler writes there before it refreshes what depends on them.
 * Initialize must come before calls that use the model, and Uninitialize takes its subscriptions
 * back.
 */
#include "board/board_controller_base.h"

#include <algorithm>

#include "board/input/input_view_base.h"
#include "core/container/project_context.h"
#include "core/util/screen_utils.h"
#include "engine/base/clock.h"
#include "engine/scene/node.h"
#include "engine/ui/input/input.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/progress/user_profile_manager.h"
#include "ui/sound/playback_controller.h"

namespace board {

using game_screen::InfoReason;
using puzzle::GridPoint;
using puzzle::SettingsItemType;
using puzzle::SudokuAnalytics;
using ui::SoundType;

// A level's life --------------------------------------------------------------------------------

void BoardControllerBase::Initialize(std::shared_ptr<puzzle::PlayedLevel> level,
                                     puzzle::ILevelDataBuilder& builder) {
  // Data that is already there belongs to a level that goes on: it keeps its records and its
  // selected cell. Only a level without data gets both made here, while the model is built anew in
  // either case.
  const bool isNew = !level->Data;
  if (isNew) level->Data = CreateLevelData(builder, *level->Config, level->Meta.get());
  level->Model = CreateModel(*level->Data, *level->Config);
  if (isNew) level->Model->InitializeDataSelectedCell();

  // Step 1: connect. The view hears of changes before the controller does.
  Uninitialize();
  _globalSettings = &core::Service<puzzle::GlobalSettings>();
  _levelGui = &core::Service<game_screen::IGameWindow>();
  _level = std::move(level);
  _model = _level->Model.get();
  _inputController = &_levelGui->InputController();
  _inputController->Initialize(Data());
  Subscribe();

  // Step 2: the number pad.
  const int maxNumber = _model->Config().MaxNumber;
  // 16 numbers on a phone turn the zoom on; 9 numbers or a tablet leave it off, and
  // UpdateSquareZoomState then returns at once.
  _isSquareZoomEnabled = maxNumber > 15 && !core::ScreenUtils::IsTablet();
  _inputController->SetMaxNumber(maxNumber);
  UpdateNumberInput();
  _inputController->SetNumericInputType(GetNumericInputType());

  // Step 3: the selection. A number that is still armed must not go into the cell.
  _inputController->Reset();
  // A selection that came with the level takes the same path as a tap, which marks the cell and
  // sets pad and zoom for it. A negative x means that no cell is selected.
  if (SelectedCell().x >= 0) OnCellClick(SelectedCell().x, SelectedCell().y);
  _levelGui->OnPause.Add<&BoardControllerBase::OnWindowPause>(this);
  SetSoundsCooldown();
}

// Each Add here has its Remove in Uninitialize. A new signal needs both, or its handler would
// still be called for a level that has ended.
void BoardControllerBase::Subscribe() {
  IInputController& input = *_inputController;
  input.UndoPressed.Add<&BoardControllerBase::OnUndoPressed>(this);
  input.ClearPressed.Add<&BoardControllerBase::OnClearPressed>(this);
  input.EditsPressed.Add<&BoardControllerBase::OnEditsPressed>(this);
  input.FastModePressed.Add<&BoardControllerBase::OnFastModePressed>(this);
  input.HintPressed.Add<&BoardControllerBase::OnHintPressed>(this);
  input.AutocompletePressed.Add<&BoardControllerBase::OnAutocompletePressed>(this);
  input.NumberClick.Add<&BoardControllerBase::OnNumberPressed>(this);
  input.NumberFirstInputChanged.Add<&BoardControllerBase::OnNumberFirstInputChanged>(this);
  _view->CellClick.Add<&BoardControllerBase::OnCellClick>(this);
  _view->Initialize(*_model);
  Data().LocalSettings->Changed.Add<&BoardControllerBase::OnLocalSettingsChanged>(this);
  // Must stay behind the view's Initialize: OnCellChanged asks the view for mistakes, and the view
  // has to know the new number by then.
  _model->CellChanged.Add<&BoardControllerBase::OnCellChanged>(this);
}

// Also runs inside Initialize, so every part is checked for null: the first time there is nothing
// to undo. Clearing _inputController makes OnKey ignore keys until the next level.
void BoardControllerBase::Uninitialize() {
  if (_levelGui) _levelGui->OnPause.Remove<&BoardControllerBase::OnWindowPause>(this);
  if (IInputController* input = _inputController.Get()) {
    input->UndoPressed.Remove<&BoardControllerBase::OnUndoPressed>(this);
    input->ClearPressed.Remove<&BoardControllerBase::OnClearPressed>(this);
    input->EditsPressed.Remove<&BoardControllerBase::OnEditsPressed>(this);
    input->FastModePressed.Remove<&BoardControllerBase::OnFastModePressed>(this);
    input->HintPressed.Remove<&BoardControllerBase::OnHintPressed>(this);
    input->AutocompletePressed.Remove<&BoardControllerBase::OnAutocompletePressed>(this);
    input->NumberClick.Remove<&BoardControllerBase::OnNumberPressed>(this);
    input->NumberFirstInputChanged.Remove<&BoardControllerBase::OnNumberFirstInputChanged>(this);
    input->UnInitialize();
    _inputController = nullptr;
  }
  if (_view) {
    _view->CellClick.Remove<&BoardControllerBase::OnCellClick>(this);
    _view->UnInitialize();
  }
  if (_model) {
    Data().LocalSettings->Changed.Remove<&BoardControllerBase::OnLocalSettingsChanged>(this);
    _model->CellChanged.Remove<&BoardControllerBase::OnCellChanged>(this);
    // The level is shared and may live on after this, so its clock is stopped and its listeners
    // are let go.
    _model->PauseTimer();
    _model->ClearBoardStateListeners();
  }
}

// While a level is played its view stands in the window. It is shown, hidden and freed as if it
// were still below the controller.
void BoardControllerBase::OnEnable() {
  _view->Owner().SetActive(true);
  engine::Input::Get().KeyPressed.Add<&BoardControllerBase::OnKey>(this);
}
void BoardControllerBase::OnDisable() {
  engine::Input::Get().KeyPressed.Remove<&BoardControllerBase::OnKey>(this);
  if (_view) _view->Owner().SetActive(false);
}
void BoardControllerBase::OnDestroy() {
  Uninitialize();
  if (_view) _view->Owner().Destroy();
}

void BoardControllerBase::Pause() {
  _model->PauseTimer();
  _inputController->SetPaused(true);
  _view->SetPaused(true);
}

// Undoes Pause in the opposite order: view and input are free again before the clock runs. The
// zoom is worked out last, from the cell and mode that are current then.
void BoardControllerBase::Resume() {
  _view->SetPaused(false);
  _inputController->SetPaused(false);
  _model->StartTimer();
  UpdateSquareZoomState();
}

void BoardControllerBase::OnWindowPause(bool isPaused) { isPaused ? Pause() : Resume(); }

// A pause of the whole program is kept apart from the window's: it adds or removes one freeze
// factor and leaves the others, so coming back does not start a clock that is frozen for another
// reason. Without a level there is no clock to freeze.
void BoardControllerBase::OnPause(bool isPaused) {
  if (!_model) return;
  constexpr auto Paused = puzzle::TimerFreezeFactors::ApplicationPaused;
  const auto factors = _model->TimerFreezeFactors();
  _model->SetTimerFreezeFactors(isPaused ? With(factors, Paused) : Without(factors, Paused));
}

void BoardControllerBase::RefreshBoardSize(float zoom) {
  _view->ChangeBoardSize(zoom);
  if (_inputController && _inputController->IsAutocompleteButtonActive()) HideInputNumber();
}

void BoardControllerBase::AnimateBoardAlpha(float boardAlpha, float cellAlpha, float time) {
  _view->AnimateBoardAlpha(boardAlpha, cellAlpha, time);
}

// Moves -----------------------------------------------------------------------------------------

void BoardControllerBase::OnCellClick(int x, int y) {
  // A cell whose answer is 0 takes no digits and can't be selected. The position is stored before
  // pad and zoom are refreshed, since both look it up. With a number armed the tap is also a move,
  // which TrySetValue may still refuse.
  if (!TakesDigits({x, y})) return;
  Data().SelectedCellPosition = {x, y};
  UpdateNumberInput();
  UpdateSquareZoomState();
  if (const std::optional<int> armed = _inputController->NumberFirstInput()) {
    if (_inputController->IsActiveFastMode()) _view->SelectCurrentCell();
    return TrySetValue(x, y, *armed, Data().EditEnabled);
  }
  _view->SelectCurrentCell();
}

void BoardControllerBase::OnKey(const engine::KeyPress& key) {
  const bool isUsable = _inputController && _inputController->Interactable() &&
                        _view->IsInteractive() && !_view->IsPaused();
  if (!isUsable) return;
  const InputViewBase* controls = _inputController->View();
  if (controls && controls->IsCovered()) return;
  if (key.Name == "Left") SelectNeighbour(-1, 0);
  if (key.Name == "Right") SelectNeighbour(1, 0);
  if (key.Name == "Up") SelectNeighbour(0, -1);
  if (key.Name == "Down") SelectNeighbour(0, 1);
  // A repeated Space is left out because entering the same number twice is a toggle: holding the
  // key would write 5, clear it and write it again.
  const bool isPlacing = key.Name == "Space" && !key.IsRepeat;
  if (isPlacing && _inputController->NumberFirstInput())
    _view->CellClick.Raise(SelectedCell().x, SelectedCell().y);
}

// Steps over cells that take no digits until one does or the edge is passed. From x = 0 a step to
// the left gives -1, and the selection stays where it was.
void BoardControllerBase::SelectNeighbour(int right, int down) {
  const puzzle::LevelConfig& config = _model->Config();
  GridPoint cell = SelectedCell();
  do {
    cell = {cell.x + right, cell.y + down};
    if (cell.x < 0 || cell.y < 0 || cell.x >= config.Width || cell.y >= config.Height) return;
  } while (!TakesDigits(cell));
  if (!_inputController->NumberFirstInput()) return _view->CellClick.Raise(cell.x, cell.y);
  // A tap would put the armed number into every cell on the way.
  Data().SelectedCellPosition = cell;
  UpdateNumberInput();
  _view->SelectCurrentCell();
  UpdateSquareZoomState();
}

void BoardControllerBase::OnNumberPressed(int number) {
  if (_view->IsPaused() || !_view->IsInteractive()) return;
  TrySetValue(SelectedCell().x, SelectedCell().y, number, Data().EditEnabled);
}

// Goes through the refusals first, then does one of three things: toggles a note, clears the cell
// if it already holds the number, or sets the number. A wrong number is still written; the check
// only changes its sound.
void BoardControllerBase::TrySetValue(int x, int y, int number, bool editsMode) {
  const GridPoint cell{x, y};
  const int index = _model->Index(cell);
  const bool isWrongShown = _globalSettings->GetValue(SettingsItemType::AutoCheckMistakes) &&
                            number != _model->GetCellAnswer(index);

  // What can't be changed. Where numbers go into many cells, one after the other, no bubble may
  // stand in the way.
  const bool isExplained = NeedShowPopup() && !_inputController->IsActiveFastMode();
  if (!_model->IsCellMutable(index)) {
    if (!isExplained) return;
    PlaySound(SoundType::Error);
    return ShowInfoPopup(cell, true, InfoReason::Preinst_digit);
  }
  // While mistakes are checked, a right answer is locked. With AutoCheckMistakes on in both
  // settings, a cell that holds its answer 7 refuses 5 as Wrong_digit and 7 as Same_digit, and in
  // notes mode either one as Notes. In fast input the refusal is the same, but silent.
  if (NeedShowPopup() && HoldsAnswer(cell)) {
    if (isExplained)
      ShowInfoPopup(cell, false,
                    editsMode      ? InfoReason::Notes
                    : isWrongShown ? InfoReason::Wrong_digit
                                   : InfoReason::Same_digit);
    return;
  }

  // The model's own rules come last, without sound or bubble. OfferNumbers asks the same question,
  // but in fast mode it offers numbers for any cell, so it must be asked again here.
  if (!_model->Takes(cell, number)) return;
  if (editsMode) {
    _model->ToggleEdit(cell, number, false);
    PlaySound(SoundType::EditNote);
  } else if (number == _model->GetCell(index)) {
    // The number takes itself away. This is not counted as an erase, unlike in OnClearPressed.
    _model->ClearCell(index);
    PlaySound(SoundType::EditValue);
  } else {
    _model->SetCell(cell, number, false, false);
    PlaySound(isWrongShown ? SoundType::Error : SoundType::EditValue);
  }
}

void BoardControllerBase::OnUndoPressed() {
  if (_view->IsPaused()) return;
  if (!_model->Undo()) return PlaySound(SoundType::Error);
  UpdateNumberInput();  // the selection went back too
  UpdateSquareZoomState();
  if (!_inputController->NumberFirstInput()) _view->SelectCurrentCell();
  Data().Analytics.SetUndos(Data().Analytics.Undos() + 1);
  PlaySound(SoundType::Undo);
  SudokuAnalytics::SendToolbarUndo(*_model, GameType());
}

// Refuses a right answer while mistakes are checked, as TrySetValue does. There and when ClearCell
// returns false the error sound is played and nothing is counted.
void BoardControllerBase::OnClearPressed() {
  if (_view->IsPaused()) return;
  const GridPoint cell = SelectedCell();
  const int index = _model->Index(cell);
  if (NeedShowPopup() && HoldsAnswer(cell)) {
    PlaySound(SoundType::Error);
    return ShowInfoPopup(cell, !_model->IsCellMutable(index), InfoReason::Erase);
  }
  if (!_model->ClearCell(index)) return PlaySound(SoundType::Error);
  Data().Analytics.SetErases(Data().Analytics.Erases() + 1);
  PlaySound(SoundType::Erase);
  SudokuAnalytics::SendToolbarErase(*_model, GameType());
}

void BoardControllerBase::OnCellChanged(puzzle::CellChangedMeta& meta) {
  UpdateNumberInput();
  UpdateSquareZoomState();
  if (!IsFastModeMode() || !GetSetting(SettingsItemType::HighlightDuplicates)) return;
  // A cell that was emptied gives 0, and then the armed number is looked at instead: with 6 armed,
  // taking a 4 away marks the mistaken 6s. With none armed the number stays 0 and nothing is
  // marked.
  const int digit = _model->GetCell(_model->Index(meta.CellPosition));
  const int number = digit > 0 ? digit : _inputController->NumberFirstInput().value_or(0);
  if (number > 0) HighlightAllMistakeCell(number);
}

// Hints -----------------------------------------------------------------------------------------

void BoardControllerBase::OnHintPressed(bool areHintsAvailable) {
  if (_view->IsPaused()) return;
  SudokuAnalytics::SendHintRequest(*_model, GameType());
  if (areHintsAvailable) GiveHint();
}

// A smart hint, if the window has one, goes before the plain answer of the selected cell. A failed
// activation costs nothing. The type is read only after the activation, when there is a hint to
// name.
void BoardControllerBase::GiveHint() {
  if (!_levelGui->SmartHintAvailable()) return RevealCell(SelectedCell());
  if (!_levelGui->ActivateSmartHint()) return PlaySound(SoundType::Error);
  SpendHint(_levelGui->SmartHintActive());
  Data().Analytics.SetHintsSmartUsed(Data().Analytics.HintsSmartUsed() + 1);
}

// Both refusals come before SpendHint, so a given cell or a locked answer costs no hint. Paying
// comes before SetCell, so whoever reacts to the new number already finds the lower count.
void BoardControllerBase::RevealCell(GridPoint cell) {
  const int index = _model->Index(cell);
  const bool isGiven = !_model->IsCellMutable(index);
  if (NeedShowPopup() && HoldsAnswer(cell)) return ShowInfoPopup(cell, isGiven, InfoReason::Hint);
  if (isGiven) return PlaySound(SoundType::Error);
  SpendHint("default");
  _model->SetCell(cell, _model->GetCellAnswer(index), true, false);
  PlaySound(SoundType::Hint);
}

// Takes one off without looking at how many are left: OnHintPressed checks that, and whoever calls
// GiveHint directly has to do so too.
void BoardControllerBase::SpendHint(const std::string& type) {
  Data().SetHintsCount(Data().HintsCount() - 1);
  Data().Analytics.SetHintsUsed(Data().Analytics.HintsUsed() + 1);
  SudokuAnalytics::SendHintUse(*_model, GameType(), type);
  if (auto* profile = core::ProjectContext::GetInstance<puzzle::UserProfileManager>())
    profile->HintUsed();
}

// Ways to enter numbers -------------------------------------------------------------------------

void BoardControllerBase::OnNumberFirstInputChanged(std::optional<int> number) {
  // Putting the number away gives the marks back to the selected cell. A number armed during a
  // pause is passed to the view, but changes no marks here and makes no sound.
  _view->SetNumberFirstInputNumber(number);
  if (!number) return _view->SelectCurrentCell();
  if (_view->IsPaused()) return;
  // In fast input the number follows the selected cell, so that is seen as well; unless it holds
  // another number, because there is none of this one yet.
  const int selected = _model->Index(SelectedCell());
  // No selected cell counts as an empty one. In fast input with 5 armed, a cell that is empty or
  // holds 5 is selected; with 8 in it the selection is cleared and, if the setting allows, the 5s
  // are highlighted, with -1 standing for no cell.
  const int shown = selected >= 0 ? _model->GetCell(selected) : 0;
  if (_inputController->IsActiveFastMode() && (shown == 0 || shown == *number)) {
    _view->SelectCurrentCell();
  } else {
    _view->ClearSelection(true);
    if (GetSetting(SettingsItemType::HighlightIdenticalNumbers))
      _view->HighlightSameNumbers(-1, -1, *number);
  }
  if (GetSetting(SettingsItemType::HighlightDuplicates)) HighlightAllMistakeCell(*number);
  const bool isUsedUp = GetSetting(SettingsItemType::DisableUsedNumbers) &&
                        !_inputController->NumberIsActive(*number);
  if (!isUsedUp && engine::Clock::Get().PlaySeconds() >= _soundsFreezeEnd)
    PlaySound(SoundType::EditValue);
}

void BoardControllerBase::OnEditsPressed(bool isOn) {
  if (_view->IsPaused()) return;
  puzzle::LevelAnalytics& counts = Data().Analytics;
  if (isOn)
    counts.SetPencilOnCount(counts.PencilOnCount() + 1);
  else
    counts.SetPencilOffCount(counts.PencilOffCount() + 1);
  SudokuAnalytics::SendToolbarPencil(*_model, GameType(), isOn);
  PlaySound(isOn ? SoundType::PencilOn : SoundType::PencilOff);
  // PencilOn has just been played; the cooldown keeps a number armed within the next second from
  // adding its own sound.
  if (isOn && IsFastModeMode()) SetSoundsCooldown();
  // Must be stored before the two updates below, because both the pad and the zoom read it.
  Data().EditEnabled = isOn;
  UpdateNumberInput();
  UpdateSquareZoomState();
}

// No value counts as off, here for the sound and in IsFastModeMode for the rest, but Data keeps it
// apart from false.
void BoardControllerBase::OnFastModePressed(std::optional<bool> isOn) {
  if (_view->IsPaused()) return;
  const int count = ++Data().Analytics.FastModeStateChangesCount;
  SudokuAnalytics::SendToolbarFastModeEvent(*_model, GameType(), count);
  PlaySound(isOn.value_or(false) ? SoundType::PencilOn : SoundType::PencilOff);
  Data().FastMode = isOn;
  UpdateNumberInput();
}

// Numbers and button exclude each other: UpdateNumberInput hides the numbers while the button is
// active and offers them again once it is not. So it has to run after the button has changed.
void BoardControllerBase::SetSkipAutocompleteButton(bool isActive, std::function<void()> callback) {
  _skipAutocompleteAction = std::move(callback);
  _inputController->SetSkipAutocompleteButtonActive(isActive);
  UpdateNumberInput();
}

void BoardControllerBase::OnAutocompletePressed() {
  // Calls a copy, because the action may itself call SetSkipAutocompleteButton and so replace the
  // stored function while it is still running.
  if (const auto action = _skipAutocompleteAction) action();
}

// The changed item is not looked at, because several settings reach the pad: the input type, used
// numbers and checked mistakes.
void BoardControllerBase::OnLocalSettingsChanged(SettingsItemType) {
  const board::NumericInputType type = GetNumericInputType();
  // Needs the old type, so it must stand before SetNumericInputType.
  const bool isLeaving = type == board::NumericInputType::None &&
                         _inputController->NumericInputType() != board::NumericInputType::None;
  if (isLeaving && !_view->IsPaused()) _view->SelectCurrentCell();
  _inputController->SetNumericInputType(type);
  UpdateNumberInput();
}

board::NumericInputType BoardControllerBase::GetNumericInputType() const {
  if (IsFastModeMode()) return board::NumericInputType::FastMode;
  return GetSetting(SettingsItemType::NumberFirstInput) ? board::NumericInputType::NumberFirstInput
                                                        : board::NumericInputType::None;
}

// The number pad --------------------------------------------------------------------------------

void BoardControllerBase::UpdateNumberInput() {
  if (_inputController->IsAutocompleteButtonActive()) return HideInputNumber();
  // Notes may be written with every number.
  std::vector<int> used;
  if (!Data().EditEnabled && GetSetting(SettingsItemType::DisableUsedNumbers))
    used = _model->GetUsedNumbers();
  // A number takes itself away where it stands: a full board with a mistake is no dead end.
  if (!used.empty() && MayBeCleared(SelectedCell()))
    std::erase(used, _model->GetCell(_model->Index(SelectedCell())));
  // Say 4 is used up and the selected cell holds a 4 that may be cleared: the erase takes 4 out of
  // the list, so it stays available and pressing it empties the cell. An empty cell gives 0, which
  // is no number of the pad, and removes nothing.
  OfferNumbers(used);
}

void BoardControllerBase::OfferNumbers(const std::vector<int>& allBut) {
  // In fast input a number is meant for the cells that are tapped next.
  const GridPoint cell = SelectedCell();
  // Without a selected cell there is nothing to ask Takes about, so this is tested first below. A
  // number that is ruled out stays visible and only becomes unavailable.
  const bool isForAnyCell = cell.x < 0 || IsFastModeMode();
  for (int number = 1; number <= _model->Config().MaxNumber; ++number) {
    const bool isOffered = isForAnyCell || _model->Takes(cell, number);
    _inputController->SetNumberVisible(number, true);
    _inputController->SetNumberAvailable(number,
                                         isOffered && std::ranges::count(allBut, number) == 0);
  }
}

void BoardControllerBase::HideInputNumber() {
  for (int number = 1; number <= _model->Config().MaxNumber; ++number)
    _inputController->SetNumberVisible(number, false);
}

// Helpers ---------------------------------------------------------------------------------------

bool BoardControllerBase::GetSetting(SettingsItemType item) const {
  return Data().LocalSettings->GetValue(item);
}

bool BoardControllerBase::NeedShowPopup() const {
  return GetSetting(SettingsItemType::AutoCheckMistakes);
}

// An empty cell gives 0, which can't match where digits are taken, since the answer there is never
// 0.
bool BoardControllerBase::HoldsAnswer(GridPoint cell) const {
  const int index = _model->Index(cell);
  return _model->GetCell(index) == _model->GetCellAnswer(index);
}

// Tells the pad what TrySetValue would let go: the same two refusals, a given cell and a locked
// answer, after the case that no cell is selected.
bool BoardControllerBase::MayBeCleared(GridPoint cell) const {
  const int index = _model->Index(cell);
  return index >= 0 && _model->IsCellMutable(index) && !(NeedShowPopup() && HoldsAnswer(cell));
}

void BoardControllerBase::HighlightAllMistakeCell(int number) {
  for (int index = 0; index < _model->Config().CellCount(); ++index) {
    const GridPoint cell = _model->GetInverseFlattenIndex(index);
    if (Data().Cells[index] == number && _view->IsHasMistake(cell.x, cell.y, number))
      _view->HighlightRepeatErrorNumbers(cell.x, cell.y, number);
  }
}

// Notes are written into an empty cell: then it is shown larger.
void BoardControllerBase::UpdateSquareZoomState() {
  // Depends on the selected cell, its value and notes mode, so it has to run after one of these
  // changes. A filled cell hides the zoom even in notes mode.
  const GridPoint cell = SelectedCell();
  if (!_isSquareZoomEnabled || cell.x < 0) return;
  if (Data().EditEnabled && _model->GetCell(_model->Index(cell)) == 0)
    _view->ShowZoom(cell.x, cell.y, true);
  else
    _view->HideZoom();
}

// Bubbles are as large as the cells of a board of nine numbers allow.
void BoardControllerBase::ShowInfoPopup(GridPoint cell, bool isConst, InfoReason reason) {
  // On other boards no bubble appears, but the refusal stands, because the callers return either
  // way.
  if (_model->Config().MaxNumber != 9) return;
  _levelGui->ShowInfoMessage(cell.x, cell.y, isConst, _view->GetCellTransform(cell.x, cell.y),
                             reason);
}

void BoardControllerBase::PlaySound(SoundType sound) const {
  ui::PlaybackController::Get().PlaySound(sound);
}

// Called at play second 12, it keeps arming silent until 13: a number armed at 12.6 makes no
// sound, one armed at 13 does. Other sounds don't look at this.
void BoardControllerBase::SetSoundsCooldown() {
  constexpr double Seconds = 1;
  _soundsFreezeEnd = engine::Clock::Get().PlaySeconds() + Seconds;
}

}  // namespace board
