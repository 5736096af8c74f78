#pragma once
#include "engine/draw/clip_area.h"
#include "tournaments/lists/leaderboard_view.h"
#include "tournaments/screens/leaderboards/leaderboards_layout_configurator.h"
#include "tournaments/screens/tournament_screen_view.h"
#include "ui/controls/pager.h"
#include "ui/kit/segmented_controls.h"

namespace tournaments {

// The leaderboards of a tournament, a page for each, and how long it still goes on.
class TournamentsLeaderboardsScreenView : public TournamentScreenView {
 public:
  engine::Event<int> TabClicked;  // another page, by its tab
  // Leads back, too, where the screen does not fill the window.
  const engine::Ref<engine::Button>& BackgroundButton() const { return _modalBackgroundBackButton; }

  void Init() override;
  void ConfigureView(TournamentEvent& tournament);
  // There is news.
  void UpdateLeaderboards();
  // It is over: shows the player's place a last time, and then calls back.
  void FinishTournament(std::function<void()> onShown);

 protected:
  void HideLogic(ui::Action onComplete) override;

 private:
  virtual bool IsModal() const { return false; }

  void ConfigureTabs();
  void UpdateBadges();
  void ConfigureLeaderboards();
  PlayerEntryConfig GetConfig(const LeaderboardData& leaderboard) const;
  LeaderboardsOpenData GetOpenData(int tab) const;

  LeaderboardView* OpenedView() const;  // null while there is none
  bool IsAtRest() const { return !OpenedView() || !OpenedView()->Animating(); }
  bool TryOpenTab(int tab);
  void OpenTab(int tab, bool isAnimated);
  void ShowNeighbours(bool areShown);
  void OnAnimatingStateChanged();
  void UpdateTab();
  engine::Routine UpdateTabAtRest();
  engine::Routine ShowEnd(std::function<void()> onShown);

  std::vector<engine::Ref<engine::Node>> _totalMark, _bestMark;  // on the cups
  engine::TemplateRef _leaderboardViewTemplate;
  engine::Ref<ui::Pager> _parentScrollSnap;
  engine::Ref<engine::ClipArea> _pagesEdge;
  engine::Ref<ui::SegmentedControls> _segmentedControls;
  engine::Ref<LeaderboardsLayoutConfigurator> _layout;
  engine::OptionalRef<engine::Button> _modalBackgroundBackButton;

  engine::Ref<TournamentEvent> _currentTournament;
  std::vector<engine::Ref<LeaderboardView>> _leaderboardsView;  // maybe more than there are lists
  int _lastTab = 0;
  engine::RoutineHandle _waitForAnimationRoutine, _endRoutine;

 public:
  using Described =
      engine::Extends<TournamentScreenView, &TournamentsLeaderboardsScreenView::_totalMark,
                      &TournamentsLeaderboardsScreenView::_bestMark,
                      &TournamentsLeaderboardsScreenView::_leaderboardViewTemplate,
                      &TournamentsLeaderboardsScreenView::_parentScrollSnap,
                      &TournamentsLeaderboardsScreenView::_pagesEdge,
                      &TournamentsLeaderboardsScreenView::_segmentedControls,
                      &TournamentsLeaderboardsScreenView::_layout,
                      &TournamentsLeaderboardsScreenView::_modalBackgroundBackButton>;
};
inline const bool TournamentsLeaderboardsScreenViewKnown =
    engine::Know<TournamentsLeaderboardsScreenView>();

// The same as a sheet, after a game: the player's score counts up.
class TournamentsLeaderboardsModalScreenView : public TournamentsLeaderboardsScreenView {
  bool IsModal() const override { return true; }

 public:
  using Described = engine::Extends<TournamentsLeaderboardsScreenView>;
};
inline const bool TournamentsLeaderboardsModalScreenViewKnown =
    engine::Know<TournamentsLeaderboardsModalScreenView>();

}  // namespace tournaments
