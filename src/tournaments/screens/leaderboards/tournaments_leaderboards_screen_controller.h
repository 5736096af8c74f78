#pragma once
#include "tournaments/league/tournaments_analytics.h"
#include "tournaments/league/tournaments_controller.h"
#include "tournaments/screens/leaderboards/tournaments_leaderboards_screen_view.h"

namespace tournaments {

// Shows the present tournament for as long as there is one. When its news can't be had, the player
// is told so, and the screen closes.
class TournamentsLeaderboardsScreenControllerBase
    : public ui::AbstractWindowController<TournamentsLeaderboardsScreenView>,
      public ui::IOpen<TournamentUISettings>,
      public ILeaderboardsView {
 public:
  std::string ScreenId() const override { return ITournamentsWindows::LeaderboardsScreenId; }
  void Open(TournamentUISettings settings) override { _settings = std::move(settings); }
  void ProceedTournamentFinished(std::function<void()> onShown) override;

 protected:
  void SendAction(TournamentsAnalytics::CloseAction action) const;
  TournamentsController& _controller = TournamentsController::Instance();

 private:
  virtual void TryShowTutorial() {}
  virtual void OnBackButtonLogic() = 0;

  void OnSubscribe() override;
  void OnShow(bool playAnimation, ui::Action onComplete) override;
  void OnHide(bool playAnimation, ui::Action onComplete) override;

  bool IsSettingsValid() const {
    return _settings.Tournament && !_settings.Tournament->Leaderboards().empty();
  }
  void SendScreen(int tab);
  void SubscribeAnew();
  void OnRequestFailed();
  void OnTournamentUpdated();
  void OnInfoButton();
  void OnPlayButton();

  // What is done as soon as nothing lies over the screen.
  enum class ActionAfterRequest { None, Close, ShowFailPopUp };

  TournamentUISettings _settings;
  std::string _tournamentName;  // empty while there is none to show
  TournamentsAnalytics::PopupType _leaderboardsType = TournamentsAnalytics::PopupType::tr_screen;
  ActionAfterRequest _action = ActionAfterRequest::None;
  bool _isFinishing = false;  // the player only looks, until he is told how it has ended
};

class TournamentsLeaderboardsScreenController : public TournamentsLeaderboardsScreenControllerBase {
 private:
  void TryShowTutorial() override;
  void OnBackButtonLogic() override;
};

// After a game: a sheet that leads back to where the player was.
class TournamentsLeaderboardsModalScreenController
    : public TournamentsLeaderboardsScreenControllerBase {
 public:
  const std::type_info& ViewType() const override {
    return typeid(TournamentsLeaderboardsModalScreenView);
  }

 private:
  void OnBackButtonLogic() override;
};

}  // namespace tournaments
