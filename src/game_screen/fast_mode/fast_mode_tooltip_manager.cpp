/*
 * Counts taps in a row on cells that hold their right digit and, when the run is long enough, asks
 * the game window for the tooltip. A new level attaches the handlers for taps and for the switch,
 * unless fast input is off for it or the tooltip has been used up. Run, level, count and last time
 * are kept in the data provider, so they outlast the level.
 */
#include "game_screen/fast_mode/fast_mode_tooltip_manager.h"

#include <charconv>

#include "board/contract/fast_mode.h"
#include "board/input/i_input_controller.h"
#include "engine/base/clock.h"

namespace game_screen {
namespace {

constexpr int MaxTooltipShow = 3;

}  // namespace

FastModeTooltipManager::FastModeTooltipManager(core::IDataProvider& dataProvider,
                                               const services::IConfigController& configController)
    : _dataProvider(dataProvider),
      _maxCorrectTaps(configController.GetConfigValue("fastmode_tooltip_taps_count", 3)) {}

void FastModeTooltipManager::SetGameWindow(IGameWindow& gameWindow) {
  _gameWindow = &gameWindow;
  gameWindow.LevelControllerUpdated.Add<&FastModeTooltipManager::OnLevelControllerUpdated>(this);
}

// The board hears of a tap first, so it is judged by what has come of it.
void FastModeTooltipManager::OnLevelControllerUpdated(
    puzzle::LevelControllerBase& levelController) {
  // Detaches from the level before, so that handlers are not added twice; after an early return
  // below no taps are counted.
  Dispose();
  if (!board::FastModeHelper::IsEnabled() || !levelController.Model().Data().FastMode) return;
  if (_dataProvider.GetValue(CountKey, 0) >= MaxTooltipShow) return;
  _levelController = &levelController;
  const int level = levelController.Model().Config().LevelId;
  // A stored run counts only for the level it was made in; another level starts at 0.
  _tapSequence =
      _dataProvider.GetValue(LevelKey, 0) == level ? _dataProvider.GetValue(TapsKey, 0) : 0;
  levelController.BoardController().View().CellClick.Add<&FastModeTooltipManager::OnCellClick>(
      this);
  _gameWindow->InputController().FastModePressed.Add<&FastModeTooltipManager::OnFastModePressed>(
      this);
}

void FastModeTooltipManager::Dispose() {
  if (!_levelController) return;
  _levelController->BoardController().View().CellClick.Remove<&FastModeTooltipManager::OnCellClick>(
      this);
  _gameWindow->InputController().FastModePressed.Remove<&FastModeTooltipManager::OnFastModePressed>(
      this);
  _levelController = nullptr;
}

// Taps --------------------------------------------------------------------------------------------

void FastModeTooltipManager::OnCellClick(int x, int y) {
  const puzzle::IBoardModel& model = _levelController->Model();
  const int index = model.Index({x, y});
  if (model.GetCell(index) != model.GetCellAnswer(index)) return SetTapSequence(0);
  // With a limit of 3, the first two right taps store 1 and 2, and the third tries to show. If
  // that is refused, 3 is stored, and 3 + 1 is again not below 3.
  if (_tapSequence + 1 < _maxCorrectTaps) return SetTapSequence(_tapSequence + 1);
  // When it can't be shown now, the next right tap tries again.
  SetTapSequence(TryShowTooltip() ? 0 : _maxCorrectTaps);
}

// A run that was begun goes on when the level does.
void FastModeTooltipManager::SetTapSequence(int taps) {
  if (std::exchange(_tapSequence, taps) == taps) return;
  _dataProvider.SetValue(TapsKey, taps);
  // The level is gone here when the last permitted tooltip has just been shown, as TryShowTooltip
  // then calls Dispose.
  if (_levelController)
    _dataProvider.SetValue(LevelKey, _levelController->Model().Config().LevelId);
}

bool FastModeTooltipManager::TryShowTooltip() {
  if (!AllowSendEventNow() || !_gameWindow->CanShowTooltip()) return false;
  _gameWindow->ShowFastModeTooltip();
  _dataProvider.SetValue(ShowKey, std::to_string(engine::Clock::Get().UtcNow().Ticks));
  const int count = _dataProvider.GetValue(CountKey, 0) + 1;
  _dataProvider.SetValue(CountKey, count);
  if (count >= MaxTooltipShow) Dispose();
  return true;
}

bool FastModeTooltipManager::AllowSendEventNow() const {
  const auto last = _dataProvider.GetValue<std::string>(ShowKey);
  std::int64_t ticks = 0;
  const auto [end, error] = std::from_chars(last.data(), last.data() + last.size(), ticks);
  // An empty or malformed time counts as not shown yet, and so does a number with text behind it.
  if (error != std::errc() || end != last.data() + last.size()) return true;
  return engine::Clock::Get().UtcNow().Ticks - ticks >= engine::DateTime::TicksPerDay;
}

// Who uses it needs no more words.
void FastModeTooltipManager::OnFastModePressed(std::optional<bool> isOn) {
  if (!isOn.value_or(false)) return;
  // Stored as used up, so later levels don't attach the handlers either.
  _dataProvider.SetValue(CountKey, MaxTooltipShow);
  Dispose();
}

}  // namespace game_screen
