#pragma once
#include <optional>
#include <string_view>

#include "core/util/text_extensions.h"
#include "engine/base/date_time.h"

namespace awards {

// When something was won in an earlier edition, by the player's clock: it stands there as seconds
// since 1970. Nothing when it is no time.
inline std::optional<engine::DateTime> ReceiptTime(std::string_view text) {
  constexpr std::int64_t Year9999 = 253'370'764'800;
  const auto seconds = core::ParseInteger(text);
  if (!seconds || *seconds < 0 || *seconds > Year9999) return std::nullopt;
  return engine::DateTime::FromUnix(*seconds).ToLocal();
}

}  // namespace awards
