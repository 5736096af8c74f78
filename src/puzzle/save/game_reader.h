#pragma once
#include <optional>
#include <vector>

#include "puzzle/save/game_record.h"

namespace puzzle {

// Whatever tells the player of his games: totals, streaks, statistics, the calendar. It is made
// from the history, record by record, and made anew when it was lost.
class IGameReader {
 public:
  virtual ~IGameReader() = default;
  virtual const char* Name() const = 0;
  // False when it knows of no game yet, or has lost what it knew: then it begins with the first
  // one.
  virtual bool HasCounted() const = 0;
  // `isNow`: they have just happened; otherwise earlier, maybe years ago.
  virtual void Take(const std::vector<GameRecord>& games, bool isNow) = 0;
  // Games have turned up that were played before those it knows. For who counts streaks, the order
  // matters: he forgets all games, and says so; then they follow from the first one.
  virtual bool BeginAnew() { return false; }

  // For those who keep what they have made of it in a file of their own, together with how far they
  // have read. They write it only when they are told to: by then it is all in the history. Whoever
  // tells others of a game waits for that, too.
  virtual std::optional<std::int64_t> Place() const { return std::nullopt; }
  virtual void Keep(std::int64_t /*place*/) {}
};

}  // namespace puzzle
