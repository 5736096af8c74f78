#pragma once
#include "ui/windows/windows.h"

namespace menus {

struct AdWarningWindowSettings {
  std::function<void()> Callback;
};

// Says that an advert comes, for a moment. Then the screen is covered, and the callback has to lead
// to another one.
class AdWarningWindowController : public ui::AbstractWindowViewController,
                                  public ui::IOpen<AdWarningWindowSettings> {
 public:
  std::string ScreenId() const override { return "ad_warning_screen"; }
  void Open(AdWarningWindowSettings settings) override;
  static AdWarningWindowSettings Example() { return {}; }

 private:
  // There is no way back.
  void OnSubscribe() override {
    _manager->OnEscape = [] {};
  }

  float duration = 1;

 public:
  using Described =
      engine::Extends<AbstractWindowViewController, &AdWarningWindowController::duration>;
};
inline const bool AdWarningWindowControllerKnown = engine::Know<AdWarningWindowController>();

}  // namespace menus
