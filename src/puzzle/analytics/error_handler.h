#pragma once
#include <string>

#include "services/analytics/orvane_analytics.h"

namespace puzzle {

// The members' names are what is sent.
enum class ModuleType { game };
enum class SourceType { config, miniGameCallback };
enum class ReasonType {
  no_data,
  invalid_value,
  parse_error,
  no_file,
  read_exception,
  write_exception
};

// A fault that the game went around, worth being counted.
struct ErrorArgs {
  puzzle::ModuleType ModuleType = puzzle::ModuleType::game;
  puzzle::SourceType SourceType = puzzle::SourceType::config;
  puzzle::ReasonType ReasonType = puzzle::ReasonType::invalid_value;
  std::string ObjectName;  // or the key it is about
};

struct ErrorHandler {
  static void Send(const ErrorArgs& error) {
    services::OrvaneAnalytics::Create("game_handled_exception")
        .AddParam("module", error.ModuleType)
        .AddParam("source", error.SourceType)
        .AddParam("reason", error.ReasonType)
        .AddParam("object", error.ObjectName)
        .Send();
  }
};

}  // namespace puzzle
