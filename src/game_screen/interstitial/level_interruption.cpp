/*
 * Turns a finished number or a right cell into an advert break, then hands the level back. Begin
 * blocks the input and waits for cells that fill themselves; PlayIn pauses the level, and
 * callbacks lead on through the way in, the advert and the way back to End. `_isRunning` spans all
 * of this, and callbacks that come after Release has cleared it do nothing. Follow must have seen
 * the model before changes are reported, because a new number is found by comparison with the last
 * list.
 */
#include "game_screen/interstitial/level_interruption.h"

#include "core/container/project_context.h"
#include "game_screen/game_window_controller.h"
#include "ui/windows/device_orientations_manager.h"

namespace game_screen {

using core::Service;
using puzzle::CellChangedMeta;

void LevelInterruption::Follow(const puzzle::IBoardModel& model) {
  _usedNumbers = model.GetUsedNumbers();
}

// When it may come --------------------------------------------------------------------------------

void LevelInterruption::OnAfterCellChanged(const CellChangedMeta& change) {
  // Neighbours that are only drawn anew have not changed.
  if (change.Has(CellChangedMeta::EventType::Update) ||
      change.Has(CellChangedMeta::EventType::Autocomplete))
    return;
  // HasNewNumber stands first so that the list is refreshed for a hint too; otherwise a number
  // finished by a hint would seem new at the next change. With a MaxNumber of 9, the step from 7
  // to 8 numbers may bring an advert, the step from 8 to 9 may not.
  const bool isDue = HasNewNumber() && !change.Has(CellChangedMeta::EventType::Hint) &&
                     int(_usedNumbers.size()) < _window.Settings().LevelConfig->MaxNumber;
  if (isDue && IsReady(Trigger::Numbers)) Begin();
}

void LevelInterruption::OnCellIsRight() {
  if (IsReady(Trigger::Cells)) Begin();
}

// Not once it is solved, even if its last cells still fill themselves; and not while a window
// stands over it, such as the one that tells of a wrong board.
bool LevelInterruption::IsInPlay() const {
  return !_window.IsLevelOver() && !_window.InGameBar().Paused &&
         !_window.LevelController()->Model().IsResolved();
}

void LevelInterruption::BeforeWrongSolution(const CellChangedMeta* change,
                                            std::function<void()> onDone) {
  // No upper limit here: on a full board the last number counts as well. Without a change, or with
  // no advert due, `onDone` runs at once.
  const bool isDue = change && HasNewNumber() && !change->Has(CellChangedMeta::EventType::Hint);
  if (isDue && IsReady(Trigger::Numbers))
    Begin(std::move(onDone));
  else
    onDone();
}

// Compares and replaces the list in one go, so asking twice about one change gives true, then
// false. When a number is broken up, the list shrinks, and finishing it again counts as new.
bool LevelInterruption::HasNewNumber() {
  const std::size_t before = _usedNumbers.size();
  Follow(_window.LevelController()->Model());
  return _usedNumbers.size() > before;
}

bool LevelInterruption::IsReady(Trigger trigger) const {
  return !_isRunning && IsInPlay() &&
         Service<IGameInterController>().IsInterstitialReady(
             trigger, _window.Settings().LevelConfig->Difficulty,
             _window.LevelController()->Model().CountEmptyCells());
}

// There and back ----------------------------------------------------------------------------------

void LevelInterruption::Begin(std::function<void()> onDone) {
  // Set before the wait, so that no second interruption can begin during it.
  _isRunning = true;
  _onDone = std::move(onDone);
  _window.InputController().SetPlayGameInter(true);
  _window.LevelController()->Model().AddConditionedBoardStateListener(
      puzzle::BoardState::AutocompleteAnimation, false, [self = engine::Ref(this)] {
        if (self) self->PlayIn();
      });
}

void LevelInterruption::PlayIn() {
  // Cells that filled themselves may have ended the level meanwhile.
  if (!_isRunning || !IsInPlay()) return Release();
  _window.Interrupt();
  _window.LevelController()->MockPauseState(true);
  _window.InGameBar().Paused = true;
  Service<ui::DeviceOrientationsManager>().LockOrientation(this);

  auto& adverts = Service<IGameInterController>();
  if (!_animation) _animation = adverts.GetInterAnimation(_window.View().Owner());
  const engine::Ref self(this);
  const auto end = [self] {
    if (self) self->End();
  };
  // The player may leave the level during the way in or the advert, hence the checks at both
  // steps.
  const auto show = [self, end, &adverts] {
    if (!self || !self->_isRunning) return;
    adverts.ShowInter([self, end] {
      if (!self || !self->_isRunning) return;
      self->_animation ? self->_animation->PlayBack() : end();
    });
  };
  if (!_animation) return show();
  const LevelGuiGameView& gui = _window.View().LevelGui();
  _animation->Setup({show, end}, gui.CanvasMainUi(), gui.CanvasGameArea(),
                    gui.GameArea().WorldBounds().Center());
  _animation->Play();
}

void LevelInterruption::End() {
  if (!_isRunning) return;
  _window.LevelController()->MockPauseState(false);
  _window.InGameBar().Paused = false;
  // Taken out before Release and run last, when the input is back and the window goes on. By then
  // another interruption can begin and store its own `_onDone`.
  const std::function<void()> onDone = std::exchange(_onDone, {});
  Release();
  _window.GoOn();
  if (onDone) onDone();
}

void LevelInterruption::Release() {
  // Makes a second call harmless, such as leaving the level after End. The pause is not lifted
  // here; End does that beforehand.
  if (!std::exchange(_isRunning, false)) return;
  _window.InputController().SetPlayGameInter(false);
  Service<ui::DeviceOrientationsManager>().RemoveLockOrientation(this);
}

}  // namespace game_screen
