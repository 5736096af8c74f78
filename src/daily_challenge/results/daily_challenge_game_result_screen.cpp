/*
 * Runs a result screen from its settings to the calendar. SetResult stores the settings and marks
 * them as new, ShowLogic lets new ones arrive with an animation, and the button or Escape closes
 * the window through Leave. PlayHide then fades what is asked for, hides the window and hands the
 * quilt's place to the calendar's callback. Two flags carry this: one makes the arrival play once
 * for each result, the other tells a way to the calendar from any other closing.
 */
#include "daily_challenge/results/daily_challenge_game_result_screen.h"

#include <algorithm>
#include <cmath>

#include "core/util/text_format.h"
#include "ui/localization/localized.h"

namespace daily_challenge {

namespace {

constexpr float ShowSeconds = 0.6f, HideSeconds = 0.4f, PauseSeconds = 0.4f;

}  // namespace

// What it shows ----------------------------------------------------------------------------------

void DailyChallengeGameResultScreen::SetResult(Settings settings) {
  _result = std::move(settings);
  float& progress = _result.Progress;
  // Clamping would let NaN through, so what isn't finite becomes 0 first; 1.2 becomes 1.
  progress = std::isfinite(progress) ? std::clamp(progress, 0.0f, 1.0f) : 0;
  _isNew = true;
  _isForCalendar = false;
  _list->SetWidgets(_result.Widgets);
  // A screen may have no board, as the reference is optional. One that has it still hides it when
  // the settings bring no level.
  if (!_board) return;
  _board->Owner().SetActive(_result.Board != nullptr);
  if (_result.Board) _board->ShowSewn(*_result.Board, progress);
}

void DailyChallengeGameResultScreen::ApplyLocalization(const std::string& languageCode) {
  AbstractWindowViewController::ApplyLocalization(languageCode);
  const engine::DateTime& day = _result.Month;
  const std::string date = core::Format("month_{0:00}_day", day.Month());
  _description->SetKey("dc_complete_no_reward", ui::Localized(date, day.Day()));
  _dayText->SetText(ui::Localized(day.Day()));
}

void DailyChallengeGameResultScreen::ShowLogic(ui::Action onComplete) {
  // The base gets an empty action, so that onComplete runs last, once the cards are set up.
  AbstractWindowViewController::ShowLogic({});
  // An earlier PlayHide may have left the heading and buttons at 0.
  for (const auto& part : {_heading, _quilt, _buttons}) part->SetAlpha(1);
  _list->Fit();
  // Shown again with the same result, the cards stand there at once.
  if (std::exchange(_isNew, false))
    Arrive();
  else
    for (const auto& widget : _list->Widgets()) widget->Show();
  onComplete();
}

// Nobody has to wait for it.
void DailyChallengeGameResultScreen::Arrive() {
  // ShowLogic doesn't wait for this sequence: it calls onComplete while the fades still run.
  _arrival = engine::Sequence(this);
  if (_result.NeedFadeOnStart)
    for (const auto& part : {_heading, _quilt, _buttons}) {
      part->SetAlpha(0);
      _arrival.Insert(0, FadeTo(*part, 1, ShowSeconds));
    }
  _list->ShowWidgets(_arrival, ShowSeconds);
}

void DailyChallengeGameResultScreen::OnOrientationChanged(ui::LumoScreenOrientation orientation) {
  // Jumps to the end of the arrival before anything is laid out anew, so that no fade or card is
  // caught halfway.
  _arrival.Complete();
  AbstractWindowViewController::OnOrientationChanged(orientation);
  if (_board) _board->MoveHome();
  _list->Fit();
}

// Where it leads ---------------------------------------------------------------------------------

void DailyChallengeGameResultScreen::OnSubscribe() {
  BackBy([this] { OnBack(); });
  // This listener is bound to WhileSubscribed, so OnUnsubscribe has only the cards to release.
  _buttonCollect->Clicked.Add(WhileSubscribed(), [this] { NextLevel(); });
  for (const auto& widget : _list->Widgets()) widget->Subscribe();
}

void DailyChallengeGameResultScreen::OnUnsubscribe() {
  for (const auto& widget : _list->Widgets()) widget->Unsubscribe();
}

void DailyChallengeGameResultScreen::NextLevel() {
  // Must be set before Leave, because PlayHide reads it to choose between fading and hiding at
  // once.
  _isForCalendar = true;
  Leave();
}

engine::Tween DailyChallengeGameResultScreen::PlayHide(ui::Action hideLogic,
                                                       ui::Action onComplete) {
  _arrival.Complete();
  const auto hide = [=, this] {
    hideLogic();
    const auto openCalendar = _result.OnOpenDailyChallengeCalendar;  // it may open this one again
    // The flag is cleared before the callback runs, so a later closing doesn't open the calendar
    // again. The callback has to be set whenever this way is taken.
    if (std::exchange(_isForCalendar, false)) openCalendar(_quilt->Owner().WorldBounds());
    onComplete();
  };
  if (!_isForCalendar || !_result.NeedHideAnimation) {
    hide();
    return {};
  }
  // The quilt is left out: it stays visible, and its bounds are what the calendar receives. The
  // fades start together, and hide follows after the pause.
  engine::Sequence way(this);
  for (const auto& part : {_heading, _buttons}) way.Insert(0, FadeTo(*part, 0, HideSeconds));
  for (const auto& widget : _list->Widgets())
    way.Insert(0, FadeTo(widget->Group(), 0, HideSeconds));
  return way.Wait(PauseSeconds).Then(hide);
}

void DailyChallengeGameResultScreen::HideLogic(ui::Action onComplete) {
  for (const auto& widget : _list->Widgets()) widget->Hide();
  AbstractWindowViewController::HideLogic(std::move(onComplete));
}

}  // namespace daily_challenge
