#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "engine/base/fields.h"
#include "ui/contract/status_bar_style.h"

namespace services {

// The members' names are what the plug-in says.
enum class RateDialogState { shown, closed, rated, canceled };

// Ways in which a phone shakes.
enum class HapticType {
  Notification_Success = 1,
  Notification_Warning,
  Notification_Failure,
  Impact_Light,
  Impact_Medium,
  Impact_Heavy,
  Selection
};

// One language that the player prefers.
struct Language {
  std::string Code, Country, Variant, Script;
  using Described =
      engine::Fields<&Language::Code, &Language::Country, &Language::Variant, &Language::Script>;
};

// What the device can do besides drawing and sounding.
class LumoUtils : public engine::Trackable {
 public:
  engine::Event<RateDialogState> RateDialogStateChanged;
  engine::Event<bool> RequestForNotificationsResult;  // whether reminders may be shown

  void Initialize();  // once
  bool IsInitialized() const { return _isInitialized; }

  // False: there is no such dialog.
  bool ShowRateDialog(int delayMilliseconds);

  // The device's own bar at the top. Its style stays while it is hidden.
  void ShowStatusBar();
  void HideStatusBar();
  bool IsStatusBarShowLastInvoke() const { return _isStatusBarShown; }
  void SetStatusBar(ui::StatusBarStyle style);
  ui::StatusBarStyle StatusBar() const { return _statusBar; }

  void SetActiveScreenToModule(const std::string& screenId, bool toLowerCase);

  // Since the game last hung or crashed; -1 when it never did.
  std::int64_t SecondsFromLastAnr() const;
  std::int64_t SecondsFromLastFreezing() const { return -1; }
  std::int64_t SecondsFromLastCrash() const;

  std::string GetLocalizationCode() const;
  std::vector<Language> GetDevicePreferredLanguages() const;
  std::vector<std::string> GetPreferredLanguages() const;  // "de-DE", "en"

  // A desktop does not shake.
  bool IsHapticSupported() const { return false; }
  void Haptic(HapticType) {}

  // In pixels.
  std::pair<int, int> GetScreenSizePoints() const;

  void RequestPermissionForNotifications();
  std::int64_t GetAvailableDiskMemoryBytes() const;

 private:
  void OnMessage(const std::string& name, const std::string& data);
  void ApplyStatusBar();

  bool _isInitialized = false;
  bool _isStatusBarShown = false;
  ui::StatusBarStyle _statusBar = ui::StatusBarStyle::Default;
};

}  // namespace services
