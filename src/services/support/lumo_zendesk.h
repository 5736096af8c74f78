#pragma once
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "engine/base/ordered_map.h"

namespace services {

class LumoAbController;

// Opens the pages of support, and counts the answers that the player has not read. What may help
// there goes along: the player's groups, and what a window adds.
class LumoZendesk : public engine::Trackable {
 public:
  engine::Event<int> UpdateMessagesCount;
  int MessagesCount = 0;

  void Initialize(LumoAbController& tests);  // once; before, nothing opens
  void SetCustomParameter(const std::string& key, const std::string& value) {
    _customKeys[key] = value;
  }

  void ShowHelpCenter() { Show("ShowHelpCenter"); }
  void ShowUserTickets() { Show("ShowUserTickets"); }
  // One at a time; UpdateMessagesCount answers.
  void RequestUnreadMessagesCount();

 private:
  void SetAbGroups(const std::vector<std::string>& groups);
  void Show(const char* method);
  void OnMessage(const std::string& name, const std::string& data);

  engine::OrderedMap<std::string, std::string> _customKeys;
  bool _isInitialized = false;
  bool _isRequested = false;
};

}  // namespace services
