/*
 * Declares the popup for a new difficulty and the settings it is opened with. The settings arrive
 * through Open and are kept, because the later reports and the start of the level need the
 * difficulty again.
 */
#pragma once
#include "menus/sheets/unlock_difficulty_item.h"
#include "puzzle/progress/game_constants.h"
#include "ui/windows/windows.h"

namespace menus {

struct UnlockDifficultySettings {
  puzzle::LevelDifficulty Difficulty = puzzle::LevelDifficulty::Undefined;
  int NeededLevels = 0;  // so many games of the difficulty before have opened it
};

// Tells the player of a new difficulty, over the win screen, and offers a level of it.
class UnlockDifficultyPopupController : public ui::AbstractWindowViewController,
                                        public ui::IOpen<UnlockDifficultySettings> {
 public:
  std::string ScreenId() const override { return puzzle::WindowsId::UnlockDifficultyPopup; }
  void Open(UnlockDifficultySettings settings) override;
  static UnlockDifficultySettings Example() { return {puzzle::LevelDifficulty::Expert, 10}; }

 private:
  void OnSubscribe() override;
  void OnPlayClick();
  // Both ways out without a level end here; the action tells the back key's way ("back") from the
  // cancel button ("later").
  void Leave(const char* action);
  void Report(const char* action) const;

  // Empty until Open: with Undefined as its difficulty, neither a report nor a start would mean
  // anything.
  UnlockDifficultySettings _settings;
  engine::Ref<engine::Button> _playButton, _cancelButton;
  engine::Ref<engine::Text> _description;
  // Each square carries its own difficulty, by which Open picks its state, so their order in this
  // list doesn't matter.
  std::vector<engine::Ref<UnlockDifficultyItem>> _difficultyItems;

 public:
  using Described =
      engine::Extends<AbstractWindowViewController, &UnlockDifficultyPopupController::_playButton,
                      &UnlockDifficultyPopupController::_cancelButton,
                      &UnlockDifficultyPopupController::_description,
                      &UnlockDifficultyPopupController::_difficultyItems>;
};
inline const bool UnlockDifficultyPopupControllerKnown =
    engine::Know<UnlockDifficultyPopupController>();

}  // namespace menus
