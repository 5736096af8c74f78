/*
 * Turns two signals of the model into a running total. A tick of the clock stores the time since
 * the last rewarded digit, and a changed cell that matches its answer is priced from that stored
 * time and from the lines it completes. The total starts from the saved statistics and leaves
 * through ScoreChanged.
 */
#include "puzzle/model/score_handler.h"

#include <algorithm>
#include <cmath>

#include "puzzle/progress/game_helpers.h"

namespace puzzle {

ScoreHandler::ScoreHandler(IBoardModel& model, const ScoreHandlersSettings& settings)
    : _model(model),
      _settings(settings.Get(model.Config().Mode, model.Config().Difficulty,
                             GameplayDataUtils::GetBalanceVersion())),
      _score(model.Data().Statistics.Score) {
  model.CellChanged.Add<&ScoreHandler::OnCellChanged>(this);
  model.TimerTick().Add<&ScoreHandler::OnTimerTick>(this);
}

void ScoreHandler::OnTimerTick(float time) {
  _elapsedFromLastActionTime = time - _model.Data().Statistics.LastActionTime;
}

void ScoreHandler::OnCellChanged(CellChangedMeta& meta) {
  const int index = _model.Index(meta.CellPosition);
  if (_model.GetCell(index) != _model.GetCellAnswer(index)) return;
  if (_model.IsCellRewarded(meta.CellPosition)) return;
  // Marked before the type is looked at, so a cell filled by an Update is spent and brings no
  // points later either.
  _model.SetRewardedCell(meta.CellPosition);
  if (meta.Type == EventType::Update) return;  // nobody has just placed it

  _score += GetScore(meta.Type);
  ScoreChanged.Raise(_score);
  LevelStatistics& statistics = _model.Data().Statistics;
  statistics.LastActionTime = statistics.TimePlayed;
}

int ScoreHandler::CalcPoints() const {
  const int period = std::max(1, _settings.BPDecreasementPeriod);
  // With a period of 10, a value of 15 and a maximum of 100, 25 seconds make 2 full steps and
  // leave 70 points. Raising the period to at least 1 keeps a setting of 0 from dividing by zero.
  const int steps = static_cast<int>(std::floor(_elapsedFromLastActionTime / period));
  const int points = _settings.MaxBasePoints - steps * _settings.BPDecreasementValue;
  return std::max(std::min(points, _settings.MaxBasePoints), _settings.MinBasePoints);
}

int ScoreHandler::GetMultiplier(EventType flags) {
  int multiplier = 0;
  for (const EventType part :
       {EventType::NonetComplete, EventType::HLineComplete, EventType::VLineComplete})
    if (HasFlagFast(flags, part)) multiplier += 5;
  return multiplier;
}

int ScoreHandler::GetScore(EventType flags) const {
  const int points = CalcPoints();
  const int multiplier = GetMultiplier(flags);
  // A hint that completes nothing has multiplier 0 and gives just the maximum; one that completes
  // a row adds 5 times the current points.
  if (HasFlagFast(flags, EventType::Hint)) return _settings.MaxBasePoints + multiplier * points;
  return points * std::max(1, multiplier);
}

}  // namespace puzzle
