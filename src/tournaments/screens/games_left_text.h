#pragma once
#include <string>
#include <string_view>

namespace tournaments {

// How many games are left until the player has a place. What the text marks as important,
// "<c_desc_h>2 more games</c_desc_h>", comes between these tags.
std::string GamesLeftText(int games, const std::string& key, const std::string& keyOfOne,
                          std::string_view opening = {}, std::string_view closing = {});

}  // namespace tournaments
