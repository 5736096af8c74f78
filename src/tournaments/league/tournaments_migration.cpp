/*
 * Brings data that was saved in older ways under the keys and into the form that the module reads
 * now. ConvertGames rewrites the saved games once and marks that with a flag. The id of a
 * tournament joined earlier waits under a key of its own until FinishMigration deletes it.
 * MigrateToTournamentsModule writes what a game kept itself to the same keys, so it has to run
 * before they are read.
 */
#include "tournaments/league/tournaments_migration.h"

#include <algorithm>
#include <map>

#include "core/util/text_extensions.h"
#include "engine/base/json.h"
#include "tournaments/league/tournaments_manager_data.h"

namespace tournaments {
namespace {

constexpr const char* MigratedKey = "TournamentGamesMigratedKey";
constexpr const char* TournamentKey = "TournamentsTournament";

struct TournamentInfo {
  std::string id;
  using Described = engine::Fields<&TournamentInfo::id>;
};

// Numbers were texts.
struct OldGameInfo {
  std::map<std::string, std::string> RequestInfo;
  bool hasServerTimeStamp = false;
  using Described = engine::Fields<&OldGameInfo::RequestInfo, &OldGameInfo::hasServerTimeStamp>;

  // A name that is absent and a text that is no number both give -1, which leaves the judgement to
  // the checks in Convert.
  std::int64_t NumberOf(const char* name) const {
    const auto found = RequestInfo.find(name);
    return found == RequestInfo.end() ? -1 : core::ParseInteger(found->second).value_or(-1);
  }
};
struct OldGameResult {
  std::int64_t ResultId = 0;
  std::string Token;
  OldGameInfo Result;
  using Described =
      engine::Fields<&OldGameResult::ResultId, &OldGameResult::Token, &OldGameResult::Result>;
};

std::optional<TournamentsSavedGameResult> Convert(const engine::Json& text) {
  OldGameResult old;
  if (!engine::FromJson(text, &old, engine::TypeOf<OldGameResult>())) return std::nullopt;
  const std::int64_t score = old.Result.NumberOf("score");
  // The score is narrowed to int below. One of 3000000000 does not fit, and the game is dropped
  // here instead of being saved with a wrong score.
  if (!std::in_range<int>(score)) return std::nullopt;
  const TournamentsSavedGameResult game{
      old.ResultId,
      old.Token,
      {{old.Result.NumberOf("time"), static_cast<int>(score)}, old.Result.hasServerTimeStamp}};
  return game.IsValid() ? std::optional(game) : std::nullopt;
}

}  // namespace

// A list is the present form: a game may have brought its own.
void TournamentsApiMigration::ConvertGames(core::IDataProvider& data) {
  if (data.GetValue(MigratedKey, false)) return;
  const auto stored = engine::Json::Parse(data.GetValue<std::string>(SavedGamesProvider::Key));
  // Without "Results" the stored value stays as it is. With it the value is overwritten, even when
  // no game could be converted and the new list is empty.
  if (const engine::Json* results = stored ? stored->Find("Results") : nullptr) {
    SavedGamesProvider::Games games;
    if (const auto* list = results->As<engine::Json::Array>())
      for (const engine::Json& text : *list)
        if (const auto game = Convert(text)) games.push_back(*game);
    data.SetValue(SavedGamesProvider::Key, games);
  }
  // Set also when there was nothing to convert, so that later starts return at once.
  data.SetValue(MigratedKey, true);
}

std::string TournamentsApiMigration::GetTournamentIdToMigrate(const core::IDataProvider& data) {
  return data.GetValue<TournamentInfo>(TournamentKey).id;
}

void TournamentsApiMigration::SetTournamentIdToMigrate(core::IDataProvider& data,
                                                       const std::string& id) {
  data.SetValue(TournamentKey, TournamentInfo{id});
}

void TournamentsApiMigration::FinishMigration(core::IDataProvider& data) {
  if (data.HasKey(TournamentKey)) data.Delete(TournamentKey);
}

void TournamentsMigrationController::MigrateToTournamentsModule(
    const TournamentsMigrationData& saved, core::IDataProvider& data) {
  std::vector<TournamentsSavedGameResult> games;
  std::ranges::copy_if(saved.SavedGames, std::back_inserter(games),
                       &TournamentsSavedGameResult::IsValid);
  // When no valid game was handed over, whatever is stored under the key stays.
  if (!games.empty()) data.SetValue(SavedGamesProvider::Key, games);
  // The games above are taken over even without a token. The tutorial flag, the tournament and its
  // progress are not, and progress further needs the tournament's id, under which it is kept.
  if (saved.SavedUserToken.empty()) return;
  data.SetValue(TournamentsManagerData::UserTokenKey, saved.SavedUserToken);
  data.SetValue(TutorialShownKey, saved.IsTutorialPopUpShown);
  if (saved.SavedTournament.empty()) return;
  TournamentsApiMigration::SetTournamentIdToMigrate(data, saved.SavedTournament);
  if (saved.SavedTournamentProgress)
    TournamentsProgressCollection(data).SetProgress(saved.SavedTournament,
                                                    *saved.SavedTournamentProgress);
}

}  // namespace tournaments
