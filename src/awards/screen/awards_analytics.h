#pragma once

namespace awards {

enum class AwardsActions { dc, events, back, dc_calendar };
enum class ToastType { offline, error };

// What is told of the awards' screen.
class AwardsAnalytics {
 public:
  static void Open();
  static void Action(AwardsActions action);
  static void ToastShow(ToastType type);
};

}  // namespace awards
