#pragma once
#include <string>
#include <vector>

#include "engine/base/color.h"
#include "engine/base/event.h"
#include "engine/base/ordered_map.h"
#include "engine/base/type_info.h"

namespace services {

class LumoAbController;

// How a support desk shall paint its pages. Colours are texts: "#RRGGBBAA".
struct ZendeskTheme {
  struct Bar {
    int style = 1;
    std::string backgroundColor, tintColor;
    void SetBackgroundColor(const engine::Color& color);
    void SetTintColor(const engine::Color& color);
    using Described = engine::Fields<&Bar::style, &Bar::backgroundColor, &Bar::tintColor>;
  };
  using SearchBar = Bar;
  struct NavigationBar : Bar {
    bool translucent = false;
    std::string textColor;
    void SetTextColor(const engine::Color& color);
    using Described = engine::Extends<Bar, &NavigationBar::translucent, &NavigationBar::textColor>;
  };
  int themeId = 1;
  SearchBar searchBar;
  NavigationBar navigationBar;
  using Described = engine::Fields<&ZendeskTheme::themeId, &ZendeskTheme::searchBar,
                                   &ZendeskTheme::navigationBar>;
};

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
  // The pages that the game has itself follow its own themes.
  static std::vector<ZendeskTheme> SetupThemes();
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
