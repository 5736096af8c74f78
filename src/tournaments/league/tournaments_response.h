#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/type_info.h"

// What the service of tournaments answers. Members are called as in its JSON; times are seconds
// since 1970. Whatever else a reply says is not believed before it is valid.
namespace tournaments {

// The sum of all scores, and the best game alone.
enum class LeaderboardType { None, total_score, max_score };
enum class TrophyType { None, Gold, Silver, Bronze, Copper };

// By the service's names, "max_score" and "gold"; None for all others.
LeaderboardType ParseLeaderboardType(std::string_view text);
TrophyType ParseTrophyType(std::string_view text);
std::string NameOf(TrophyType type);  // "gold"; empty for None

// Some moment that a calendar knows.
bool IsTime(std::int64_t seconds);

// Players in the first places win a trophy, each in its list.
struct TournamentTrophyResponse {
  std::string tolm;  // the resource with its picture; empty: the usual one
  std::string type, medal;
  int max_place = 0;  // the last one that wins it

  bool IsValid() const;
  using Described =
      engine::Fields<&TournamentTrophyResponse::tolm, &TournamentTrophyResponse::type,
                     &TournamentTrophyResponse::medal, &TournamentTrophyResponse::max_place>;
};

// A trophy that the player has won.
struct AchievementResponse {
  std::string trophy;  // its id
  std::string tolm, type, medal;
  bool is_silent = false;  // nobody shows it
  std::int64_t claimed_at = 0;

  bool IsValid() const;
  using Described =
      engine::Fields<&AchievementResponse::trophy, &AchievementResponse::tolm,
                     &AchievementResponse::type, &AchievementResponse::medal,
                     &AchievementResponse::is_silent, &AchievementResponse::claimed_at>;
};

struct TournamentInfoResponse {
  std::string name;
  std::string tolm;        // the resource with its screens; empty: the usual one
  bool is_silent = false;  // it is played, but not shown
  std::int64_t start_time = 0, end_time = 0;
  std::optional<std::vector<TournamentTrophyResponse>> trophies;

  bool IsValid() const;
  using Described =
      engine::Fields<&TournamentInfoResponse::name, &TournamentInfoResponse::tolm,
                     &TournamentInfoResponse::is_silent, &TournamentInfoResponse::start_time,
                     &TournamentInfoResponse::end_time, &TournamentInfoResponse::trophies>;
};

// A player, with his best game and the sum of all, and when he had reached them.
struct TournamentLeaderboardResponse {
  std::string u;   // his name
  bool p = false;  // he is the one who asks
  int ms = 0;
  std::int64_t mt = 0;
  int ts = 0;
  std::int64_t tt = 0;

  bool IsValid() const { return !u.empty() && ms >= 0 && mt >= 0 && ts >= 0 && tt >= 0; }
  using Described =
      engine::Fields<&TournamentLeaderboardResponse::u, &TournamentLeaderboardResponse::p,
                     &TournamentLeaderboardResponse::ms, &TournamentLeaderboardResponse::mt,
                     &TournamentLeaderboardResponse::ts, &TournamentLeaderboardResponse::tt>;
};

struct TournamentResponse {
  std::string uuid;
  std::string status;  // "not.found": the service has ended it, and there is no result
  int games_left = 0;  // to be won before the player has a place
  int timezone = 0;    // hours
  int score_group = 0;
  std::optional<TournamentInfoResponse> info;
  std::optional<std::vector<TournamentLeaderboardResponse>> scores;
  std::vector<AchievementResponse> achievements;

  bool IsValid() const;
  using Described = engine::Fields<&TournamentResponse::uuid, &TournamentResponse::status,
                                   &TournamentResponse::games_left, &TournamentResponse::timezone,
                                   &TournamentResponse::score_group, &TournamentResponse::info,
                                   &TournamentResponse::scores, &TournamentResponse::achievements>;
};

struct ApplicationResponse {
  bool has_max_score = false;  // there is a list of best games, too
  using Described = engine::Fields<&ApplicationResponse::has_max_score>;
};

// How the player's tournaments stand: the one that runs or comes, and the result of the last one.
struct BackendSingleResponse {
  std::string username;
  std::optional<ApplicationResponse> application;
  std::optional<TournamentResponse> tournament, tournament_result;
  std::vector<AchievementResponse> achievements;
  bool IsUpdatedFromServer = false;  // or it was kept from earlier; not part of the text

  bool IsForceKill() const { return tournament_result && tournament_result->status == "not.found"; }
  // A result goes before what runs; null when there is neither.
  const TournamentResponse* GetActualTournamentResponse() const {
    return tournament_result ? &*tournament_result : tournament ? &*tournament : nullptr;
  }

  // A reply out of its text. Nothing when it is damaged, or does not go with what is known already.
  static std::optional<BackendSingleResponse> Read(std::string_view text,
                                                   const BackendSingleResponse* known);
  // Whether it would do as the first one that there ever was.
  bool IsWhole() const { return Fits(nullptr); }
  // Takes over what a reply that was read this way says.
  void Merge(BackendSingleResponse reply);

  using Described =
      engine::Fields<&BackendSingleResponse::username, &BackendSingleResponse::application,
                     &BackendSingleResponse::tournament, &BackendSingleResponse::tournament_result,
                     &BackendSingleResponse::achievements>;

 private:
  bool Fits(const BackendSingleResponse* known) const;
};

}  // namespace tournaments
