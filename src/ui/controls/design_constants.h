#pragma once

namespace ui::DesignConstants {

// How long a counter shows that it has changed, in seconds.
inline constexpr float HeartDecreaseDuration = 0.3f;  // a mistake is counted
inline constexpr float HeartIncreaseDuration = 0.3f;  // one is taken back
inline constexpr float HintCounterDuration = 0.2f;

}  // namespace ui::DesignConstants
