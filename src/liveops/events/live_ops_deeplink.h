/*
 * Describes a link whose target and parameters name an event by id or by kind.
 */
#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "services/device/base_deep_link.h"

namespace liveops {

// EventType() measures numbers against universal, which must therefore stay the largest.
enum class LiveOpsDeeplinkType { any, themed, universal };

// A link to an event: "orvanecagegrid://liveops?eventtype=themed".
struct LiveOpsDeeplink : services::BaseDeepLink {
  static std::optional<LiveOpsDeeplink> Parse(std::string_view text);

  bool IsLiveOpsLink() const { return Target == "liveops" || Target == "universal"; }
  std::optional<LiveOpsDeeplinkType> EventType() const;
  std::optional<int> EventId() const;

 private:
  std::string ValueOf(const std::string& key) const;
};

}  // namespace liveops
