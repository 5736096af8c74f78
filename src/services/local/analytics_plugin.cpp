/*
 * Turns each event into one line of JSON, keeps it in a list shared by all instances and appends
 * it to a file if one is set.
 */
#include "services/local/analytics_plugin.h"

#include <fstream>

#include "engine/base/json.h"
#include "engine/base/log.h"

namespace services {

AnalyticsPlugin::AnalyticsPlugin() {
  On("AnalyticsSendEvent",
     [this](const std::string& eventId, const std::string& json) { Send(eventId, json); });
  On("AnalyticsSetProperty",
     [this](const std::string& key, const std::string& value) { _common[key] = value; });
  On("AnalyticsRemoveProperty", [this](const std::string& key) { _common.Remove(key); });
}

void AnalyticsPlugin::Send(const std::string& eventId, const std::string& json) {
  std::string line = "{\"event\":" + engine::ToJson(eventId);
  // Takes off the outer braces to join the fields to the event's name: {"a":1} adds ,"a":1 and {}
  // adds nothing.
  if (json.size() > 2) line += "," + json.substr(1, json.size() - 2);
  if (!_file.empty()) {
    // The common properties go to the file only, not to the events kept in memory.
    std::string common;
    for (const auto& [key, value] : _common)
      common += "," + engine::ToJson(key) + ":" + engine::ToJson(value);
    if (!(std::ofstream(_file, std::ios::app) << line << common << "}\n")) {
      engine::LogError("Can't write events to " + _file.string());
      // Without a path later events skip the file, so the error is logged once.
      _file.clear();
    }
  }
  // At 1000 events the older 500 go, and this one becomes number 501.
  if (_events.size() >= MostEvents)
    _events.erase(_events.begin(), _events.begin() + MostEvents / 2);
  _events.push_back(line + "}");
}

}  // namespace services
