/*
 * Runs a visit to the tutorial, from the first page shown to the report on how it ended. Open
 * starts a visit and GoOn takes over one from GetVisit; both prepare the pages before they show
 * one. Subscribe then makes the scroll and the buttons live. A page change stops the old page,
 * reports the step and restarts the clock, and once the scroll has settled an animated page is
 * played. OnDone and OnBack send the closing report.
 */
#include "menus/help/tutorial_content.h"

#include "core/container/project_context.h"
#include "liveops/contract/i_sudoku_app_state_listener.h"
#include "ui/sound/playback_controller.h"

namespace menus {
namespace {

void PlayButtonSound() { ui::PlaybackController::Get().PlaySound(ui::SoundType::Button); }

engine::DateTime Now() { return engine::Clock::Get().UtcNow(); }
float SecondsSince(const engine::DateTime& time) {
  return static_cast<float>(Now().SecondsSince(time));
}

}  // namespace

using puzzle::SudokuAnalytics;

// Coming -----------------------------------------------------------------------------------------

void TutorialContent::Open(bool isAnimated, TutorialSource from, puzzle::GameMode gameMode,
                           int page) {
  // CurrentPage stays -1 here, so the call of OnPageChanged below counts as a change even for page
  // 0 and sets the buttons. No sound is heard, as that waits for Subscribe.
  _visit = {from, gameMode, Now(), Now()};
  Prepare(isAnimated);
  ShowPage(page);
  OnPageChanged(_scroll->CurrentPage());
}

// The page is already the current one of the visit, so OnPageChanged is not called and the step is
// not reported twice. That is why the buttons are set here.
void TutorialContent::GoOn(bool isAnimated, const Visit& visit) {
  _visit = visit;
  Prepare(isAnimated);
  ShowPage(visit.CurrentPage);
  SetButtonEnable(visit.CurrentPage);
  // Prepare may have reset the page; finished again, it is not replayed by Subscribe.
  if (visit.IsPlayed) Page(visit.CurrentPage).Finish();
}

TutorialContent::Visit TutorialContent::GetVisit() const {
  Visit visit = _visit;
  visit.IsPlayed = Page(visit.CurrentPage).IsFinished();
  return visit;
}

void TutorialContent::Prepare(bool isAnimated) {
  _isAnimated = isAnimated;
  // Pages and texts are matched by their order, and at() throws when there are fewer texts than
  // pages.
  _pages = Owner().GetAllInChildren<TutorialPageAnimation>();
  for (std::size_t page = 0; page < _pages.size(); ++page) {
    _pages[page]->SetWords(*_textParts.at(page));
    if (isAnimated)
      _pages[page]->Reset();
    else
      _pages[page]->Finish();
  }
  // Pictures and words then move together, instead of the picture running ahead.
  if (!isAnimated) _scroll->SetImageDurationCoefficient(1);
}

void TutorialContent::ShowPage(int page) {
  _scroll->SetPage(page);
  _dots->SetToggle(_scroll->CurrentPage());
}

void TutorialContent::Subscribe(engine::Trackable* owner, std::function<void()> onDone) {
  _isPlaySounds = true;
  _onDoneAction = std::move(onDone);
  _scroll->SetEnabled(true);
  _scroll->PageChanged.Add(owner, [this](int page) { OnPageChanged(page); });
  _scroll->PageChangeEnded.Add(owner, [this](int page) { OnPageChangeEnded(page); });
  _scroll->BeginDrag.Add(owner, [this] { Page(_visit.CurrentPage).Stop(); });
  const auto listen = [this, owner](engine::Button& button, auto action) {
    button.Clicked.Add(owner, [this, action] {
      // A click that comes right after a page was turned is dropped, so that one touch does not do
      // both.
      if (!_scroll->HasJustTurned()) action();
    });
  };
  listen(*_nextButton, [this] { OnNextPage(); });
  listen(*_prevButton, [this] { OnPrevPage(); });
  for (const auto& button : {_skipButton, _doneButton})
    listen(*button, [this] {
      OnSkip();
      PlayButtonSound();
    });
  // Pages that are seen as they end, or were played before the visit moved here, are left alone.
  if (!Page(_visit.CurrentPage).IsFinished()) PlayPage(_visit.CurrentPage);
}

void TutorialContent::Unsubscribe() {
  _isPlaySounds = false;
  _scroll->SetEnabled(false);
  // Stop does not mark the page as finished, so a page cut short starts again at the next
  // Subscribe.
  Page(_visit.CurrentPage).Stop();
}

// Turning pages ----------------------------------------------------------------------------------

void TutorialContent::OnPageChanged(int page) {
  // Keeps the sound and the report to one for each change of page.
  if (page == _visit.CurrentPage) return;
  if (_isPlaySounds) PlayButtonSound();
  if (_visit.CurrentPage >= 0) {
    _prevPage = _visit.CurrentPage;
    Page(_prevPage).Stop();
  }
  _visit.CurrentPage = page;
  // StepTime still holds when the page now left was opened, so it must be renewed after this.
  // Steps count from 1.
  SudokuAnalytics::SendTutorialStep(_visit.GameMode, SecondsSince(_visit.StepTime), _visit.From,
                                    page + 1);
  SetButtonEnable(page);
  _visit.StepTime = Now();
  // The page slides in empty and is played when the turn has ended.
  if (_isAnimated) Page(page).Reset();
}

void TutorialContent::OnPageChangeEnded(int page) {
  if (!_isAnimated) return;
  // The old page is put back after the turn, not while it can still be seen leaving.
  Page(_prevPage).Reset();
  PlayPage(page);
}

void TutorialContent::PlayPage(int page) {
  Page(page).Reset();
  Page(page).Play();
}

void TutorialContent::OnNextPage() {
  if (_visit.CurrentPage + 1 < PagesCount()) _scroll->OnNextButton();
}

void TutorialContent::OnPrevPage() {
  if (_visit.CurrentPage > 0) _scroll->OnPreviousButton();
}

void TutorialContent::SetButtonEnable(int page) {
  // A lone page is first and last at once: no way on or back, just the done button.
  const bool isFirst = page == 0, isLast = page + 1 == PagesCount();
  _skipButton->Owner().SetActive(isFirst && !_isAnimated);
  _prevButton->Owner().SetActive(!isFirst);
  _nextButton->Owner().SetActive(!isLast);
  _doneButton->Owner().SetActive(isLast);
}

// Going ------------------------------------------------------------------------------------------

bool TutorialContent::OnEscape() {
  // On the first page, or before any is open, the caller has to deal with it.
  if (_visit.CurrentPage <= 0) return false;
  OnPrevPage();
  return true;
}

void TutorialContent::StopAllAnimation() {
  _scroll->StopAnimation();
  Page(_visit.CurrentPage).Stop();
}

void TutorialContent::OnSkip() {
  StopAllAnimation();
  // Calls a copy, which stays alive even if the call replaces the member or ends this object.
  if (const auto done = _onDoneAction) done();
}

void TutorialContent::OnClose(bool isBack) {
  // The listener is told whichever way the player leaves, going back included.
  core::Service<liveops::ISudokuAppStateListener>().OnTutorialComplete();
  const float total = SecondsSince(_visit.OpenTime), onPage = SecondsSince(_visit.StepTime);
  // With five pages, leaving at step 1 to 3 is a skip, and at 4 or 5 a finish.
  const int step = _scroll->CurrentPage() + 1;
  // Whoever has seen the last page but one knows the rules.
  if (isBack)
    SudokuAnalytics::SendTutorialBack(_visit.GameMode, onPage, _visit.From, step);
  else if (step < PagesCount() - 1)
    SudokuAnalytics::SendTutorialSkip(_visit.GameMode, _isAnimated ? total : onPage, _visit.From,
                                      step);
  else
    SudokuAnalytics::SendTutorialFinish(_visit.GameMode, total, _visit.From);
}

}  // namespace menus
