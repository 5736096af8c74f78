#pragma once
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "core/storage/data_provider.h"
#include "puzzle/save/db_provider.h"
#include "puzzle/save/game_reader.h"
#include "puzzle/save/i_save_manager.h"

namespace puzzle {

// Adds a record at the end of the history; it gets its id. A cup is also given.
void InsertGame(DbConnection& db, GameRecord& game);

// What happened in the game, in one place. The end of a level is stored with everything that
// belongs to it, as one; then the readers take it. How far each has read is stored together with
// what it has made of it. So whatever comes between, such as a crash, is made up for at the next
// start.
//
// Where the disk refuses, the readers hear of it all the same, but nobody writes down what they
// make of it before the history is whole.
class GameHistory : public engine::Trackable {
 public:
  GameHistory(DbProvider& db, ISaveManager& saves, core::IDataProvider& places);

  // What a reader knows of the time before it had a place.
  enum class Earlier { Counted, Unknown };
  // It takes what it has missed, and from now on everything. It lives as long as the history.
  void Follow(IGameReader& reader, Earlier earlier = Earlier::Counted);
  // Games have come into the history from elsewhere: the readers take them now.
  void TakeImported();
  // Whether the player has ever begun a level.
  bool HasGames() { return Last().value_or(0) > 0; }

  // Stores changes, and what they are about.
  using Changes = std::function<void()>;
  void Add(std::vector<GameRecord> games, Changes changes);

  // A level is lost, but a second chance may still take that back. So the readers hear of it when
  // the player has given the level up: he has left it, begins another one, or ends the game.
  void AddLoss(GameRecord loss, Changes changes);
  // The level goes on: one function undoes what the loss has stored, the other one stores the
  // board. Where the readers know of the loss already, the level has begun once more.
  void TakeLossBack(const GameRecord& level, Changes undo, Changes save);
  bool HasOpenLoss() const { return _openLoss != nullptr; }
  void GiveUp();

 private:
  using Records = std::shared_ptr<std::vector<GameRecord>>;
  struct Follower {
    IGameReader* Reader;
    std::optional<std::int64_t> Place;  // none: it knows all that is there at first
    bool IsCaughtUp = false;
  };
  Records Store(std::vector<GameRecord> games, Changes changes);
  void Tell(const std::vector<GameRecord>& games);
  static void Tell(IGameReader& reader, const std::vector<GameRecord>& games, bool isNow);
  void CatchUp();
  void TellMissed(Follower& follower, std::int64_t place);
  void Settle();
  std::optional<std::int64_t> Last();
  std::vector<GameRecord> ReadAfter(std::int64_t place);

  DbProvider& _db;
  ISaveManager& _saves;
  core::IDataProvider& _provider;
  std::vector<Follower> _followers;
  std::map<std::string, std::int64_t> _places;  // the last record that each has taken
  Records _openLoss;
  bool _isStoring = false;
};

}  // namespace puzzle
