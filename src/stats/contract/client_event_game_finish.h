#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "engine/base/type_info.h"

namespace stats {

enum class StatsGameType { All = -1, Classic, DC, Events };
enum class ResultType { Win, Lose, Complete };

// Something that the game tells the player's statistics.
struct ClientEventBase {
  engine::DateTime Timestamp;  // when it happened, by the player's own clock

  static constexpr std::string_view StoredName = "Orvane.Stats.ClientEventBase";
  using Described = engine::Fields<&ClientEventBase::Timestamp>;
};

// A game has ended. Stored by these names when it is told later.
struct ClientEventGameFinish : ClientEventBase {
  StatsGameType GameType = StatsGameType::Classic;
  ResultType Result = ResultType::Win;
  std::string LevelID;
  std::uint8_t Difficulty = 0;
  std::optional<std::uint32_t> Score;
  std::optional<std::uint32_t> GameTimeMs;
  std::optional<engine::DateTime> DcDate;  // the day whose level it was
  std::string EventId;
  std::int32_t Mistakes = 0;

  static constexpr std::string_view StoredName = "Orvane.Stats.ClientEventGameFinish";
  using Described =
      engine::Extends<ClientEventBase, &ClientEventGameFinish::GameType,
                      &ClientEventGameFinish::Result, &ClientEventGameFinish::LevelID,
                      &ClientEventGameFinish::Difficulty, &ClientEventGameFinish::Score,
                      &ClientEventGameFinish::GameTimeMs, &ClientEventGameFinish::DcDate,
                      &ClientEventGameFinish::EventId, &ClientEventGameFinish::Mistakes>;
};

}  // namespace stats
