/*
 * Passes won and lost event levels from the game's history on to the state sender, whose
 * LiveOpsLevelProgressChanged carries them further. Take queues the records, and TellEvent empties
 * the queue as soon as the current event is initialized, either at once or when the controller
 * reports a change of that state. Until then Keep remembers a new place but doesn't store it.
 */
#include "liveops/game/live_ops_game_reader.h"

namespace liveops {
namespace {

// GameReader uses the same key, so a place stored by one is found by the other.
constexpr const char* PlaceKey = "liveops_history_place";

}  // namespace

LiveOpsGameReader::LiveOpsGameReader(LiveOpsController& events, SudokuLiveOpsAppStateSender& game,
                                     core::IDataProvider& data)
    : _events(events), _game(game), _data(data) {
  if (data.HasKey(PlaceKey)) _place = data.GetValue<std::int64_t>(PlaceKey);
  events.EventInitializationStateChanged.Add(this, [this](LiveOpsEvent&) { TellEvent(); });
}

void LiveOpsGameReader::Take(const std::vector<puzzle::GameRecord>& games, bool isNow) {
  using enum puzzle::GameRecord::Event;
  for (const puzzle::GameRecord& game : games)
    // Of a loss that happens now the event has heard, and maybe of a second chance.
    if (game.Type == puzzle::GameType::LiveOps &&
        (game.What == Won || (game.What == Lost && !isNow)))
      _untold.push_back(game);
  TellEvent();
}

void LiveOpsGameReader::Keep(std::int64_t place) {
  _place = place;
  if (_untold.empty()) _data.SetValue(PlaceKey, place);
}

void LiveOpsGameReader::TellEvent() {
  const LiveOpsEvent* event = _events.CurrentEvent();
  // Returning here leaves the queue as it is, for the next change of state or the next Take.
  if (_untold.empty() || !event || !event->IsInitialized()) return;
  // Those of another event come too late.
  for (const puzzle::GameRecord& game : std::exchange(_untold, {}))
    if (game.EventId == _events.CurrentEventId()) Tell(game);
  if (_place) _data.SetValue(PlaceKey, *_place);
}

void LiveOpsGameReader::Tell(const puzzle::GameRecord& game) {
  // A record whose level the event doesn't have is dropped, not queued again.
  const LiveOpsLevel* level = _events.GetLevel(game.EventLevel);
  if (!level) return;
  const bool isWon = game.What == puzzle::GameRecord::Event::Won;
  const auto info = _game.Describe(game.EventLevel, level->Progress);
  _game.LiveOpsLevelProgressChanged.Raise(game.EventLevel,
                                          isWon ? info->CalcNewLOLevelProgress(1) : 0);
}

}  // namespace liveops
