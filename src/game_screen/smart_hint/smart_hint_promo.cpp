/*
 * Decides when the player is invited to a hint: after a mistake, or after a long time without
 * action. Both ways end in TryShowPromoBubble, which allows one bubble a day and stops for good at
 * PromoMax. It listens to the board only between Init and Disable.
 */
#include "game_screen/smart_hint/smart_hint_promo.h"

#include "app/contract/i_application_focus_observer.h"
#include "core/util/text_extensions.h"
#include "engine/base/clock.h"
#include "engine/ui/input/input.h"
#include "puzzle/analytics/sudoku_analytics.h"

namespace game_screen {
namespace {

constexpr int PromoMax = 3;
constexpr float InactivePeriod = 120;

}  // namespace

SmartHintPromo::SmartHintPromo(core::IDataProvider& dataProvider,
                               app::IApplicationFocusObserver& focus, std::function<bool()> tryShow)
    : _dataProvider(dataProvider), _tryShow(std::move(tryShow)) {
  focus.FocusChanged.Add(this, [this](bool) { ResetTimer(); });
  engine::Input::Get().Touched.Add(this, [this](const std::string&) { ResetTimer(); });
}

void SmartHintPromo::Init(puzzle::IBoardModel& board) {
  // Lets go of the previous board first, so that no handler stays there or is added twice.
  Disable();
  if (PromoShowed() >= PromoMax) return;
  _board = &board;
  ResetTimer();
  board.AfterCellChanged.Add<&SmartHintPromo::OnAfterCellChanged>(this);
  board.TimerTick().Add<&SmartHintPromo::OnTimerTick>(this);
}

void SmartHintPromo::Disable() {
  if (!_board) return;
  _board->AfterCellChanged.Remove<&SmartHintPromo::OnAfterCellChanged>(this);
  _board->TimerTick().Remove<&SmartHintPromo::OnTimerTick>(this);
  _board = nullptr;
}

void SmartHintPromo::OnPressHint() {
  // Whoever has found the button needs no invitation: the count jumps to its limit and later
  // levels stay quiet too.
  if (PromoShowed() < PromoMax) _dataProvider.SetValue(CountKey, PromoMax);
  Disable();
}

void SmartHintPromo::ResetTimer() {
  // Measured in the time played on this board, the same scale as the ticks, not by the clock.
  if (_board) _lastActionTime = _board->Data().Statistics.TimePlayed;
}

void SmartHintPromo::OnTimerTick(float time) {
  if (engine::Input::Get().IsAnythingHeld()) return ResetTimer();
  // After an action at 300 a tick at 420 is still too early; the first one beyond it tries the
  // bubble.
  if (time - _lastActionTime <= InactivePeriod) return;
  TryShowPromoBubble();
  // Also when no bubble came, so the next try waits a full period again.
  ResetTimer();
}

void SmartHintPromo::OnAfterCellChanged(puzzle::CellChangedMeta& meta) {
  using enum puzzle::CellChangedMeta::EventType;
  // Undoing a move or updating a cell is no new mistake.
  if (!_board || _board->IsPaused() || meta.Has(Undone) || meta.Has(Update)) return;
  if (_board->IsMistake(meta.CellPosition)) TryShowPromoBubble();
}

void SmartHintPromo::TryShowPromoBubble() {
  const engine::DateTime today = engine::Clock::Get().Now().Date();
  // The view is asked only when the day is still free. If it declines, nothing is stored, and a
  // later try on the same day can succeed.
  if (LastShowedDate() >= today || !_tryShow()) return;
  _dataProvider.SetValue(DayKey, *core::ParseInteger(today.ToBinaryText()));
  _dataProvider.SetValue(CountKey, PromoShowed() + 1);
  puzzle::SudokuAnalytics::SendSmartHintPromo();
  if (PromoShowed() >= PromoMax) Disable();
}

engine::DateTime SmartHintPromo::LastShowedDate() const {
  const auto stored = _dataProvider.GetValue<std::int64_t>(DayKey, 0);
  // A stored value that can't be parsed becomes a default date instead of an error.
  return engine::DateTime::ParseBinary(std::to_string(stored)).value_or(engine::DateTime());
}

}  // namespace game_screen
