#pragma once
#include <functional>
#include <map>

#include "app/contract/i_sleep_controller.h"
#include "core/storage/data_provider.h"
#include "engine/base/date_time.h"
#include "engine/scene/node.h"
#include "services/config/config_controller.h"
#include "services/session/lumo_app_controller.h"

namespace app {

// Remote configuration "app".
struct ForceQuitConfig {
  int show_rewarded_dialog = 0;
  float ss_delay = 900;  // seconds away after which the game comes back with the start screen
  using Described =
      engine::Fields<&ForceQuitConfig::show_rewarded_dialog, &ForceQuitConfig::ss_delay>;
};

// Something that may want the start screen after a long absence, and hears when it comes.
class ISleepProcessor {
 public:
  virtual ~ISleepProcessor() = default;
  virtual bool ShouldProcess() const = 0;
  virtual void OnHandle() = 0;
};

// Remembers when the player left, and covers the game while it is out of sight. After a long
// absence a level or a page of settings gives way to the start screen; the level is saved, and
// waits there.
class SleepController : public ISleepController {
 public:
  SleepController(services::ILumoAppController& app, services::IConfigController& config,
                  core::IDataProvider& data);

  double Timeout() const;  // seconds
  // Whether the player had been away for so long when the game was started. After a crash he was
  // not.
  bool IsTimeoutEnd() const { return _wasTimeoutEnd; }
  // Whether a day's level may be gone on with: days are the player's own.
  static bool IsCorrectDcDate(const engine::DateTime& date);

  void Add(ISleepProcessor* processor) { _sleepProcessors.push_back(processor); }
  void AddForceQuitDelayRequest(const void* requester, float delay) override {
    _delayRequests.try_emplace(requester, delay);
  }
  void RemoveForceQuitDelayRequest(const void* requester) override {
    _delayRequests.erase(requester);
  }

  void ForceQuit();

 private:
  bool WasAwayForLong() const;
  void SaveTimeEnterInBackground();
  void OnAppStateChanged(services::LumoAppState state);
  void OnEngineFocusChanged(bool hasFocus);
  void Cover();
  void Uncover();
  bool IsCandidate() const;
  void OpenScreenOfLevel() const;

  static constexpr const char* EnterInBackgroundKey = "SleepController_enter_in_background";
  services::IConfigController& _configController;
  core::IDataProvider& _dataProvider;
  bool _wasTimeoutEnd;
  bool _isInBackground = false;
  engine::DateTime _enterInBackgroundTime;
  engine::Ref<engine::Node> _splash;  // while the game is out of sight
  std::map<const void*, float> _delayRequests;
  std::vector<ISleepProcessor*> _sleepProcessors;
};

}  // namespace app
