/*
 * Creates the level data and the board model of the killer mode, each in its concrete type.
 */
#include "board/killer_board_controller.h"

#include "puzzle/model/killer_board_model.h"

namespace board {

std::unique_ptr<puzzle::LevelData> KillerBoardController::CreateLevelData(
    puzzle::ILevelDataBuilder& builder, const puzzle::LevelConfig& config,
    const puzzle::ILevelMetaInfo* meta) {
  return builder.CreateLevelData<puzzle::KillerLevelData>(config, meta);
}

std::unique_ptr<puzzle::IBoardModel> KillerBoardController::CreateModel(
    puzzle::LevelData& data, const puzzle::LevelConfig& config) {
  // Data and config must be the killer types: a cast of references throws std::bad_cast for
  // others.
  return std::make_unique<puzzle::KillerBoardModel>(
      dynamic_cast<puzzle::KillerLevelData&>(data),
      dynamic_cast<const puzzle::KillerLevelConfig&>(config));
}

}  // namespace board
