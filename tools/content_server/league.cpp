/*
 * Plays the tournament service, with rivals whose games are drawn by chance but come out the same
 * on each request. It keeps its own clock, which can run faster than the wall clock and be moved;
 * the weeks since a first Monday number the tournaments. Answer checks a request, files the games
 * it brings and replies with the present tournament and, where the player's state calls for it,
 * the end of an earlier one. Obey changes the clock and the rules between requests. Both hold the
 * same lock for their whole run, and the helpers they call take none of their own.
 */
#include "league.h"

#include <algorithm>
#include <random>

#include "core/storage/json_provider.h"
#include "core/util/text_extensions.h"
#include "engine/base/clock.h"
#include "engine/base/json.h"
#include "tournaments/league/backend_controller_base.h"
#include "tournaments/league/leaderboard_data.h"
#include "tournaments/league/saved_games_provider.h"

namespace content_server {

using tournaments::LeaderboardData, tournaments::LeaderboardType;

namespace {

constexpr std::int64_t Length = 7 * 86'400;
// Day 0 of Unix time was a Thursday, so four days later is a Monday: 370,800 seconds with the
// hours.
constexpr std::int64_t FirstStart = 4 * 86'400 + 7 * 3600;  // a Monday at seven

std::int64_t WallNow() { return engine::Clock::Get().UtcNow().UnixSeconds(); }

// A missing header and an empty one look the same to the callers.
std::string HeaderOf(const core::WebHeaders& headers, std::string_view name) {
  const auto found = headers.find(name);
  return found == headers.end() ? "" : found->second;
}

// Each with the last place that wins it, in both lists.
constexpr std::pair<const char*, int> Medals[] = {
    {"gold", 1}, {"silver", 3}, {"bronze", 10}, {"copper", 20}};
constexpr LeaderboardType Lists[] = {LeaderboardType::total_score, LeaderboardType::max_score};

struct Games {
  std::vector<tournaments::TournamentsGameRequest> games;
  using Described = engine::Fields<&Games::games>;
};

}  // namespace

// Time -------------------------------------------------------------------------------------------

std::int64_t League::Now() const { return _begin + (WallNow() - _wallBegin) * _speed; }

// A week begins with its first second: 21 December 2026 at 07:00 UTC is number 2972, a second
// before it is still 2971.
int League::Number() const { return int((Now() - FirstStart) / Length); }
std::int64_t League::StartOf(int number) { return FirstStart + number * Length; }
// The generation is part of the id, so after a kill the same week has another id and the old one
// no longer matches.
std::string League::IdOf(int number) const {
  return "league-" + std::to_string(number) + "-" + std::to_string(_generation);
}

bool League::Obey(const std::string& wish, int value) {
  const std::lock_guard guard(_lock);
  // Ties the given league time to the present wall time; Now counts on from this pair.
  const auto setClock = [&](std::int64_t now) {
    _begin = now;
    _wallBegin = WallNow();
  };
  const std::int64_t now = Now();
  if (wish == "speed") {
    // Has to come before the new speed, or the time gone by would be counted again at that speed:
    // 100 seconds at speed 1 would become 6000 at speed 60.
    setClock(now);
    // At least 1, as Answer divides by it.
    _speed = std::max(1, value);
  } else if (wish == "pass") {
    setClock(now + value);
  } else if (wish == "stop") {
    // One second into the next tournament, so the present one is over.
    setClock(StartOf(Number() + 1) + 1);
  } else if (wish == "games") {
    _games = value;
  } else if (wish == "place") {
    _place = value;
    // The wish is for the present tournament, so its number is kept along with the place.
    _placedIn = Number();
  } else if (wish == "busy") {
    // Counted on the league's clock: 600 at speed 60 are over after 10 real seconds.
    _busyUntil = now + value;
  } else if (wish == "kill") {
    ++_generation;
  } else {
    return false;
  }
  return true;
}

// Answers ----------------------------------------------------------------------------------------

core::WebAnswer League::Answer(std::string_view path, const core::WebHeaders& asked,
                               const std::string& body) {
  constexpr int UsualWait = 900;  // seconds until it wants to be asked again
  const std::lock_guard guard(_lock);
  const std::int64_t now = Now();  // one for both headers: a second later may be hours later
  core::WebAnswer answer{200, {{"X-Lumo-Time", std::to_string(now)}}, {}, ""};
  // The time is told even while the service is busy, and without a signature.
  if (path == "timestamp") return answer;
  if (path != "2.0") return {404, {}, {}, "Not found"};
  if (now < _busyUntil) {
    answer.Status = 503;
    answer.Headers["X-Lumo-Update-Time"] = std::to_string(_busyUntil);
    return answer;
  }
  if (!IsSigned(asked, body)) {
    answer.Status = 403;
    answer.Body = engine::ToBytes("The signature is wrong");
    return answer;
  }
  // Requests with a wrong signature do not get this far, so they leave no player behind.
  const auto [found, isNew] = _players.try_emplace(HeaderOf(asked, "X-Lumo-Kuid"));
  // Comes before Tell, so that games sent with this request count in its reply.
  Take(found->second, body);
  const Reply reply = Tell(found->second, !isNew, HeaderOf(asked, "X-Lumo-State"));
  answer.Headers["X-Lumo-State"] = reply.tournament->uuid;
  // At speed 60 the 900 become 15. From speed 901 on the division gives 0, and the 1 keeps the
  // next time ahead of now.
  answer.Headers["X-Lumo-Update-Time"] = std::to_string(now + std::max(1, UsualWait / _speed));
  answer.Body = engine::ToBytes(core::JsonProvider().ToJson(reply));
  return answer;
}

// Signs the request again with the game's own code and compares the result with the hash that came
// along, so the body and these headers have to be the ones that were signed.
bool League::IsSigned(const core::WebHeaders& asked, const std::string& body) const {
  const tournaments::HeadersInfo info{.authToken = HeaderOf(asked, "X-Lumo-Kuid"),
                                      .lastState = HeaderOf(asked, "X-Lumo-State")};
  return HeaderOf(asked, "X-Lumo-Hash") ==
         tournaments::BackendControllerBase::Sign(info, body, _hashPrefix,
                                                  HeaderOf(asked, "X-Lumo-Kaid"));
}

// Files games under the tournament in which they were played, not the one in which they arrive:
// 604,799 seconds after the first start is number 0, 604,800 is number 1. An unreadable body
// counts as no games, and a game the set already holds is not added again.
void League::Take(Player& player, const std::string& body) const {
  constexpr int Tolerance = 60;  // clocks are never quite the same
  const Games told = engine::FromJson<Games>(body).value_or(Games());
  for (const auto& [time, score] : told.games)
    if (time >= FirstStart && time <= Now() + Tolerance)
      player[int((time - FirstStart) / Length)].insert({time, score});
}

// The state is the id of the last tournament that the player knows of. Once that is over he is told
// how it has ended, until he knows the next one.
League::Reply League::Tell(const Player& player, bool isKnown, const std::string& state) const {
  const int number = Number();
  Reply reply{.username = "Guest", .application = {{true}}};
  reply.tournament = Describe(player, number);
  // Nothing has ended for a player without a state or for one who knows the present tournament.
  // One who is new here goes on to "not.found" even with the present id.
  if (state.empty() || (isKnown && state == IdOf(number))) return reply;
  // "league-2971-0" splits into league, 2971 and 0. The number alone is not enough: the whole id
  // is compared below, which rules out another generation.
  const std::vector<std::string> parts = core::Split(state, '-');
  const auto last = core::ParseInteger(parts.size() > 1 ? parts[1] : "");
  if (isKnown && last && *last < number && state == IdOf(int(*last)))
    reply.tournament_result = Describe(player, int(*last));
  else
    reply.tournament_result = Tournament{.uuid = state, .status = "not.found"};
  return reply;
}

League::Tournament League::Describe(const Player& player, int number) const {
  Tournament told{.uuid = IdOf(number), .status = number < Number() ? "finished" : "active"};
  told.info = {{.name = "Week " + std::to_string(number),
                .start_time = StartOf(number),
                .end_time = StartOf(number + 1)}};
  auto& trophies = told.info->trophies.emplace();
  for (const LeaderboardType list : Lists)
    for (const auto& [medal, lastPlace] : Medals)
      trophies.push_back({"", engine::EnumName(list), medal, lastPlace});
  const auto won = player.find(number);
  const std::set<Game> games = won == player.end() ? std::set<Game>() : won->second;
  // With 5 games to play and 3 sent, 2 are left, and the reply ends without scores. That holds for
  // a finished tournament too, which then brings no trophies. A wished place needs no games.
  told.games_left = IsPlaced(number) ? 0 : std::max(0, _games - int(games.size()));
  if (told.games_left > 0) return told;
  told.scores = Scores(games, number);
  if (number < Number()) told.achievements = Trophies(*told.scores, number);
  return told;
}

// Places -----------------------------------------------------------------------------------------

std::vector<League::Row> League::Scores(const std::set<Game>& games, int number) const {
  constexpr int Usual = 6000;
  Row own{.u = "Guest", .p = true};
  for (const Game& game : games) {
    own.ts += game.Score;
    own.tt = game.Time;
    if (game.Score > own.ms) own.ms = game.Score, own.mt = game.Time;
  }
  // By the first games it is known how good he is.
  int first = 0, sum = 0;
  // Later games leave this average alone, so rivals do not rise with him: with 3 games to count,
  // 5000, 7000, 6000 and then 9000 still give 6000.
  for (const Game& game : games)
    if (first < std::max(1, _games)) ++first, sum += game.Score;
  std::vector<Row> rows;
  for (std::size_t i = 0; i < _rivals.size(); ++i)
    rows.push_back(Rival(number, i, sum > 0 ? sum / first : Usual));
  // Replaces his real scores, and has to see the rivals alone, before his own row joins them.
  if (IsPlaced(number)) Place(own, rows);
  rows.push_back(own);
  return rows;
}

// The same games each time he is asked for. Some of them were won before the tournament began, or
// nobody would have a score at first.
League::Row League::Rival(int number, std::size_t index, int usualScore) const {
  constexpr int FewestGames = 2, MostGames = 20, WonBefore = 5;  // one in so many
  // Seeded by tournament and rival alone, so each request draws the same numbers. They stay apart
  // from those of the next tournament as long as there are no more than 1000 rivals.
  std::mt19937 chance(unsigned(number * 1000 + int(index)));
  const auto between = [&](int from, int to) { return from + int(chance() % (to - from + 1)); };
  Row rival{.u = _rivals[index]};
  const std::int64_t start = StartOf(number);
  for (int left = between(FewestGames, MostGames); left > 0; --left) {
    // From 0.6 to 1.3 times the usual score, so 3600 to 7800 for 6000. The product is made in 64
    // bits, as 200,000 times 13,000 would not fit in 32.
    const int score = int(std::int64_t{usualScore} * between(6000, 13'000) / 10'000);
    const std::int64_t time =
        std::max(start, start + between(-int(Length) / WonBefore, int(Length) - 1));
    // Left out only after both draws, so the other games keep their numbers and his games appear
    // one by one as time passes.
    if (time > Now()) continue;
    rival.ts += score;
    rival.tt = std::max(rival.tt, time);
    if (score > rival.ms) rival.ms = score, rival.mt = time;
  }
  return rival;
}

// Half way between those who are to stand above and below him. Of equals he comes right behind the
// one above.
void League::Place(Row& own, const std::vector<Row>& rivals) const {
  const auto placeIn = [&](LeaderboardType list, int& score, std::int64_t& time) {
    const auto sorted = LeaderboardData::Create(list, rivals).data;
    // A place beyond the number of rivals becomes the last one; with nobody below, he gets half
    // the score of the one above.
    const int above = std::min(_place - 1, int(sorted.size()));
    const int lower = above < std::ssize(sorted) ? sorted[above].Score : 0;
    // Rounded up: between 5000 and 4000 it is 4500, but between 5000 and 4999 it is 5000, level
    // with the one above, whose time he then shares. For the first place he is 1000 ahead.
    score = above > 0 ? (sorted[above - 1].Score + lower + 1) / 2 : lower + 1000;
    time = above > 0 ? sorted[above - 1].Time : Now();
  };
  placeIn(LeaderboardType::total_score, own.ts, own.tt);
  placeIn(LeaderboardType::max_score, own.ms, own.mt);
}

std::vector<tournaments::AchievementResponse> League::Trophies(const std::vector<Row>& scores,
                                                               int number) const {
  std::vector<tournaments::AchievementResponse> won;
  for (const LeaderboardType list : Lists) {
    // Positions count from 0. The scores have to include his own row, which Scores adds last.
    const int place = LeaderboardData::Create(list, scores).Player()->Pos + 1;
    // Takes the first medal whose last place is not yet passed: place 3 wins silver, 4 bronze, and
    // 21 nothing.
    const auto* const medal = std::ranges::find_if(
        Medals, [&](const auto& candidate) { return place <= candidate.second; });
    if (medal == std::end(Medals)) continue;
    const std::string type = engine::EnumName(list);
    // Dated to the start of the next tournament, which is the moment this one ends.
    won.push_back({.trophy = IdOf(number) + "-" + type,
                   .type = type,
                   .medal = medal->first,
                   .claimed_at = StartOf(number + 1)});
  }
  return won;
}

}  // namespace content_server
