/*
 * Turns what happens in tournaments into analytics events and sends them at once, keeping no state
 * between calls. Create starts an event with the tournament's name and the module's version, and
 * the methods add their own parameters before Send. Screens and the actions on them are built from
 * enum names, with a step put behind where there is one. Some calls send nothing, since the screen
 * methods sort out by type what they report.
 */
#include "tournaments/league/tournaments_analytics.h"

#include "services/analytics/orvane_analytics.h"

namespace tournaments {
namespace {

using services::OrvaneAnalytics;

constexpr const char* Version = "1.3.0";  // of the module

// What is added here goes into each event that is about a named tournament; Deeplink, which has no
// name to give, does without it.
OrvaneAnalytics Create(const char* event, const std::string& name) {
  return OrvaneAnalytics::Create(event).AddParam("id", name).AddParam("module_ver", Version);
}

}  // namespace

void TournamentsAnalytics::NewTournament(const std::string& name, const std::string& state) {
  Create("tournaments_new", name).AddParam("state", state).Send();
}

void TournamentsAnalytics::TournamentCalibrationFinish(const std::string& name, int games,
                                                       int scoreGroup, int timeZone) {
  Create("tournaments_calibration_finish", name)
      .AddParam("loc", games)
      .AddParam("skill_group", scoreGroup)
      .AddParam("time_zone", timeZone)
      .Send();
}

void TournamentsAnalytics::TournamentFinish(const std::string& name, const std::string& awardSum,
                                            const std::string& placeSum,
                                            const std::string& awardBest,
                                            const std::string& placeBest) {
  Create("tournaments_finish", name)
      .AddParam("award_sum", awardSum)
      .AddParam("place_sum", placeSum)
      .AddParam("award_best", awardBest)
      .AddParam("place_best", placeBest)
      .Send();
}

void TournamentsAnalytics::TournamentScreen(const std::string& name, PopupType type,
                                            const std::string& placement, int number) {
  // The banner is not reported as a screen; its first showing has ShowBannerFirst.
  if (type == PopupType::tr_banner) return;
  auto event = Create("tournaments_screen", name);
  event.AddParam("screen", type).AddParam("placement", placement);
  // Other types leave the parameter out altogether, so the default of -1 is never sent.
  if (type == PopupType::tr_calibration) event.AddParam("number", std::to_string(number));
  event.Send();
}

void TournamentsAnalytics::TournamentScreenWithStep(const std::string& name, PopupType type,
                                                    const std::string& placement, int step) {
  // Only onboarding has steps here. Its second one goes out as the screen "tr_onboarding2", under
  // the same event name as whole screens.
  if (type != PopupType::tr_onboarding) return;
  Create("tournaments_screen", name)
      .AddParam("screen", engine::EnumName(type) + std::to_string(step))
      .AddParam("placement", placement)
      .Send();
}

void TournamentsAnalytics::TournamentScreenAction(const std::string& name, PopupType type,
                                                  CloseAction action, std::optional<int> step) {
  std::string how = engine::EnumName(action);
  // The member needs its underscore because continue is a C++ keyword; the event must not show it.
  if (action == CloseAction::continue_) how.pop_back();  // "continue"
  // The step is joined to the screen as in TournamentScreenWithStep, so the two events can be
  // matched; without a step the bare name goes out.
  Create("tournaments_screen_action", name)
      .AddParam("action", how)
      .AddParam("screen", engine::EnumName(type) + (step ? std::to_string(*step) : ""))
      .Send();
}

void TournamentsAnalytics::ShowBannerFirst(const std::string& name) {
  Create("tournaments_show_banner_first", name).Send();
}

void TournamentsAnalytics::Deeplink(const std::string& target, bool hasTournament) {
  // The result is 1 when there was a tournament for the link, else 0.
  OrvaneAnalytics::Create("tournaments_deeplink")
      .AddParam("url", target)
      .AddParam("result", hasTournament ? 1 : 0)
      .Send();
}

void TournamentsAnalytics::DownLoadError(const std::string& name) {
  Create("tournaments_download_error", name)
      .AddParam("content", "resources")
      .AddParam("message", "")
      .Send();
}

void TournamentsAnalytics::ContentError(const std::string& name) {
  Create("tournaments_content_error", name).AddParam("content", "resources").Send();
}

}  // namespace tournaments
