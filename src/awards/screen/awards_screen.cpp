/*
 * Runs the awards screen: picks its view, fills it when shown, and turns clicks and swipes into a
 * change of tab. The open tab is kept here and not in the view, so it survives a turn of the
 * screen. OnShow and Select pass it on to the view, to the manager that counts unwatched awards
 * and to the toast, and these have to stay in step.
 */
#include "awards/screen/awards_screen.h"

#include <algorithm>

#include "awards/screen/awards_window_content_inner_tablet.h"
#include "awards/store/awards_analytics.h"
#include "core/container/project_context.h"
#include "core/util/screen_utils.h"
#include "ui/sound/playback_controller.h"

namespace awards {

using core::Service;

const std::type_info& AwardsScreen::ViewType() const {
  const bool isPanel =
      core::ScreenUtils::IsTablet() && Service<AwardsManager>().Settings().ShowsPanel;
  return isPanel ? typeid(AwardsWindowContentInnerTablet) : typeid(AwardsScreenView);
}

// This isn't tied to WhileSubscribed, so an id can come while the screen is hidden; the refresh
// checks IsShown for that reason.
void AwardsScreen::OnInit() {
  Service<AwardsManager>().AwardResourceIdUpdated.Add<&AwardsScreen::OnAwardResourceIdUpdated>(
      this);
}

void AwardsScreen::OnShow(bool playAnimation, ui::Action onComplete) {
  // The flag is used up here: one turn excuses one showing from being counted as an opening.
  const bool isTurned = std::exchange(_isTurned, false);
  if (!isTurned) AwardsAnalytics::Open();
  const auto tabs = Service<AwardsManager>().GetAllTabs();
  // The tab kept from last time may no longer be offered. With no tabs at all it stays as it is,
  // since there is no front to take.
  if (!tabs.empty() && std::ranges::find(tabs, _tab) == tabs.end()) _tab = tabs.front();
  _view->ShowBackButton(_data.IsBackButtonType);
  // The badge of the page that is open counts until the player has seen another one.
  _view->ShowBadges();
  Service<AwardsManager>().SetTabWatched(_tab);
  // The toast listens before the page is filled, so that a picture that fails during the filling
  // is not missed.
  _toast.OnShowScreen(_view->Toast(), _view->Page(_tab).Type(), isTurned);
  _view->ShowTab(_tab, false);
  AbstractWindowController::OnShow(playAnimation, std::move(onComplete));
}

void AwardsScreen::OnSubscribe() {
  BackBy([this] { Back(); }, engine::Ref(&_view->BackButton()), engine::Ref(_view->DoneButton()));
  for (const auto tab : {AwardsTabType::Challenges, AwardsTabType::Events})
    _view->TabButton(tab).Clicked.Add(WhileSubscribed(), [this, tab] { Select(tab); });
  _view->Challenges().Clicked.Add(WhileSubscribed(),
                                  [this](const AwardChallenge& cup) { OpenMonth(cup); });
  if (auto* viewer = _view->Viewer()) {
    // With a viewer, ShowTab fills only the chosen page, so the others are filled when a pull is
    // about to reveal them.
    viewer->BeginDrag.Add(WhileSubscribed(), [this] { ShowNeighbours(); });
    viewer->Swiped.Add(WhileSubscribed(), [this](int page) {
      ui::PlaybackController::Get().PlaySound(ui::SoundType::Button);
      Select(page == 0 ? AwardsTabType::Challenges : AwardsTabType::Events);
    });
  }
  Service<AwardsManager>().UnwatchedCountChanged.Add(WhileSubscribed(),
                                                     [this] { _view->ShowBadges(); });
  _toast.Subscribe();
}

// The pages are put away only when hiding is over, so they stay seen while the screen leaves. The
// view may be gone by then.
void AwardsScreen::OnHide(bool playAnimation, ui::Action onComplete) {
  AbstractWindowController::OnHide(playAnimation, [this, onComplete = std::move(onComplete)] {
    _toast.OnHideScreen(false);
    if (_view) _view->HideTabs();
    onComplete();
  });
}

void AwardsScreen::Select(AwardsTabType tab) {
  if (tab == _tab) return;
  _tab = tab;
  // This replaces the whole set, so pages that were added during a pull no longer count.
  _toast.SetAwardType(_view->Page(tab).Type());
  _view->ShowTab(tab, true);
  Service<AwardsManager>().SetTabWatched(tab);
  _view->ShowBadges();
}

void AwardsScreen::ShowNeighbours() {
  for (const auto tab : Service<AwardsManager>().GetAllTabs()) {
    if (tab == _tab) continue;
    _toast.AddAwardType(_view->Page(tab).Type());
    _view->Page(tab).OnShow(false);
  }
}

// The calendar opens below, and is seen as the screen goes.
void AwardsScreen::OpenMonth(const AwardChallenge& cup) {
  if (!Service<AwardsManager>().AdapterChallenges().OpenCalendar(cup.Year, cup.Month)) return;
  AwardsAnalytics::Action(AwardsActions::dc_calendar);
  _manager->Back();
}

// They come for all cups at once.
void AwardsScreen::OnAwardResourceIdUpdated(const std::string&) {
  // Each id cancels the refresh that is waiting: ten ids in a row, before it runs, refill the page
  // once.
  _refresh.Kill();
  _refresh = engine::Tween::Call(this, 0, [this] {
    if (IsShown()) _view->ShowTab(_tab, false);
  });
}

void AwardsScreen::Back() {
  AwardsAnalytics::Action(AwardsActions::back);
  // Hidden here so that the toast leaves along with the screen; OnHide gets to it only at the end.
  _toast.OnHideScreen(true);
  _manager->Back(_data.CloseTransition);
}

}  // namespace awards
