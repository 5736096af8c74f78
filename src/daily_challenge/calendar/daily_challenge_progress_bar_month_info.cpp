/*
 * Turns a count of completed days into the fill of a three-part bar, either at once or as an
 * animation after a win. GetProgress supplies the fill for both. The animation chains the growing
 * bar, the earned stars and, if the new day earns one, a single spare star image that GrowStar
 * puts on the bar and FlyToCup then carries to the cup. The two have to run in that order, since
 * the flight starts wherever the growth left the star.
 */
#include "daily_challenge/calendar/daily_challenge_progress_bar_month_info.h"

#include <algorithm>
#include <cmath>

#include "daily_challenge/progress/daily_challenge_data_controller.h"
#include "ui/localization/localized.h"

namespace daily_challenge {

using engine::Ease;
using engine::Node;
using engine::Tween;
using Progress = DailyChallengeDataController;

namespace {

constexpr float GrowSeconds = 1.3f, StarDyeSeconds = 0.3f;
constexpr float CupRiseSeconds = 0.6f, LandSeconds = 0.3f;
constexpr float Largest = 3;  // on its way to the cup

// A star that has turned by whole fifths looks as before.
constexpr float Turn = -216;

}  // namespace

// Each third fills on its own and is clamped, so later thirds stay at 0 until their first day.
// With stars at 5 and 15 days, 10 days of 31 give (1 + 5/10 + 0) / 3 = 0.5. No days give 0.03, and
// too many give 1. The month must be longer than Star2Progress, or the last divisor is not
// positive.
float DailyChallengeProgressBarMonthInfo::GetProgress(int completedDays, int daysInMonth) {
  constexpr float Least = 0.03f;
  const int ends[] = {0, Progress::Star1Progress, Progress::Star2Progress, daysInMonth};
  float progress = 0;
  for (int third = 0; third < 3; ++third)
    progress +=
        std::clamp(float(completedDays - ends[third]) / float(ends[third + 1] - ends[third]), 0.0f,
                   1.0f) /
        3;
  return std::clamp(progress, Least, 1.0f);
}

void DailyChallengeProgressBarMonthInfo::OnOrientationChanged(ui::LumoScreenOrientation) {
  engine::Node& place = *Owner().Parent();
  month.Apply(place);
  // The cup is looked up below the parent, and a layout without one is fine.
  if (auto* cup = place.GetInChildren<DailyChallengeCupImage>())
    cup->Owner().SetScale(cupScale.Value());
}

void DailyChallengeProgressBarMonthInfo::UpdateProgress(int completedDays, int daysInMonth) {
  // The spare star may still be visible from an animation that was cut short.
  StarForAnimation->Owner().SetActive(false);
  _progressBar->SetProgress(GetProgress(completedDays, daysInMonth));
  _earned->SetProgress(Progress::GetStarsProgressBarValue(completedDays, daysInMonth));
  const int days[] = {Progress::Star1Progress, Progress::Star2Progress, daysInMonth};
  for (std::size_t star = 0; star < std::size(days); ++star)
    _starProgressText[star]->SetText(ui::Localized(days[star]));
}

Tween DailyChallengeProgressBarMonthInfo::UpdateProgressWithAnimation(int completedDays,
                                                                      int daysInMonth,
                                                                      DailyChallengeCupImage& cup) {
  // completedDays already counts the new day, so the bar starts from one less. For the first day
  // it grows from the minimum of 0.03, not from 0.
  const float from = GetProgress(completedDays - 1, daysInMonth);
  const float to = GetProgress(completedDays, daysInMonth);
  const int stars = Progress::GetStarsProgressBarValue(completedDays, daysInMonth);
  const bool isNew = Progress::IsStarEarnedBy(completedDays, daysInMonth);

  engine::Sequence way(this);
  way.Append(Tween::Value(this, from, to, GrowSeconds, [=, this](float part) {
               _progressBar->SetProgress(part, from, 0);
             }).Ease(Ease::InOutCubic));
  // The star grows in step with the bar, as both take GrowSeconds. Stars are counted from 1 but
  // indexed from 0.
  if (isNew) way.Join(GrowStar(_earned->Star(stars - 1)));
  way.Call([=, this] { _earned->SetProgress(stars); })
      .Append(Tween::Value(this, 0, 1, StarDyeSeconds, [=, this](float dye) {
                _progressBar->SetProgress(to, from, dye);
              }).Ease(Ease::Linear));
  if (isNew) way.Join(FlyToCup(cup, stars - 1));
  return way;
}

// In its place on the bar.
Tween DailyChallengeProgressBarMonthInfo::GrowStar(const Node& star) {
  Node& grown = StarForAnimation->Owner();
  // Position and alpha are set when the sequence gets here, not when it is built; an earlier
  // flight leaves the star at the cup, transparent and in another scale.
  return engine::Sequence(this)
      .Call([this, &grown, &star] {
        grown.SetActive(true);
        grown.SetWorldPosition(star.WorldBounds().Center());
        StarForAnimation->SetAlpha(0);
      })
      .Append(ScaleTo(grown, 1, GrowSeconds).From(engine::Vec2()).Ease(Ease::InOutBack))
      .Join(FadeTo(*StarForAnimation, 1, GrowSeconds));
}

// By way of the cup's middle to its place among the cup's stars, where it is one like them.
Tween DailyChallengeProgressBarMonthInfo::FlyToCup(DailyChallengeCupImage& cup, int star) {
  Node& flying = StarForAnimation->Owner();
  const engine::Rect place = cup.CupProgressBar().Star(star).WorldBounds();
  // The star's width in world units at scale 1. If it is 50 and the place is 30 wide, the star
  // lands at scale 0.6. The absolute value keeps that positive under a mirrored parent.
  const float unit = flying.Size().X * std::abs(flying.Parent()->WorldScale().X);
  const auto ease = [](Tween tween) { return tween.Ease(Ease::InOutCubic); };
  // The turn covers three fifths, 3 * 72 = 216 degrees, and ends upright. The cup is updated while
  // the star still covers its place, and only then does the star fade.
  return engine::Sequence(this)
      .Call([&flying, &cup] { flying.SetActive(cup.CupProgressBar().Owner().IsActive()); })
      .Append(ease(MoveWorldTo(flying, cup.Owner().WorldBounds().Center(), CupRiseSeconds)))
      .Join(ease(ScaleTo(flying, Largest, CupRiseSeconds)))
      .Join(TurnTo(flying, 0, CupRiseSeconds).From(Turn).Ease(Ease::Linear))
      .Append(ease(MoveWorldTo(flying, place.Center(), LandSeconds)))
      .Join(ease(ScaleTo(flying, place.Width / unit, LandSeconds)))
      .Call([&cup] { cup.UpdateIsLevelCompletedState(false); })
      .Append(FadeTo(*StarForAnimation, 0, StarDyeSeconds).Ease(Ease::Linear))
      .Call([&flying] { flying.SetActive(false); });
}

}  // namespace daily_challenge
