#pragma once
#include "core/storage/data_provider.h"
#include "puzzle/contract/puzzle_types.h"

namespace puzzle {

struct GameProfileData {
  int TotalFinishedLevels = 0;  // of every kind
  int TotalFinishedDcLevels = 0;
  int TotalFinishedMainLevels = 0;  // ordinary ones
  int TotalFinishedSecretLevels = 0;
  using Described =
      engine::Fields<&GameProfileData::TotalFinishedLevels, &GameProfileData::TotalFinishedDcLevels,
                     &GameProfileData::TotalFinishedMainLevels,
                     &GameProfileData::TotalFinishedSecretLevels>;
};

// Counts the levels that the player has won, ever. Every change is stored at once.
class GameProfileManager {
 public:
  explicit GameProfileManager(core::IDataProvider& dataProvider)
      : _dataProvider(dataProvider),
        _gameData(dataProvider.GetValue<GameProfileData>(GameDataKey)) {}

  const GameProfileData& Data() const { return _gameData; }
  // What events count: levels of all kinds but their own.
  int TotalFinishedLevelsForLo() const {
    return _gameData.TotalFinishedDcLevels + _gameData.TotalFinishedMainLevels +
           _gameData.TotalFinishedSecretLevels;
  }
  void SetData(const GameProfileData& data) {
    _gameData = data;
    _dataProvider.SetValue(GameDataKey, _gameData);
  }

  // One more win of a kind. The total of all is counted by itself, when the win is shown.
  void CountFinishedLevel(GameType type) {
    if (type == GameType::DailyChallenge)
      ++_gameData.TotalFinishedDcLevels;
    else if (type == GameType::SecretLevel)
      ++_gameData.TotalFinishedSecretLevels;
    else if (type == GameType::Default)
      ++_gameData.TotalFinishedMainLevels;
    else
      return;
    SetData(_gameData);
  }
  int CountFinishedLevel() {
    ++_gameData.TotalFinishedLevels;
    SetData(_gameData);
    return _gameData.TotalFinishedLevels;
  }

  // Back to nothing, without storing it: for a player whose data was removed.
  void Forget() { _gameData = {}; }

 private:
  // As the first edition named it.
  static constexpr const char* GameDataKey = "TemplateProject.GameData.GameProfileManager";
  core::IDataProvider& _dataProvider;
  GameProfileData _gameData;
};

}  // namespace puzzle
