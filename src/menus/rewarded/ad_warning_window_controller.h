#pragma once
#include "ui/windows/windows.h"

namespace menus {

struct AdWarningWindowSettings {
  std::function<void()> Callback;
};

// Says that an advert comes, for a moment. Then the screen is covered, and the callback has to lead
// to another scene. Until that comes, nothing takes input.
class AdWarningWindowController : public ui::AbstractWindowViewController,
                                  public ui::IOpen<AdWarningWindowSettings> {
 public:
  std::string ScreenId() const override { return "ad_warning_screen"; }
  void Open(AdWarningWindowSettings settings) override { _settings = std::move(settings); }
  static AdWarningWindowSettings Example() { return {}; }

 private:
  void OnSubscribe() override;
  void OnUnsubscribe() override;

  AdWarningWindowSettings _settings;
  float duration = 1;

 public:
  using Described =
      engine::Extends<AbstractWindowViewController, &AdWarningWindowController::duration>;
};
inline const bool AdWarningWindowControllerKnown = engine::Know<AdWarningWindowController>();

}  // namespace menus
