/*
 * Finds an event's id and kind among a link's parameters, and gives nothing where a value is
 * missing or unreadable.
 */
#include "liveops/events/live_ops_deeplink.h"

#include "core/util/text_extensions.h"

namespace liveops {

std::optional<LiveOpsDeeplink> LiveOpsDeeplink::Parse(std::string_view text) {
  auto link = BaseDeepLink::Parse(text);
  return link ? std::optional(LiveOpsDeeplink{std::move(*link)}) : std::nullopt;
}

// A missing key and a key without a value both give an empty text.
std::string LiveOpsDeeplink::ValueOf(const std::string& key) const {
  const auto found = Parameters.find(key);
  return found == Parameters.end() ? "" : found->second.value_or("");
}

std::optional<LiveOpsDeeplinkType> LiveOpsDeeplink::EventType() const {
  const auto type = core::ParseToEnum<LiveOpsDeeplinkType>(ValueOf("eventtype"));
  // ParseToEnum takes numbers too: 2 is universal, while 9 lies past the last kind and gives
  // nothing.
  return type && *type <= LiveOpsDeeplinkType::universal ? type : std::nullopt;
}

std::optional<int> LiveOpsDeeplink::EventId() const {
  const auto id = core::ParseInteger(ValueOf("eventid"));
  // The cast must keep the number: 99999999999 would turn into 1215752191.
  if (!id || *id != static_cast<int>(*id)) return std::nullopt;
  return static_cast<int>(*id);
}

}  // namespace liveops
