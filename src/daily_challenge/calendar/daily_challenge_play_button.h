#pragma once
#include "daily_challenge/content/daily_level_request.h"
#include "daily_challenge/results/daily_challenge_play_button_content.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/graphics/text.h"
#include "ui/windows/i_windows_manager.h"

namespace daily_challenge {

// Plays the day that is selected in the calendar. Levels of a month that are not there yet are
// fetched first; meanwhile a ring turns in place of its text, and after a second it says what for.
class DailyChallengePlayButton : public engine::Component {
 public:
  void SetDay(const engine::DateTime& day, bool isSolved);
  // An error is shown by these windows.
  void Play(ui::IWindowsManager& windows) { _request.Start(_day, windows); }
  void StopLoading() { _request.Cancel(); }
  engine::Event<>& Clicked() const { return _button->Clicked; }

  void OnCreate() override { _request.Waiting.Add<&DailyChallengePlayButton::ShowLoader>(this); }
  void OnDisable() override { StopLoading(); }

 private:
  void ShowLoader(bool isShown);
  void ShowContent(bool isLoading);

  engine::Ref<engine::Button> _button;
  engine::Ref<engine::Text> _label;
  engine::Ref<engine::CanvasGroup> _loader, _popover;
  engine::Ref<DailyChallengePlayButtonContent> _content;

  engine::DateTime _day;
  DailyLevelRequest _request{PlayClickSource::calendar};
  engine::Tween _motion;

 public:
  using Described =
      engine::Fields<&DailyChallengePlayButton::_button, &DailyChallengePlayButton::_label,
                     &DailyChallengePlayButton::_loader, &DailyChallengePlayButton::_popover,
                     &DailyChallengePlayButton::_content>;
};
inline const bool DailyChallengePlayButtonKnown = engine::Know<DailyChallengePlayButton>();

}  // namespace daily_challenge
