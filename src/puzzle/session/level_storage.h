#pragma once

#include "puzzle/model/board_collection.h"

namespace puzzle {

// The levels of one mode, by difficulty. Difficulties come in the order a designer gave them.
class ILevelStorage {
 public:
  virtual ~ILevelStorage() = default;

  virtual std::vector<LevelDifficulty> GetAvailableDifficulties() const = 0;
  virtual std::unique_ptr<LevelConfig> TryGetLevel(const LevelProperties& properties) = 0;
  // A random level outside the excluded ids; when there is none left, any, and `anyGot` says so.
  virtual std::unique_ptr<LevelConfig> TryGetLevelFilteredOrAny(LevelDifficulty difficulty,
                                                                const std::vector<int>& exclude,
                                                                bool& anyGot) = 0;
  virtual int GetFirstLevelId(LevelDifficulty difficulty) const = 0;  // -1 when it has none
};

// A storage read from a settings file: difficulty -> collections.
template <class Collection>
class BoardStorage : public ILevelStorage {
 public:
  std::vector<LevelDifficulty> GetAvailableDifficulties() const override;
  std::unique_ptr<LevelConfig> TryGetLevel(const LevelProperties& properties) override;
  std::unique_ptr<LevelConfig> TryGetLevelFilteredOrAny(LevelDifficulty difficulty,
                                                        const std::vector<int>& exclude,
                                                        bool& anyGot) override;
  int GetFirstLevelId(LevelDifficulty difficulty) const override;

 private:
  engine::OrderedMap<LevelDifficulty, std::vector<Collection>> _boards;

 public:
  using Described = engine::Fields<&BoardStorage::_boards>;
};

using SOBoardClassicStorage = BoardStorage<BoardCollectionClassic>;
using SOBoardKillerStorage = BoardStorage<BoardCollectionKiller>;
using SOBoardJigsawStorage = BoardStorage<BoardCollectionJigsaw>;
using SOBoardMoreLessStorage = BoardStorage<BoardCollectionMoreLess>;
using SOBoardKakuroStorage = BoardStorage<BoardCollectionKakuro>;
using SOBoardEvenOddStorage = BoardStorage<BoardCollectionEvenOdd>;

// A few levels of each other mode, to try them out.
struct OtherLevels {
  SOBoardClassicStorage Classic;
  SOBoardJigsawStorage Jigsaw;
  SOBoardMoreLessStorage MoreLess;
  SOBoardKakuroStorage Kakuro;
  SOBoardEvenOddStorage EvenOdd;
  using Described =
      engine::Fields<&OtherLevels::Classic, &OtherLevels::Jigsaw, &OtherLevels::MoreLess,
                     &OtherLevels::Kakuro, &OtherLevels::EvenOdd>;
};

// All storages that this game ships: killer levels, those for the days, and secret ones. The latter
// have ids behind the ordinary ones, since their wins are counted with these.
class BoardStorageProvider {
 public:
  // From "settings/killer_levels.json", "killer_daily_levels.json", "killer_secret_levels.json" and
  // "other_levels.json".
  BoardStorageProvider();

  using Storages = std::map<GameMode, ILevelStorage*>;
  Storages NormalGameStorage() {
    return {{GameMode::Killer, &_boardKillerStorage}, {GameMode::Classic, &_others.Classic},
            {GameMode::Jigsaw, &_others.Jigsaw},      {GameMode::MoreLess, &_others.MoreLess},
            {GameMode::Kakuro, &_others.Kakuro},      {GameMode::EvenOdd, &_others.EvenOdd}};
  }
  Storages DcGameStorage() { return {{GameMode::Killer, &_boardKillerDcStorage}}; }
  Storages SecretGameStorage() { return {{GameMode::Killer, &_boardKillerSecretStorage}}; }

 private:
  SOBoardKillerStorage _boardKillerStorage;
  SOBoardKillerStorage _boardKillerDcStorage;
  SOBoardKillerStorage _boardKillerSecretStorage;
  OtherLevels _others;
};

}  // namespace puzzle
