/*
 * Remembers for each game mode whether its rules were shown, and opens the tutorial. The state
 * lies in the preferences under a key made from the mode. Open turns away modes without a
 * tutorial, then picks the animated or the still window and hands either the same settings.
 */
#include "menus/help/tutorial_provider.h"

#include "core/container/project_context.h"
#include "engine/base/log.h"
#include "engine/device/preferences.h"
#include "menus/help/tutorial_window.h"
#include "puzzle/progress/game_helpers.h"

namespace menus {

bool TutorialProvider::IsTutorialComplete(puzzle::GameMode gameMode) const {
  return engine::Preferences::Get().GetInteger(puzzle::GetPrefsKey(gameMode)) != 0;
}

void TutorialProvider::SetTutorialCompleteState(puzzle::GameMode gameMode, bool isComplete) {
  auto& preferences = engine::Preferences::Get();
  preferences.SetInteger(puzzle::GetPrefsKey(gameMode), isComplete ? 1 : 0);
  // Written out at once, not left to a later save.
  preferences.Save();
}

void TutorialProvider::Open(const TutorialWindowSettings& settings) {
  // Ends with a log entry and no window, so callers who need to know ask IsThere first.
  if (!IsThere(settings.GameMode)) {
    const TutorialType type = puzzle::GetTutorialType(settings.GameMode);
    return engine::LogError("Tutorial content for " + engine::EnumName(type) + " not found!");
  }
  auto& windows = core::Service<ui::IWindowsManager>();
  // Read once, so that the transition and the window chosen agree.
  const bool isAnimated = puzzle::TutorialUtil::IsTutorialAnimated();
  // Over a level that begins, it is there from the start.
  const bool isFirst = settings.RefererWindowId == puzzle::WindowsId::GameWindow;
  const ui::WindowTransition transition =
      isFirst ? nullptr : TutorialWindow::Transition(isAnimated, true);
  if (isAnimated)
    windows.Open<TutorialWindowControllerNew>(settings, transition, true);
  else
    windows.Open<TutorialWindowController>(settings, transition, true);
}

}  // namespace menus
