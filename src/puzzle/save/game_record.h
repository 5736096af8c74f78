#pragma once
#include <cstdint>
#include <string>

#include "engine/base/date_time.h"
#include "puzzle/contract/puzzle_types.h"

namespace puzzle {

// Something that happened in the game, as the history keeps it. Stored by number.
struct GameRecord {
  enum class Event {
    Started,
    Won,
    Lost,
    Left,  // the player has begun another level in its place
    Cup    // all days of a month are won
  };

  std::int64_t Id = 0;  // they grow
  Event What = Event::Started;
  puzzle::GameType Type = puzzle::GameType::Default;
  puzzle::GameMode Mode = puzzle::GameMode::Killer;
  LevelDifficulty Difficulty = LevelDifficulty::Undefined;
  int LevelId = 0;
  engine::DateTime Time = {};  // as the player's clock showed it
  float TimePlayed = 0;        // whole seconds
  int Score = 0;
  int Mistakes = 0, AllMistakes = 0;
  engine::DateTime Day = {};  // that the level was for; of a cup, the month
  int EventId = 0;
  std::string EventLevel = {};

  bool IsOf(const GameRecord& level) const {
    return Type == level.Type && Mode == level.Mode && Difficulty == level.Difficulty &&
           LevelId == level.LevelId;
  }
};

}  // namespace puzzle
