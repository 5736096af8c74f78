/*
 * Runs the calendar's screen: shows a month with its cup, ring and texts, turns to others, brings
 * a solved day home and hands out cups. PlayShow takes what was left for it, lets showLogic set up
 * the month, plays ComeHome or a fade, and then starts HandOutCups. Turn writes OpeningMonthIndex
 * when the card arrives, and Follow brings card and index together when the data change. Show
 * builds pages anew, so a choice or an arrival has to be put back after it.
 */
#include "daily_challenge/calendar/daily_challenge_calendar_window.h"

#include <algorithm>
#include <ranges>

#include "awards/store/i_awards_manager.h"
#include "core/container/project_context.h"
#include "core/util/text_format.h"
#include "daily_challenge/content/daily_challenge_resource_manager.h"
#include "daily_challenge/cups/daily_challenge_cup_window.h"
#include "daily_challenge/progress/i_daily_challenge_controller.h"
#include "engine/device/http_client.h"
#include "engine/scene/template.h"
#include "puzzle/session/cross_scene_data.h"
#include "ui/localization/localized.h"
#include "ui/sound/playback_controller.h"

namespace daily_challenge {

using core::Service;
using engine::DateTime;
using engine::Ease;
using engine::Rect;
using engine::Sequence;
using engine::Tween;
using engine::Vec2;
using Calendar = DailyChallengeCalendarDataController;

namespace {

constexpr float FadeSeconds = 0.1f;

void PlaySound(ui::SoundType sound) { ui::PlaybackController::Get().PlaySound(sound); }

}  // namespace

// Coming and going -------------------------------------------------------------------------------

void DailyChallengeCalendarWindow::OnInit() {
  // The stars are optional: _monthInfo stays null when the setting is off, so PlayShow, ShowStars
  // and ComeHome test it before use.
  if (Service<DailyChallengeSettings>().EnabledStarsProgressFeature)
    _monthInfo = engine::Template::Named("daily_challenge/calendar/month_stars")
                     ->Instantiate<DailyChallengeProgressBarMonthInfo>(_ring->Owner().Parent());
  _cupImage->ToastRequest.Add<&DailyChallengeCalendarWindow::OnToastRequest>(this);
  _months->DaySelected.Add(this, [this] {
    PlaySound(ui::SoundType::DailyChallengeClick);
    ShowTexts();
    ShowRing();
  });
  _skipButton->Clicked.Add(this, [this] { FinishAnimation(); });
}

void DailyChallengeCalendarWindow::ShowLogic(ui::Action onComplete) {
  AbstractWindowViewController::ShowLogic({});
  _toasts = {DailyChallengeToastType::error, DailyChallengeToastType::offline};
  auto& game = Service<IDailyChallengeAppStateSender>();
  _tabBar->SetButtons(game.GetTabBarButtons(), ui::TabBarButtonType::DailyChallenge);
  Service<Calendar>().OnCalendarDataChanged.Add<&DailyChallengeCalendarWindow::Follow>(this);
  game.AppPopupStateChanged.Add<&DailyChallengeCalendarWindow::OnAppPopup>(this);

  // Pages take their room from the card's rectangle, and the flight measures cells on the screen,
  // so the layout has to be ready before Show.
  engine::World::Get().LayOutNow();
  const int month = Service<Calendar>().OpeningMonthIndex;
  _months->Show(month);
  ShowMonth();
  // Reports have always had the very first time twice.
  const DateTime& date = Service<Calendar>().GetMonthsData()[std::size_t(month)].Month;
  for (int times = std::exchange(_wasShown, true) ? 1 : 2; times > 0; --times)
    DailyChallengeAnalytics::DailyChallengeMonthShow(date, CalendarMoving::show_calendar);
  if (onComplete) onComplete();
}

void DailyChallengeCalendarWindow::HideLogic(ui::Action onComplete) {
  Service<Calendar>().OnCalendarDataChanged.Remove<&DailyChallengeCalendarWindow::Follow>(this);
  Service<IDailyChallengeAppStateSender>()
      .AppPopupStateChanged.Remove<&DailyChallengeCalendarWindow::OnAppPopup>(this);
  Service<IDailyChallengeController>().EnableAutorotation();
  _toast->PlayHide({}, false);
  _isToastDue = false;
  _cupImage->ClearCupSprite();
  _ring->Owner().SetActive(true);
  AbstractWindowViewController::HideLogic(std::move(onComplete));
}

// One of the game's own lies over the calendar.
void DailyChallengeCalendarWindow::OnAppPopup(bool isOpen) {
  // While a popup is open the input is let go. When it closes, the calendar takes it back just if
  // no other window, such as the one with a cup, stands above it.
  if (isOpen)
    Unsubscribe();
  else if (_manager->GetTop() == this)
    Subscribe();
}

void DailyChallengeCalendarWindow::OnSubscribe() {
  auto& game = Service<IDailyChallengeAppStateSender>();
  BackBy([&game] { game.OnBackEscape(); });
  const auto turnBy = [this](int step, CalendarMoving by) { Turn(_months->Month() + step, by); };
  _months->Pulled.Add(WhileSubscribed(), [=](int step) { turnBy(step, CalendarMoving::swipe); });
  _prevButton->Clicked.Add(WhileSubscribed(), [=] { turnBy(-1, CalendarMoving::arrow_tap); });
  _nextButton->Clicked.Add(WhileSubscribed(), [=] { turnBy(1, CalendarMoving::arrow_tap); });
  _playButton->Clicked().Add(WhileSubscribed(), [this] {
    if (!_months->IsTurning()) _playButton->Play(*_manager);
  });
  _awardsButton->Clicked.Add(WhileSubscribed(),
                             [] { Service<awards::IAwardsManager>().OpenScreen(); });
  _tabBar->Clicked.Add(WhileSubscribed(), [&game](ui::TabBarButtonType tab) {
    if (tab != ui::TabBarButtonType::DailyChallenge) game.OnTabBarClick(tab);
  });
  if (std::exchange(_isToastDue, false)) ShowToast();
}

Tween DailyChallengeCalendarWindow::PlayShow(ui::Action showLogic, ui::Action onComplete) {
  // The quilt's place and the list of cups are taken out by exchange, so a second showing can't
  // play them again. Without a flight, ForgetLevel runs before showLogic, and the first page
  // already counts the day. With one, Land calls it after the flight, and the page lacks the day
  // until then.
  auto& calendar = Service<Calendar>();
  const DateTime day = calendar.CurrentLevelDate.Date();
  const auto quilt = std::exchange(_settings.StarCorners, {});
  const bool comesHome = quilt && calendar.IsLevelCompleted;
  if (_monthInfo && calendar.IsLevelCompleted) TellOfStar(day);
  if (!comesHome) calendar.ForgetLevel();
  const std::vector<int> cups = std::exchange(calendar.MonthIndicesForAnimation, {});
  showLogic();

  Sequence show(this);
  if (comesHome) {
    show = ComeHome(day, *quilt);
  } else {
    for (const auto& part : {_background, _content})
      show.Insert(0, FadeTo(*part, 1, FadeSeconds).From(0).Ease(Ease::Linear));
  }
  return show.Then(std::move(onComplete)).Then([this, cups] {
    if (!cups.empty()) Start(HandOutCups(cups));
  });
}

Tween DailyChallengeCalendarWindow::PlayHide(ui::Action hideLogic, ui::Action onComplete) {
  Sequence hide(this);
  for (const auto& part : {_background, _content})
    hide.Insert(0, FadeTo(*part, 0, FadeSeconds).Ease(Ease::Linear));
  return hide.Then(std::move(hideLogic)).Then(std::move(onComplete));
}

// A day that is there at once is not heard flying.
void DailyChallengeCalendarWindow::FinishAnimation() {
  ui::PlaybackController::Get().StopAllSounds(
      engine::EnumName(ui::SoundType::DailyChallengeStarFly));
  AbstractWindowViewController::FinishAnimation();
}

void DailyChallengeCalendarWindow::OnOrientationChanged(ui::LumoScreenOrientation orientation) {
  // The flight starts from a rectangle on the screen that was fixed when it began, so it has to be
  // over before the screen changes.
  FinishAnimation();
  AbstractWindowViewController::OnOrientationChanged(orientation);
}

// The month --------------------------------------------------------------------------------------

void DailyChallengeCalendarWindow::Follow() {
  // When the window is busy, the month on the card wins, held to the last place in case the list
  // got shorter: at place 5 with five months left it becomes 4. At rest, another OpeningMonthIndex
  // is reached by a turn, and the same one has its page built again.
  auto& calendar = Service<Calendar>();
  // A day that comes home, a cup, a question: each belongs to the month that is shown.
  if (!IsSubscribed() || _months->IsTurning())
    calendar.OpeningMonthIndex =
        std::min(_months->Month(), static_cast<int>(calendar.GetMonthsData().size()) - 1);
  else if (calendar.OpeningMonthIndex != _months->Month())
    return Turn(calendar.OpeningMonthIndex, CalendarMoving::show_calendar);
  _months->Show(calendar.OpeningMonthIndex);
  ShowMonth();
}

void DailyChallengeCalendarWindow::Turn(int month, CalendarMoving by) {
  if (_months->IsTurning()) return;
  _playButton->StopLoading();
  auto& calendar = Service<Calendar>();
  const auto& months = calendar.GetMonthsData();
  // A pull before the first or beyond the last month is clamped to the one on the card. TurnTo
  // then moves the card back to rest, without sound or report.
  month = std::clamp(month, 0, int(months.size()) - 1);
  if (month != _months->Month()) {
    if (month != calendar.OpeningMonthIndex) PlaySound(ui::SoundType::DailyChallengeClick);
    DailyChallengeAnalytics::DailyChallengeMonthShow(months[std::size_t(month)].Month, by);
  }
  auto& module = Service<IDailyChallengeController>();
  module.DisableAutorotation();
  // Asked before TurnTo, which changes Month() at once. For the same reason ShowMonth below gives
  // the new month's texts, cup and ring while the card is still moving.
  const bool isOther = month != _months->Month();
  _months->TurnTo(month)
      .Then([&calendar, month] {
        calendar.OpeningMonthIndex = month;
        Service<DailyChallengeResourceManager>().CacheHResCupForMonth(
            calendar.GetMonthsData()[std::size_t(month)].DateKey);
      })
      .OnKill([&module] { module.EnableAutorotation(); });
  if (isOther) ShowMonth();
}

void DailyChallengeCalendarWindow::ShowMonth() {
  const auto& months = Service<Calendar>().GetMonthsData();
  const auto& month = months[std::size_t(_months->Month())];
  _prevButton->SetInteractable(_months->Month() > 0);
  _nextButton->SetInteractable(_months->Month() + 1 < int(months.size()));
  const auto isArriving = [](const auto& day) { return day.IgnoreProgressForAnimation; };
  _cupImage->LoadCupSprite(month.Month, std::ranges::any_of(month.Days, isArriving));
  _cupImage->SetColor(month.IsAwardReceived);
  ShowTexts();
  ShowRing();
  ShowStars();
}

void DailyChallengeCalendarWindow::ShowTexts() {
  const CalendarPage& page = _months->Page();
  const DateTime& day = page.Selected();
  _monthText->SetKey(core::Format("month_{0:00}_year", day.Month()), day.Year());
  _progressText->SetKey("dc_days_solved", page.SolvedCount(), page.DaysCount());
  _playButton->SetDay(day, page.IsSelectedSolved());
}

void DailyChallengeCalendarWindow::ShowRing() { _ring->SetStitches(_months->Page().Stitches()); }

void DailyChallengeCalendarWindow::ShowStars() {
  const CalendarPage& page = _months->Page();
  if (_monthInfo) _monthInfo->UpdateProgress(page.SolvedCount(), page.DaysCount());
}

// In the reports. The day may have earned none.
void DailyChallengeCalendarWindow::TellOfStar(const DateTime& day) {
  using Progress = DailyChallengeDataController;
  // PlayShow calls this before showLogic, so the numbers come from the store and not from a page,
  // which may be old.
  auto& progress = Service<Progress>();
  const int days = progress.GetCompletedDaysForMonth(day);
  const int daysInMonth = DailyChallengeUtils::DaysInMonth(day);
  if (Progress::IsStarEarnedBy(days, daysInMonth))
    DailyChallengeAnalytics::DailyChallengeCupGot(
        progress.GetCompletedCupsCount(), day, Service<IDailyChallengeAppStateSender>().UserLevel(),
        Progress::GetStarsProgressBarValue(days, daysInMonth),
        Service<DailyChallengeSettings>().Graphics2DStyle);
}

void DailyChallengeCalendarWindow::ApplyLocalization(const std::string& languageCode) {
  AbstractWindowViewController::ApplyLocalization(languageCode);
  // Numbers are written in its digits.
  _months->Show(_months->Month());
  ShowTexts();
  ShowStars();
}

// A solved day comes home ------------------------------------------------------------------------

namespace {

// The content takes 0.4 to appear, the flight 0.8, the patch 0.3, the seam 0.6 and the dye 0.3:
// 2.4 seconds before the stars move.
constexpr float AppearSeconds = 0.4f, RiseSeconds = 0.2f, WaySeconds = 0.6f;
constexpr float FlightSeconds = RiseSeconds + WaySeconds;
constexpr float PatchSeconds = 0.3f, SeamSeconds = 0.6f, DyeSeconds = 0.3f;

}  // namespace

// The solved board, or the day's picture as soon as it is there.
void DailyChallengeCalendarWindow::ShowQuilt(const DateTime& day) {
  const auto& level = Service<puzzle::CrossSceneData>().Config;
  _quilt->SetAlpha(1);
  if (level) _board->ShowSewn(*level);
  _board->Owner().SetActive(true);
  _levelImage->SetEnabled(false);
  if (const DayPictures* pictures = _months->Pictures())
    pictures->Game().GetWinScreenLevelPreview(
        day, [self = engine::Ref(this)](const engine::Sprite& picture) {
          // By the time the picture comes the window may be gone, which the Ref tells, or the
          // flight may be over; in both cases the picture is dropped.
          if (!self || !self->_flight->IsActive()) return;
          self->_levelImage->SetSprite(picture);
          self->_levelImage->SetEnabled(true);
          self->_board->Owner().SetActive(false);
        });
  _dayText->SetText(ui::Localized(day.Day()));
}

Sequence DailyChallengeCalendarWindow::ComeHome(const DateTime& day, const Rect& quilt) {
  // Must come before ShowQuilt: its callback drops a picture when the flight isn't active, and the
  // picture might be at hand at once.
  _flight->SetActive(true);
  _flight->SetSize(quilt.Size());
  ShowQuilt(day);
  Fly(day, quilt, 0);
  _background->SetAlpha(1);
  PlaySound(ui::SoundType::DailyChallengeStarFly);

  // A tap, or Escape, and the day is there.
  _skipButton->Owner().SetActive(true);
  TakeInput(true);
  _manager->OnEscape = [this] { FinishAnimation(); };

  const auto follow = [this](float seconds, auto step) {
    return Tween::Value(this, 0, 1, seconds, step).Ease(Ease::Linear);
  };
  Sequence way(this);
  // The order matters. The patch is laid while the page still lacks the day, so something is in
  // the cell when the quilt above it fades. Land then counts the day. Seam and thread follow the
  // same part, so they end together, and the dye starts after them.
  way.Append(FadeTo(*_content, 1, AppearSeconds).From(0).Ease(Ease::Linear))
      .Append(
          follow(FlightSeconds, [=, this](float part) { Fly(day, quilt, part * FlightSeconds); }))
      .Call([=, this] {
        _months->Page().LayPatch(day);
        _months->Redraw();
      })
      .Append(FadeTo(*_quilt, 0, PatchSeconds).Ease(Ease::Linear))
      .Call([=, this] { Land(day); })
      .Append(follow(SeamSeconds,
                     [=, this](float part) {
                       Join(day, part, 0);
                       _thread->SetPart(part);
                     })
                  .Ease(Ease::OutSine))
      .Call([=, this] {
        _thread->SetPart(0);
        // Show drops the choice made in Land, so the texts name the day that is offered now. It
        // also drops the arrival, which Join puts back with the seam closed and no dye yet.
        _months->Show(_months->Month());
        Join(day, 1, 0);
        ShowTexts();
      })
      .Append(follow(DyeSeconds, [=, this](float part) { Join(day, 1, part); }))
      .Call([this] {
        // It is a day like all others now, and may be the one to play.
        _months->Show(_months->Month());
        ShowRing();
      });
  // The arguments are worked out while the sequence is being built and the page doesn't count the
  // day yet, hence the 1: with 12 solved days the bar goes to 13.
  if (_monthInfo)
    way.Append(_monthInfo->UpdateProgressWithAnimation(_months->Page().SolvedCount() + 1,
                                                       _months->Page().DaysCount(), *_cupImage));
  return way.Call([this] {
    _skipButton->Owner().SetActive(false);
    _flight->SetActive(false);
  });
}

// It rises by half its height, as far as it stays in sight, then goes to its place, and shrinks all
// the way.
void DailyChallengeCalendarWindow::Fly(const DateTime& day, const Rect& quilt, float seconds) {
  // The cell is measured at each step, so the flight ends on it even if the card has moved. At 0.5
  // seconds the rise is done, the way is at 0.3 of 0.6 seconds, which InSine turns into 0.29, and
  // the shrinking at 0.5 of 0.8, which gives 0.44.
  const Rect cell = _months->PlaceOnScreen(day);
  const float rise = engine::EaseAt(Ease::OutCubic, std::min(seconds / RiseSeconds, 1.0f));
  const float way =
      engine::EaseAt(Ease::InSine, std::max(seconds - RiseSeconds, 0.0f) / WaySeconds);
  const float shrunk = engine::EaseAt(Ease::InSine, seconds / FlightSeconds);
  // Y grows upwards. On a screen of 800, a quilt 300 high with its top at 700 has 92 left, so it
  // rises by 92 and not by 150.
  const float room = engine::World::Get().ScreenSize().Y - quilt.Top() - 8;
  const Vec2 start = quilt.Center() + Vec2{0, std::clamp(room, 0.0f, quilt.Height / 2) * rise};
  _flight->SetWorldPosition(start + (cell.Center() - start) * way);
  const Vec2 size{engine::Lerp(quilt.Width, cell.Width, shrunk),
                  engine::Lerp(quilt.Height, cell.Height, shrunk)};
  _flight->SetScale({size.X / quilt.Width, size.Y / quilt.Height});
}

// Its cage opens to the day.
void DailyChallengeCalendarWindow::Land(const DateTime& day) {
  // ForgetLevel lets the day count, and Show then builds the page with it. Selecting the day keeps
  // the mark off the other cells, for IsMarked leaves out an arriving day. The thread comes last,
  // since it is measured on the new page.
  Service<Calendar>().ForgetLevel();
  _months->Show(_months->Month());
  _months->Page().Select(day);
  _thread->SetPath(ThreadTo(day));
}

void DailyChallengeCalendarWindow::Join(const DateTime& day, float seam, float dye) {
  _months->Page().JoinDay(day, seam, dye);
  _months->Redraw();
  // Without dye the stitches stay as they were, so the ring takes up the day after the thread has
  // reached it.
  if (dye > 0) ShowRing();
}

// From the day to the nearer edge of the card, along that, and to the day's stitch in the ring.
std::vector<Vec2> DailyChallengeCalendarWindow::ThreadTo(const DateTime& day) {
  const engine::Node& node = _thread->Owner();
  const auto local = [&](const engine::Node& from, const Rect& rect) {
    const Vec2 a = node.ToLocal(from.ToWorld() * Vec2{rect.X, rect.Y});
    const Vec2 b = node.ToLocal(from.ToWorld() * Vec2{rect.Right(), rect.Top()});
    return Rect{std::min(a.X, b.X), std::min(a.Y, b.Y), std::abs(b.X - a.X), std::abs(b.Y - a.Y)};
  };
  const Rect card = local(_months->Owner(), _months->Owner().LocalRect());
  const Rect cell = local(_months->Owner(), _months->Page().PlaceOf(day));
  const engine::Node& ring = _ring->Owner();
  const Vec2 stitch = node.ToLocal(ring.ToWorld() * _ring->PlaceOf(day.Day() - 1));
  const Vec2 middle = node.ToLocal(ring.ToWorld() * ring.LocalRect().Center());

  const float side = middle.X > card.Right() ? 1 : -1;
  const float edge = side > 0 ? card.Right() - 5 : card.X + 5;
  const float up = stitch.Y > cell.Y ? 1 : -1;
  const Vec2 start{cell.Center().X + side * cell.Width / 4, cell.Y};
  const Vec2 onEdge{edge, cell.Y + up * cell.Height / 2};
  // The thread leaves the edge up to 60 short of the stitch's height. With up 1, onEdge at 300 and
  // the stitch at 500, it leaves at 440; if they are 20 apart, leaving falls on onEdge.
  const float bend = std::min(std::abs(stitch.Y - onEdge.Y), 60.0f);
  const Vec2 leaving{edge, stitch.Y - up * bend};
  const Vec2 out = (stitch - middle) * 0.5f;
  // After the start come three groups of two guides and an end: onEdge, leaving and the stitch.
  // The middle guides lie on the line between their ends, so that stretch is straight. The last
  // guide lies outside the ring, and the thread comes in from there.
  return {start,   start - Vec2{0, cell.Height / 4},    {edge, cell.Y - cell.Height / 4},
          onEdge,  onEdge + (leaving - onEdge) * 0.3f,  onEdge + (leaving - onEdge) * 0.7f,
          leaving, leaving + Vec2{0, up * bend * 0.8f}, stitch + out,
          stitch};
}

// Cups -------------------------------------------------------------------------------------------

engine::Routine DailyChallengeCalendarWindow::HandOutCups(std::vector<int> months) {
  const std::function isThere = [this] { return !_months->IsTurning(); };
  // Rest needs the subscription too, so the next month waits until the calendar has its input back
  // after a cup. isThere leaves that out, because the routine itself has unsubscribed by then.
  const std::function isAtRest = [this] { return IsSubscribed() && !_months->IsTurning(); };
  Tween feast;
  const std::function isOver = [&feast] { return !feast.IsActive(); };
  for (const int month : std::views::reverse(months)) {
    co_await engine::Until(isAtRest);
    // The clock may have been set back: then another month stands in this place.
    const auto& all = Service<Calendar>().GetMonthsData();
    if (month >= int(all.size()) || !all[std::size_t(month)].HasNewCup()) continue;
    // A copy, because the list may change during the waits below, while the award and the cup
    // window still need this month.
    const DateTime date = all[std::size_t(month)].Month;

    // From now on nothing comes between the month and its cup.
    Unsubscribe();
    _manager->OnEscape = {};
    // With no kinds left OnToastRequest returns at once, until ShowLogic fills the set again.
    _toasts.clear();
    if (month != _months->Month()) Turn(month, CalendarMoving::show_calendar);
    co_await engine::Until(isThere);

    PlaySound(ui::SoundType::DailyChallengeCalendarMonth);
    feast = Tween::Value(this, 0, CalendarPage::FeastSeconds, CalendarPage::FeastSeconds,
                         [this](float seconds) {
                           _months->Page().SetFeast(seconds);
                           _months->Redraw();
                         })
                .Ease(Ease::Linear);
    co_await engine::Until(isOver);

    // It is the player's before he sees it.
    Service<DailyChallengeDataController>().UpdateAwardStateForMonth(date, true);
    _manager->Open<DailyChallengeCupWindow>(
        {.Month = date,
         .CupRectCorners = _ring->Owner().WorldBounds(),
         .OnHideCup = [this] { _ring->Owner().SetActive(false); },
         .OnCloseWindow = [this] { _ring->Owner().SetActive(true); }},
        true);
  }
}

// Toasts -----------------------------------------------------------------------------------------

// One of each kind, as long as the calendar is shown.
void DailyChallengeCalendarWindow::OnToastRequest(DailyChallengeToastType type) {
  // erase gives 0 for a kind that was told before or cleared by HandOutCups. Without a
  // subscription just a flag is kept for OnSubscribe, so two kinds that come in that time make one
  // toast.
  if (!_toasts.erase(type)) return;
  if (!IsSubscribed()) {
    _isToastDue = true;
    return;
  }
  ShowToast();
}

void DailyChallengeCalendarWindow::ShowToast() {
  // The network is asked at the moment of showing, since a toast may have waited; text and report
  // follow this answer and not the type that was requested.
  const bool isOnline = engine::IsNetworkReachable();
  if (isOnline)
    _toast->Tell("dc_toast_title", "dc_toast_description");
  else
    _toast->Tell("dc_toast_offline_title", "dc_toast_offline_description");
  DailyChallengeAnalytics::DailyChallengeToastShow(
      ToastScreen::calendar,
      isOnline ? DailyChallengeToastType::error : DailyChallengeToastType::offline);
}

}  // namespace daily_challenge
