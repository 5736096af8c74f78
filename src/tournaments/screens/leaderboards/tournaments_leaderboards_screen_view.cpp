/*
 * Shows the lists of a tournament as pages under tabs and keeps the two in step. ConfigureView
 * fills everything and opens the first tab; clicks and swipes both go through TryOpenTab. News
 * waits in a routine until the view is at rest, so that it does not disturb a movement, and the
 * end of the tournament has a routine of its own that goes before it. _lastTab is the open tab
 * throughout, and without _currentTournament no tab can be opened.
 */
#include "tournaments/screens/leaderboards/tournaments_leaderboards_screen_view.h"

#include <algorithm>

#include "core/container/project_context.h"
#include "tournaments/league/tournaments_controller.h"
#include "ui/localization/localized.h"
#include "ui/windows/device_orientations_manager.h"

namespace tournaments {

void TournamentsLeaderboardsScreenView::Init() {
  TournamentScreenView::Init();
  _segmentedControls->Clicked.Add(this, [this](int tab) {
    // TabClicked tells of real changes by a click; a click on the open tab and a swipe do not
    // raise it.
    if (TryOpenTab(tab)) TabClicked.Raise(tab);
  });
  _parentScrollSnap->SetEnabled(
      TournamentsController::Instance().Data.Settings.UseSwipeForLeaderboards);
  _parentScrollSnap->BeginDrag.Add(this, [this] { ShowNeighbours(true); });
  _parentScrollSnap->Swiped.Add(this, [this](int page) { TryOpenTab(page); });
  _parentScrollSnap->PageChangeEnded.Add(this, [this](int) { ShowNeighbours(false); });
}

void TournamentsLeaderboardsScreenView::HideLogic(ui::Action onComplete) {
  // Both routines work on the tournament, so they stop before it is let go.
  _waitForAnimationRoutine.Stop();
  _endRoutine.Stop();
  for (const auto& view : _leaderboardsView) view->HideLeaderboard();
  _currentTournament = nullptr;
  TournamentsController::Instance().Data.AvatarController.UnloadUnusedAvatars();
  TournamentScreenView::HideLogic(std::move(onComplete));
}

// What it shows ----------------------------------------------------------------------------------

void TournamentsLeaderboardsScreenView::ConfigureView(TournamentEvent& tournament) {
  _currentTournament = &tournament;
  _lastTab = 0;
  ConfigureTabs();
  // All pages are on while they are filled; OpenTab switches the others off again.
  ShowNeighbours(true);
  ConfigureLeaderboards();
  OpenTab(0, false);
}

void TournamentsLeaderboardsScreenView::ConfigureTabs() {
  const std::size_t count = _currentTournament->Leaderboards().size();
  std::vector<ui::SegmentedControls::Segment> tabs;
  for (std::size_t i = 0; i < count; ++i)
    tabs.push_back({ui::Localized("tournaments_leaderboards_tab_" + std::to_string(i))});
  _segmentedControls->Init(tabs, 0);
  _layout->ConfigureView(count > 1);
}

// A 1 where the player has another place than when he last looked.
void TournamentsLeaderboardsScreenView::UpdateBadges() {
  for (int tab = 0; tab < std::ssize(_currentTournament->Leaderboards()); ++tab) {
    // The open tab has no badge, since the player is looking at it.
    const bool isNew = tab != _lastTab && _currentTournament->LeaderboardProgressDiffers(tab);
    _segmentedControls->SetControlsItemCount(tab, isNew ? 1 : 0);
  }
}

void TournamentsLeaderboardsScreenView::ConfigureLeaderboards() {
  const auto& leaderboards = _currentTournament->Leaderboards();
  // Views are kept from one tournament to the next and only added to. After one with two lists,
  // one with a single list switches the second view off below. The listener is added here, where a
  // view is made, so it is not added twice.
  while (_leaderboardsView.size() < leaderboards.size()) {
    auto& view = _leaderboardViewTemplate.Make<LeaderboardView>(&_parentScrollSnap->Content());
    view.OnAnimatingStateChanged.Add<&TournamentsLeaderboardsScreenView::OnAnimatingStateChanged>(
        this);
    _leaderboardsView.emplace_back(&view);
  }
  for (std::size_t i = 0; i < _leaderboardsView.size(); ++i) {
    _leaderboardsView[i]->Owner().SetActive(i < leaderboards.size());
    if (i >= leaderboards.size()) continue;
    _leaderboardsView[i]->SetConfig(GetConfig(leaderboards[i]), IsModal());
    _leaderboardsView[i]->Init(GetOpenData(int(i)), leaderboards[i]);
  }
}

PlayerEntryConfig TournamentsLeaderboardsScreenView::GetConfig(
    const LeaderboardData& leaderboard) const {
  const TournamentsInitializationData& data = TournamentsController::Instance().Data;
  const auto& trophies = _currentTournament->AvailableTrophies();
  const auto own = trophies.find(leaderboard.type);
  // A list without trophies of its own gets an empty set.
  return {.Trophies = own == trophies.end() ? TournamentEvent::Trophies() : own->second,
          .PlayerName = data.AppStateSender.AuthUserInfo().name,
          .HasSpecialIcon = data.Settings.UseSpecialIconOnPlayers,
          .AvatarController = &data.AvatarController};
}

LeaderboardsOpenData TournamentsLeaderboardsScreenView::GetOpenData(int tab) const {
  const TournamentsEventProgress& seen = _currentTournament->Data.Progress();
  const auto of = [tab](const std::vector<int>& all) {
    // Progress may hold fewer entries than there are tabs: with one rank seen, tab 1 gives
    // NotSeen.
    return tab < std::ssize(all) ? all[std::size_t(tab)] : TournamentsEventProgress::NotSeen;
  };
  return {of(seen.SeenPlayerRanks), of(seen.SeenPlayerScores)};
}

// Tabs -------------------------------------------------------------------------------------------

LeaderboardView* TournamentsLeaderboardsScreenView::OpenedView() const {
  // The lists can become fewer while a tab is open, so the index is checked against the views and
  // the tournament both.
  const bool isOpen = _currentTournament && _lastTab < std::ssize(_leaderboardsView) &&
                      _lastTab < std::ssize(_currentTournament->Leaderboards());
  return isOpen ? _leaderboardsView[std::size_t(_lastTab)].Get() : nullptr;
}

bool TournamentsLeaderboardsScreenView::TryOpenTab(int tab) {
  if (tab == _lastTab || !_currentTournament) return false;
  // A waiting update is not needed any more, as OpenTab shows the present data.
  _waitForAnimationRoutine.Stop();
  _segmentedControls->SelectControl(tab, true);
  OpenTab(tab, true);
  return true;
}

void TournamentsLeaderboardsScreenView::OpenTab(int tab, bool isAnimated) {
  for (const auto& view : _leaderboardsView) view->HideLeaderboard();
  // Set before the calls below, as ShowNeighbours and OpenedView go by it.
  _lastTab = tab;
  if (isAnimated) ShowNeighbours(true);
  _parentScrollSnap->SetPage(tab, isAnimated);
  // With animation the neighbours stay until PageChangeEnded; without it they go at once.
  if (!isAnimated) ShowNeighbours(false);
  const LeaderboardData& leaderboard = _currentTournament->Leaderboards()[std::size_t(tab)];
  // What was seen last is read before OnLeaderboardVisited, which counts the present place as
  // seen. The other way round the list would have no old place to start from.
  OpenedView()->ShowLeaderboard(GetOpenData(tab), leaderboard);
  _currentTournament->OnLeaderboardVisited(tab);
  UpdateBadges();
  const bool isTotal = leaderboard.type == LeaderboardType::total_score;
  for (const auto& mark : _totalMark) mark->SetActive(isTotal);
  for (const auto& mark : _bestMark) mark->SetActive(!isTotal);
}

// While pages turn they end at the edge of their card. At rest a row may be lifted beyond it.
void TournamentsLeaderboardsScreenView::ShowNeighbours(bool areShown) {
  _pagesEdge->SetEnabled(areShown);
  for (int i = 0; i < std::ssize(_leaderboardsView); ++i)
    _leaderboardsView[std::size_t(i)]->SetSeen(areShown || i == _lastTab);
}

void TournamentsLeaderboardsScreenView::OnAnimatingStateChanged() {
  auto& orientations = core::Service<ui::DeviceOrientationsManager>();
  // One moving list is enough to hold the orientation; it is let go when the last has come to
  // rest.
  const bool isAnimating =
      std::ranges::any_of(_leaderboardsView, [](const auto& view) { return view->Animating(); });
  if (isAnimating)
    orientations.LockOrientation(this);
  else
    orientations.RemoveLockOrientation(this);
}

// News -------------------------------------------------------------------------------------------

void TournamentsLeaderboardsScreenView::UpdateLeaderboards() {
  // While the end is shown ShowEnd brings the list up to date itself.
  if (!OpenedView() || _endRoutine.IsRunning()) return;
  UpdateBadges();
  // A newer update replaces one that still waits. Nothing is lost, because UpdateTab reads the
  // data when it runs.
  _waitForAnimationRoutine.Stop();
  _waitForAnimationRoutine = Start(UpdateTabAtRest());
}

engine::Routine TournamentsLeaderboardsScreenView::UpdateTabAtRest() {
  if (!IsAtRest()) co_await engine::Until([this] { return IsAtRest(); });
  UpdateTab();
}

void TournamentsLeaderboardsScreenView::UpdateTab() {
  // Asked for after the wait, since the open tab or the lists may have changed meanwhile.
  LeaderboardView* view = OpenedView();
  if (!view) return;
  view->OnLeaderboardUpdated(_currentTournament->Leaderboards()[std::size_t(_lastTab)]);
  _currentTournament->OnLeaderboardVisited(_lastTab);
  UpdateBadges();
}

void TournamentsLeaderboardsScreenView::FinishTournament(std::function<void()> onShown) {
  // ShowEnd calls UpdateTab too, so a waiting update would only do it twice.
  _waitForAnimationRoutine.Stop();
  _endRoutine.Stop();
  _endRoutine = Start(ShowEnd(std::move(onShown)));
}

// Taken by value, as the routine goes on after FinishTournament has returned. It waits three
// times: for what still moves, for the last update of the list, and for the scroll to the player.
// Only then is onShown called, so the result is not told before the player has seen his place.
engine::Routine TournamentsLeaderboardsScreenView::ShowEnd(std::function<void()> onShown) {
  constexpr float LookSeconds = 1;
  const std::function isAtRest = [this] { return IsAtRest(); };
  co_await engine::Until(isAtRest);
  UpdateTab();
  co_await engine::Until(isAtRest);
  // The view is looked up anew after each wait and not kept across one.
  if (LeaderboardView* view = OpenedView()) view->ScrollToPlayer(LookSeconds);
  co_await engine::Until(isAtRest);
  onShown();
}

}  // namespace tournaments
