#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "engine/base/ordered_map.h"
#include "services/bridge/plugin.h"

namespace services {

// The game's events go nowhere, but can be watched: the driver takes them, and a developer may have
// them written to a file, a JSON line each.
class AnalyticsPlugin : public Plugin {
 public:
  AnalyticsPlugin();

  // What came since it was last asked: {"event":"g_screen","screen":"settings"}.
  static std::vector<std::string> TakeEvents() { return std::exchange(_events, {}); }
  // From now on all of them go there too.
  static void WriteTo(std::filesystem::path file) { _file = std::move(file); }

 private:
  void Send(const std::string& eventId, const std::string& json);

  static constexpr std::size_t MostEvents = 1000;  // those that nobody takes
  static inline std::vector<std::string> _events;
  static inline std::filesystem::path _file;
  engine::OrderedMap<std::string, std::string> _common;
};

}  // namespace services
