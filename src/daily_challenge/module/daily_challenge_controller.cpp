/*
 * Connects the daily challenges with the game. Events of the game go into the stored progress and
 * the reports, and changes of progress go back to the game. It also opens the calendar and the
 * tutorial, and notices when the date changes. Initialize has to come first, since nearly
 * everything here reaches through the services it stores; only the date check does without them by
 * itself.
 */
#include "daily_challenge/module/daily_challenge_controller.h"

#include <algorithm>

#include "core/container/project_context.h"
#include "daily_challenge/calendar/daily_challenge_calendar_window.h"
#include "daily_challenge/content/daily_challenge_resource_manager.h"
#include "daily_challenge/progress/daily_challenge_analytics.h"
#include "daily_challenge/progress/daily_challenge_utils.h"
#include "daily_challenge/results/daily_challenge_tutorial_window.h"
#include "ui/windows/device_orientations_manager.h"

namespace daily_challenge {

using engine::DateTime;
using Time = DailyChallengeTimeManager;

void DailyChallengeController::Initialize(const Services& services) {
  // Stored first, as both Listen methods below read the services from here.
  _services.emplace(services);
  // OnUpdate compares with this day; without it the first update would pass for a change of date.
  _today = Time::Today();
  ListenToProgress();
  ListenToGame();
  services.Windows.OpenWindow.Add<&DailyChallengeController::OnWindowOpened>(this);
  core::Service<DailyChallengeResourceManager>()
      .OnQpkDownloaded.Add<&DailyChallengeController::OnQpkDownloaded>(this);
}

void DailyChallengeController::OnQpkDownloaded(const std::string& monthKey) {
  // A key that can't be read as a month is passed over without an event.
  if (const auto month = DailyChallengeUtils::FromDateStringBackend(monthKey))
    OnResourceBecameAvailable.Raise(month->Month(), month->Year());
}

// Progress ---------------------------------------------------------------------------------------

void DailyChallengeController::ListenToProgress() {
  auto& [settings, progress, calendar, cache, game, windows] = *_services;
  progress.CompletedMonth.Add(this, [&game](const DateTime& day) { game.OnCompletedMonth(day); });
  progress.ProgressChanged.Add(this, [&game, &progress](const DateTime& day) {
    // The count is read when the event comes, so the game gets the day together with the current
    // state of its month.
    game.OnMonthProgressChanged(day, progress.GetCompletedDaysForMonth(day));
  });
}

void DailyChallengeController::ListenToGame() {
  IDailyChallengeAppStateSender& game = _services->Game;
  game.LevelStarted.Add<&DailyChallengeController::OnLevelStarted>(this);
  game.LevelProgressChanged.Add<&DailyChallengeController::OnProgress>(this);
  // A completed level needs no handler of its own: the value it carries goes into the progress
  // like any other.
  game.LevelComplete.Add<&DailyChallengeController::OnProgress>(this);
  game.CloseDailyUI.Add(this, [this] { _services->Windows.CloseAll(); });
}

void DailyChallengeController::OnLevelStarted(const DateTime& day, float progress,
                                              PlayClickSource source) {
  // This only reports the start; the stored progress stays as it is.
  const IDailyChallengeAppStateSender& game = _services->Game;
  DailyChallengeAnalytics::DailyChallengeCalendarPlay(
      day, progress, _services->Progress.GetCompletedDaysForMonth(day), source, game.UserLevel(),
      game.LevelId());
}

void DailyChallengeController::OnProgress(const DateTime& day, float progress) {
  _services->Progress.UpdateProgressForDay(day, progress);
}

void DailyChallengeController::RequestLevelStart(const DateTime& day, PlayClickSource source) {
  // The stored progress goes along, so the game learns how far this day has come.
  _services->Game.RequestLevelStart(day, _services->Progress.GetProgressForDay(day), source,
                                    _services->Settings.UseLocalQpk);
}

// The date ---------------------------------------------------------------------------------------

void DailyChallengeController::OnUpdate() {
  // Any other date counts, also an earlier one after the clock was set back. Further updates on
  // the same day end here.
  if (!_services || _today == Time::Today()) return;
  _today = Time::Today();
  // The calendar moves on before the listeners hear of it, so they find it already told of the new
  // date.
  _services->Calendar.OnDateChanged();
  OnDateChanged.Raise();
}

// At midnight; and now and then, as the clock may be changed, and some days are shorter.
double DailyChallengeController::SecondsUntilDue() const {
  constexpr double Often = 600;
  // At noon this gives 600 seconds, at five minutes to midnight 300.
  return std::min(Often, Time::Today().AddDays(1).SecondsSince(Time::Now()));
}

// Windows ----------------------------------------------------------------------------------------

void DailyChallengeController::OpenCalendar(ShowCalendarPlacement placement,
                                            bool resetSelectedMonth) {
  // Without the reset the calendar's data keeps the month that was selected before.
  if (resetSelectedMonth) _services->Calendar.ResetCalendarSelectedMonth();
  ShowCalendar(placement, {});
}

void DailyChallengeController::OpenCalendar(ShowCalendarPlacement placement,
                                            const DateTime& openMonth) {
  // The month has to be set before the window opens, and before ShowCalendar looks up the opening
  // month for its report.
  _services->Calendar.SetCalendarSelectedMonth(openMonth);
  ShowCalendar(placement, {});
}

void DailyChallengeController::OpenCalendar(const engine::Rect& quilt,
                                            ShowCalendarPlacement placement) {
  // The selected month is left alone here; the rectangle only tells the window where the quilt
  // comes from.
  ShowCalendar(placement, quilt);
}

void DailyChallengeController::ShowCalendar(ShowCalendarPlacement placement,
                                            std::optional<engine::Rect> quilt) {
  const auto& [settings, progress, calendar, cache, game, windows] = *_services;
  windows.Open<DailyChallengeCalendarWindow>({.StarCorners = quilt});
  game.CloseProjectUI();
  // The index must point into the list of months, which therefore can't be empty here.
  const std::string& month =
      calendar.GetMonthsData()[static_cast<std::size_t>(calendar.OpeningMonthIndex)].DateKey;
  // Local packs come first: with them the cache is not asked at all. Otherwise the state depends
  // on whether the pack of the opening month is there.
  DailyChallengeAnalytics::DailyChallengeCalendarShow(
      placement, settings.UseLocalQpk       ? LoadingState::local
                 : cache.IsPackExist(month) ? LoadingState::ready
                                            : LoadingState::loading);
  // The routine waits on its own, so the calendar's opening doesn't stop for it.
  if (!progress.IsTutorialShown()) Start(ShowTutorialOnce());
}

// This hears of windows in general, not only of the calendar, and hands the game what each one
// wants for the status bar.
void DailyChallengeController::OnWindowOpened(ui::IWindowController* window) {
  _services->Game.SetStatusBarState(window->StatusBar(), window->IsStatusBar());
}

// It comes when the player has seen what it is about.
engine::Routine DailyChallengeController::ShowTutorialOnce() {
  // No window at all also ends the wait; otherwise the routine would hang on after the player has
  // closed the calendar.
  const auto isReady = [this] {
    const ui::IWindowController* top = _services->Windows.GetTop();
    return !top || top->IsSubscribed();
  };
  co_await engine::Until(isReady);
  // Both are looked at again, since time has passed: the windows may be closed, or the tutorial
  // may have been opened in another way.
  if (_services->Windows.GetTop() && !_services->Progress.IsTutorialShown()) OpenTutorial(0);
}

void DailyChallengeController::OpenTutorial(int page) {
  _services->Windows.Open<DailyChallengeTutorialWindow>({.CurrentPage = page}, true);
  // Set on every opening, also one the player asks for, so the tutorial doesn't come by itself
  // afterwards.
  _services->Progress.SetTutorialShown();
  DailyChallengeAnalytics::DailyChallengeCalendarInfoShow();
}

void DailyChallengeController::DisableAutorotation() {
  // The lock is held in the name of this object, and EnableAutorotation has to give the same one
  // to release it.
  core::Service<ui::DeviceOrientationsManager>().LockOrientation(this);
}
void DailyChallengeController::EnableAutorotation() {
  core::Service<ui::DeviceOrientationsManager>().RemoveLockOrientation(this);
}

}  // namespace daily_challenge
