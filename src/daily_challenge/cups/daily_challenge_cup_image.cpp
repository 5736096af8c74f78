/*
 * Shows the cup of one month and fills the time until its picture arrives. A load clears what was
 * there, starts a short wait and asks the resource manager; a picture that comes within the wait
 * appears at once, a later one fades in after the placeholder. Requests are numbered, so an answer
 * counts only while its number is the latest. While a month is set and its picture is not shown,
 * new content or a network change asks again. The wait, the filling and the mark share one tween,
 * so killing it ends whichever is running.
 */
#include "daily_challenge/cups/daily_challenge_cup_image.h"

#include "core/container/project_context.h"
#include "daily_challenge/content/daily_challenge_resource_manager.h"
#include "services/device/connection_helper.h"

namespace daily_challenge {

using core::Service;
using engine::Sprite;

namespace {

constexpr float Patience = 0.3f;  // seconds; what comes sooner needs nothing in its place
constexpr float FadeSeconds = 0.3f;
constexpr float FillSeconds = 1.2f;
constexpr int Fills = 5;  // then it will hardly come any more

}  // namespace

void DailyChallengeCupImage::OnCreate() {
  SetColor(1);
  Service<DailyChallengeResourceManager>().OnContentUpdated.Add(this, [this] {
    if (IsAwaited()) Load();
  });
}

// The picture ------------------------------------------------------------------------------------

void DailyChallengeCupImage::LoadCupSprite(const engine::DateTime& month, bool isLevelCompleted) {
  // Stored before the early return below, as ShowStars reads it there too.
  _isLevelCompleted = isLevelCompleted;
  // A month whose picture is already shown needs no request, only its stars again. One that is
  // still awaited starts from the beginning.
  if (month == _month && _image->IsEnabled()) return ShowStars();
  ClearCupSprite();
  _month = month;
  // This has to follow the new month: ClearCupSprite left none, and so nothing was awaited.
  FollowNetwork();
  // Set before Load, since the picture may come within that call and ShowCup then kills the wait.
  // The other way round the placeholder would appear over a finished cup.
  _wait = engine::Tween::Call(this, Patience, [this] { ShowPlaceholder(); }).Unscaled();
  Load();
}

void DailyChallengeCupImage::Load() {
  const auto isWanted = [self = engine::Ref(this), request = ++_request] {
    return self && self->_request == request;
  };
  const auto show = [this, isWanted](const Sprite& sprite, const engine::DateTime&) {
    if (isWanted()) ShowCup(sprite);
  };
  // The small one is mostly there already, and the large one comes in its place.
  auto& content = Service<DailyChallengeResourceManager>();
  // The failure callback is empty, because the placeholder tells of a missing picture once its
  // filling has run out.
  content.LoadQpkCupSprite(
      _month, show, [](bool) {}, false);
  // Both sizes share one request number, so either may come first; Sharpen sorts them out.
  if (_useHighres)
    content.LoadQpkCupSprite(
        _month, show, [](bool) {}, true);
}

void DailyChallengeCupImage::ShowCup(const Sprite& sprite) {
  if (_image->IsEnabled()) return Sharpen(sprite);
  _image->SetSprite(sprite);
  _image->SetEnabled(true);
  FollowNetwork();
  _wait.Kill();
  // The placeholder is active only if the wait ran out before the picture came.
  if (_cupPlaceholder->Owner().IsActiveSelf()) FadeFromPlaceholder();
  ShowStars();
}

void DailyChallengeCupImage::Sharpen(const Sprite& sprite) {
  // Only a wider picture replaces the one shown, so a small one that comes after the large one is
  // dropped.
  if (sprite.NativeSize().X > _image->GetSprite().NativeSize().X) _image->SetSprite(sprite);
}

void DailyChallengeCupImage::FadeFromPlaceholder() {
  _image->SetAlpha(0);
  _fade = engine::Sequence(this)
              .Append(FadeTo(*_cupPlaceholder, 0, FadeSeconds))
              .Append(FadeTo(*_image, 1, FadeSeconds))
              .Then([this] { StopPlaceholder(); });
}

void DailyChallengeCupImage::ClearCupSprite() {
  // Answers still under way now carry an old number and are ignored.
  ++_request;
  _month = {};
  _image->SetSprite({});
  _image->SetEnabled(false);
  FollowNetwork();
  StopPlaceholder();
  ShowStars();
}

void DailyChallengeCupImage::SetColor(float part) {
  constexpr float Pale = 0.4f;
  // With part 0.5 the cup has alpha 0.7 and the open stitches 0.5.
  _color->SetAlpha(engine::Lerp(Pale, 1, part));
  _openCup->SetAlpha(1 - part);
}

// What stands in its place -----------------------------------------------------------------------

// Only while a picture is awaited in sight: the program wakes up for it.
void DailyChallengeCupImage::FollowNetwork() {
  auto& changed = services::ConnectionHelper::OnChangeNetworkReachability;
  changed.Remove<&DailyChallengeCupImage::OnNetworkChanged>(this);
  if (IsActive() && IsAwaited()) changed.Add<&DailyChallengeCupImage::OnNetworkChanged>(this);
}

void DailyChallengeCupImage::OnNetworkChanged(bool) {
  if (!IsAwaited()) return;
  if (_cupPlaceholder->Owner().IsActiveSelf()) ShowPlaceholder();
  Load();
}

void DailyChallengeCupImage::ShowPlaceholder() {
  using enum DailyChallengeToastType;
  _wait.Kill();
  _cupPlaceholder->Owner().SetActive(true);
  if (!Service<DailyChallengeResourceManager>().IsReachable()) return ShowMissing(offline);
  _offlineIcon->Owner().SetActive(false);
  _cupPlaceholderLoader->SetFillAmount(0);
  // Five fills of 1.2 seconds make 6 seconds. The request stays valid after that, so a late
  // picture still replaces the mark.
  _wait = FillTo(*_cupPlaceholderLoader, 1, FillSeconds).Loops(Fills).Then([this] {
    ShowMissing(error);
  });
}

void DailyChallengeCupImage::ShowMissing(DailyChallengeToastType why) {
  _cupPlaceholderLoader->SetFillAmount(0);
  _offlineIcon->Owner().SetActive(true);
  _offlineIcon->SetAlpha(0);
  _wait = FadeTo(*_offlineIcon, 1, FadeSeconds);
  ToastRequest.Raise(why);
}

void DailyChallengeCupImage::StopPlaceholder() {
  _wait.Kill();
  _fade.Kill();
  _cupPlaceholder->Owner().SetActive(false);
  // A fade that was cut short leaves either alpha anywhere between 0 and 1; the next month must
  // not begin with that.
  _cupPlaceholder->SetAlpha(1);
  _image->SetAlpha(1);
}

// Its stars --------------------------------------------------------------------------------------

void DailyChallengeCupImage::UpdateIsLevelCompletedState(bool isLevelCompleted) {
  _isLevelCompleted = isLevelCompleted;
  ShowStars();
}

void DailyChallengeCupImage::ShowStars() const {
  const bool areSeen =
      Service<DailyChallengeSettings>().EnabledStarsProgressFeature && _image->IsEnabled();
  _cupProgressBar->Owner().SetActive(areSeen);
  if (!areSeen) return;
  using Progress = DailyChallengeDataController;
  // The flag counts as 1: of 15 completed days, 14 are shown while the new one is held back.
  const int days = Service<Progress>().GetCompletedDaysForMonth(_month) - _isLevelCompleted;
  _cupProgressBar->SetProgress(
      Progress::GetStarsProgressBarValue(days, DailyChallengeUtils::DaysInMonth(_month)));
}

}  // namespace daily_challenge
