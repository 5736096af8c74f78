/*
 * Decides whether a reply of the service can be used and merges it into what is known. Read parses
 * the text and lets Fits judge it against the known answer, since a reply may leave out what was
 * told before. Merge relies on that judgement and repeats none of its checks. The IsValid methods
 * test single records by themselves.
 */
#include "tournaments/league/tournaments_response.h"

#include <algorithm>
#include <cstdlib>

#include "core/util/text_extensions.h"
#include "engine/base/json.h"
#include "engine/base/log.h"

namespace tournaments {
namespace {

template <class Record>
bool AreValid(const std::vector<Record>& records) {
  // True for an empty list; where one entry is required, the caller has to ask for it.
  return std::ranges::all_of(records, &Record::IsValid);
}

template <class Trophy>
bool NamesTrophy(const Trophy& trophy) {
  return ParseLeaderboardType(trophy.type) != LeaderboardType::None &&
         ParseTrophyType(trophy.medal) != TrophyType::None;
}

bool AreSame(const std::optional<TournamentResponse>& one,
             const std::optional<TournamentResponse>& other) {
  return one && other && one->uuid == other->uuid;
}

}  // namespace

LeaderboardType ParseLeaderboardType(std::string_view text) {
  return engine::EnumFrom<LeaderboardType>(text).value_or(LeaderboardType::None);
}

// The comparison is exact and against lower-case names, so a text with a capital letter gives
// None, as does an empty one.
TrophyType ParseTrophyType(std::string_view text) {
  for (const TrophyType type : engine::EnumValues<TrophyType>())
    if (NameOf(type) == text) return type;
  return TrophyType::None;
}

std::string NameOf(TrophyType type) {
  return type == TrophyType::None ? "" : core::ToLower(engine::EnumName(type));
}

bool IsTime(std::int64_t seconds) {
  using engine::DateTime;
  // The limit is divided down to seconds instead of multiplying the input up to ticks, which could
  // overflow for a huge number.
  return seconds > 0 &&
         seconds <= (DateTime::LastTick - DateTime::UnixEpoch) / DateTime::TicksPerSecond;
}

bool TournamentTrophyResponse::IsValid() const { return max_place >= 1 && NamesTrophy(*this); }

bool AchievementResponse::IsValid() const {
  return !trophy.empty() && IsTime(claimed_at) && NamesTrophy(*this);
}

bool TournamentInfoResponse::IsValid() const {
  return !name.empty() && IsTime(start_time) && IsTime(end_time) && start_time < end_time &&
         trophies && AreValid(*trophies);
}

bool TournamentResponse::IsValid() const {
  constexpr int FarthestZone = 12;
  // No list of scores is fine, but an empty one is not, because any_of finds nothing in it.
  const bool areScoresValid =
      !scores ||
      (AreValid(*scores) && std::ranges::any_of(*scores, &TournamentLeaderboardResponse::p));
  return !uuid.empty() && timezone >= -FarthestZone && timezone <= FarthestZone &&
         (!info || info->IsValid()) && areScoresValid;
}

std::optional<BackendSingleResponse> BackendSingleResponse::Read(
    std::string_view text, const BackendSingleResponse* known) {
  std::string error;
  auto reply = engine::FromJson<BackendSingleResponse>(text, &error);
  if (reply && reply->Fits(known)) return reply;
  engine::LogWarning("[tournaments] a reply is of no use " + error);
  return std::nullopt;
}

// A tournament that is new here has to say what it is. It follows the result of the one before.
bool BackendSingleResponse::Fits(const BackendSingleResponse* known) const {
  if (!AreValid(achievements)) return false;
  const auto isNew = [](const auto& part) { return part->IsValid() && part->info; };
  if (!known)
    return !username.empty() && application && (!tournament || isNew(tournament)) &&
           (!tournament_result || isNew(tournament_result));
  // A result must belong to the tournament that is known here, except when it is a forced end.
  if (tournament_result && !IsForceKill() &&
      (!AreSame(tournament_result, known->tournament) || !tournament_result->IsValid()))
    return false;
  if (!tournament) return true;
  // With "a" known, a reply with "b" alone is refused. With the result of "a" beside it, "b" is
  // accepted if it brings its info. A further reply on "a" may leave the info out.
  if (tournament_result || !known->tournament) return isNew(tournament);
  return AreSame(tournament, known->tournament) && tournament->IsValid();
}

void BackendSingleResponse::Merge(BackendSingleResponse reply) {
  if (!application) application = reply.application;
  if (!reply.username.empty()) username = std::move(reply.username);
  if (reply.tournament_result) {
    // The result takes its info and games_left from the tournament held here, so this must happen
    // before the reset below. A forced end keeps what it came with.
    if (!reply.IsForceKill() && tournament) {
      reply.tournament_result->info = std::move(tournament->info);
      reply.tournament_result->games_left = tournament->games_left;
    }
    tournament_result = std::move(reply.tournament_result);
    tournament.reset();
  }
  if (reply.tournament) {
    // Fills in the info that a reply on the same tournament may omit. After a result there is no
    // tournament left to take it from, which is why Fits demands it then.
    if (!reply.tournament->info && tournament) reply.tournament->info = std::move(tournament->info);
    tournament = std::move(reply.tournament);
  }
}

}  // namespace tournaments
