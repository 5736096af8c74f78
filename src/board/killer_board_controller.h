#pragma once
#include "board/board_controller_base.h"

namespace board {

// Plays killer levels.
class KillerBoardController : public BoardControllerBase {
 protected:
  std::unique_ptr<puzzle::LevelData> CreateLevelData(puzzle::ILevelDataBuilder& builder,
                                                     const puzzle::LevelConfig& config,
                                                     const puzzle::ILevelMetaInfo* meta) override;
  std::unique_ptr<puzzle::IBoardModel> CreateModel(puzzle::LevelData& data,
                                                   const puzzle::LevelConfig& config) override;

 public:
  using Described = engine::Extends<BoardControllerBase>;
};
inline const bool KillerBoardControllerKnown = engine::Know<KillerBoardController>();

}  // namespace board
