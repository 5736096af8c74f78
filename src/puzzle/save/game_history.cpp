#include "puzzle/save/game_history.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/log.h"

namespace puzzle {
namespace {

using engine::DateTime;

constexpr const char* PlacesKey = "GameHistory.Places";

std::int64_t ToSeconds(const DateTime& time) {
  return time == DateTime() ? 0 : (time.Ticks - DateTime::UnixEpoch) / DateTime::TicksPerSecond;
}
DateTime FromSeconds(std::int64_t seconds) {
  return {seconds == 0 ? 0 : DateTime::UnixEpoch + seconds * DateTime::TicksPerSecond};
}

void Insert(DbConnection& db, const GameRecord& game) {
  db.Execute(
      "INSERT INTO game_history(id, kind, game_type, mode, difficulty, level_id, time, time_played,"
      " score, mistakes, all_mistakes, day, event_id, event_level)"
      " VALUES(?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
      game.Id, game.What, game.Type, game.Mode, game.Difficulty, game.LevelId, ToSeconds(game.Time),
      game.TimePlayed, game.Score, game.Mistakes, game.AllMistakes, ToSeconds(game.Day),
      game.EventId, game.EventLevel);
  if (game.What == GameRecord::Event::Cup)
    db.Execute("INSERT INTO cups(receipt_time_unix) VALUES(?)",
               engine::Clock::Get().UtcNow().UnixSeconds());
}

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

GameHistory::GameHistory(DbProvider& db, ISaveManager& saves, core::IDataProvider& places)
    : _db(db), _saves(saves), _provider(places) {
  _places = places.GetValue<std::map<std::string, std::int64_t>>(PlacesKey);
  if (db.Initialized())
    _last = db.Ask([](DbConnection& connection) {
      return connection.Number("SELECT seq FROM sqlite_sequence WHERE name = 'game_history'")
          .value_or(0);
    });
}

// Reading ----------------------------------------------------------------------------------------

void GameHistory::Follow(IGameReader& reader, Earlier earlier) {
  _readers.push_back(&reader);
  if (!_db.Initialized()) return;
  std::optional<std::int64_t> place = reader.Place();
  if (const auto known = _places.find(reader.Name()); !place && known != _places.end())
    place = known->second;
  if (!place && earlier == Earlier::Counted) place = _last;
  if (!reader.HasCounted()) place = 0;
  // Games that have not reached the disk may be known to a reader that has.
  place = std::min(place.value_or(0), _last);
  const auto games = ReadAfter(*place);
  if (!games.empty()) engine::Guard(reader.Name(), [&] { reader.Take(games, false); });
  SetPlace(reader, _last);
}

std::vector<GameRecord> GameHistory::ReadAfter(std::int64_t place) {
  if (place == _last) return {};
  return _db.Ask([&](DbConnection& db) {
    std::vector<GameRecord> games;
    DbRows rows = db.Select(
        "SELECT id, kind, game_type, mode, difficulty, level_id, time, time_played, score, "
        "mistakes,"
        " all_mistakes, day, event_id, event_level FROM game_history WHERE id > ? ORDER BY id",
        place);
    while (rows.Next()) games.push_back(ReadRecord(rows));
    return games;
  });
}

// Without a database nobody can say later how far a reader was.
void GameHistory::SetPlace(const IGameReader& reader, std::int64_t place) {
  if (!_db.Initialized() || std::exchange(_places[reader.Name()], place) == place) return;
  _provider.SetValue(PlacesKey, _places);
}

void GameHistory::Tell(const std::vector<GameRecord>& games) {
  for (IGameReader* reader : _readers) {
    engine::Guard(reader->Name(), [&] { reader->Take(games, true); });
    SetPlace(*reader, games.back().Id);
  }
}

// Writing ----------------------------------------------------------------------------------------

void GameHistory::Store(std::vector<GameRecord>& games, Changes changes) {
  for (GameRecord& game : games) {
    game.Id = ++_last;
    game.Time = {engine::Clock::Get().Now().Ticks};
  }
  _saves.StoreEvent(games.front(), [&db = _db, games, changes = std::move(changes)] {
    changes();
    if (!db.Initialized()) return;
    db.DoTransactionCommand([&](DbConnection& db) {
      for (const GameRecord& game : games) Insert(db, game);
      return true;
    });
  });
}

void GameHistory::Add(std::vector<GameRecord> games, Changes changes) {
  GiveUp();
  Store(games, std::move(changes));
  Tell(games);
}

void GameHistory::AddLoss(GameRecord loss, Changes changes) {
  GiveUp();
  std::vector<GameRecord> games{std::move(loss)};
  Store(games, std::move(changes));
  _openLoss = games.front();
}

void GameHistory::TakeLossBack(const Changes& changes) {
  const auto loss = std::exchange(_openLoss, std::nullopt);
  _saves.AsOne([&] {
    changes();
    if (loss && _db.Initialized())
      _db.DoTransactionCommand([&](DbConnection& db) {
        return db.Execute("DELETE FROM game_history WHERE id = ?", loss->Id);
      });
  });
}

void GameHistory::GiveUp() {
  if (const auto loss = std::exchange(_openLoss, std::nullopt)) Tell({*loss});
}

}  // namespace puzzle
