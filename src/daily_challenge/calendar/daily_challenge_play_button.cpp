/*
 * Fits the play button to the selected day and swaps its text for a loader while levels are
 * fetched. SetDay stores the day before anything else, because ShowContent looks up the progress
 * of the stored day. ShowLoader answers the request's Waiting event and goes through the same
 * ShowContent, so the content stays hidden during a wait and for days already begun.
 */
#include "daily_challenge/calendar/daily_challenge_play_button.h"

#include "core/container/project_context.h"
#include "core/util/text_format.h"
#include "daily_challenge/progress/daily_challenge_data_controller.h"
#include "ui/localization/localized.h"

namespace daily_challenge {

namespace {

constexpr float ChangeSeconds = 0.3f, PopoverDelay = 1, PopoverRise = 16;

}  // namespace

void DailyChallengePlayButton::SetDay(const engine::DateTime& day, bool isSolved) {
  _day = day;
  const std::string date = core::Format("month_{0:00}_day", day.Month());
  if (isSolved)
    _label->SetKey("dc_play_again");
  else
    _label->SetKey("dc_play_day", ui::Localized(date, day.Day()));
  ShowContent(false);
}

void DailyChallengePlayButton::ShowContent(bool isLoading) {
  const float progress = core::Service<DailyChallengeDataController>().GetProgressForDay(_day);
  _content->SetShown(progress <= 0 && !isLoading);
}

void DailyChallengePlayButton::ShowLoader(bool isShown) {
  _button->SetInteractable(!isShown);
  ShowContent(isShown);
  _motion.Kill();
  engine::Node& popover = _popover->Owner();
  if (isShown) popover.SetY(-PopoverRise);
  const auto activate = [this](bool isActive) {
    for (const auto& part : {_loader, _popover}) part->Owner().SetActive(isActive);
  };
  // Both parts have to be active while they fade, on the way out too; the end of the sequence then
  // leaves them on or off.
  activate(true);
  // A wait brings the popover in from 1 s to 1.3 s; on the way back nothing is delayed, and all is
  // over in 0.3 s.
  const float delay = isShown ? PopoverDelay : 0, alpha = isShown ? 1 : 0;
  _motion = engine::Sequence(this)
                .Append(FadeTo(*_loader, alpha, ChangeSeconds))
                .Join(FadeTo(*_label, 1 - alpha, ChangeSeconds))
                .Insert(delay, FadeTo(*_popover, alpha, ChangeSeconds))
                .Insert(delay, MoveYTo(popover, isShown ? 0 : -PopoverRise, ChangeSeconds))
                .Unscaled()
                .Then([activate, isShown] { activate(isShown); });
}

}  // namespace daily_challenge
