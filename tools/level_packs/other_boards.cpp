/*
 * Turns the generated puzzles without cages into the game's own board types and writes a pack for
 * each batch. PackOtherBoards reads a batch, Pack picks the conversion by its rules, and the
 * resulting bytes go to WriteLevelPack. Most kinds share ConvertDigits and the binary serializer;
 * jigsaws are stored as JSON instead, and write their regions to a second file on the way.
 */
#include "other_boards.h"

#include "../levels/others/puzzle.h"
#include "core/storage/binary_serializer.h"
#include "engine/base/json.h"
#include "packing.h"
#include "puzzle/model/packed_boards.h"

namespace level_packs {
namespace {

namespace fs = std::filesystem;
using levels::Batch;
using levels::Puzzle;

// Expects Givens to be as long as Solution. A cell that isn't given gets 0 in ConstValues, while
// IdealValues holds its digit all the same.
template <class Board>
Board ConvertDigits(const Puzzle& puzzle) {
  Board board;
  board.Id = puzzle.Id;
  for (std::size_t i = 0; i < puzzle.Solution.size(); ++i) {
    board.IdealValues.push_back(puzzle.Solution[i]);
    board.ConstValues.push_back(puzzle.Givens[i] ? puzzle.Solution[i] : 0);
  }
  return board;
}

puzzle::MoreLessBoard ConvertSigns(const Puzzle& puzzle, int size) {
  auto board = ConvertDigits<puzzle::MoreLessBoard>(puzzle);
  for (int i = 0; i < static_cast<int>(puzzle.Marks.size()); ++i) {
    // Bit 1 of a mark asks for a sign towards the right neighbour, bit 2 towards the cell below.
    // The neighbour is read only when its bit is set, so marks in the last row must not have bit
    // 2.
    const auto sign = [&](int bit, int step) {
      if (!((puzzle.Marks[i] - '0') & bit)) return '-';
      return puzzle.Solution[i] > puzzle.Solution[i + step] ? '>' : '<';
    };
    // Four characters for a cell, the first two always '-'. Mark '3' on a 5 with 3 to its right
    // and 8 below it gives "--><".
    board.SignsInfo += {'-', '-', sign(1, 1), sign(2, size)};
  }
  return board;
}

// The first row and column are border.
puzzle::KakuroBoard ConvertCrossword(const Puzzle& puzzle, int size) {
  puzzle::KakuroBoard board;
  board.Id = puzzle.Id;
  // Covers the whole board with its border, whereas CellsData below leaves the border out: at size
  // 9 it gets 8 x 8 = 64 characters.
  board.VisibilityData.assign(puzzle.Solution.size(), '/');
  for (int y = 1; y < size; ++y)
    for (int x = 1; x < size; ++x) {
      const int digit = puzzle.Solution[y * size + x];
      board.CellsData += digit == 0 ? '/' : static_cast<char>('0' + digit);
    }
  return board;
}

template <class Convert>
engine::Bytes Serialized(const std::vector<Puzzle>& puzzles, Convert convert) {
  // The board type is whatever convert returns. Inside decltype puzzles[0] isn't evaluated, so an
  // empty list does no harm here.
  std::vector<decltype(convert(puzzles[0]))> boards;
  for (const Puzzle& puzzle : puzzles) boards.push_back(convert(puzzle));
  return core::BinarySerializer().Serialize(boards).value();
}

// Each jigsaw has regions of its own.
engine::Bytes PackJigsaws(const std::vector<Puzzle>& puzzles, int size, const fs::path& patterns) {
  std::vector<puzzle::JigsawBoard> boards;
  std::map<int, std::vector<std::string>> regions;
  for (const Puzzle& puzzle : puzzles) {
    boards.push_back(ConvertDigits<puzzle::JigsawBoard>(puzzle));
    // The same id is the key in the regions file, which is how a board finds its pattern. Ids must
    // differ within a batch, or the rows of two puzzles would pile up under one key.
    boards.back().PatternId = puzzle.Id;
    for (int row = 0; row < size; ++row)
      regions[puzzle.Id].push_back(puzzle.Marks.substr(row * size, size));
  }
  if (!engine::WriteWhole(patterns, engine::ToJson(regions)))
    throw std::runtime_error("can't write " + patterns.string());
  return engine::ToBytes(engine::ToJson(boards));
}

engine::Bytes Pack(const std::vector<Puzzle>& puzzles, const Batch& batch, const fs::path& folder) {
  switch (batch.Game) {
    case levels::Rules::Classic:
      return Serialized(puzzles, ConvertDigits<puzzle::ClassicBoard>);
    case levels::Rules::EvenOdd:
      return Serialized(puzzles, ConvertDigits<puzzle::EvenOddBoard>);
    case levels::Rules::GreaterLess:
      return Serialized(puzzles, [&](auto& each) { return ConvertSigns(each, batch.Size); });
    case levels::Rules::Jigsaw:
      return PackJigsaws(puzzles, batch.Size, folder / "regions.json");
    case levels::Rules::Kakuro:
      return Serialized(puzzles, [&](auto& each) { return ConvertCrossword(each, batch.Size); });
  }
  // Reached when a kind of rules has no case above, so that no pack is written for it.
  throw std::logic_error("unknown rules");
}

}  // namespace

void PackOtherBoards(const fs::path& from, const fs::path& to) {
  const fs::path folder = to / "levels/others";
  fs::create_directories(folder);
  for (const Batch& batch : levels::Batches())
    WriteLevelPack((folder / batch.File).replace_extension("qpk"),
                   Pack(levels::ReadPuzzles(from.string(), batch), batch, folder));
}

}  // namespace level_packs
