#pragma once
#include <memory>

#include "board/win_board.h"
#include "engine/base/date_time.h"
#include "engine/draw/pictures/sprite.h"
#include "engine/ui/graphics/text.h"
#include "ui/kit/widget_list.h"
#include "ui/windows/windows.h"

namespace daily_challenge {

// The end of the level of a day.
struct DailyChallengeGameResultScreenSettings {
  engine::DateTime Month;  // its very day
  // The player has left for the calendar; the quilt lay there on the screen.
  std::function<void(const engine::Rect& quilt)> OnOpenDailyChallengeCalendar;
  float Progress = 0;                     // of the level, 0 to 1
  std::vector<std::string> Widgets = {};  // templates of cards
  bool NeedHideAnimation = false;         // all but the quilt fades first
  bool NeedFadeOnStart = false;

  std::shared_ptr<const puzzle::LevelConfig> Board = {};  // becomes the quilt
  engine::Sprite ImageSprite = {};  // stands in its place on the screen that has a picture
};

// What the screens after the level of a day have in common. Its quilt is sewn as far as the level
// is solved; whoever opens the screen gives the cards below it. Both the button and Escape lead to
// the calendar.
class DailyChallengeGameResultScreen : public ui::AbstractWindowViewController,
                                       public ui::IHideAnimation {
 public:
  engine::Tween PlayHide(ui::Action hideLogic, ui::Action onComplete) override;

 protected:
  using Settings = DailyChallengeGameResultScreenSettings;
  void SetResult(Settings settings);
  const Settings& Result() const { return _result; }

  virtual void NextLevel();
  virtual void OnBack() { NextLevel(); }
  // What comes in its place is up to whoever opened it.
  void Leave() { _manager->CloseTopmost(false); }

  void ShowLogic(ui::Action onComplete) override;
  void ApplyLocalization(const std::string& languageCode) override;
  void OnSubscribe() override;
  void OnUnsubscribe() override;
  void HideLogic(ui::Action onComplete) override;
  void OnOrientationChanged(ui::LumoScreenOrientation orientation) override;

 private:
  void Arrive();

  engine::Ref<engine::CanvasGroup> _heading, _quilt, _buttons;
  engine::Ref<engine::Text> _description, _dayText;
  engine::OptionalRef<board::WinBoard> _board;
  engine::Ref<ui::WidgetList> _list;
  engine::Ref<engine::Button> _buttonCollect;

  Settings _result;
  bool _isNew = false;          // not shown yet
  bool _isForCalendar = false;  // which is what it makes way for
  engine::Sequence _arrival;

 public:
  using Described = engine::Extends<
      AbstractWindowViewController, &DailyChallengeGameResultScreen::_heading,
      &DailyChallengeGameResultScreen::_quilt, &DailyChallengeGameResultScreen::_buttons,
      &DailyChallengeGameResultScreen::_description, &DailyChallengeGameResultScreen::_dayText,
      &DailyChallengeGameResultScreen::_board, &DailyChallengeGameResultScreen::_list,
      &DailyChallengeGameResultScreen::_buttonCollect>;
};

}  // namespace daily_challenge
