#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace services {

// A link of the game, taken apart: "orvanecagegrid://liveops?eventtype=themed". All of it is in
// small letters.
struct BaseDeepLink {
  static constexpr std::size_t MostLetters = 2048;

  std::string UrlScheme;
  std::string Target;
  std::map<std::string, std::optional<std::string>> Parameters;  // a key may have no value

  // Nothing when the text is no link of a game, or none that makes sense.
  static std::optional<BaseDeepLink> Parse(std::string_view text);
  static bool IsDeepLink(std::string_view text);  // a web address is not

  std::string ToText() const;
};

}  // namespace services
