/*
 * Turns the cages of a killer level into pieces to be drawn over its cells. GetGroupInfo finds
 * which sides of a cell touch its own cage, GetGroupItem picks the piece for the sides that are
 * left, and GetSmallCorners adds the bends at inner corners; GetSeam joins both in one list.
 * Nothing is kept between calls. FindCages stands apart and reads cages from a text pattern.
 */
#include "board/killer_board_view_helper.h"

#include <algorithm>
#include <stdexcept>

#include "puzzle/model/level_config.h"

namespace board {

// The rightmost factor works first: the middle goes to the origin, the piece is mirrored and
// turned there, and then moved back. Without the two moves it would swing out of its cell.
engine::Matrix PlacedPiece::Around(engine::Vec2 middle) const {
  using engine::Matrix;
  return Matrix::Move(middle) * Matrix::Turn(Rotation) *
         Matrix::Scale({FlipX ? -1.0f : 1.0f, FlipY ? -1.0f : 1.0f}) * Matrix::Move(-middle);
}

std::vector<KillerBoardViewHelper::GroupInfo> KillerBoardViewHelper::GetGroupsInfo(
    const puzzle::KillerLevelConfig& config) {
  std::vector<GroupInfo> groups;
  for (int i = 0; i < int(config.Groups.size()); ++i) groups.push_back(GetGroupInfo(config, i));
  return groups;
}

KillerBoardViewHelper::GroupInfo KillerBoardViewHelper::GetGroupInfo(
    const puzzle::KillerLevelConfig& config, int groupIndex) {
  std::vector<int> cells = config.Groups[groupIndex];
  // The order matters twice: binary_search needs it, and the lowest index, the leftmost cell of
  // the top row, gets the sum. That cell never has a contact above or to the left.
  std::ranges::sort(cells);
  GroupInfo group{.CellsInfo = {}, .Sum = config.CalcGroupSum(groupIndex)};
  for (const int cell : cells) {
    const auto contact = [&](int neighbour, int side) {
      return std::ranges::binary_search(cells, neighbour) ? side : None;
    };
    const int column = cell % config.Width;
    int contacts = contact(cell - config.Width, Top) | contact(cell + config.Width, Bottom);
    // Above and below, an index off the board is simply not found. Sideways it may exist in
    // another row: at width 9, cell 9 less 1 is 8, the end of the row above.
    if (column > 0) contacts |= contact(cell - 1, Left);
    if (column < config.Width - 1) contacts |= contact(cell + 1, Right);
    const bool isFirst = group.CellsInfo.empty();
    group.CellsInfo.push_back({cell, isFirst, isFirst ? group.Sum : 0, contacts});
  }
  return group;
}

PlacedPiece KillerBoardViewHelper::GetGroupItem(const CellInfo& cell) {
  const bool hasTwoDigits = cell.Sum >= 10;
  const auto piece = [&](CagePiece plain, CagePiece one, CagePiece two) {
    return !cell.Number ? plain : hasTwoDigits ? two : one;
  };
  using enum CagePiece;
  const CagePiece corner = piece(CellCorner, CellCornerNum, CellCornerNum2);
  // A sum belongs in the upper left after the turn. Turning by -90 brings the lower left there, so
  // a door that opens downwards needs its own numbered drawing.
  const CagePiece doorDown = piece(CellDoor, CellDoorDownNum, CellDoorDownNum2);
  const CagePiece doorRight = piece(CellDoor, CellDoorRightNum, CellDoorRightNum2);
  switch (cell.SideContact) {
    case None:
      return {cell.Number ? CellFullNum : CellFull};
    case Top:
      return {doorDown, -90, true, false};
    case Bottom:
      return {doorDown, -90};
    case Top | Bottom:
      return {CellTunnel, 90};
    case Left:
      return {doorRight, 0, true, false};
    case Top | Left:
      return {corner, 0, true, true};
    case Bottom | Left:
      return {corner, 0, true, false};
    case Top | Bottom | Left:
      return {CellLine, 90};
    case Right:
      return {doorRight};
    case Top | Right:
      return {corner, 0, false, true};
    case Bottom | Right:
      return {corner};
    case Top | Bottom | Right:
      return {CellLine, -90};
    case Left | Right:
      return {CellTunnel};
    case Top | Left | Right:
      return {CellLine};
    case Bottom | Left | Right:
      return {CellLine, 0, false, true};
  }
  // Reached when all four sides touch the cage, which no case covers; GetSeam leaves such cells
  // out.
  throw std::out_of_range("WTF? This exception cannot be thrown!");
}

std::vector<PlacedPiece> KillerBoardViewHelper::GetSmallCorners(
    const puzzle::KillerLevelConfig& config, const GroupInfo& group, const CellInfo& cell) {
  struct Corner {
    int Contacts, Diagonal;
    bool FlipX, FlipY;
  };
  const int below = cell.Index + config.Width, above = cell.Index - config.Width;
  std::vector<PlacedPiece> corners;
  for (const Corner& corner :
       {Corner{Bottom | Left, below - 1, true, false}, Corner{Top | Left, above - 1, true, true},
        Corner{Bottom | Right, below + 1, false, false},
        Corner{Top | Right, above + 1, false, true}}) {
    // With both sides in the cage the diagonal is a real cell, so indices that run off the board
    // or into another row do not count.
    const bool hasBoth = (cell.SideContact & corner.Contacts) == corner.Contacts;
    const bool isClosed = std::ranges::count(group.CellsInfo, corner.Diagonal, &CellInfo::Index);
    if (hasBoth && !isClosed)
      corners.push_back({CagePiece::CellSmallCorner, 0, corner.FlipX, corner.FlipY});
  }
  return corners;
}

std::vector<PlacedPiece> KillerBoardViewHelper::GetSeam(const puzzle::KillerLevelConfig& config,
                                                        const GroupInfo& group,
                                                        const CellInfo& cell) {
  std::vector<PlacedPiece> pieces = GetSmallCorners(config, group, cell);
  if (cell.SideContact != All) pieces.push_back(GetGroupItem(cell));
  return pieces;
}

std::vector<std::vector<int>> FindCages(std::string_view pattern, int width) {
  std::vector<std::vector<int>> cages;
  std::vector<bool> isTaken(pattern.size());
  for (int first = 0; first < int(pattern.size()); ++first) {
    if (isTaken[first] || pattern[first] == '.') continue;
    std::vector<int>& cage = cages.emplace_back();
    const auto take = [&](int cell) {
      if (isTaken[cell] || pattern[cell] != pattern[first]) return;
      isTaken[cell] = true;
      cage.push_back(cell);
    };
    take(first);
    // The cage is its own queue: take appends while the loop runs, which could invalidate
    // iterators, so it goes by index. At width 3, "aabcab" gives {0, 1, 4}, {2, 5} and {3}.
    for (std::size_t i = 0; i < cage.size(); ++i) {
      const int cell = cage[i], x = cell % width;
      if (x > 0) take(cell - 1);
      if (x < width - 1) take(cell + 1);
      if (cell >= width) take(cell - width);
      if (cell + width < int(pattern.size())) take(cell + width);
    }
  }
  return cages;
}

}  // namespace board
