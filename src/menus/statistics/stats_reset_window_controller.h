/*
 * Declares the question put before statistics are reset, together with what the caller passes in:
 * which page is meant and what to do with the answer.
 */
#pragma once
#include "engine/ui/graphics/text.h"
#include "puzzle/contract/puzzle_types.h"
#include "puzzle/progress/game_constants.h"
#include "ui/windows/windows.h"

namespace menus {

struct StatsResetWindowSettings {
  puzzle::GameType GameType = puzzle::GameType::Default;
  // Becomes part of the text key, unless GameType is DailyChallenge.
  puzzle::LevelDifficulty Difficulty = puzzle::LevelDifficulty::Undefined;
  // Gets true from the accept button, false from cancelling or going back. It may be empty, as it
  // is tested before the call.
  std::function<void(bool isAccepted)> CloseAction = {};
};

// Asks whether the statistics of a page shall really go.
class StatsResetWindowController : public ui::AbstractWindowViewController,
                                   public ui::IOpen<StatsResetWindowSettings> {
 public:
  std::string ScreenId() const override { return puzzle::WindowsId::StatisticsReset; }
  void Open(StatsResetWindowSettings settings) override;
  static StatsResetWindowSettings Example() {
    // GameType stays Default, so the sample shows the text of a difficulty.
    return {.Difficulty = puzzle::LevelDifficulty::Expert};
  }

 private:
  void OnSubscribe() override;
  void CloseWithResult(bool isAccepted);

  // Closing empties CloseAction in here, so each Open needs a new one.
  StatsResetWindowSettings _settings;
  engine::Ref<engine::Text> _descriptionText;
  engine::Ref<engine::Button> _acceptButton, _cancelButton;

 public:
  using Described =
      engine::Extends<AbstractWindowViewController, &StatsResetWindowController::_descriptionText,
                      &StatsResetWindowController::_acceptButton,
                      &StatsResetWindowController::_cancelButton>;
};
inline const bool StatsResetWindowControllerKnown = engine::Know<StatsResetWindowController>();

}  // namespace menus
