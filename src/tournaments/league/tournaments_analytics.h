#pragma once
#include <optional>
#include <string>

namespace tournaments {

// What is reported of tournaments, each by its name. Steps and pages count from 1.
struct TournamentsAnalytics {
  // The members' names are what events say.
  enum class PopupType {
    tr_event_reward,
    tr_event_next_time,
    tr_event_calibration,
    tr_screen_sum_tab,
    tr_screen_best_tab,
    tr_screen,
    tr_calibration,
    tr_onboarding,
    tr_banner,
  };
  enum class CloseAction { play, claim, collect, continue_, ok, back, close, info, done };

  static void NewTournament(const std::string& name, const std::string& state);
  static void TournamentCalibrationFinish(const std::string& name, int games, int scoreGroup,
                                          int timeZone);
  // Places count from 1; what there is none of is empty.
  static void TournamentFinish(const std::string& name, const std::string& awardSum,
                               const std::string& placeSum, const std::string& awardBest,
                               const std::string& placeBest);

  // The number is that of the games left; only tr_calibration tells it.
  static void TournamentScreen(const std::string& name, PopupType type,
                               const std::string& placement, int number = -1);
  static void TournamentScreenWithStep(const std::string& name, PopupType type,
                                       const std::string& placement, int step);
  static void TournamentScreenAction(const std::string& name, PopupType type, CloseAction action,
                                     std::optional<int> step = {});
  static void ShowBannerFirst(const std::string& name);
  static void Deeplink(const std::string& target, bool hasTournament);

  static void DownLoadError(const std::string& name);
  static void ContentError(const std::string& name);
};

}  // namespace tournaments
