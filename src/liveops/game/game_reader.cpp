/*
 * Hands won and lost event levels from the game's history to the current event. Take queues them
 * in _untold and tries to tell them at once; if no event is initialized yet, the two subscriptions
 * made in the constructor try again later. Keep stores the place only while the queue is empty, so
 * the stored place doesn't run ahead of what the event has been told.
 */
#include "liveops/game/game_reader.h"

#include "liveops/events/live_ops_stage_based_event.h"
#include "liveops/game/sudoku_live_ops_app_state_sender.h"

namespace liveops {
namespace {

constexpr const char* PlaceKey = "liveops_history_place";

}  // namespace

GameReader::GameReader(LiveOpsController& events, core::IDataProvider& data)
    : _events(events), _data(data) {
  if (data.HasKey(PlaceKey)) _place = data.GetValue<std::int64_t>(PlaceKey);
  events.EventInitializationStateChanged.Add(this, [this](LiveOpsEvent&) { TellCurrentEvent(); });
  events.EventCatchesUp.Add(this, [this](LiveOpsEvent& event) { Tell(event); });
}

void GameReader::Take(const std::vector<puzzle::GameRecord>& games, bool isNow) {
  using enum puzzle::GameRecord::Event;
  for (const puzzle::GameRecord& game : games)
    // Of a loss that happens now the event has heard, and maybe of a second chance.
    if (game.Type == puzzle::GameType::LiveOps &&
        (game.What == Won || (game.What == Lost && !isNow)))
      _untold.push_back(game);
  TellCurrentEvent();
}

void GameReader::Keep(std::int64_t place) {
  _place = place;
  if (_untold.empty()) _data.SetValue(PlaceKey, place);
}

void GameReader::TellCurrentEvent() {
  LiveOpsEvent* event = _events.CurrentEvent();
  if (event && event->IsInitialized()) Tell(*event);
}

// Games of another event come too late.
void GameReader::Tell(LiveOpsEvent& event) {
  if (_untold.empty()) return;
  // The queue is emptied before the loop, so a call that leads back here while progress is being
  // set doesn't tell the same games twice.
  for (const puzzle::GameRecord& game : std::exchange(_untold, {})) {
    // Looked up anew for each record, since an earlier one may have changed this level's progress.
    const LiveOpsLevel* level = event.Implementation().GetLevel(game.EventLevel);
    if (game.EventId != event.Id() || !level) continue;
    const bool isWon = game.What == puzzle::GameRecord::Event::Won;
    const auto info =
        SudokuLiveOpsAppStateSender::Describe(event, game.EventLevel, level->Progress);
    event.SetLevelProgress(game.EventLevel, isWon ? info->CalcNewLOLevelProgress(1) : 0);
  }
  // Catches up with the place that Keep held back while games were waiting.
  if (_place) _data.SetValue(PlaceKey, *_place);
}

}  // namespace liveops
