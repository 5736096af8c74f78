#pragma once
#include "core/storage/data_provider.h"
#include "puzzle/save/i_save_manager.h"
#include "puzzle/session/level_storage.h"

namespace puzzle {

// Where the game gets its levels from. A mode without levels is an error everywhere.
class ILevelProvider {
 public:
  virtual ~ILevelProvider() = default;

  virtual std::vector<LevelDifficulty> GetAvailableDifficulties(GameMode mode) = 0;
  // The level with these properties, or null.
  virtual std::unique_ptr<LevelConfig> TryGetLevelData(GameMode mode,
                                                       const LevelProperties& properties) = 0;
  // The same; a missing one is an error.
  virtual std::unique_ptr<LevelConfig> GetLevelData(GameMode mode,
                                                    const LevelProperties& properties) = 0;
  // A random level that was not dealt yet; when all were, the dealing begins anew.
  virtual std::unique_ptr<LevelConfig> GetLevelData(GameMode mode, LevelDifficulty difficulty,
                                                    GameType gameType) = 0;
  virtual int GetFirstLevelId(GameMode mode, LevelDifficulty difficulty) = 0;

  // One that was dealt long ago: null, and no error, when the game no longer has it.
  std::unique_ptr<LevelConfig> FindAgain(GameMode mode, LevelDifficulty difficulty, int id);
};

class Provider : public ILevelProvider {
 public:
  Provider(BoardStorageProvider::Storages storages, ISaveManager& saveManager)
      : _levelStorageDict(std::move(storages)), _saveManager(saveManager) {}

  std::vector<LevelDifficulty> GetAvailableDifficulties(GameMode mode) override;
  std::unique_ptr<LevelConfig> TryGetLevelData(GameMode mode,
                                               const LevelProperties& properties) override;
  std::unique_ptr<LevelConfig> GetLevelData(GameMode mode,
                                            const LevelProperties& properties) override;
  std::unique_ptr<LevelConfig> GetLevelData(GameMode mode, LevelDifficulty difficulty,
                                            GameType gameType) override;
  int GetFirstLevelId(GameMode mode, LevelDifficulty difficulty) override;

 private:
  ILevelStorage& StorageOf(GameMode mode);

  BoardStorageProvider::Storages _levelStorageDict;
  ISaveManager& _saveManager;
};

// The three sources of the game.
class LevelProviders {
 public:
  LevelProviders(BoardStorageProvider& storages, ISaveManager& saveManager)
      : Default(storages.NormalGameStorage(), saveManager),
        DailyChallenge(storages.DcGameStorage(), saveManager),
        Secret(storages.SecretGameStorage(), saveManager) {}

  Provider Default, DailyChallenge, Secret;
};

// Deals the levels of a difficulty one after the other, and remembers where it stopped.
class SequentialLevelProvider {
 public:
  // The counters are stored under the key.
  SequentialLevelProvider(core::IDataProvider& dataProvider, ILevelProvider& defaultProvider,
                          std::string saveKey)
      : _defaultProvider(defaultProvider),
        _dataProvider(dataProvider),
        _saveKey(std::move(saveKey)) {}

  // The next one, from the first again after the last; null when there are none at all.
  std::unique_ptr<LevelConfig> GetNextLevel(GameMode mode, LevelDifficulty difficulty);
  ILevelProvider& Source() { return _defaultProvider; }

 private:
  using Counters = std::map<GameMode, std::map<LevelDifficulty, int>>;

  ILevelProvider& _defaultProvider;
  core::IDataProvider& _dataProvider;
  std::string _saveKey;
  std::optional<Counters> _lastLevelsUsed;
};

}  // namespace puzzle
