/*
 * Stores what happened in the game and passes it on to the readers. Add goes through Store, which
 * writes the records together with the caller's changes, then through Tell, which hands them over
 * and ends in Settle, where the readers' places are written down. Follow and TakeImported lead to
 * CatchUp instead, which reads what lies after a reader's place. An open loss is stored at once
 * but told late, and until then Settle keeps the places just before it.
 */
#include "puzzle/save/game_history.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/device/preferences.h"

namespace puzzle {
namespace {

using engine::DateTime;

constexpr const char* PlacesKey = "GameHistory.Places";

// Zero stands for no time in both directions, so an unset Day comes back unset. Fractions of a
// second are cut off.
std::int64_t ToSeconds(const DateTime& time) {
  return time == DateTime() ? 0 : (time.Ticks - DateTime::UnixEpoch) / DateTime::TicksPerSecond;
}
DateTime FromSeconds(std::int64_t seconds) {
  return {seconds == 0 ? 0 : DateTime::UnixEpoch + seconds * DateTime::TicksPerSecond};
}

// The columns are taken by position, so the SELECT in ReadAfter must keep this order.
GameRecord ReadRecord(const DbRows& row) {
  return {.Id = row.Integer(0),
          .What = static_cast<GameRecord::Event>(row.Integer(1)),
          .Type = static_cast<GameType>(row.Integer(2)),
          .Mode = static_cast<GameMode>(row.Integer(3)),
          .Difficulty = static_cast<LevelDifficulty>(row.Integer(4)),
          .LevelId = static_cast<int>(row.Integer(5)),
          .Time = FromSeconds(row.Integer(6)),
          .TimePlayed = static_cast<float>(row.Real(7)),
          .Score = static_cast<int>(row.Integer(8)),
          .Mistakes = static_cast<int>(row.Integer(9)),
          .AllMistakes = static_cast<int>(row.Integer(10)),
          .Day = FromSeconds(row.Integer(11)),
          .EventId = static_cast<int>(row.Integer(12)),
          .EventLevel = row.Text(13)};
}

}  // namespace

void InsertGame(DbConnection& db, GameRecord& game) {
  db.Execute(
      "INSERT INTO game_history(kind, game_type, mode, difficulty, level_id, time, time_played,"
      " score, mistakes, all_mistakes, day, event_id, event_level)"
      " VALUES(?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
      game.What, game.Type, game.Mode, game.Difficulty, game.LevelId, ToSeconds(game.Time),
      game.TimePlayed, game.Score, game.Mistakes, game.AllMistakes, ToSeconds(game.Day),
      game.EventId, game.EventLevel);
  // Taken before the cup is inserted, since that insert may change the last id.
  game.Id = db.LastInsertedId();
  if (game.What == GameRecord::Event::Cup)
    db.Execute("INSERT INTO cups(receipt_time_unix) VALUES(?)", game.Time.UnixSeconds());
}

GameHistory::GameHistory(DbProvider& db, ISaveManager& saves, core::IDataProvider& places)
    : _db(db), _saves(saves), _provider(places) {
  places.Read(PlacesKey, _places);
  db.TroubleChanged.Add<&GameHistory::CatchUp>(this);
  saves.EventsStored.Add(this, [this] {
    // Should the event come while Store is still at work, Settle would count the new records as
    // taken by readers that have not been told of them.
    if (!_isStoring) Settle();
  });
}

// Reading ----------------------------------------------------------------------------------------

void GameHistory::Follow(IGameReader& reader, Earlier earlier) {
  std::optional<std::int64_t> place = reader.Place();
  if (const auto known = _places.find(reader.Name()); !place && known != _places.end())
    place = known->second;
  // Zero means from the first record on. A reader that has counted but has no place keeps none
  // under Earlier::Counted, and CatchUp then puts it at the end of the history.
  if (!reader.HasCounted() || (!place && earlier == Earlier::Unknown)) place = 0;
  _followers.push_back({&reader, place});
  CatchUp();
}

// The database may open later than the game, or only then have a history.
void GameHistory::CatchUp() {
  const std::optional<std::int64_t> last = Last();
  if (!last) return;
  for (Follower& follower : _followers) {
    // Marked first, so that a later call passes over it. A reader at place 12 goes on from 10 if
    // the last record is 10.
    if (std::exchange(follower.IsCaughtUp, true)) continue;
    // A reader may know of games that have not reached the disk before a power cut.
    TellMissed(follower, std::min(follower.Place.value_or(*last), *last));
  }
  Settle();
}

void GameHistory::TellMissed(Follower& follower, std::int64_t place) {
  constexpr std::int64_t Day = 86'400;  // a clock that is set anew, as after a flight, is no matter
  auto games = ReadAfter(place);
  if (games.empty()) return;
  const auto latest = _db.Ask([&](DbConnection& db) {
    return db.Number("SELECT max(time) FROM game_history WHERE id <= ?", place);
  });
  // The games are sorted by time, so the first is the oldest. If the latest one taken was at
  // second 1,000,000, a missed one at 900,000 is below the limit of 913,600 and counts as earlier;
  // one at 950,000 does not.
  const bool areEarlier = latest && ToSeconds(games.front().Time) < *latest - Day;
  if (areEarlier)
    engine::Preferences::Get().HoldBack([&] {
      if (follower.Reader->BeginAnew()) games = ReadAfter(0);
    });
  Tell(*follower.Reader, games, false);
}

void GameHistory::TakeImported() {
  for (Follower& follower : _followers) {
    // A name without an entry gets 0 here, so that reader takes the whole history.
    follower.Place = _places[follower.Reader->Name()];
    follower.IsCaughtUp = false;
  }
  CatchUp();
}

// The last record; nothing while there is no history to read.
std::optional<std::int64_t> GameHistory::Last() {
  if (!_db.Initialized()) return std::nullopt;
  return _db.Ask([](DbConnection& db) -> std::optional<std::int64_t> {
    if (!db.Number("SELECT 1 FROM sqlite_master WHERE name = 'game_history'")) return std::nullopt;
    // The sequence, unlike max(id), does not fall when TakeLossBack deletes a record: with 7
    // deleted, this is still 7. A history that never had a record gives 0.
    return db.Number("SELECT seq FROM sqlite_sequence WHERE name = 'game_history'").value_or(0);
  });
}

std::vector<GameRecord> GameHistory::ReadAfter(std::int64_t place) {
  return _db.Ask([&](DbConnection& db) {
    std::vector<GameRecord> games;
    // Chosen by id but sorted by time, since records that were added later may tell of older
    // games.
    DbRows rows = db.Select(
        "SELECT id, kind, game_type, mode, difficulty, level_id, time, time_played, score,"
        " mistakes, all_mistakes, day, event_id, event_level"
        " FROM game_history WHERE id > ? ORDER BY time, id",
        place);
    while (rows.Next()) games.push_back(ReadRecord(rows));
    return games;
  });
}

void GameHistory::Tell(const std::vector<GameRecord>& games) {
  for (const Follower& follower : _followers) Tell(*follower.Reader, games, true);
  Settle();
}

// What it makes of them is written together with its place.
void GameHistory::Tell(IGameReader& reader, const std::vector<GameRecord>& games, bool isNow) {
  engine::Preferences::Get().HoldBack(
      [&] { engine::Guard(reader.Name(), [&] { reader.Take(games, isNow); }); });
}

// What the readers have made of the games may be written, as soon as these are in the history.
void GameHistory::Settle() {
  const std::optional<std::int64_t> last = Last();
  if (!last || _saves.HasUnstoredEvents()) return;
  const bool hasOpenLoss = _openLoss && _openLoss->front().Id > 0;
  // With an open loss of id 8 the place is 7, so after a restart CatchUp reads the loss and tells
  // it.
  const std::int64_t place = hasOpenLoss ? _openLoss->front().Id - 1 : *last;
  bool isChanged = false;
  for (const Follower& follower : _followers)
    if (follower.IsCaughtUp)
      isChanged |= std::exchange(_places[follower.Reader->Name()], place) != place;
  if (isChanged) _provider.SetValue(PlacesKey, _places);
  engine::Preferences::Get().Release();
  for (const Follower& follower : _followers)
    if (follower.IsCaughtUp) follower.Reader->Keep(place);
}

// Writing ----------------------------------------------------------------------------------------

GameHistory::Records GameHistory::Store(std::vector<GameRecord> games, Changes changes) {
  for (GameRecord& game : games) game.Time = {engine::Clock::Get().Now().Ticks};
  // Shared because the changes may run only later, when the disk has room: the ids they fill in
  // are then seen through _openLoss as well. The list must not be empty, as its front is handed
  // over as the level.
  const auto records = std::make_shared<std::vector<GameRecord>>(std::move(games));
  _isStoring = true;  // the readers don't know of it yet
  _saves.StoreEvent(records->front(), [&db = _db, records, changes = std::move(changes)] {
    changes();
    db.DoTransactionCommand([&](DbConnection& db) {
      for (GameRecord& game : *records) InsertGame(db, game);
      return true;
    });
  });
  _isStoring = false;
  return records;
}

void GameHistory::Add(std::vector<GameRecord> games, Changes changes) {
  GiveUp();
  Tell(*Store(std::move(games), std::move(changes)));
}

void GameHistory::AddLoss(GameRecord loss, Changes changes) {
  GiveUp();
  _openLoss = Store({std::move(loss)}, std::move(changes));
  Settle();
}

void GameHistory::TakeLossBack(const GameRecord& level, Changes undo, Changes save) {
  if (!_openLoss || !_openLoss->front().IsOf(level)) return Add({level}, std::move(save));
  const Records loss = std::exchange(_openLoss, nullptr);
  if (_saves.HasUnstoredEvents()) {
    // The changes of a loss that still waits have not been stored, so there is nothing to undo and
    // only the board is saved.
    _saves.DropLastEvent();  // the loss
    Settle();
    return _saves.AsOne(save);
  }
  _saves.StoreEvent(level, [&db = _db, loss, undo = std::move(undo), save = std::move(save)] {
    undo();
    save();
    db.DoTransactionCommand([&](DbConnection& db) {
      return db.Execute("DELETE FROM game_history WHERE id = ?", loss->front().Id);
    });
  });
  Settle();
}

void GameHistory::GiveUp() {
  // Cleared before Tell, whose Settle can then move the places past the loss.
  if (const Records loss = std::exchange(_openLoss, nullptr)) Tell(*loss);
}

}  // namespace puzzle
