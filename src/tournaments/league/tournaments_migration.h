#pragma once
#include "tournaments/league/saved_games_provider.h"
#include "tournaments/league/tournament_event_data.h"

namespace tournaments {

// What an earlier version of the module has kept.
struct TournamentsApiMigration {
  // Won games stood there in another form. Once for each player.
  static void ConvertGames(core::IDataProvider& data);
  // The tournament that he had joined; empty where there is none. The service is told of it until
  // it has answered.
  static std::string GetTournamentIdToMigrate(const core::IDataProvider& data);
  static void SetTournamentIdToMigrate(core::IDataProvider& data, const std::string& id);
  static void FinishMigration(core::IDataProvider& data);
};

// What a game has kept itself before it had this module.
struct TournamentsMigrationData {
  bool IsTutorialPopUpShown = false;
  std::vector<TournamentsSavedGameResult> SavedGames;
  std::string SavedUserToken;
  std::string SavedTournament;  // its id
  std::optional<TournamentsEventProgress> SavedTournamentProgress;
};

struct TournamentsMigrationController {
  // Takes all of it over. Before the module is made.
  static void MigrateToTournamentsModule(const TournamentsMigrationData& saved,
                                         core::IDataProvider& data);
};

}  // namespace tournaments
