#pragma once
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/base/files.h"
#include "puzzle/model/level_config.h"
#include "puzzle/model/packed_boards.h"

namespace puzzle {

// Which level is wanted; what is left out does not matter.
struct LevelProperties {
  std::optional<int> Id = {};
  std::optional<LevelDifficulty> Difficulty = {};
  std::optional<int> DifficultyFactor = {};  // jigsaw only
};

// The levels of one kind. They lie in packs, and a pack is read when a level in it is first wanted.
class IBoardCollection {
 public:
  virtual ~IBoardCollection() = default;

  // The difficulty that levels carry from now on.
  virtual void SetDifficulty(LevelDifficulty difficulty) = 0;
  // The first level with these properties, or null.
  virtual std::unique_ptr<LevelConfig> TryGetLevel(const LevelProperties& properties) = 0;
  // A random level outside a list of ids; when there is none left, any level, and `anyGot` says so.
  virtual std::unique_ptr<LevelConfig> TryGetLevelFilteredOrAny(const std::vector<int>& exclude,
                                                                bool& anyGot) = 0;
  virtual int GetStartIndex() const = 0;
};

// What all collections share; a designer sets the fields in a storage file.
template <class Board>
class BoardCollectionBase : public IBoardCollection {
 public:
  void SetDifficulty(LevelDifficulty difficulty) override { Difficulty = difficulty; }
  std::unique_ptr<LevelConfig> TryGetLevel(const LevelProperties& properties) override;
  std::unique_ptr<LevelConfig> TryGetLevelFilteredOrAny(const std::vector<int>& exclude,
                                                        bool& anyGot) override;
  int GetStartIndex() const override { return StartIndex; }
  int GetLevelsCount() const { return LevelsCount; }

 protected:
  virtual std::unique_ptr<LevelConfig> GetLevelConfig(const Board& board) const = 0;
  // Adds a pack's levels to Data; a damaged pack is an exception and adds nothing.
  virtual void LoadLevelPack(int packNumber);
  void LoadLevel(int levelId);
  int PackOf(int levelId) const;
  const Board* FindLoaded(int levelId) const;
  engine::Bytes PackContent(int packNumber) const;
  // A JSON list of levels.
  static std::vector<Board> DeserializeDataJson(std::string json);
  // What every kind of level gets.
  template <class Config>
  std::unique_ptr<Config> MakeConfig(const Board& board, GameMode mode) const;

  LevelDifficulty Difficulty = LevelDifficulty::Undefined;
  int MaxNumber = 9;
  int Width = 9;
  int Height = 9;
  std::vector<std::string> _boardDataFiles;  // packs below the content folder
  int StartIndex = 1;                        // the first id
  int LevelsCount = 0;
  int SplitFactor = 100;    // levels in a pack
  std::vector<Board> Data;  // those read so far

 public:
  using Described =
      engine::Fields<&BoardCollectionBase::MaxNumber, &BoardCollectionBase::Width,
                     &BoardCollectionBase::Height, &BoardCollectionBase::_boardDataFiles,
                     &BoardCollectionBase::StartIndex, &BoardCollectionBase::LevelsCount,
                     &BoardCollectionBase::SplitFactor>;
};

// Collections of boards with boxes.
template <class Board>
class BoxedBoardCollection : public BoardCollectionBase<Board> {
 protected:
  template <class Config>
  std::unique_ptr<Config> MakeBoxedConfig(const Board& board, GameMode mode) const;

  int NonetWidth = 3;
  int NonetHeight = 3;

 public:
  using Described = engine::Extends<BoardCollectionBase<Board>, &BoxedBoardCollection::NonetWidth,
                                    &BoxedBoardCollection::NonetHeight>;
};

class BoardCollectionClassic : public BoxedBoardCollection<ClassicBoard> {
 protected:
  std::unique_ptr<LevelConfig> GetLevelConfig(const ClassicBoard& board) const override;

 public:
  using Described = engine::Extends<BoxedBoardCollection<ClassicBoard>>;
};
class BoardCollectionKiller : public BoxedBoardCollection<KillerBoard> {
 protected:
  std::unique_ptr<LevelConfig> GetLevelConfig(const KillerBoard& board) const override;

 public:
  using Described = engine::Extends<BoxedBoardCollection<KillerBoard>>;
};
class BoardCollectionMoreLess : public BoxedBoardCollection<MoreLessBoard> {
 protected:
  std::unique_ptr<LevelConfig> GetLevelConfig(const MoreLessBoard& board) const override;

 public:
  using Described = engine::Extends<BoxedBoardCollection<MoreLessBoard>>;
};
class BoardCollectionEvenOdd : public BoxedBoardCollection<EvenOddBoard> {
 protected:
  std::unique_ptr<LevelConfig> GetLevelConfig(const EvenOddBoard& board) const override;

 public:
  using Described = engine::Extends<BoxedBoardCollection<EvenOddBoard>>;
};

class BoardCollectionKakuro : public BoardCollectionBase<KakuroBoard> {
 public:
  using Grid = std::vector<std::vector<std::string>>;
  // Writes a grid to the log, for whoever looks for the fault in a level.
  static void DebugOutputGrid(const Grid& grid);

 protected:
  std::unique_ptr<LevelConfig> GetLevelConfig(const KakuroBoard& board) const override;

 public:
  using Described = engine::Extends<BoardCollectionBase<KakuroBoard>>;
};

// Packs and region patterns are JSON here, and only levels of some factors are kept.
class BoardCollectionJigsaw : public BoardCollectionBase<JigsawBoard> {
 public:
  using Regions = std::vector<std::vector<int>>;
  using Patterns = std::map<int, Regions>;

  // Without an id it looks only among the packs read so far.
  std::unique_ptr<LevelConfig> TryGetLevel(const LevelProperties& properties) override;
  bool HoldsFactor(int factor) const { return factor >= fromDifficulty && factor <= toDifficulty; }

  // Rows of characters, the same one for the same region: regions in the order they are met.
  static Patterns ParsePatterns(const std::map<int, std::vector<std::string>>& rows);

 protected:
  void LoadLevelPack(int packNumber) override;
  std::unique_ptr<LevelConfig> GetLevelConfig(const JigsawBoard& board) const override;

 private:
  std::string _patternsJson;  // a file below the content folder
  int fromDifficulty = 0;
  int toDifficulty = 0;
  Patterns _patterns;
  std::set<int> _packsRead;  // not all of their levels may have been kept

 public:
  using Described =
      engine::Extends<BoardCollectionBase<JigsawBoard>, &BoardCollectionJigsaw::_patternsJson,
                      &BoardCollectionJigsaw::fromDifficulty, &BoardCollectionJigsaw::toDifficulty>;
};

// A uniformly random id from `from` up to, not including, `toExclusive`, but none of the excluded
// ones; -1 when that leaves none.
int GetRandomWithExclude(int from, int toExclusive, const std::vector<int>& exclude);

// The resource that holds the levels of a pack.
inline constexpr const char* LevelPackResource = "Sudoku/Config";

}  // namespace puzzle
