/*
 * Carries events from the code that plays levels to whichever receiver is bound in the project
 * context. Each static Send method looks the receiver up through Find and calls the matching
 * protected hook before it returns. Without a receiver the event is dropped, not kept for later.
 * Senders therefore need only this header and never see the receiver's class.
 */
#pragma once
#include <cctype>
#include <string>

#include "core/container/project_context.h"
#include "puzzle/contract/autocomplete_sequence.h"
#include "puzzle/contract/puzzle_types.h"

namespace puzzle {
// Boards pass through here only by pointer or reference, so the name is enough; a receiver that
// reads one must include the full type.
class IBoardModel;
}

namespace app {

// What the lower folders report about a level that ended.
struct FinishedGame {
  // Not owned, and null unless the sender sets it. The event is delivered during
  // SendFinishAnyGame, so the board has to live until that returns; a receiver that wants it later
  // must copy what it needs.
  const puzzle::IBoardModel* Model = nullptr;
  // The member hides the type of the same name inside this struct, which is why the type is
  // written with its namespace.
  puzzle::GameType GameType = puzzle::GameType::Default;
  std::string TrendId;
  std::string TrendParam;
  bool IsStartMessageShown = false;
  bool MistakeState = false;
  bool CheckState = false;
};

// The game's own events. Nothing happens while nobody takes them.
class SudokuAnalytics {
 public:
  virtual ~SudokuAnalytics() = default;

  // The pattern for all senders: a public static method that may be called at any time, and a
  // protected hook that only the receiver fills in. A new event needs both.
  static void SendFinishAnyGame(const FinishedGame& game) {
    if (auto* analytics = Find()) analytics->OnFinishAnyGame(game);
  }
  static void SendAutocomplete(int levelId, puzzle::LevelDifficulty difficulty,
                               puzzle::AutocompleteType type, int count, int seconds) {
    if (auto* analytics = Find())
      analytics->OnAutocomplete(levelId, difficulty, type, count, seconds);
  }
  // Free space is sent in 64 bits, because a 32-bit int ends at 2147483647 bytes, about 2 GB.
  static void SendDbCreateFailEvent(const std::string& deviceModel, const std::string& version,
                                    std::int64_t availableDiskBytes) {
    if (auto* analytics = Find())
      analytics->OnDbCreateFail(deviceModel, version, availableDiskBytes);
  }
  // What the player did with the controls.
  static void SendToolbarUndo(const puzzle::IBoardModel& model, puzzle::GameType gameType) {
    if (auto* analytics = Find()) analytics->OnToolbarUndo(model, gameType);
  }
  static void SendToolbarErase(const puzzle::IBoardModel& model, puzzle::GameType gameType) {
    if (auto* analytics = Find()) analytics->OnToolbarErase(model, gameType);
  }
  static void SendToolbarPencil(const puzzle::IBoardModel& model, puzzle::GameType gameType,
                                bool isOn) {
    if (auto* analytics = Find()) analytics->OnToolbarPencil(model, gameType, isOn);
  }
  static void SendToolbarFastModeEvent(const puzzle::IBoardModel& model, puzzle::GameType gameType,
                                       int count) {
    if (auto* analytics = Find()) analytics->OnToolbarFastMode(model, gameType, count);
  }
  // A hint was asked for, and one was used; `type` is "default" where it fills the selected cell.
  static void SendHintRequest(const puzzle::IBoardModel& model, puzzle::GameType gameType) {
    if (auto* analytics = Find()) analytics->OnHintRequest(model, gameType);
  }
  static void SendHintUse(const puzzle::IBoardModel& model, puzzle::GameType gameType,
                          const std::string& type) {
    if (auto* analytics = Find()) analytics->OnHintUse(model, gameType, type);
  }
  // The player's way through the screens.
  static void SendScreen(const std::string& screen, const std::string& from) {
    if (auto* analytics = Find()) analytics->OnScreen(screen, from);
  }
  static void SendScreenAction(const std::string& screen, const std::string& action) {
    if (auto* analytics = Find()) analytics->OnScreenAction(screen, action);
  }
  // What happens to a level that is not at its end; `from` is the window that started it.
  enum class LevelEvent { Start, Continue, Quit, Lose, PauseOn, PauseOff };
  // One method serves all six events, so a receiver has to look at `event` first. `from` is empty
  // unless the caller names a window.
  static void SendLevelEvent(LevelEvent event, const puzzle::IBoardModel& model,
                             puzzle::GameType gameType, const std::string& from = {}) {
    if (auto* analytics = Find()) analytics->OnLevelEvent(event, model, gameType, from);
  }
  // A bubble said why a move was refused.
  static void SendBubbleShow(const puzzle::IBoardModel& model, puzzle::GameType gameType,
                             const std::string& type, const std::string& reason) {
    if (auto* analytics = Find()) analytics->OnBubbleShow(model, gameType, type, reason);
  }
  // How a difficulty is sent: "dc_hard" for the level of a day.
  static std::string GetDifficultyWithPrefix(puzzle::GameType gameType,
                                             puzzle::LevelDifficulty difficulty) {
    // The first matching type decides the prefix. Types not listed get none, so a Default level of
    // difficulty Hard is sent as "hard", and the same difficulty in a secret level as
    // "secret_hard".
    std::string text = gameType == puzzle::GameType::LiveOps          ? "se_"
                       : gameType == puzzle::GameType::DailyChallenge ? "dc_"
                       : gameType == puzzle::GameType::SecretLevel    ? "secret_"
                                                                      : "";
    // The text is made from the enumerator's name, so renaming a member of LevelDifficulty changes
    // what is sent.
    for (const char letter : engine::EnumName(difficulty))
      text += static_cast<char>(std::tolower(letter));
    return text;
  }
  // A stored file could not be moved to its new place.
  static void SendSDMigrationFailed(const std::string& error) {
    if (auto* analytics = Find()) analytics->OnSDMigrationFailed(error);
  }

 protected:
  // The hooks without a body must be written by every receiver, or it cannot be created. They
  // cover finished levels, autocompletion and the two storage failures.
  virtual void OnFinishAnyGame(const FinishedGame& game) = 0;
  virtual void OnAutocomplete(int levelId, puzzle::LevelDifficulty difficulty,
                              puzzle::AutocompleteType type, int count, int seconds) = 0;
  virtual void OnDbCreateFail(const std::string& deviceModel, const std::string& version,
                              std::int64_t availableDiskBytes) = 0;
  virtual void OnSDMigrationFailed(const std::string& error) = 0;
  // From here on the hooks do nothing by default. A receiver overrides those it cares about, and
  // another one can be added in this way without touching existing receivers.
  virtual void OnScreen(const std::string& /*screen*/, const std::string& /*from*/) {}
  virtual void OnScreenAction(const std::string& /*screen*/, const std::string& /*action*/) {}
  virtual void OnLevelEvent(LevelEvent, const puzzle::IBoardModel&, puzzle::GameType,
                            const std::string& /*from*/) {}
  virtual void OnBubbleShow(const puzzle::IBoardModel&, puzzle::GameType,
                            const std::string& /*type*/, const std::string& /*reason*/) {}
  virtual void OnToolbarUndo(const puzzle::IBoardModel&, puzzle::GameType) {}
  virtual void OnToolbarErase(const puzzle::IBoardModel&, puzzle::GameType) {}
  virtual void OnToolbarPencil(const puzzle::IBoardModel&, puzzle::GameType, bool /*isOn*/) {}
  virtual void OnToolbarFastMode(const puzzle::IBoardModel&, puzzle::GameType, int /*count*/) {}
  virtual void OnHintRequest(const puzzle::IBoardModel&, puzzle::GameType) {}
  virtual void OnHintUse(const puzzle::IBoardModel&, puzzle::GameType,
                         const std::string& /*type*/) {}

 private:
  // Asks for the context's existence first, so that an event sent before it is there, or after it
  // is gone, gives null instead of reaching GetInstance. The result is not stored: a receiver
  // bound later gets the events from then on, and no old pointer stays behind.
  static SudokuAnalytics* Find() {
    return core::ProjectContext::IsProjectContext()
               ? core::ProjectContext::GetInstance<SudokuAnalytics>()
               : nullptr;
  }
};

}  // namespace app
