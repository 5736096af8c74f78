#pragma once
#include "core/util/screen_utils.h"
#include "tournaments/league/i_tournaments_windows.h"
#include "tournaments/league/tournaments_resource_loader.h"

namespace tournaments {

class TournamentsController;

enum class PopUpType {
  CalibrationPassed,
  EventEnded,
  NoEvent,
  NoInternet,
  LeaderboardUpdateFail,
  SmthWrong
};

// Decides which of the tournament's windows opens, and when.
class TournamentsUiController : public engine::Trackable {
 public:
  explicit TournamentsUiController(TournamentsController& controller);

  // What the player does.
  void OnBannerClicked();
  void OnWidgetClicked();  // on the win screen
  // False when it leads elsewhere. It waits as pop-ups do, and until it is known what there is.
  bool OpenTournamentsScreenFromDeeplink(const std::string& link);
  // Opens what there is to see of the tournament now. False when there is nothing.
  bool OpenCurrentTournamentInfoScreen(const std::string& placement, bool sendRequest = true);
  void ShowTutorialPopUp();
  bool IsTutorialPopUpShown() const;  // ever

  void CloseWindows();  // the tournament is no more, and they go with its bundle

  // What the tournament's views say.
  void OnBannerShown();
  bool IsBannerShown() const;            // ever on this machine
  engine::Event<> OnBannerHasBeenShown;  // for the first time

  // Pop-ups.
  bool ShowPopUp(PopUpType type);  // false when none has opened
  // Some come by themselves, as soon as the game lets them. One waits at a time, the latest.
  void RequestShowPopUp(PopUpType type);
  engine::Event<> PopUpRequested;
  bool TryShowPendingPopUp();
  engine::Event<> PopUpClosed;
  // The result of the tournament is here. It is told at once when the player has asked for it.
  void ProceedEventFinish(bool forceShow);

  // Whether there is anything of the tournament to be shown.
  bool CanShowUi() const;
  // The present scene's, with the tournament's own windows; null while none can open.
  ui::IWindowsManager* WindowsManager() const;
  std::string TopScreenId() const;
  // The template of a view that comes with the bundle, such as the banner's; null without one.
  template <class View>
  const engine::Template* GetTemplate() const {
    return CanShowUi()
               ? Bundle()->UiScreenSettings->GetTemplate<View>(core::ScreenUtils::IsTablet())
               : nullptr;
  }

 private:
  const TournamentsBundleData* Bundle() const;
  TournamentUISettings PopUpSettings() const;

  bool TryOpenLink();
  bool NeedsInternet() const;
  void OpenActive(const std::string& placement, bool sendRequest);
  void OpenFinished(const std::string& placement, bool sendRequest);
  void OpenCalibrationScreen(const std::string& placement);
  void OpenLeaderboards(const std::string& placement, bool sendRequest, bool isModal);

  void OpenLoadingScreen(const std::string& placement);
  void EndLoading();
  void CloseLoadingScreen();
  void OnLoadingFailed();
  void OnLoaded();

  bool ShowAlert(PopUpType type);
  bool ShowCalibrationFinished();
  void ShowFinishPopUp();
  bool ShowEventFinished();
  bool ShowEventFinished(const std::vector<std::string>& medals);
  bool NeedShowNextTimePopUp() const;

  TournamentsController& _controller;
  std::optional<PopUpType> _pending;
  std::string _linkTarget;
  engine::Ref<ui::IWindowsManager> _linkWindows;  // of the scene that a link waits in; none without
  std::string _loadingPlacement;                  // from where the loading screen was opened
};

}  // namespace tournaments
