/*
 * Decides which level comes next and records how far the player is, through the data provider, so
 * that a new object goes on where the last one stopped. GetLevel hands out a level, OnLevelUpdated
 * stores it as started, and OnLevelFinish counts it. The sequence number picks the code, while the
 * count of solved levels includes the rules too.
 */
#include "math_puzzle/progress/math_puzzle_progress.h"

#include <sstream>

#include "engine/base/game_file.h"
#include "engine/base/log.h"
#include "math_puzzle/generator/level_text.h"

namespace math_puzzle {
namespace {

constexpr const char *SolvedKey = "mplvl", *SequenceKey = "mpseqlvl", *StartedKey = "mplvlsave";

}  // namespace

MathPuzzleProgress::MathPuzzleProgress(core::IDataProvider& data, const std::string& levels)
    : _data(data) {
  std::istringstream text(levels);
  for (std::string code; text >> code;) _codes.push_back(code);
  if (_codes.empty()) engine::ReportBrokenGameFile("Levels data unavailable.");
}

int MathPuzzleProgress::LevelNum() const { return _data.GetValue(SolvedKey, 0); }
int MathPuzzleProgress::SequenceProgress() const { return _data.GetValue(SequenceKey, 0); }

bool MathPuzzleProgress::IsFirstShow() {
  constexpr const char* Key = "mp_first_banner_show";
  const bool isFirst = _data.GetValue(Key, true);
  if (isFirst) _data.SetValue(Key, false);
  return isFirst;
}

// Choosing a level --------------------------------------------------------------------------------

std::optional<MpLevelData> MathPuzzleProgress::GetLevel() {
  if (auto started = StartedLevel()) return started;
  if (LevelNum() == 0) return GetTutorialLevel();
  // At most one try for each code, so a list of nothing but bad codes ends. An empty list never
  // reaches the modulo.
  for (std::size_t tries = 0; tries < _codes.size(); ++tries) {
    const int next = SequenceProgress();
    // With two codes, number 2 takes the first code again, but Num stays 2.
    MpLevelData level{.Num = next, .Code = _codes[std::size_t(next) % _codes.size()]};
    if (level.Field()) return level;
    engine::LogError("the math puzzle " + level.Code + " can't be made");
    // Stored, so that the next call does not try the same bad code first.
    _data.SetValue(SequenceKey, next + 1);
  }
  return std::nullopt;
}

std::optional<MpLevelData> MathPuzzleProgress::StartedLevel() {
  MpLevelData started;
  if (!_data.ReadRecord(StartedKey, started)) return std::nullopt;
  if (started.Field()) return started;
  engine::LogError("Wrong level info");
  ForgetStartedLevel();
  return std::nullopt;
}

void MathPuzzleProgress::ForgetStartedLevel() { _data.SetValue(StartedKey, std::string()); }

MpLevelData MathPuzzleProgress::GetTutorialLevel() {
  constexpr const char* Cells =
      "16+.=38   .  "
      "  / -   -  "
      ".-.=30 . 7  "
      "* = = - =  "
      ". 11 .-6=2  "
      "=     =    "
      "64 24-.=9 4  "
      "  + *   *  "
      "76/.=.   .  "
      "  = =   =  "
      "  . 60-.=40  ";
  constexpr const char* Clues = "22\n9\n32\n2\n15\n2\n8\n15\n19\n4\n10\n43\n20";
  // Num -1 never matches the sequence, which starts at 0, and one entry in SavedData does not
  // count as a change.
  return {
      .Num = -1,
      .CustomLevelCode = ToUtf8(TranslateLevel(Cells) + u',' + TranslateLevel(Clues) + u',' + u'L'),
      .Flags = MpLevelData::Tutorial,
      .SavedData = {0}};
}

// What becomes of it ------------------------------------------------------------------------------

// Whoever looks at the rules again leaves everything as it is.
void MathPuzzleProgress::OnLevelUpdated(const MpLevelData& level) {
  // Until something is solved the rules are stored as well, since OnLevelFinish counts only what
  // is stored.
  if (LevelNum() != 0 && level.Num != SequenceProgress()) return;
  _data.SetValue(StartedKey, level);
  _data.ForceSave();
}

void MathPuzzleProgress::OnLevelFinish(const MpLevelData& level) {
  if (level.IsTutorial()) OnTutorialFinish();
  if (level.Num == SequenceProgress()) _data.SetValue(SequenceKey, level.Num + 1);
  // OnLevelUpdated has to come first, or the level is not counted. Finishing the rules makes the
  // count 1 and leaves the sequence at 0; the next level makes them 2 and 1.
  if (const auto started = StartedLevel(); started && started->Num == level.Num) {
    _data.SetValue(SolvedKey, LevelNum() + 1);
    ForgetStartedLevel();
  }
  _data.ForceSave();
}

}  // namespace math_puzzle
