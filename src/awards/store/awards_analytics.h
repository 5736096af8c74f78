#pragma once
#include <cstdint>
#include <string>

namespace awards {

enum class AwardsActions { dc, events, back, dc_calendar };
enum class AwardsLoadFailReason { server = 1, disk_space, config_error, content };
enum class ToastType { offline, error };

// What is told of the awards.
class AwardsAnalytics {
 public:
  static void Open();
  static void Action(AwardsActions action);
  // Of a package of pictures. The seconds are those of the last try, -1 where it could not be read.
  static void DownloadSuccess(int packageId, int seconds, std::int64_t freeBytes);
  static constexpr int NoPackage = -1;  // what leads to the packages
  static void DownloadError(int packageId, AwardsLoadFailReason reason, const std::string& message,
                            int seconds);
  static void ToastShow(ToastType type);
};

}  // namespace awards
