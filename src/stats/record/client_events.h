#pragma once
#include "stats/contract/client_event_game_finish.h"

// What else the game tells the player's statistics.
namespace stats {

struct ClientEventGameStart : ClientEventBase {
  StatsGameType GameType = StatsGameType::Classic;
  std::string LevelID;
  std::uint8_t Difficulty = 0;
  std::string EventId;  // of levels that belong to an event
};

// Every level of a month is solved.
struct ClientEventChallengeCupEarned : ClientEventBase {
  int Year = 0;
  int Month = 0;
};

struct ClientEventEventAwardEarned : ClientEventBase {
  std::string AwardId;
  std::string EventId;
  int EventType = 0;
  int AwardType = 0;         // 0 bronze, 1 silver, 2 gold, -1 any other
  bool IsStackable = false;  // all of an event count as one
};

struct ClientEventTournamentParticipated : ClientEventBase {
  std::string TournamentId;
};

struct ClientEventTournamentPositionEarned : ClientEventBase {
  std::string TournamentId;
  int Position = 0;
};

}  // namespace stats
