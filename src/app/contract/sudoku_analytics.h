#pragma once
#include <string>

#include "core/container/project_context.h"
#include "puzzle/contract/autocomplete_sequence.h"
#include "puzzle/contract/puzzle_types.h"

namespace puzzle {
class IBoardModel;
}

namespace app {

// What the lower folders report about a level that ended.
struct FinishedGame {
  const puzzle::IBoardModel* Model = nullptr;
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

  static void SendFinishAnyGame(const FinishedGame& game) {
    if (auto* analytics = Find()) analytics->OnFinishAnyGame(game);
  }
  static void SendAutocomplete(int levelId, puzzle::LevelDifficulty difficulty,
                               puzzle::AutocompleteType type, int count, int seconds) {
    if (auto* analytics = Find())
      analytics->OnAutocomplete(levelId, difficulty, type, count, seconds);
  }
  static void SendDbCreateFailEvent(const std::string& deviceModel, const std::string& version,
                                    std::int64_t availableDiskBytes) {
    if (auto* analytics = Find())
      analytics->OnDbCreateFail(deviceModel, version, availableDiskBytes);
  }
  // A stored file could not be moved to its new place.
  static void SendSDMigrationFailed(const std::string& error) {
    if (auto* analytics = Find()) analytics->OnSDMigrationFailed(error);
  }

 protected:
  virtual void OnFinishAnyGame(const FinishedGame& game) = 0;
  virtual void OnAutocomplete(int levelId, puzzle::LevelDifficulty difficulty,
                              puzzle::AutocompleteType type, int count, int seconds) = 0;
  virtual void OnDbCreateFail(const std::string& deviceModel, const std::string& version,
                              std::int64_t availableDiskBytes) = 0;
  virtual void OnSDMigrationFailed(const std::string& error) = 0;

 private:
  static SudokuAnalytics* Find() {
    return core::ProjectContext::IsProjectContext()
               ? core::ProjectContext::GetInstance<SudokuAnalytics>()
               : nullptr;
  }
};

}  // namespace app
