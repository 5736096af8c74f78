/*
 * Fills the cells of the awards screen from the data of a cup or an event's award. Each cell sets
 * its texts and which parts are seen, then leaves the picture to AwardPicture, which may get it
 * later. SetData can be called again on the same cell, so it sets both the on and the off state of
 * its parts. For cups, ShowStars comes after SetData, as it relies on what that has set.
 */
#include "awards/screen/award_cells.h"

#include "core/util/text_format.h"
#include "core/util/time_extensions.h"
#include "engine/scene/template.h"
#include "ui/localization/localization_extension.h"
#include "ui/localization/localized.h"

namespace awards {

// Cups -------------------------------------------------------------------------------------------

void ChallengeCellView::OnCreate() {
  Button::OnCreate();
  Clicked.Add(this, [this] {
    // A won cup takes taps once its picture is shown; one not yet won takes them right away.
    if (_onClick && (!_isWon || _picture->IsShown())) _onClick();
  });
}

void ChallengeCellView::SetData(const AwardChallenge& cup, bool showProgressOnZero,
                                std::function<void()> onClick) {
  _onClick = std::move(onClick);
  _isWon = cup.state == AwardState::Accepted;
  _textTitle->SetKey(core::Format("month_full_{0:00}", cup.Month));
  _textTitle->SetPaint(engine::Paint::Named(_isWon ? "ink" : "inkSoft"));
  _openCup->SetActive(!_isWon);
  _number->SetText(ui::Localized(cup.Month));
  // With no days solved the text is seen only if the caller wants it, and for a won cup not at
  // all.
  _textProgress->Owner().SetActive(!_isWon && (cup.CurrentValue > 0 || showProgressOnZero));
  _textProgress->SetKey("awards_challenges_progress", cup.CurrentValue, cup.RequiredValue);
  if (_isWon)
    _picture->Show(cup);
  else
    _picture->Clear();
}

// Below the solved days, or in their place.
void ChallengeCellView::ShowStars(int starsCount) {
  // Made at the first call and used again by later ones.
  if (!_progressBar)
    _progressBar =
        engine::Template::Named("awards/cup_stars")->Instantiate<ui::StarsProgressBar>(&Owner());
  const engine::Node& days = _textProgress->Owner();
  // For days at Y 10 with a height of 20, the bar goes to 8 when the cup is won, as their text is
  // hidden then, and else to -10, below it.
  _progressBar->Owner().SetY(days.Position().Y - (_isWon ? 2 : days.Size().Y));
  _progressBar->SetProgress(starsCount);
}

// Awards of events -------------------------------------------------------------------------------

void EventCellView::SetData(const AwardEvent& award, engine::Vec2 customOffset) {
  _textTitle->SetKey(award.localization_key);
  const engine::DateTime day = core::FromSecondsPrecision(award.received_timestamp);
  _textTime->SetKey("awards_date_mask", day.Day(),
                    ui::Localized(core::Format("month_short_{0:00}", day.Month())), day.Year());
  const std::string hijri =
      ui::LocalizationExtension::GetHijriDate(*ui::LocalizationController::Instance, day);
  // An empty result leaves the date set above in place.
  if (!hijri.empty()) _textTime->SetText(hijri);

  engine::Vec2 size = award.IsPostcard ? sizePostcard : sizeMedal;
  // A medal of 77 by 100 with an offset of 3 and -10 becomes 80 by 90; postcards keep their size.
  if (!award.IsPostcard && award.flags & AwardMeta::CustomOffset) size = size + customOffset;
  _picture->Owner().SetSizeDelta(size);
  const auto frame = static_cast<std::size_t>(award.FrameType);
  // Frames count from 1, and 0 means none. With four colours, frame 2 takes frameColors[1], while
  // 5 is out of range and shows no frame.
  const bool isFramed = award.IsPostcard && frame > 0 && frame <= frameColors.size();
  _frameImage->Owner().SetActive(isFramed);
  if (isFramed) _frameImage->SetPaint(frameColors[frame - 1]);
  // Set before Show, which may bring the picture at once.
  _picture->SetHasRim(award.IsLiveOpsAward() && !award.IsPostcard);
  _picture->Show(award);
}

}  // namespace awards
