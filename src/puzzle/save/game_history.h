#pragma once
#include <functional>
#include <map>
#include <optional>
#include <vector>

#include "core/storage/data_provider.h"
#include "puzzle/save/db_provider.h"
#include "puzzle/save/game_reader.h"
#include "puzzle/save/i_save_manager.h"

namespace puzzle {

// What happened in the game, in one place. The end of a level is stored with everything that
// belongs to it, as one; then the readers take it. How far each has read is stored together with
// what it has made of it. So whatever comes between, such as a crash, is made up for at the next
// start.
class GameHistory {
 public:
  GameHistory(DbProvider& db, ISaveManager& saves, core::IDataProvider& places);

  // What a reader knows of the time before it had a place.
  enum class Earlier { Counted, Unknown };
  // It takes what it has missed, and from now on everything. It lives as long as the history.
  void Follow(IGameReader& reader, Earlier earlier = Earlier::Counted);

  // Stores changes, and what they are about. Where there is no room on the disk they are stored as
  // soon as there is; the readers hear of it at once.
  using Changes = std::function<void()>;
  void Add(std::vector<GameRecord> games, Changes changes);

  // A level is lost, but a second chance may still take that back. So the readers hear of it when
  // the player has given the level up: he has left it, begins another one, or ends the game.
  void AddLoss(GameRecord loss, Changes changes);
  void TakeLossBack(const Changes& changes);
  bool HasOpenLoss() const { return _openLoss.has_value(); }
  void GiveUp();

 private:
  void Store(std::vector<GameRecord>& games, Changes changes);
  void Tell(const std::vector<GameRecord>& games);
  void SetPlace(const IGameReader& reader, std::int64_t place);
  std::vector<GameRecord> ReadAfter(std::int64_t place);

  DbProvider& _db;
  ISaveManager& _saves;
  core::IDataProvider& _provider;
  std::vector<IGameReader*> _readers;
  std::map<std::string, std::int64_t> _places;  // the last record that each has taken
  std::int64_t _last = 0;                       // of all records
  std::optional<GameRecord> _openLoss;
};

}  // namespace puzzle
