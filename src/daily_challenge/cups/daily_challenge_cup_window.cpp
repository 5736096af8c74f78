/*
 * Hands out the cup of a full month: it flies from its place in the calendar to the middle of the
 * window while ground, words and rays come in. One number from 0 to 1, the way, gives the cup its
 * position, scale and colour, so a change of size can place it again at any moment. The settings
 * carry two callbacks that let the calendar hide its own cup and bring it back. Toasts that
 * explain a missing cup wait until the window takes input.
 */
#include "daily_challenge/cups/daily_challenge_cup_window.h"

#include <algorithm>

#include "core/util/text_format.h"
#include "daily_challenge/progress/daily_challenge_utils.h"
#include "ui/localization/localized.h"
#include "ui/sound/playback_controller.h"

namespace daily_challenge {

using engine::Ease;
using ui::Localized;

namespace {

constexpr float MoveSeconds = 0.6f;
constexpr float GroundSeconds = 0.4f;
// The words and rays start while the cup still moves, and end at 1 second, 0.4 seconds after it.
constexpr float WordsDelay = 0.4f, WordsSeconds = 0.6f;
constexpr float HideSeconds = 0.2f;

constexpr engine::Vec2 DesignedRoom{375, 508};  // for the cup at scale 1
constexpr float MaxCupScale = 1.4f;
constexpr float CalendarCup = 0.85f;  // in the calendar it is smaller within its ring
// Its stars don't grow as much as it does, and find room in the ring.
constexpr float CalendarStars = 148 / 72.0f, Stars = 1.3f;

// Once.
void Tell(ui::Action& listener) {
  // The listener is emptied before it is called, so a second call, even from within the first,
  // does nothing.
  if (const ui::Action action = std::exchange(listener, {})) action();
}

}  // namespace

void DailyChallengeCupWindow::OnInit() {
  _dailyChallengeCupImage->ToastRequest.Add<&DailyChallengeCupWindow::OnToastRequest>(this);
}

void DailyChallengeCupWindow::ShowLogic(ui::Action onComplete) {
  // A new opening may tell each reason again.
  _shownToasts.clear();
  const int days = DailyChallengeUtils::DaysInMonth(_settings.Month);
  // One stitch for each day of the month, and as many rays: 30 for November.
  _ring->SetStitches({static_cast<std::size_t>(days), engine::Paint::Named("accent")});
  _rays->SetCount(days);
  // The last day counts at once here, so the stars are full from the start.
  _dailyChallengeCupImage->LoadCupSprite(_settings.Month, false);
  AbstractWindowViewController::ShowLogic(std::move(onComplete));
  Tell(_settings.OnHideCup);
}

void DailyChallengeCupWindow::ApplyLocalization(const std::string& languageCode) {
  AbstractWindowViewController::ApplyLocalization(languageCode);
  // The month has two digits in the key: March gives "month_03_year_in_sentence".
  const std::string month = core::Format("month_{0:00}_year_in_sentence", _settings.Month.Month());
  _description->SetKey("dc_complete_reward", Localized(month, _settings.Month.Year()));
}

void DailyChallengeCupWindow::OnSubscribe() {
  BackBy(_buttonCollect);
  if (const auto toast = std::exchange(_dueToast, {})) ShowToast(*toast);
}

// Coming and going -------------------------------------------------------------------------------

engine::Tween DailyChallengeCupWindow::PlayShow(ui::Action showLogic, ui::Action onComplete) {
  showLogic();
  // These are the starting values of the tweens below. The words and rays join later, and would be
  // seen in full until then.
  MoveCup(0);
  _background->SetAlpha(0);
  _words->SetAlpha(0);
  _rays->SetPart(0);
  ui::PlaybackController::Get().PlaySound(ui::SoundType::DailyChallengeCupScreen);

  const auto ease = [](engine::Tween tween) { return tween.Ease(Ease::InOutCubic); };
  engine::Node& picture = _dailyChallengeCupImage->Owner();
  engine::Node& stars = _dailyChallengeCupImage->CupProgressBar().Owner();
  picture.SetScale(CalendarCup);
  stars.SetScale(CalendarStars);
  const auto move = [this](float way) { MoveCup(way); };
  const auto comeOut = [this](float part) { _rays->SetPart(part); };
  return engine::Sequence(this)
      .Append(ease(FadeTo(*_background, 1, GroundSeconds)))
      .Join(ease(engine::Tween::Value(this, 0, 1, MoveSeconds, move)))
      .Join(ease(ScaleTo(picture, 1, MoveSeconds)))
      .Join(ease(ScaleTo(stars, Stars, MoveSeconds)))
      .Insert(WordsDelay, ease(FadeTo(*_words, 1, WordsSeconds)))
      .Insert(WordsDelay,
              engine::Tween::Value(this, 0, 1, WordsSeconds, comeOut).Ease(Ease::OutCubic))
      .Unscaled()
      .Then(std::move(onComplete));
}

void DailyChallengeCupWindow::MoveCup(float way) {
  _way = way;
  const engine::Rect& from = _settings.CupRectCorners;
  // The calendar's rectangle is in units of the whole screen, so its centre is brought into the
  // cup's room first. The offset is taken from the middle of that room, where the cup ends at
  // position 0.
  const engine::Vec2 start = _cupRect->ToLocal(from.Center()) - _cupRect->LocalRect().Center();
  _cup->SetPosition(start * (1 - way));
  // It begins as wide as the calendar's ring: a ring of 144 units and a cup of 288 would give 0.5.
  _cup->SetScale(engine::Lerp(from.Width / _cup->Size().X, CupScale(), way));
  _dailyChallengeCupImage->SetColor(way);
}

// The ring, and what comes out of it, have to find room between the words.
float DailyChallengeCupWindow::CupScale() const {
  const engine::Vec2 room = _cupRect->Size();
  // The tighter side decides: a room of 450 by 508 allows 1.2 and 1, so the scale is 1. A room
  // twice as large as designed is held at 1.4.
  return std::min({room.X / DesignedRoom.X, room.Y / DesignedRoom.Y, MaxCupScale});
}

engine::Tween DailyChallengeCupWindow::PlayHide(ui::Action hideLogic, ui::Action onComplete) {
  Tell(_settings.OnCloseWindow);
  // The alpha comes back only after the hide logic, or the content would flash up again. PlayShow
  // doesn't set it, so the next opening relies on this.
  return FadeTo(*_content, 0, HideSeconds)
      .Unscaled()
      .Then(std::move(hideLogic))
      .Then([this] { _content->SetAlpha(1); })
      .Then(std::move(onComplete));
}

void DailyChallengeCupWindow::HideLogic(ui::Action onComplete) {
  Tell(_settings.OnCloseWindow);  // unless it has faded before
  _toast->PlayHide({}, false);
  // Ends the image's waiting as well, so it can't ask for a toast once the window is gone.
  _dailyChallengeCupImage->ClearCupSprite();
  AbstractWindowViewController::HideLogic(std::move(onComplete));
}

// Why there is no cup ----------------------------------------------------------------------------

void DailyChallengeCupWindow::OnToastRequest(DailyChallengeToastType type) {
  // The image may ask early: offline its mark comes after 0.3 seconds, while the window is still
  // coming in. The latest reason is kept for OnSubscribe.
  if (IsSubscribed())
    ShowToast(type);
  else
    _dueToast = type;
}

// Each once, while the window is open.
void DailyChallengeCupWindow::ShowToast(DailyChallengeToastType type) {
  // The image can ask for the same toast again after each change of the network. Such repeats are
  // neither shown nor reported.
  if (!_shownToasts.insert(type).second) return;
  if (type == DailyChallengeToastType::offline)
    _toast->Tell("dc_toast_offline_title", "dc_win_toast_offline_description");
  else
    _toast->Tell("dc_toast_title", "dc_win_toast_description");
  DailyChallengeAnalytics::DailyChallengeToastShow(ToastScreen::cup, type);
}

}  // namespace daily_challenge
