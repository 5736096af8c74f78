/*
 * Turns stored boards into level configs. An id is mapped to its pack, the pack is read into Data
 * when the level is not there yet, and the board found goes through the collection's own
 * GetLevelConfig, which builds on MakeConfig. Damaged packs and boards of the wrong size are
 * exceptions; a random deal catches those from reading a pack and tries another one. Jigsaw
 * replaces the reading and the search, since it drops some levels and needs region patterns first.
 */
#include "puzzle/model/board_collection.h"

#include <algorithm>
#include <random>
#include <stdexcept>

#include "core/packages/qpk_package_parser.h"
#include "core/storage/binary_serializer.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/device/folders.h"
#include "puzzle/model/board_enumerable.h"

namespace puzzle {
namespace {

std::mt19937& Random() {
  static std::mt19937 random(std::random_device{}());
  return random;
}

int RandomBetween(int from, int toExclusive) {
  // The distribution includes its upper end, hence the - 1. The range must not be empty.
  return std::uniform_int_distribution(from, toExclusive - 1)(Random());
}

}  // namespace

int GetRandomWithExclude(int from, int toExclusive, const std::vector<int>& exclude) {
  // Listing what is left first needs just one draw and no retries: from 1 up to 5 without 2 and 3,
  // it picks between 1 and 4. Duplicates and ids out of range in the exclusions do no harm.
  std::vector<int> candidates;
  for (int id = from; id < toExclusive; ++id)
    if (!std::ranges::count(exclude, id)) candidates.push_back(id);
  if (candidates.empty()) return -1;
  return candidates[RandomBetween(0, static_cast<int>(candidates.size()))];
}

// All collections -------------------------------------------------------------------------------

template <class Board>
std::unique_ptr<LevelConfig> BoardCollectionBase<Board>::TryGetLevel(
    const LevelProperties& properties) {
  const Board* found = nullptr;
  // Of the properties, only the id counts here. Without one, nothing is read and the first board
  // already loaded is taken.
  if (properties.Id) {
    if (!FindLoaded(*properties.Id)) LoadLevel(*properties.Id);
    // Searched again because reading can move the boards in memory, and the id may still not be
    // there.
    found = FindLoaded(*properties.Id);
  } else if (!Data.empty()) {
    found = &Data.front();
  }
  return found ? GetLevelConfig(*found) : nullptr;
}

template <class Board>
std::unique_ptr<LevelConfig> BoardCollectionBase<Board>::TryGetLevelFilteredOrAny(
    const std::vector<int>& exclude, bool& anyGot) {
  anyGot = false;
  // Ids in damaged packs are kept apart, so that they stay excluded when the caller's list is
  // dropped.
  std::vector<int> left = exclude, unreadable;
  while (true) {
    const int id = GetRandomWithExclude(StartIndex, StartIndex + LevelsCount, left);
    if (id < 0) {
      // The first time no id is left, the flag is set and the caller's exclusions are lifted. The
      // second time, there is no readable level at all.
      if (std::exchange(anyGot, true)) return nullptr;
      left = unreadable;
    } else if (FindLoaded(id) || engine::Guard("dealing a level", [&] { LoadLevel(id); })) {
      const Board* found = FindLoaded(id);
      return found ? GetLevelConfig(*found) : nullptr;
    } else {
      // The levels of another pack are as good.
      for (int other = StartIndex; other < StartIndex + LevelsCount; ++other)
        if (PackOf(other) == PackOf(id)) unreadable.push_back(other);
      // This takes at least the drawn id out of the next draw, so the loop comes to an end.
      left.insert(left.end(), unreadable.begin(), unreadable.end());
    }
  }
}

template <class Board>
const Board* BoardCollectionBase<Board>::FindLoaded(int levelId) const {
  // The pointer leads into Data and is good only until another pack is added.
  const auto found = std::ranges::find(Data, levelId, &Board::Id);
  return found == Data.end() ? nullptr : &*found;
}

template <class Board>
void BoardCollectionBase<Board>::LoadLevel(int levelId) {
  // An id out of range reads nothing and is no error; callers notice when FindLoaded gives null.
  if (levelId < StartIndex || levelId >= StartIndex + LevelsCount) return;
  LoadLevelPack(PackOf(levelId));
}

template <class Board>
int BoardCollectionBase<Board>::PackOf(int levelId) const {
  // A factor of 0 means one pack for all levels. With ids from 1 and a factor of 100, id 100 is in
  // pack 0 and id 101 in pack 1.
  return SplitFactor == 0 ? 0 : (levelId - StartIndex) / SplitFactor;
}

template <class Board>
engine::Bytes BoardCollectionBase<Board>::PackContent(int packNumber) const {
  const auto file = engine::Folders::Get().Content / _boardDataFiles.at(packNumber);
  core::QPKPackageParser package;
  // This reason stands if the package can't be opened; a failure to get the resource can put its
  // own in its place.
  std::string error = "it is missing or no package";
  if (package.Initialize(file))
    if (auto content = package.ResourceBytes(LevelPackResource, &error)) return std::move(*content);
  throw std::runtime_error("The levels in " + file.string() + " can't be read: " + error);
}

template <class Board>
void BoardCollectionBase<Board>::LoadLevelPack(int packNumber) {
  const auto boards =
      core::BinarySerializer().Deserialize<std::vector<Board>>(PackContent(packNumber));
  // An empty pack counts as damaged, so that a random deal moves on to another one.
  if (boards.empty())
    throw std::runtime_error("A pack without levels: " + _boardDataFiles[packNumber]);
  Data.insert(Data.end(), boards.begin(), boards.end());
}

template <class Board>
std::vector<Board> BoardCollectionBase<Board>::DeserializeDataJson(std::string json) {
  const BoardEnumerable<Board> levels(std::move(json));
  auto next = levels.GetEnumerator();
  std::vector<Board> boards;
  while (auto board = next()) boards.push_back(std::move(*board));
  return boards;
}

template <class Board>
template <class Config>
std::unique_ptr<Config> BoardCollectionBase<Board>::MakeConfig(const Board& board,
                                                               GameMode mode) const {
  auto config = std::make_unique<Config>();
  config->Mode = mode;
  // The difficulty is the collection's at this moment, not the board's, so the same board can be
  // dealt under different ones.
  config->Difficulty = Difficulty;
  config->MaxMistakesCount = 3;
  config->LevelId = board.Id;
  config->Width = Width;
  config->Height = Height;
  config->MaxNumber = MaxNumber;
  // Board types without IdealValues skip this block, and their GetLevelConfig has to fill in and
  // check the cells itself.
  if constexpr (requires { board.IdealValues; }) {
    config->CellsData = board.IdealValues;
    config->CellsVisibilityData = board.ConstValues;
    const auto count = static_cast<std::size_t>(config->CellCount());
    if (board.IdealValues.size() != count || board.ConstValues.size() != count)
      throw std::runtime_error("Level " + std::to_string(board.Id) + " is of another size");
  }
  return config;
}

// Boards with boxes -----------------------------------------------------------------------------

template <class Board>
template <class Config>
std::unique_ptr<Config> BoxedBoardCollection<Board>::MakeBoxedConfig(const Board& board,
                                                                     GameMode mode) const {
  // The base depends on the template parameter, so the call needs both "this->" and "template" to
  // compile.
  auto config = this->template MakeConfig<Config>(board, mode);
  config->NonetWidth = NonetWidth;
  config->NonetHeight = NonetHeight;
  return config;
}

std::unique_ptr<LevelConfig> BoardCollectionClassic::GetLevelConfig(
    const ClassicBoard& board) const {
  return MakeBoxedConfig<ClassicLevelConfig>(board, GameMode::Classic);
}

std::unique_ptr<LevelConfig> BoardCollectionKiller::GetLevelConfig(const KillerBoard& board) const {
  auto config = MakeBoxedConfig<KillerLevelConfig>(board, GameMode::Killer);
  config->Groups = board.Groups;
  return config;
}

std::unique_ptr<LevelConfig> BoardCollectionMoreLess::GetLevelConfig(
    const MoreLessBoard& board) const {
  auto config = MakeBoxedConfig<MoreLessLevelConfig>(board, GameMode::MoreLess);
  config->SignsInfo = board.SignsInfo;
  return config;
}

std::unique_ptr<LevelConfig> BoardCollectionEvenOdd::GetLevelConfig(
    const EvenOddBoard& board) const {
  auto config = MakeBoxedConfig<EvenOddLevelConfig>(board, GameMode::EvenOdd);
  // The marks come from the solution: a board that begins 5, 2, 8 gets cells 1 and 2. MakeConfig
  // has already checked the size, so the index stays in range.
  for (int i = 0; i < config->CellCount(); ++i)
    if (config->CellsData[i] % 2 == 0) config->EvenCells.push_back(i);
  return config;
}

// Kakuro ----------------------------------------------------------------------------------------

void BoardCollectionKakuro::DebugOutputGrid(const Grid& grid) {
  // The heading gives the last row and column, not the counts: two rows of one text each give
  // [1,0], and an empty grid gives [-1,-1].
  const int lastColumn = grid.empty() ? -1 : static_cast<int>(grid.front().size()) - 1;
  std::string text = "[" + std::to_string(static_cast<int>(grid.size()) - 1) + "," +
                     std::to_string(lastColumn) + "]\n";
  for (const auto& row : grid)
    for (const std::string& element : row) text += element + "|";
  engine::LogError(text);
}

std::unique_ptr<LevelConfig> BoardCollectionKakuro::GetLevelConfig(const KakuroBoard& board) const {
  auto config = MakeConfig<KakuroLevelConfig>(board, GameMode::Kakuro);
  const int count = config->CellCount();
  // The digits leave out the border row and column while the visibility covers the whole board: 64
  // and 81 letters for 9 by 9.
  if (std::ssize(board.CellsData) != (Width - 1) * (Height - 1) ||
      std::ssize(board.VisibilityData) != count) {
    DebugOutputGrid({{board.CellsData}, {board.VisibilityData}});
    throw std::runtime_error("Level " + std::to_string(board.Id) + " is of another size");
  }
  const auto isDigit = [](char letter) { return letter >= '1' && letter <= '9'; };

  // Step 1: the digits; the first row and column are border.
  config->CellsData.assign(count, 0);
  for (int y = 1; y < Height; ++y)
    for (int x = 1; x < Width; ++x) {
      // With a width of 9, column 3 of row 2 is read from letter 10 and stored in cell 21. Any
      // letter but 1 to 9 stays 0, a dark cell.
      const char letter = board.CellsData[(y - 1) * (Width - 1) + x - 1];
      if (isDigit(letter)) config->CellsData[x + y * Width] = letter - '0';
    }
  for (int x = 0; x < Width; ++x) config->DeadPoints.push_back(x);
  for (int y = 1; y < Height; ++y) config->DeadPoints.push_back(y * Width);

  // Step 2: the sums. Walking backwards, a run's digits are added up until the dark cell before it.
  const auto addSums = [&](int lines, int length, int lineStep, int cellStep,
                           std::vector<int>& sums) {
    sums.assign(count, 0);
    for (int line = 0; line < lines; ++line) {
      int sum = 0;
      for (int i = length - 1; i >= 0; --i) {
        const int cell = line * lineStep + i * cellStep;
        if (config->CellsData[cell] != 0) {
          sum += config->CellsData[cell];
          continue;
        }
        // For dark, 3, 5, dark, the last cell gets 0 and the first gets 8. Each line starts with a
        // border cell, which is dark, so no run is left without a place for its sum.
        sums[cell] = std::exchange(sum, 0);
        config->DeadPoints.push_back(cell);
      }
    }
  };
  // The same walk serves both directions with the steps swapped. It needs the digits of step 1 in
  // place.
  addSums(Height, Width, Width, 1, config->CellsKeysHorizontalData);
  addSums(Width, Height, 1, Width, config->CellsKeysVerticalData);

  // Step 3: the givens.
  config->CellsVisibilityData.assign(count, 0);
  for (int i = 0; i < count; ++i) {
    const char letter = board.VisibilityData[i];
    if (letter != '/') config->CellsVisibilityData[i] = letter - '0';
  }
  return config;
}

// Jigsaw ----------------------------------------------------------------------------------------

std::unique_ptr<LevelConfig> BoardCollectionJigsaw::TryGetLevel(const LevelProperties& properties) {
  // Once the pack is read, a level whose factor this collection does not hold is still not found,
  // and the result is null.
  if (properties.Id && !FindLoaded(*properties.Id)) LoadLevel(*properties.Id);
  for (const JigsawBoard& board : Data) {
    if (properties.Id && board.Id != *properties.Id) continue;
    if (properties.DifficultyFactor && board.Difficulty != *properties.DifficultyFactor) continue;
    return GetLevelConfig(board);
  }
  return nullptr;
}

void BoardCollectionJigsaw::LoadLevelPack(int packNumber) {
  // FindLoaded can't tell that a pack was read if the wanted level was dropped. Without this
  // check, asking again would add the kept levels twice.
  if (_packsRead.contains(packNumber)) return;
  if (_patterns.empty()) {
    const auto text = engine::ReadText(engine::Folders::Get().Content / _patternsJson);
    std::string error;
    const auto rows =
        engine::FromJson<std::map<int, std::vector<std::string>>>(text.value_or(""), &error);
    if (!rows) throw std::runtime_error(_patternsJson + ": " + error);
    // Set only after a good read, so a failure leaves the patterns empty and the next pack tries
    // again.
    _patterns = ParsePatterns(*rows);
  }
  const engine::Bytes content = PackContent(packNumber);
  for (const JigsawBoard& board : DeserializeDataJson(engine::ToText(content)))
    if (HoldsFactor(board.Difficulty)) Data.push_back(board);
  // Noted last: a pack that throws on the way can be tried again.
  _packsRead.insert(packNumber);
}

BoardCollectionJigsaw::Patterns BoardCollectionJigsaw::ParsePatterns(
    const std::map<int, std::vector<std::string>>& rows) {
  Patterns patterns;
  for (const auto& [id, lines] : rows) {
    std::string order;  // the characters, as they are met
    Regions& regions = patterns[id];
    // Counts on across the lines, giving board indexes: "aab" and "abb" make the regions 0, 1, 3
    // and 2, 4, 5.
    int cell = 0;
    for (const std::string& line : lines)
      for (const char letter : line) {
        // A character's place in the order is its region's number, so both lists must grow
        // together.
        std::size_t region = order.find(letter);
        if (region == order.npos) {
          region = order.size();
          order += letter;
          regions.emplace_back();
        }
        regions[region].push_back(cell++);
      }
  }
  return patterns;
}

std::unique_ptr<LevelConfig> BoardCollectionJigsaw::GetLevelConfig(const JigsawBoard& board) const {
  auto config = MakeConfig<JigsawLevelConfig>(board, GameMode::Jigsaw);
  config->PatternId = board.PatternId;
  // Boards get into Data only after the patterns are read. A pattern id that the file lacks makes
  // at() throw.
  config->Groups = _patterns.at(board.PatternId);
  return config;
}

// The template's members are defined in this source file, so other sources link against these
// instances. A new board type needs its own line here.
template class BoardCollectionBase<ClassicBoard>;
template class BoardCollectionBase<KillerBoard>;
template class BoardCollectionBase<MoreLessBoard>;
template class BoardCollectionBase<EvenOddBoard>;
template class BoardCollectionBase<JigsawBoard>;
template class BoardCollectionBase<KakuroBoard>;

}  // namespace puzzle
