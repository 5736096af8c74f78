/*
 * Builds the tournaments at the start of the game, binds their services to the project context and
 * connects their events to awards and statistics. When they are off, only the statistics are told
 * and nothing is bound. The order counts: what the controller takes is bound before it, and the
 * listeners are added before it is initialized.
 */
#include "tournaments/install.h"

#include "awards/pictures/i_sprite_service.h"
#include "awards/store/sudoku_awards_adapter_events.h"
#include "engine/scene/settings.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/progress/game_constants.h"
#include "puzzle/save/game_history.h"
#include "services/device/deep_link_helper.h"
#include "services/local/local_plugins.h"
#include "stats/record/stats_manager.h"
#include "tournaments/league/tournaments_app_state_sender.h"
#include "tournaments/league/tournaments_wrapper.h"
#include "tournaments/screens/tournaments_windows.h"
#include "ui/localization/localization_controller.h"
#include "ui/windows/i_windows_manager.h"

namespace tournaments {

using core::Service;

namespace {

// Passes a deep link on to the wrapper and returns its answer. It keeps only a reference, so the
// wrapper must live as long as links may still be handled.
struct TournamentDeeplinkProcessor : services::IDeeplinkProcessor {
  explicit TournamentDeeplinkProcessor(TournamentsWrapper& tournaments)
      : Tournaments(tournaments) {}
  std::string Key() const override { return puzzle::ModuleConstants::Ads::DeepLinkTournaments; }
  bool Handle(const std::string& link) override {
    return Tournaments.OpenTournamentsScreenFromDeeplink(link);
  }
  TournamentsWrapper& Tournaments;
};

// What becomes of a tournament in the rest of the game.
void FollowTournaments(TournamentsController& tournaments, stats::StatsManager* stats) {
  // The adapter is looked up when an award comes, not here, so it need not exist yet at this
  // point. This listener is added before the check for statistics, because awards must be handed
  // out without them too.
  tournaments.ApplyReward.Add(&tournaments, [](const awards::AwardEvent& award) {
    Service<awards::SudokuAwardsAdapterEvents>().HandleAward(award);
  });
  if (!stats) return;
  tournaments.OnBecameTournamentParticipant.Add(stats, [stats](const std::string& id) {
    stats->GStatsTournamentParticipated({{engine::Clock::Get().Now()}, id});
  });
  tournaments.OnTournamentFinished.Add(stats, [stats](const std::string& id, int rank) {
    // The event counts ranks from 0 and the statistics count positions from 1, so rank 0 is
    // recorded as position 1.
    stats->GStatsTournamentPositionEarned({{engine::Clock::Get().Now()}, id, rank + 1});
  });
  // Also where the statistics were not there to hear of it, or have lost it since.
  if (tournaments.Ui.IsBannerShown()) stats->SetTournamentsHaveBeenShown();
  tournaments.Ui.OnBannerHasBeenShown.Add<&stats::StatsManager::SetTournamentsHaveBeenShown>(stats);
}

}  // namespace

void Install(core::ProjectContext& game) {
  auto& config = Service<services::IConfigController>();
  // Without a configured value the default of 1 leaves tournaments on; a value of 0 or an empty
  // address is enough to turn them off.
  const bool isOn = config.GetConfigValue("tnts_request", 1) != 0 &&
                    !Service<services::LocalPlugins>().Settings().Address("tournaments").empty();
  auto* stats = core::ProjectContext::GetInstance<stats::StatsManager>();
  // This stands before the return, so that the statistics also learn that the mode is off.
  if (stats) stats->SetModeTournaments(isOn);
  if (!isOn) return;

  // Settings that can't be loaded are replaced by the defaults, so the controller gets a valid
  // object either way.
  const auto& settings = game.Bind<TournamentsSettings>(std::make_unique<TournamentsSettings>(
      engine::LoadSettings<TournamentsSettings>("settings/tournaments.json")
          .value_or(TournamentsSettings())));
  auto& app = Service<services::ILumoAppController>();
  auto& sender = game.Bind<TournamentsAppStateSender>(
      std::make_unique<TournamentsAppStateSender>(TournamentsAppStateSender::Services{
          app, Service<puzzle::LevelProviders>(), Service<puzzle::CrossSceneData>(),
          Service<puzzle::StartLevelController>()}));
  game.Bind<ITournamentsWindows>(std::make_unique<TournamentsWindows>());
  // The windows must be bound by now, as they are looked up among these arguments. The windows
  // manager is passed as a function instead, so it is fetched at the time of use and may be
  // created later.
  auto& controller = game.Bind<TournamentsController>(
      std::make_unique<TournamentsController>(TournamentsInitializationData{
          sender, Service<ITournamentsWindows>(),
          [] { return core::ProjectContext::GetInstance<ui::IWindowsManager>(); },
          game.Bind<IPlayerAvatarController>(std::make_unique<IPlayerAvatarController>()),
          Service<core::IDataProvider>(), Service<core::IWebRequestProvider>(),
          Service<core::ResourcesProvider>(), Service<awards::ISpriteService>(), app,
          Service<services::LumoAbController>(), config, Service<ui::LocalizationController>(),
          settings, engine::Node::Make("Tournaments", &game.Owner()).Add<engine::Component>()}));
  auto& wrapper = game.Bind<TournamentsWrapper>(std::make_unique<TournamentsWrapper>(controller));
  services::DeepLinkHelper::Add(std::make_unique<TournamentDeeplinkProcessor>(wrapper));
  // Comes before Initialize, so that events raised while the controller starts up already reach
  // their listeners.
  FollowTournaments(controller, stats);
  controller.Initialize();
  Service<puzzle::GameHistory>().Follow(sender);
}

}  // namespace tournaments
