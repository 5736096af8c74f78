#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/base/json.h"

namespace services {

// What servers would decide: assets/settings/online.json tells what there is and what a player sees
// of it. A file of the same name in the player's folder goes over it, key by key.
struct OnlineSettings {
  engine::Json Remote;                           // the remote configuration, one object
  std::map<std::string, std::string> Groups;     // the player's group in each test
  std::map<std::string, std::string> Addresses;  // an empty one: there is no such page
  std::map<std::string, std::string> Switches;   // "on", "off" and others
  std::vector<std::string> Messages;             // what support has written to the player

  static OnlineSettings Load();

  std::string Address(const std::string& name) const { return Find(Addresses, name); }
  // The address of a page for the browser, where nobody on the way can change it: https, and
  // nothing else.
  std::string Page(const std::string& name) const {
    const std::string address = Address(name);
    return address.starts_with("https://") ? address : "";
  }
  bool IsSwitch(const std::string& name, const std::string& position) const {
    return Find(Switches, name) == position;
  }

 private:
  static std::string Find(const std::map<std::string, std::string>& texts,
                          const std::string& name) {
    const auto found = texts.find(name);
    return found == texts.end() ? "" : found->second;
  }
};

}  // namespace services
