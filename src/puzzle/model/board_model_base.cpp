/*
 * Carries out moves on the LevelData it was given and judges them by the answers in the
 * LevelConfig. A move by the player first saves the board for undo, then changes digits and notes,
 * and then raises the events, through which the model also counts mistakes. A locked digit is
 * stored with MaxNumber added, and the notes of a cell are one bit per digit plus a mark for
 * hints, so code that reads them raw must allow for both. Derived classes tell which cells see
 * each other and what a cell completes.
 */
#include "puzzle/model/board_model_base.h"

#include <algorithm>
#include <stdexcept>

#include "core/container/project_context.h"
#include "engine/base/log.h"
#include "puzzle/progress/user_profile_manager.h"

namespace puzzle {

// With a MaxNumber of 9, a locked 5 is stored as 14 and comes back as 5, or as 14 when raw; 1 to 9
// are returned as they are.
int IBoardModel::GetCell(int index, bool raw) const {
  const int value = Data().Cells[index];
  return raw || value <= Config().MaxNumber ? value : value - Config().MaxNumber;
}

// Digit n has bit n, so with a MaxNumber of 9 the notes use bits 1 to 9 and the mark is bit 10.
int IBoardModel::GetEditsBits(int index) const {
  return Data().Edits[index] & ~(1 << (Config().MaxNumber + 1));
}

// Both arguments are kept as references and must outlive the model.
BoardModelBase::BoardModelBase(LevelData& levelData, const LevelConfig& config)
    : _levelData(levelData),
      _config(config),
      _timer([](puzzle::TimerFreezeFactors factors) { return factors != TimerFreezeFactors::None; },
             1),
      _undoManager(levelData) {
  if (!levelData.Fits(config)) throw std::invalid_argument("This board belongs to another level");
  _timer.Tick.Add<&BoardModelBase::OnTimerTick>(this);
  // OnTimerTick writes the timer's time over TimePlayed, so the timer has to go on from the saved
  // time.
  _timer.Time = levelData.Statistics.TimePlayed;
  AfterCellChanged.Add<&BoardModelBase::OnAfterCellChanged>(this);
}

// The clock -------------------------------------------------------------------------------------

// The time of a solved board is that of its win, whatever has paused it meanwhile.
void BoardModelBase::StartTimer() {
  if (IsResolved()) return;
  _timer.Start();
  _isPaused = false;
}

void BoardModelBase::PauseTimer() {
  _timer.Pause();
  _isPaused = true;
}

// Cells -----------------------------------------------------------------------------------------

bool BoardModelBase::GetSettingsValue(SettingsItemType item) const {
  // Without LocalSettings every setting counts as off.
  return _levelData.LocalSettings && _levelData.LocalSettings->GetValue(item);
}

// Given cells are fixed, and so are locked digits, which are recognised by being above MaxNumber.
bool BoardModelBase::IsCellMutable(int index) const {
  return _config.CellsVisibilityData[index] == 0 && _levelData.Cells[index] <= _config.MaxNumber;
}

// With AutoCheckMistakes off a wrong digit is reported as Ok. IsMistake asks here too, so unless a
// derived class overrides this, no mistakes are counted then.
CellState BoardModelBase::GetCellSate(int index, bool) const {
  const CellState state = GetCellStateForTrigger(index);
  const bool isShown =
      state != CellState::Error || GetSettingsValue(SettingsItemType::AutoCheckMistakes);
  return isShown ? state : CellState::Ok;
}

CellState BoardModelBase::GetCellStateForTrigger(int index) const {
  if (!IsCellMutable(index)) return CellState::Constant;
  const int value = GetCell(index);
  if (value == 0) return CellState::Empty;
  return value == GetCellAnswer(index) ? CellState::Ok : CellState::Error;
}

// Goes by the shown state: a wrong digit passes while AutoCheckMistakes is off. IsResolved
// compares the answers instead.
bool BoardModelBase::IsCellFilledAndOk(int index) const {
  const CellState state = GetCellSate(index, false);
  return state == CellState::Ok || state == CellState::Constant;
}

bool BoardModelBase::AreAllFilledAndOk() const {
  for (int i = 0; i < _config.CellCount(); ++i)
    if (!IsCellFilledAndOk(i)) return false;
  return true;
}

bool BoardModelBase::IsWinShown() const {
  const auto* player = core::FindService<UserProfileManager>();
  return player && player->Data().DebugWinAnimation;
}

CellChangedMeta::EventType BoardModelBase::WithAllComplete(EventType flags,
                                                           EventType needed) const {
  // The flags are tested first, which spares the walk over the whole board after most moves.
  const bool isFull = HasFlagFast(flags, needed) && AreAllFilledAndOk();
  return isFull || IsWinShown() ? With(flags, EventType::AllComplete) : flags;
}

// Moves -----------------------------------------------------------------------------------------

void BoardModelBase::CallCellChangedEvents(CellChangedMeta& meta) {
  // Both events get the same object, so what a listener of the first changes in it reaches the
  // second.
  CellChanged.Raise(meta);
  AfterCellChanged.Raise(meta);
}

void BoardModelBase::SetCell(GridPoint cell, int value, bool hint, bool autocomplete) {
  const int index = Index(cell);
  const bool isPlayers = !hint && !autocomplete;
  // Must come before the board changes. Hints and autocomplete save nothing, so they are no undo
  // step of their own.
  if (isPlayers) _undoManager.SaveState();
  // What a hint or autocomplete places is locked, and survives every undo.
  _levelData.Cells[index] = isPlayers || value == 0 ? value : value + _config.MaxNumber;
  // A cell holds a digit or notes, so placing one drops the other.
  _levelData.Edits[index] = 0;

  const CellState state = GetCellSate(index, false);
  EventType flags = hint ? EventType::Hint : EventType::None;
  Box box;
  // A digit just locked by a hint reads as Constant and not as Ok, yet it can complete a row as
  // well.
  if (state == CellState::Ok || (state == CellState::Constant && !isPlayers))
    flags = With(flags, CheckFullElement(cell, box));
  if (autocomplete) flags = With(flags, EventType::Autocomplete);
  // The entry is taken back in OnAfterCellChanged when the cell is undone. An unset FastMode
  // counts as off.
  if (value == GetCellAnswer(index) && _levelData.FastMode.value_or(false))
    _levelData.Analytics.AddFastModeFillCell(index);

  CellChangedMeta meta(cell, flags, box.Start, box.End);
  CallCellChangedEvents(meta);
  // Listeners here learn the real state, even if the settings hide a mistake.
  AfterCellStateChanged.Raise(meta, GetCellStateForTrigger(index));
  _levelData.Statistics.AddTurn();
  // Comes last, since each cell that loses a note raises events of its own. A wrong digit removes
  // notes too.
  if (GetSettingsValue(SettingsItemType::AutoRemoveNotes)) RemoveEditsAfterSet(cell, value);
}

void BoardModelBase::ToggleEdit(GridPoint cell, int value, bool hint) {
  const int index = Index(cell);
  _undoManager.SaveState();
  int& notes = _levelData.Edits[index];
  // The XOR adds a missing note and removes a present one: 2 and 3 are 4 + 8 = 12, and toggling 3
  // leaves 4. The hint mark always follows the latest change, so a player's toggle makes the notes
  // his own for Undo.
  notes = ((notes ^ (1 << value)) & ~HintMark()) | (hint ? HintMark() : 0);
  _levelData.Cells[index] = 0;
  _levelData.Analytics.SetNotesFilled(_levelData.Analytics.NotesFilled() + 1);
  CellChangedMeta meta(cell, hint ? EventType::Hint : EventType::None);
  CallCellChangedEvents(meta);
}

void BoardModelBase::SetEditsBits(GridPoint cell, int bits, bool hint) {
  if (!hint) _undoManager.SaveState();
  if (cell.x < 0 || cell.y < 0) return;
  const int index = Index(cell);
  _levelData.Cells[index] = 0;
  // Replaces the old notes instead of toggling them: the digits 1 and 3 are passed as 2 + 8 = 10.
  _levelData.Edits[index] = bits | (hint ? HintMark() : 0);
  CellChangedMeta meta(cell, hint ? EventType::Hint : EventType::None);
  CallCellChangedEvents(meta);
}

bool BoardModelBase::ClearCell(int index) {
  if (!IsCellMutable(index)) return false;
  // Returns before the board is saved, so clearing an empty cell leaves no undo step. The hint
  // mark alone doesn't count as a note.
  if (GetCell(index) == 0 && GetEditsBits(index) == 0) return false;
  _undoManager.SaveState();
  _levelData.Cells[index] = 0;
  _levelData.Edits[index] = 0;
  CellChangedMeta meta(GetInverseFlattenIndex(index), EventType::None);
  CallCellChangedEvents(meta);
  _levelData.Statistics.AddTurn();
  return true;
}

bool BoardModelBase::Undo() {
  std::optional<BoardSnapshot> snapshot = _undoManager.Undo();
  if (!snapshot) return false;
  // Changes the snapshot before it is compared with the board, so the loop below restores and
  // reports only the notes that remain.
  if (GetSettingsValue(SettingsItemType::AutoRemoveNotes)) RemoveRuledOutEdits(*snapshot);

  // Only cells that differ raise events, and they do so at once: a listener may still find the
  // newer content in cells of a higher index.
  for (int index = 0; index < _config.CellCount(); ++index) {
    int& value = _levelData.Cells[index];
    int& notes = _levelData.Edits[index];
    const int oldValue = snapshot->Cells[index];
    const int oldNotes = snapshot->Edits[index];
    const bool hasHintNotes = notes & HintMark();
    const GridPoint cell = GetInverseFlattenIndex(index);

    // What a hint gave stays: its digit, and its notes in an empty cell.
    const bool keepsValue =
        value > _config.MaxNumber || value == oldValue || (value == 0 && hasHintNotes);
    // With a MaxNumber of 9, a 14 stays even if the snapshot has 0 there. Such cells and those
    // with an unchanged digit can only get their old notes back, without AfterCellStateChanged.
    if (keepsValue) {
      if (hasHintNotes || notes == oldNotes) continue;
      notes = oldNotes;
      CellChangedMeta meta(cell, EventType::Undone);
      CallCellChangedEvents(meta);
      continue;
    }
    value = oldValue;
    notes = oldNotes;
    EventType flags = EventType::Undone;
    Box box;
    // Undo can bring a correct digit back, for example one that was cleared, and with it a
    // complete row.
    if (GetCellSate(index) == CellState::Ok) flags = With(flags, CheckFullElement(cell, box));
    CellChangedMeta meta(cell, flags, box.Start, box.End);
    CallCellChangedEvents(meta);
    AfterCellStateChanged.Raise(meta, GetCellStateForTrigger(index));
  }

  // The selection stays as it is if the snapshot has none, marked by -1, or if its cell has been
  // locked.
  const GridPoint selected = snapshot->SelectedCellPosition;
  if (selected.x != -1 && selected.y != -1 &&
      _levelData.Cells[Index(selected)] <= _config.MaxNumber)
    _levelData.SelectedCellPosition = selected;
  return true;
}

// Digits that were locked since then survive the undo: notes they made impossible don't come back.
void BoardModelBase::RemoveRuledOutEdits(BoardSnapshot& snapshot) const {
  for (int index = 0; index < _config.CellCount(); ++index) {
    if (_levelData.Cells[index] <= _config.MaxNumber || snapshot.Cells[index] > _config.MaxNumber)
      continue;
    // For a locked 14 with a MaxNumber of 9, GetCell gives 5, and bit 5 goes from the saved notes
    // of the cells that see it. Clearing it twice does no harm.
    for (const GridPoint other : CellsSeenFrom(GetInverseFlattenIndex(index)))
      snapshot.Edits[Index(other)] &= ~(1 << GetCell(index));
  }
}

void BoardModelBase::RemoveEditsAfterSet(GridPoint cell, int value) {
  for (const GridPoint other : CellsSeenFrom(cell))
    if (other != cell) RemoveEditAndTell(other, value);
}

void BoardModelBase::RemoveEditAndTell(GridPoint cell, int value) {
  int& notes = _levelData.Edits[Index(cell)];
  // With 2 and 5 noted, 4 + 32 = 36, placing a 5 leaves 4. A second visit to the same cell finds
  // nothing to change and raises no event. The hint mark goes as well, so Undo treats what is left
  // like the player's notes.
  const int left = notes & ~(1 << value) & ~HintMark();
  if (left == notes) return;
  notes = left;
  CellChangedMeta meta(cell, EventType::None);
  CallCellChangedEvents(meta);
}

void BoardModelBase::OnAfterCellChanged(CellChangedMeta& meta) {
  // Restored digits are no new moves, so undoing back to a wrong digit doesn't count the mistake
  // again.
  const bool isMove = !meta.Has(EventType::Undone) && !meta.Has(EventType::Update);
  if (isMove && IsMistake(meta.CellPosition)) _levelData.Statistics.AddMistake();
  if (meta.Has(EventType::Undone))
    _levelData.Analytics.UndoneFastModeFillCell(Index(meta.CellPosition));
}

// The board -------------------------------------------------------------------------------------

bool BoardModelBase::IsResolved() const { return CountCorrectCells() == _config.CellCount(); }

// Wrong digits count as well, so a full board need not be resolved.
bool BoardModelBase::IsAllCellsFull() const {
  return std::ranges::all_of(_levelData.Cells, [](int value) { return value >= 1; });
}

int BoardModelBase::CountEmptyCells() const {
  int count = 0;
  for (int i = 0; i < _config.CellCount(); ++i) count += GetCell(i) != GetCellAnswer(i);
  return count;
}

int BoardModelBase::CountCorrectCells() const {
  int count = 0;
  for (int i = 0; i < _config.CellCount(); ++i) {
    // An answer of 5 is met by 5 or, with a MaxNumber of 9, by a locked 14. Settings play no part,
    // so IsResolved holds even where mistakes are hidden.
    const int value = _levelData.Cells[i], answer = _config.CellsData[i];
    count += value == answer || value == answer + _config.MaxNumber;
  }
  return count;
}

int BoardModelBase::CountPresetCells() const {
  return static_cast<int>(
      std::ranges::count_if(_config.CellsVisibilityData, [](int given) { return given != 0; }));
}

int BoardModelBase::CountNumber(int number) const {
  int count = 0;
  for (int i = 0; i < _config.CellCount(); ++i) count += GetCell(i) == number;
  return count;
}

std::vector<int> BoardModelBase::GetUsedNumbers() const {
  std::vector<int> numbers;
  // A digit is used up once it stands MaxNumber times, whether in the right cells or not.
  for (int number = 1; number <= _config.MaxNumber; ++number)
    if (CountNumber(number) >= _config.MaxNumber) numbers.push_back(number);
  return numbers;
}

int BoardModelBase::GetCountUsedNumber(int number) const {
  // Seven of nine placed leave 2; ten, which wrong digits make possible, leave 0 and not -1.
  return std::max(0, _config.MaxNumber - CountNumber(number));
}

void BoardModelBase::InitializeDataSelectedCell() {
  const auto& given = _config.CellsVisibilityData;
  const auto first = std::ranges::find_if(given, [](int value) { return value < 1; });
  // Picks the first cell that isn't given, or cell 0 if all are. At a width of 9, index 11 is
  // column 2 of row 1.
  const auto index = first == given.end() ? 0 : first - given.begin();
  _levelData.SelectedCellPosition = GetInverseFlattenIndex(static_cast<int>(index));
}

// States ----------------------------------------------------------------------------------------

void BoardModelBase::AddBoardState(puzzle::BoardState state) {
  _boardState = With(_boardState, state);
  OnBoardStateChanged();
}

void BoardModelBase::RemoveBoardState(puzzle::BoardState state) {
  _boardState = Without(_boardState, state);
  OnBoardStateChanged();
}

void BoardModelBase::AddConditionedBoardStateListener(puzzle::BoardState state, bool value,
                                                      std::function<void()> callback) {
  // A condition that is already met runs its callback at once and is never stored.
  if (Holds(state, value))
    callback();
  else
    _boardStateListeners.push_back({state, value, std::move(callback)});
}

void BoardModelBase::OnBoardStateChanged() {
  // Raised before the waiting listeners are checked, so a state that a subscriber changes here
  // already counts for them.
  BoardStateChanged.Raise();
  // Those whose time has come are taken out first: a callback may add or drop listeners.
  std::vector<BoardStateListener> due;
  std::erase_if(_boardStateListeners, [&](const BoardStateListener& listener) {
    if (!Holds(listener.State, listener.Value)) return false;
    due.push_back(listener);
    return true;
  });
  // Callbacks in this list still run if an earlier one clears the listeners or changes the state
  // again.
  for (const BoardStateListener& listener : due)
    engine::Guard("board state listener", listener.Callback);
}

}  // namespace puzzle
