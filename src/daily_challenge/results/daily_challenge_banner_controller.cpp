/*
 * Shows how far today's level is solved and turns a click into a level request or the calendar.
 * The progress is read afresh for each view and each click, so the banner keeps no copy that could
 * grow old. A change of day or language draws it again, and a new day also cancels the request
 * under way. While the request waits, the game's loading screen is up. What was last reported to
 * analytics is shared by all banners, so showing one again doesn't repeat the event.
 */
#include "daily_challenge/results/daily_challenge_banner_controller.h"

#include <cmath>

#include "core/container/project_context.h"
#include "daily_challenge/content/daily_challenge_cache_manager.h"
#include "daily_challenge/progress/i_daily_challenge_app_state_sender.h"
#include "daily_challenge/progress/i_daily_challenge_controller.h"
#include "ui/localization/localization_listener.h"
#include "ui/localization/localized.h"
#include "ui/windows/i_windows_manager.h"

namespace daily_challenge {

using core::Service;
using engine::Paint;
using Time = DailyChallengeTimeManager;
using Utils = DailyChallengeUtils;

namespace {

float TodaysProgress() {
  return Service<DailyChallengeDataController>().GetProgressForDay(Time::Today());
}

// A stitch for each twelfth. The last one is missing until the level is solved.
std::vector<Paint> RingOf(float progress) {
  // Rounds to whole stitches: 0.5 gives 6 of 12. The cap holds 0.99 at 0.95 * 12 = 11.4, so 11
  // stitches, and the lower bound gives 0.01 one stitch instead of none.
  constexpr int Stitches = 12;
  constexpr float Most = 0.95f;
  const auto done = std::lround(std::min(progress, Most) * Stitches);
  std::vector<Paint> ring(Stitches, Paint::Named("patch2Seam", 0.25f));
  std::fill_n(ring.begin(), std::max(done, 1L), Paint::Named("patch2Seam"));
  return ring;
}

}  // namespace

void DailyChallengeBannerController::OnInitialize() {
  _request.Waiting.Add<&DailyChallengeBannerController::OnWaiting>(this);
  Service<IDailyChallengeController>()
      .OnDateChanged.Add<&DailyChallengeBannerController::OnDateChanged>(this);
  // No session is numbered -1 here, so the next Report goes through even if the pack is as before.
  // A banner that isn't active leaves that to its next OnShow.
  Service<IDailyChallengeAppStateSender>().SessionChanged.Add(this, [this] {
    _reportedSession = -1;
    if (State() == ui::BannerState::Active) Report();
  });
  Service<ui::ILocalizationListener>().LocalizationChanged.Add(
      this, [this](const std::string&) { UpdateView(); });
}

// The player may leave the loading screen.
void DailyChallengeBannerController::OnWaiting(bool waits) {
  auto& game = Service<IDailyChallengeAppStateSender>();
  if (!waits) return game.CloseLoadingScreen();
  // The loading screen may outlast the banner, so the callback holds a Ref and checks it before it
  // cancels the request.
  game.ShowLoadingScreen([banner = engine::Ref(this)] {
    if (banner) banner->_request.Cancel();
  });
}

// OnBecomeVisible comes here too, so this may run many times in a session; Report sorts out the
// repeats.
void DailyChallengeBannerController::OnShow() {
  BaseBanner::OnShow();
  Report();
  UpdateView();
}

void DailyChallengeBannerController::OnSubscribe() {
  _button->Clicked.Add<&DailyChallengeBannerController::Click>(this);
}
void DailyChallengeBannerController::OnUnsubscribe() {
  _button->Clicked.Remove<&DailyChallengeBannerController::Click>(this);
}

void DailyChallengeBannerController::OnDateChanged() {
  // The request was for the day that has just ended; without this, its level could still open
  // under the new date.
  _request.Cancel();
  UpdateView();
}

void DailyChallengeBannerController::UpdateView() {
  const engine::DateTime today = Time::Today();
  const float progress = TodaysProgress();
  // Three states follow from the progress: 0 is untouched, anything above it is begun, and solved
  // excludes begun. The ring belongs to begun alone, the background to solved, and the extra
  // button content to untouched.
  const bool isSolved = Utils::IsSolved(progress), isBegun = progress > 0 && !isSolved;
  _dayText->SetText(ui::Localized(today.Day()));
  _dayText->SetAlign(progress > 0 ? engine::TextAlign::Center : engine::TextAlign::Left);
  _dayText->SetSize(isBegun ? 26 : 33);  // within its ring
  _dayText->SetPaint(Paint::Named(isSolved ? "accent" : "onPatch"));
  _completedBackground->SetActive(isSolved);
  _progressRing->Owner().SetActive(isBegun);
  _progressRing->SetStitches(RingOf(progress));
  _buttonText->SetKey(isSolved  ? "dc_banner_completed"
                      : isBegun ? "dc_banner_continue"
                                : "dc_banner_play");
  _content->SetShown(!isSolved && !isBegun);
  _monthText->SetKey("month_full_" + std::to_string(today.Month()));
  // back() needs at least one month in the data.
  _month->Show(Service<DailyChallengeCalendarDataController>().GetMonthsData().back());
}

void DailyChallengeBannerController::Click() {
  const bool isSolved = Utils::IsSolved(TodaysProgress());
  // Raised before either way is taken, so listeners hear of the click while the banner's state is
  // still the one that was clicked.
  BannerClick.Raise(isSolved);
  if (!isSolved) return _request.Start(Time::Today(), Service<ui::IWindowsManager>());
  Service<IDailyChallengeController>().OpenCalendar(ShowCalendarPlacement::banner, true);
}

void DailyChallengeBannerController::Report() {
  const int session = Service<IDailyChallengeAppStateSender>().SessionNumber();
  const bool hasPack =
      Service<DailyChallengeCacheManager>().IsPackExist(Utils::ToDateStringBackend(Time::Today()));
  // Reports once for each pair of session and pack state. If the pack arrives within a session,
  // hasPack turns from false to true and a second event follows.
  if (_reportedSession == session && _reportedPack == hasPack) return;
  _reportedSession = session;
  _reportedPack = hasPack;
  // Local levels come first: with UseLocalQpk the state is local, whether or not there is a pack.
  DailyChallengeAnalytics::DailyChallengeBanner(Service<DailyChallengeSettings>().UseLocalQpk
                                                    ? LoadingState::local
                                                : hasPack ? LoadingState::ready
                                                          : LoadingState::loading);
}

}  // namespace daily_challenge
