#pragma once
#include "engine/ui/controls/button.h"
#include "todays_goals/screens/todays_goal.h"
#include "ui/kit/abstract_widget_controller.h"

namespace todays_goals {

// The card of the day's goals, on the start screen and on the win screens. It takes no room while
// there is nothing to show, and comes by itself as soon as there is.
class TodaysGoalsWidgetController : public ui::AbstractWidgetController {
 public:
  void Init() override;
  void Subscribe() override;
  void Unsubscribe() override;
  void Show() override;
  void Hide() override;
  bool GetWidgetStateOnShow() const override;
  bool IsChanging() const override { return _changes.IsActive(); }

  // A screen holds back by this what moves in the card.
  bool IsAnimationLocked = false;

  // Another one than the game's, before Init.
  void SetProvider(ITodaysGoalsUiDataProvider& provider) { _provider = &provider; }

 private:
  bool IsInitialized() const { return _provider && _provider->IsInitialized(); }
  void OnInitialized();
  void Follow();
  void OnDataChanged() { SetWidgetState(_provider->UpdateWidgetStateRequest(true), true); }
  void OnTextsChanged() {
    if (IsActive()) Start(WriteAnew());
  }
  engine::Routine WriteAnew();
  void OnPlayButtonClick();

  void SetWidgetState(TodaysGoalsWidgetState state, bool isAnimated);
  void SetHiddenState();
  void SetGoalsState();
  void SetSecretLevelState();
  void SetCompletedState();
  void ShowLook(engine::CanvasGroup& look);
  void Appear();
  void FitNames();
  const char* TitleKey() const;
  void SetUnlocked(bool isUnlocked);
  void AddUnlocking(engine::Sequence& changes);
  void HoldWhileLocked() {
    if (IsAnimationLocked) Start(GoOnUnlocked(_changes));
  }
  engine::Routine GoOnUnlocked(engine::Tween changes);
  engine::Routine CountDown();

  engine::Ref<engine::CanvasGroup> _goals, _secretLevel, _completed;  // the three looks
  std::vector<engine::Ref<engine::Text>> _timerText;

  std::vector<engine::Ref<TodaysGoal>> _goal;
  engine::Ref<engine::Text> _secretName;
  engine::Ref<engine::Node> _lockIcon, _unlockIcon;

  engine::Ref<engine::Text> _secretLevelTitle, _secretLevelCompletedTitle;
  engine::Ref<engine::Button> _buttonPlay;
  engine::Ref<engine::Text> _buttonPlayText;
  // Of the day's secret levels, where there are several; else the picture.
  engine::Ref<ui::StitchRing> _progressBar;
  engine::Ref<engine::Text> _progressBarText;
  engine::Ref<engine::Node> _noProgressObject;

  ITodaysGoalsUiDataProvider* _provider = nullptr;
  bool _isShown = false;  // as the screen wants it
  engine::RoutineHandle _countdown;
  engine::Tween _changes, _arrival;

 public:
  using Described = engine::Extends<
      AbstractWidgetController, &TodaysGoalsWidgetController::_goals,
      &TodaysGoalsWidgetController::_secretLevel, &TodaysGoalsWidgetController::_completed,
      &TodaysGoalsWidgetController::_timerText, &TodaysGoalsWidgetController::_goal,
      &TodaysGoalsWidgetController::_secretName, &TodaysGoalsWidgetController::_lockIcon,
      &TodaysGoalsWidgetController::_unlockIcon, &TodaysGoalsWidgetController::_secretLevelTitle,
      &TodaysGoalsWidgetController::_secretLevelCompletedTitle,
      &TodaysGoalsWidgetController::_buttonPlay, &TodaysGoalsWidgetController::_buttonPlayText,
      &TodaysGoalsWidgetController::_progressBar, &TodaysGoalsWidgetController::_progressBarText,
      &TodaysGoalsWidgetController::_noProgressObject>;
};
inline const bool TodaysGoalsWidgetControllerKnown = engine::Know<TodaysGoalsWidgetController>();

}  // namespace todays_goals
