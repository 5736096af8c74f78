/*
 * Answers from the designer's settings which packages exist and what the mean win rate of a
 * difficulty is. Classic and Killer rules have a table each, and both share one folder name.
 */
#include "puzzle/progress/win_rate_storage.h"

#include <algorithm>

#include "engine/scene/settings.h"

namespace puzzle {

WinRateStorageReduced WinRateStorageReduced::Load() {
  // Settings that cannot be loaded leave an empty storage: no packages, and 0 for every mean.
  return engine::LoadSettings<WinRateStorageReduced>("settings/killer_win_rates.json")
      .value_or(WinRateStorageReduced());
}

std::vector<std::string> WinRateStorageReduced::GetAllFileNames() const {
  std::vector<std::string> names;
  for (const auto* dict : {&_classicWinRate, &_killerWinRate})
    for (const auto& [difficulty, data] : *dict) {
      // Such a difficulty has only its means.
      if (data.DataFilePath.empty()) continue;
      const std::string name = _folderName + "/" + data.DataFilePath;
      // Both tables may name the same package, which must be installed only once.
      if (!std::ranges::count(names, name)) names.push_back(name);
    }
  return names;
}

std::string WinRateStorageReduced::GetFileName(GameMode gameMode,
                                               LevelDifficulty difficulty) const {
  const WinRateReducedData* data = GetDict(gameMode).Find(difficulty);
  return data ? data->DataFilePath : "";
}

float WinRateStorageReduced::GetMeanValue(GameMode gameMode, GameType type,
                                          LevelDifficulty difficulty) const {
  if (const WinRateReducedData* data = GetDict(gameMode).Find(difficulty)) {
    switch (type) {
      case GameType::LiveOps:
        return data->MeanValueLo;
      case GameType::DailyChallenge:
        return data->MeanValueDc;
      default:
        return data->MeanValueDefault;
    }
  }
  // The difficulty is not in the table asked for. A Killer question about Giant gets the classic
  // default mean here, whatever the game type.
  const WinRateReducedDict& others = _classicWinRate.IsEmpty() ? _killerWinRate : _classicWinRate;
  const WinRateReducedData* data = others.Find(difficulty);
  // 0 stands for a rate that is not known.
  return data ? data->MeanValueDefault : 0;
}

}  // namespace puzzle
