#include "tournaments/screens/tournaments_windows.h"

#include "core/container/project_context.h"
#include "tournaments/league/tournaments_controller.h"
#include "tournaments/screens/calibration/tournaments_calibration_screen_controller.h"
#include "tournaments/screens/popups/finish_pop_ups.h"
#include "tournaments/screens/popups/slided_pop_ups.h"

namespace tournaments {
namespace {

const TournamentsBundleData& Look() {
  return *core::Service<TournamentsController>().Resources.CurrentBundleData();
}

ui::PagesSettings PagesOf(const std::vector<engine::TemplateRef>& templates) {
  ui::PagesSettings pages;
  for (const engine::TemplateRef& page : templates)
    pages.Pages.push_back({static_cast<int>(pages.Pages.size()), page});
  return pages;
}

// A bundle may lack one of them.
template <class Window>
bool Open(ui::IWindowsManager& windows, ui::ValueOf<Window> value, bool isPopup = true) {
  bool isOpen = false;
  engine::Guard("opening a window of the tournament",
                [&] { isOpen = windows.Open<Window>(std::move(value), isPopup); });
  return isOpen;
}

}  // namespace

bool TournamentsWindows::OpenCalibration(ui::IWindowsManager& windows, Settings settings) {
  return Open<TournamentsCalibrationScreenController>(windows, settings, false);
}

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
  const std::vector pages(medals.size(), Look().AwardPageTemplate);
  return Open<TournamentsFinishedWithAwards>(windows, {PagesOf(pages), settings, medals});
}

}  // namespace tournaments
