#pragma once
#include "puzzle/model/board_model.h"
#include "puzzle/model/score_settings.h"

namespace puzzle {

// Turns correct digits into points: each cell once, the sooner the more, and several times as many
// when it completes a row, a column or a box.
class ScoreHandler : public engine::Trackable {
 public:
  // Follows the model from now on; a continued level keeps its score.
  ScoreHandler(IBoardModel& model, const ScoreHandlersSettings& settings);

  int Score() const { return _score; }
  engine::Event<int> ScoreChanged;

  // What a cell is worth right now, alone.
  int CalcPoints() const;

 private:
  using EventType = CellChangedMeta::EventType;
  void OnCellChanged(CellChangedMeta& meta);
  void OnTimerTick(float time);
  int GetScore(EventType flags) const;
  static int GetMultiplier(EventType flags);

  IBoardModel& _model;
  const ModeSettings _settings;
  int _score;
  float _elapsedFromLastActionTime = 0;  // as of the last tick of the level's clock
};

}  // namespace puzzle
