#pragma once
#include "core/storage/data_provider.h"
#include "puzzle/save/game_reader.h"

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
class GameProfileManager : public IGameReader {
 public:
  explicit GameProfileManager(core::IDataProvider& dataProvider)
      : _dataProvider(dataProvider), _hasCounted(dataProvider.ReadRecord(GameDataKey, _gameData)) {}

  const char* Name() const override { return "totals"; }
  bool HasCounted() const override { return _hasCounted; }
  void Take(const std::vector<GameRecord>& games, bool isNow) override;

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

  // Back to nothing, without storing it: for a player whose data was removed.
  void Forget() { _gameData = {}; }

 private:
  // As the first edition named it.
  static constexpr const char* GameDataKey = "TemplateProject.GameData.GameProfileManager";
  core::IDataProvider& _dataProvider;
  GameProfileData _gameData;
  bool _hasCounted = false;
};

inline void GameProfileManager::Take(const std::vector<GameRecord>& games, bool) {
  if (!std::exchange(_hasCounted, true)) _gameData = {};
  for (const GameRecord& game : games) {
    if (game.What != GameRecord::Event::Won) continue;
    ++_gameData.TotalFinishedLevels;
    _gameData.TotalFinishedDcLevels += game.Type == GameType::DailyChallenge;
    _gameData.TotalFinishedSecretLevels += game.Type == GameType::SecretLevel;
    _gameData.TotalFinishedMainLevels += game.Type == GameType::Default;
  }
  SetData(_gameData);
}

}  // namespace puzzle
