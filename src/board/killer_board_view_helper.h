#pragma once
#include <string_view>
#include <vector>

#include "engine/base/math.h"

namespace puzzle {
struct KillerLevelConfig;
}

namespace board {

// The pieces that cage outlines are put together from, as they lie before they are turned:
//
//   Full        all four sides           Line   the lower side
//   Tunnel      the upper and the lower  Corner the upper and the left
//   Door        all but the right        SmallCorner  a bend in the lower right, for inner corners
//
// Those that end in Num leave room for a sum of one digit, those in Num2 for two.
enum class CagePiece {
  CellFull,
  CellFullNum,
  CellLine,
  CellTunnel,
  CellSmallCorner,
  CellCorner,
  CellCornerNum,
  CellCornerNum2,
  CellDoor,
  CellDoorRightNum,
  CellDoorRightNum2,
  CellDoorDownNum,
  CellDoorDownNum2,
};

// A piece as it lies in a cell: mirrored first, then turned.
struct PlacedPiece {
  CagePiece Piece;
  float Rotation = 0;  // degrees, counter-clockwise
  bool FlipX = false, FlipY = false;

  // Where its points go in a cell with this middle.
  engine::Matrix Around(engine::Vec2 middle) const;
  bool operator==(const PlacedPiece&) const = default;
};

// Cages out of a pattern, row by row: neighbours with the same character are one, a point is a
// hole.
std::vector<std::vector<int>> FindCages(std::string_view pattern, int width);

// Works out the outlines of a level's cages.
class KillerBoardViewHelper {
 public:
  // The sides on which a cell's neighbour belongs to the same cage.
  enum SideContact { None = 0, Top = 1, Bottom = 2, Left = 4, Right = 8, All = 15 };

  struct CellInfo {
    int Index = 0;
    bool Number = false;  // it carries the sum of its cage
    int Sum = 0;          // only then
    int SideContact = None;
  };
  struct GroupInfo {
    std::vector<CellInfo> CellsInfo;  // by index
    int Sum = 0;
  };

  // One for each cage, in their order.
  static std::vector<GroupInfo> GetGroupsInfo(const puzzle::KillerLevelConfig& config);
  static GroupInfo GetGroupInfo(const puzzle::KillerLevelConfig& config, int groupIndex);

  // The outline of a cell that is not surrounded by its cage.
  static PlacedPiece GetGroupItem(const CellInfo& cell);
  // The bends that close the outline where the cage turns a corner around another one.
  static std::vector<PlacedPiece> GetSmallCorners(const puzzle::KillerLevelConfig& config,
                                                  const GroupInfo& group, const CellInfo& cell);
  // Both together. A cell that is surrounded may still have bends.
  static std::vector<PlacedPiece> GetSeam(const puzzle::KillerLevelConfig& config,
                                          const GroupInfo& group, const CellInfo& cell);
};

}  // namespace board
