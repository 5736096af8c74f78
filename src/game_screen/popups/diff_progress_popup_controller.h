#pragma once
#include "engine/ui/graphics/text.h"
#include "puzzle/progress/game_constants.h"
#include "ui/windows/windows.h"

namespace game_screen {

// What it takes to earn a level's stars.
struct DiffProgressPopupConfig {
  int TimeLimit = 0;  // minutes
  float WinRate = 0;  // percent of the players; 0 where that is not known
  int Streak = 0;     // wins in a row so far
  std::function<void()> OnClose = {};
};

// Tells it before the level begins. Play begins with the button, and in no other way.
class DiffProgressPopupController : public ui::AbstractWindowViewController,
                                    public ui::IOpen<DiffProgressPopupConfig> {
 public:
  std::string ScreenId() const override { return puzzle::WindowsId::DiffProgressPopup; }
  void Open(DiffProgressPopupConfig config) override;
  static DiffProgressPopupConfig Example() {
    return {.TimeLimit = 12, .WinRate = 67.5f, .Streak = 4};
  }

 private:
  virtual const char* TimeConditionKey() const = 0;
  void OnSubscribe() override;
  void Start();

  DiffProgressPopupConfig _config;
  engine::Ref<engine::Button> _startButton;
  engine::Ref<engine::Text> _buttonText, _description, _timeConditionText;
  std::vector<engine::Ref<engine::Node>> _additionalShadows;  // for the Black theme

 public:
  using Described =
      engine::Extends<AbstractWindowViewController, &DiffProgressPopupController::_startButton,
                      &DiffProgressPopupController::_buttonText,
                      &DiffProgressPopupController::_description,
                      &DiffProgressPopupController::_timeConditionText,
                      &DiffProgressPopupController::_additionalShadows>;
};

// Stars for a quick win and for one without mistakes.
class DiffProgressPopupController_v1 : public DiffProgressPopupController {
  const char* TimeConditionKey() const override { return "goal_popup_time"; }

 public:
  using Described = engine::Extends<DiffProgressPopupController>;
};
inline const bool DiffProgressPopupController_v1Known =
    engine::Know<DiffProgressPopupController_v1>();

// Stars for a quick win only.
class DiffProgressPopupController_v2 : public DiffProgressPopupController {
  const char* TimeConditionKey() const override { return "goal_popup_alt_condition2"; }

 public:
  using Described = engine::Extends<DiffProgressPopupController>;
};
inline const bool DiffProgressPopupController_v2Known =
    engine::Know<DiffProgressPopupController_v2>();

}  // namespace game_screen
