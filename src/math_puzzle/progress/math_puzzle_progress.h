#pragma once
#include <string>
#include <vector>

#include "core/storage/data_provider.h"
#include "math_puzzle/progress/mp_level_data.h"

namespace math_puzzle {

// How far the player is in the math puzzle. His moves are on the disk before he sees them.
class MathPuzzleProgress {
 public:
  // The levels are known by their codes, one a line. After the last one the first one comes again.
  MathPuzzleProgress(core::IDataProvider& data, const std::string& levels);

  int LevelNum() const;          // so many are solved
  int SequenceProgress() const;  // of those with a code
  bool TutorialComplete() const { return _data.GetValue("mptutorialcomplete", false); }
  // Seconds that the present level has been seen.
  unsigned Time1S() const { return _data.GetValue("mptime1s", 0u); }
  void SetTime1S(unsigned seconds) { _data.SetValue("mptime1s", seconds); }
  // Once: the player is about to see for the first time that there is a math puzzle.
  bool IsFirstShow();

  // The level that the player has begun, else the next one. Levels that can't be played make way
  // for the one after them; nothing when there is none at all.
  std::optional<MpLevelData> GetLevel();
  // It explains the rules, and comes before all others.
  static MpLevelData GetTutorialLevel();

  void OnLevelUpdated(const MpLevelData& level);
  void OnLevelFinish(const MpLevelData& level);
  void OnTutorialFinish() { _data.SetValue("mptutorialcomplete", true); }

 private:
  std::optional<MpLevelData> StartedLevel();
  void ForgetStartedLevel();

  core::IDataProvider& _data;
  std::vector<std::string> _codes;
};

}  // namespace math_puzzle
