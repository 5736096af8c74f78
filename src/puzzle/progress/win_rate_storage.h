#pragma once
#include <string>
#include <vector>

#include "puzzle/contract/puzzle_types.h"

namespace puzzle {

// How many players win the levels of a difficulty, in percent; the package tells it of each level.
struct WinRateReducedData {
  float MeanValueDefault = 0;
  float MeanValueDc = 0;     // the levels of the days
  float MeanValueLo = 0;     // the levels of events
  std::string DataFilePath;  // the package's name without its ending

  using Described =
      engine::Fields<&WinRateReducedData::MeanValueDefault, &WinRateReducedData::MeanValueDc,
                     &WinRateReducedData::MeanValueLo, &WinRateReducedData::DataFilePath>;
};

// The designer's win rates, "settings/killer_win_rates.json".
class WinRateStorageReduced {
 public:
  using WinRateReducedDict = engine::OrderedMap<LevelDifficulty, WinRateReducedData>;

  static WinRateStorageReduced Load();
  WinRateStorageReduced() = default;
  WinRateStorageReduced(std::string folderName, WinRateReducedDict classic,
                        WinRateReducedDict killer)
      : _folderName(std::move(folderName)),
        _classicWinRate(std::move(classic)),
        _killerWinRate(std::move(killer)) {}

  const std::string& FolderName() const { return _folderName; }
  // Every package once, with the folder: "Killer/easy".
  std::vector<std::string> GetAllFileNames() const;
  std::string GetFileName(GameMode gameMode, LevelDifficulty difficulty) const;  // may be empty
  float GetMeanValue(GameMode gameMode, GameType type, LevelDifficulty difficulty) const;

 private:
  const WinRateReducedDict& GetDict(GameMode gameMode) const {
    return gameMode == GameMode::Killer ? _killerWinRate : _classicWinRate;
  }

  std::string _folderName;
  WinRateReducedDict _classicWinRate;
  WinRateReducedDict _killerWinRate;

 public:
  using Described =
      engine::Fields<&WinRateStorageReduced::_folderName, &WinRateStorageReduced::_classicWinRate,
                     &WinRateStorageReduced::_killerWinRate>;
};

}  // namespace puzzle
