#pragma once
#include "board/board_controller_base.h"

namespace board {

// Plays the levels of one mode: puzzles, what is kept of them, and rules.
template <class Puzzle, class State, class Rules>
class ModeBoardController : public BoardControllerBase {
 protected:
  std::unique_ptr<puzzle::LevelData> CreateLevelData(puzzle::ILevelDataBuilder& builder,
                                                     const puzzle::LevelConfig& config,
                                                     const puzzle::ILevelMetaInfo* meta) override {
    return builder.CreateLevelData<State>(config, meta);
  }
  std::unique_ptr<puzzle::IBoardModel> CreateModel(puzzle::LevelData& data,
                                                   const puzzle::LevelConfig& config) override {
    return std::make_unique<Rules>(dynamic_cast<State&>(data), dynamic_cast<const Puzzle&>(config));
  }
};

}  // namespace board
