#include "tournaments/screens/tournaments_windows.h"

#include "core/util/screen_utils.h"
#include "tournaments/screens/tournaments_leaderboards_screen_controller.h"
#include "ui/kit/lumo_transition.h"
#include "ui/kit/modal_window_transition.h"

namespace tournaments {

using Screen = TournamentsLeaderboardsScreenController;
using Sheet = TournamentsLeaderboardsModalScreenController;

bool TournamentsWindows::OpenLeaderboards(ui::IWindowsManager& windows, Settings settings,
                                          bool isModal) {
  using enum ui::LumoTransitionType;
  constexpr float Seconds = 0.4f;
  if (!isModal) return windows.Open<Screen>(settings);
  if (!core::ScreenUtils::IsTablet())
    return windows.Open<Sheet>(settings,
                               std::make_shared<ui::LumoTransition>(
                                   Forward, ui::LumoTransitionDirection::DownToUp, Seconds));
  return windows.Open<Sheet>(
      settings, std::make_shared<ui::ModalWindowTransition>(Forward, ui::ModalOpenType::New), true);
}

ILeaderboardsView* TournamentsWindows::BackToLeaderboards(ui::IWindowsManager& windows) {
  if (auto* top = dynamic_cast<ILeaderboardsView*>(windows.GetTop())) return top;
  ui::IWindowController* found = nullptr;
  if (windows.IsOpened<Screen>())
    found = windows.BackToSelectWindow<Screen>();
  else if (windows.IsOpened<Sheet>())
    found = windows.BackToSelectWindow<Sheet>();
  return dynamic_cast<ILeaderboardsView*>(found);
}

}  // namespace tournaments
