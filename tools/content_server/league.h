#pragma once
#include <map>
#include <mutex>
#include <set>

#include "core/web/web_transfer.h"
#include "tournaments/league/tournaments_response.h"

namespace content_server {

// Plays the service of tournaments. One follows the other, a week each, from Monday at seven. The
// player meets invented rivals who are as good as he is, and win now and then.
//
// Time and places can be had as one likes, for all players: see Obey.
class League {
 public:
  // Who rivals are called after, and what requests are signed with.
  League(std::vector<std::string> rivals, std::string hashPrefix)
      : _rivals(std::move(rivals)), _hashPrefix(std::move(hashPrefix)) {
    std::erase(_rivals, "");
  }

  // The addresses "2.0" and "timestamp".
  core::WebAnswer Answer(std::string_view path, const core::WebHeaders& asked,
                         const std::string& body);

  // speed=10080   a week takes a minute; 1 is as usual
  // pass=3600     an hour has passed
  // games=3       so many games are to be won for a place; 0 gives one at once
  // place=5       everybody has this place in the present tournament; 0 where his games put him
  // stop=1        the present tournament is over
  // busy=60       for so many seconds nobody is answered
  // kill=1        the present tournament is withdrawn, and another one begins
  // False when there is no such wish.
  bool Obey(const std::string& wish, int value);

  std::int64_t Now() const;  // by its own clock, in seconds since 1970

 private:
  struct Game {
    std::int64_t Time = 0;
    int Score = 0;
    auto operator<=>(const Game&) const = default;
  };
  // What a player has won, by the tournaments' numbers. Whoever tells of a game twice has won it
  // once.
  using Player = std::map<int, std::set<Game>>;
  using Reply = tournaments::BackendSingleResponse;
  using Tournament = tournaments::TournamentResponse;
  using Row = tournaments::TournamentLeaderboardResponse;

  bool IsSigned(const core::WebHeaders& asked, const std::string& body) const;
  void Take(Player& player, const std::string& body) const;
  Reply Tell(const Player& player, bool isKnown, const std::string& state) const;

  int Number() const;  // of the present tournament
  static std::int64_t StartOf(int number);
  std::string IdOf(int number) const;
  Tournament Describe(const Player& player, int number) const;
  std::vector<Row> Scores(const std::set<Game>& games, int number) const;
  Row Rival(int number, std::size_t index, int usualScore) const;
  bool IsPlaced(int number) const { return _place > 0 && _placedIn == number; }
  void Place(Row& own, const std::vector<Row>& rivals) const;
  std::vector<tournaments::AchievementResponse> Trophies(const std::vector<Row>& scores,
                                                         int number) const;

  std::vector<std::string> _rivals;
  const std::string _hashPrefix;
  std::mutex _lock;
  std::map<std::string, Player> _players;

  std::int64_t _begin = 0, _wallBegin = 0;  // what its clock showed when the player's showed that
  int _speed = 1;
  int _games = 3, _place = 0, _placedIn = 0;
  std::int64_t _busyUntil = 0;
  int _generation = 1;
};

}  // namespace content_server
