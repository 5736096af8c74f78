/*
 * Covers a level with the pause window or the message that its solution is wrong, and holds the
 * board paused until the callback of that window runs. A pause is stored before its window opens
 * and cleared in the callback, so a program that ends in between leaves the mark behind. Begin and
 * Restore share these steps, but only Begin plays the sound and reports the pause.
 */
#include "game_screen/level_pause.h"

#include "core/container/project_context.h"
#include "core/storage/data_provider.h"
#include "core/util/text_extensions.h"
#include "game_screen/game_window_controller.h"
#include "game_screen/popups/pause_window_controller.h"
#include "game_screen/popups/wrong_solution_popup_controller.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "ui/localization/localization_extension.h"

namespace game_screen {

using core::Service;
using puzzle::SudokuAnalytics;

void LevelPause::Begin() {
  if (!_window.LevelController()) return;
  _window.View().PlayButtonSound();
  Store(true);
  Open();
  const puzzle::LevelControllerBase& level = *_window.LevelController();
  SudokuAnalytics::SendPauseOnAnyGame(level.Model(), ToGameType(level.LevelMetaInfo()));
}

// A level controller must exist by now, since Open uses it without the check that Begin makes.
void LevelPause::Restore() {
  Store(true);
  Open();
}

void LevelPause::Open() {
  _window.SetBoardPaused(true);
  const board::InGameBarModel& bar = _window.InGameBar();
  // Held by the callback too, so the level's model can still be reported once the window closes.
  const std::shared_ptr<puzzle::PlayedLevel> level = _window.LevelController()->Level();
  _window.Windows().Open<PauseWindowController>(
      PauseWindowControllerSettings{
          .OnWindowClosed =
              [self = engine::Ref(this), level](bool isAdvertShown, const std::string& way) {
                if (!self) return;
                self->Store(false);
                self->_window.SetBoardPaused(false);
                SudokuAnalytics::SendPauseOffAnyGame(*level->Model, ToGameType(level->Meta.get()),
                                                     isAdvertShown, way);
              },
          .Time = bar.PlayTime,
          .Mistakes = core::Format("{0}/{1}", int(bar.Mistakes), int(bar.MaxMistakes)),
          .Difficulty = ui::LocalizationExtension::ToLocalizationKeyWinScreen(bar.Difficulty),
          .Board = level->Config->Mode,
          .HideMistakesLimit = !bar.MistakesEnabled},
      true);
}

void LevelPause::Store(bool isPaused) {
  auto& data = Service<core::IDataProvider>();
  data.SetValue(Key, isPaused);
  Service<puzzle::CrossSceneData>().IsPause = isPaused;
  // Only setting the mark forces a save; clearing it ends here.
  if (!isPaused) return;
  // The player may be away for long. The time played until now is kept, too.
  data.ForceSave();
  Service<puzzle::ISaveManager>().Flush();
}

void LevelPause::ShowWrongSolution() {
  // Not over the pause window: closing this message would set the board going beneath it.
  if (!_window.LevelController() || _window.Windows().IsOpened<PauseWindowController>()) return;
  _window.SetBoardPaused(true);
  _window.Windows().Open<WrongSolutionPopupController>(
      WrongSolutionPopupControllerSettings{.OnPopupClosed =
                                               [self = engine::Ref(this)] {
                                                 if (self) self->_window.SetBoardPaused(false);
                                               }},
      true);
}

}  // namespace game_screen
