/*
 * Opens the tournament's screens and pop-ups on the windows manager that the caller hands in, and
 * answers whether each one opened. The openers share one guarded helper, so a window that can't be
 * opened comes back as false. The tutorial and the pop-up for several awards also take page
 * templates from the current bundle and turn them into numbered pages. Nothing is kept between
 * calls: what is open is asked of the manager.
 */
#include "tournaments/screens/tournaments_windows.h"

#include "core/util/screen_utils.h"
#include "tournaments/screens/calibration/tournaments_calibration_screen_controller.h"
#include "tournaments/screens/leaderboards/tournaments_leaderboards_screen_controller.h"
#include "tournaments/screens/popups/finish_pop_ups.h"
#include "tournaments/screens/popups/slided_pop_ups.h"
#include "ui/kit/lumo_transition.h"
#include "ui/kit/modal_window_transition.h"

namespace tournaments {
namespace {

using Leaderboards = TournamentsLeaderboardsScreenControllerBase;  // of both kinds

// Needs a current bundle, since the pointer is dereferenced without a check. Callers here use the
// reference at once and do not keep it.
const TournamentsBundleData& Look() {
  return *TournamentsController::Instance().Resources.CurrentBundleData();
}

ui::PagesSettings PagesOf(const std::vector<engine::TemplateRef>& templates) {
  ui::PagesSettings pages;
  // The number is the size before the push, so three templates become pages 0, 1 and 2. No
  // templates give settings without pages.
  for (const engine::TemplateRef& page : templates)
    pages.Pages.push_back({static_cast<int>(pages.Pages.size()), page});
  return pages;
}

// A bundle may lack one of them.
template <class Window>
bool Open(ui::IWindowsManager& windows, ui::ValueOf<Window> value, bool isPopup = true,
          const ui::WindowTransition& transition = {}) {
  // Stays false unless the call inside Guard comes to its end and says otherwise.
  bool isOpen = false;
  engine::Guard("opening a window of the tournament",
                [&] { isOpen = windows.Open<Window>(std::move(value), transition, isPopup); });
  return isOpen;
}

}  // namespace

// Screens ----------------------------------------------------------------------------------------

bool TournamentsWindows::OpenCalibration(ui::IWindowsManager& windows, Settings settings) {
  return Open<TournamentsCalibrationScreenController>(windows, settings, false);
}

bool TournamentsWindows::OpenLeaderboards(ui::IWindowsManager& windows, Settings settings,
                                          bool isModal) {
  using enum ui::LumoTransitionType;
  using Sheet = TournamentsLeaderboardsModalScreenController;
  constexpr float Seconds = 0.4f;
  // A modal leaderboard is a pop-up on tablets only. Elsewhere it is opened as a screen that
  // slides up from below in 0.4 seconds.
  if (!isModal) return Open<TournamentsLeaderboardsScreenController>(windows, settings, false);
  if (core::ScreenUtils::IsTablet())
    return Open<Sheet>(
        windows, settings, true,
        std::make_shared<ui::ModalWindowTransition>(Forward, ui::ModalOpenType::New));
  return Open<Sheet>(windows, settings, false,
                     std::make_shared<ui::LumoTransition>(
                         Forward, ui::LumoTransitionDirection::DownToUp, Seconds));
}

ILeaderboardsView* TournamentsWindows::BackToLeaderboards(ui::IWindowsManager& windows) {
  // Both kinds of leaderboard share this base, so one cast finds either. If it is on top already,
  // nothing has to be closed.
  if (auto* top = dynamic_cast<Leaderboards*>(windows.GetTop())) return top;
  // Null tells the caller that there is no leaderboard to go back to.
  if (!windows.IsOpened<Leaderboards>()) return nullptr;
  return dynamic_cast<Leaderboards*>(windows.BackToSelectWindow<Leaderboards>());
}

// Pop-ups ----------------------------------------------------------------------------------------

bool TournamentsWindows::ShowTutorial(ui::IWindowsManager& windows, Settings settings) {
  return Open<TournamentsTutorialPopUpVc>(windows, {PagesOf(Look().TutorialPages), settings});
}

bool TournamentsWindows::ShowCalibrationFinished(ui::IWindowsManager& windows, Settings settings) {
  return Open<TournamentsCalibrationFinishedPopUpVc>(windows, {settings});
}

bool TournamentsWindows::ShowNextTime(ui::IWindowsManager& windows, Settings settings) {
  return Open<TournamentsNextTimePopUpVc>(windows, {settings});
}

bool TournamentsWindows::ShowAwards(ui::IWindowsManager& windows, Settings settings,
                                    const std::vector<std::string>& medals) {
  if (medals.size() == 1)
    return Open<TournamentsFinishedWithAward>(windows, {settings, medals.front()});
  // The same template is repeated once for each medal: two medals give pages 0 and 1. An empty
  // list also comes here, and gives no pages.
  const std::vector pages(medals.size(), Look().AwardPageTemplate);
  return Open<TournamentsFinishedWithAwards>(windows, {PagesOf(pages), settings, medals});
}

}  // namespace tournaments
