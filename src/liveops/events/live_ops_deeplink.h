#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace liveops {

enum class LiveOpsDeeplinkType { any, themed, universal };

// A link of the game, taken apart: "orvanecagegrid://liveops?eventtype=themed". All of it is in
// small letters.
struct LiveOpsDeeplink {
  std::string UrlScheme;
  std::string Target;
  std::map<std::string, std::optional<std::string>> Parameters;  // a key may have no value

  // Nothing when the text is no link of a game, or none that makes sense.
  static std::optional<LiveOpsDeeplink> Parse(std::string_view text);
  static bool IsValid(std::string_view text);  // a web address is not

  bool IsLiveOpsLink() const { return Target == "liveops" || Target == "universal"; }
  std::optional<LiveOpsDeeplinkType> EventType() const;
  std::optional<int> EventId() const;

 private:
  std::string ValueOf(const std::string& key) const;
};

}  // namespace liveops
