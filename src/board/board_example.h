#pragma once
#include <memory>

#include "board/game_area_interaction_provider.h"
#include "board/killer_board_view.h"
#include "engine/scene/template_component.h"
#include "puzzle/model/killer_board_model.h"

namespace board {

// Shows a killer level halfway through, without the game around it: to look at a board while its
// colours and measures are changed. Its cells can be selected.
//
//   <BoardExample hasMistake="true"/>
class BoardExample : public engine::Component {
 public:
  BoardExample();
  ~BoardExample() override;

  void OnCreate() override;

  puzzle::KillerBoardModel& Model() { return *_model; }

  // The level, and what was done in it so far.
  static puzzle::KillerLevelConfig Level();
  static void Play(puzzle::LevelData& data);

 private:
  void SelectCell(int x, int y);

  bool hasMistake = false;  // the last digit was wrong, and repeats another one

  class Window;
  engine::Ref<KillerBoardView> _view;
  engine::Ref<GameAreaInteractionProviderListener> _gameArea;

  std::unique_ptr<Window> _window;
  puzzle::KillerLevelConfig _config;
  puzzle::GlobalSettings _settings;
  std::unique_ptr<puzzle::KillerLevelData> _data;
  std::unique_ptr<puzzle::KillerBoardModel> _model;

 public:
  using Described =
      engine::Fields<&BoardExample::_view, &BoardExample::_gameArea, &BoardExample::hasMistake>;
};
inline const bool BoardExampleKnown = engine::Know<BoardExample>();

}  // namespace board
